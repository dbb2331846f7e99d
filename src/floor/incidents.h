// What happens to a factory: workers packed in bubble wrap, frozen in ice, or gone with a letter. It
// blocks their tables until the player has tapped it away.
#pragma once

#include <memory>

#include "scene/props.h"

struct Scene;
class BubbleWrap;
class IceBlock;
class Envelope;

class Incidents : public View {
  public:
    explicit Incidents(Scene& scene);
    ~Incidents() override;

    std::unique_ptr<BubbleWrap> bubbleWrap;
    std::unique_ptr<IceBlock> iceBlock;
    std::unique_ptr<Envelope> envelope;

    /** Shows what blocks the factory on screen, and hides what belongs to another one. */
    void refresh();
    /** True while bubble wrap or ice covers this factory. */
    bool blocks(int factory) const;
    void checkResignedWorker();
    void resetIncidents();

  private:
    Scene& scene_;
};
