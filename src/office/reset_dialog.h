// Before a trophy is bought: what the next round brings, and a board of all who will work better in it.
// Clones are pale and stand behind the others, because nobody remembers them.
#pragma once

#include "scene/label.h"
#include "scene/placing.h"
#include "scene/title_screen.h"

class ResetDialog : public View {
  public:
    /** It ends where the office's tabs begin, at `bottom`; they can't be touched meanwhile. */
    ResetDialog(Scene& scene, double bottom);

    TitleScreen screen;
    Ref<Sprite> sellButton;
    Ref<Sprite> cancelButton;

    stage::Signal<> agreed;
    stage::Signal<> cancelled;

  private:
    void endAt(double bottom);
    void drift();
    void createWords(double top);
    Label createGain(const Frames& icons, const char* icon, double size, const char* words, Point at);
    void createBoard();
    void createRow(int factory);
    void arrange(double bottom);
    Ref<Sprite> createButton(double x, const char* look, stage::Signal<>& action);

    Scene& scene_;
    const Placing drawn_{scene_};
    Ref<Group> board_;
    Ref<Picture> frame_;
    bool actionStarted_ = false;
};
