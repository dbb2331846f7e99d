// The boss's speech bubble and all that it can show. It is filled and moved by who lets him speak.
#pragma once

#include "scene/props.h"

struct Scene;

class SpeechBubble : public View {
  public:
    explicit SpeechBubble(Scene& scene);

    Ref<Group> group;

    void setupSpeechBubbleSprites();
    void createSpeechBubbleProduct();
    void createSpeechBubbleHeadTexture();

  private:
    Scene& scene_;
};
