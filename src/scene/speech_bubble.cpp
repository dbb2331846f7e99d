#include "scene/speech_bubble.h"

#include "scene/scene.h"

// unbuilt

SpeechBubble::SpeechBubble(Scene& scene) : View(scene.stage), scene_(scene) {
    (void)scene_;
}

void SpeechBubble::setupSpeechBubbleSprites() {}

void SpeechBubble::createSpeechBubbleProduct() {}

void SpeechBubble::createSpeechBubbleHeadTexture() {}
