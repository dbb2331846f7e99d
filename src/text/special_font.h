// Texts of the languages that the game's letters don't reach: Japanese, Chinese, Russian and Korean words
// are strips cut from pictures, up to three for a text. They are white and keep their own size.
//
// Some screens have sheets of their own, which are open only while the player is there: such a screen holds
// its group's FontTextures (scene/label.h).
#pragma once

#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "stage/ink.h"
#include "stage/stage.h"

class SpecialFont {
  public:
    /** The scales are those of all art, across and down. */
    SpecialFont(stage::Stage& stage, std::string_view locale, double scaler, double scalerY);

    /** Groups: bigBoss, notificationQuery, cloud, event, gym. */
    void prepareFontTextures(std::string_view group);
    void releaseFontTextures(std::string_view group);

    /** Shows a text in place of whatever `label` held. A number that is no text leaves it empty. */
    void show(const stage::Ref<stage::Group>& label, int picture) const;
    /** Of its longest line. A label is as wide as a line may get. */
    double width(int picture) const;

  private:
    struct Sheet {
        std::string file;
        std::string group;  // empty: always open
        stage::SheetRef open;
    };
    struct Words {
        bool left = false;  // they begin at the label's place; others have their middle there
        double room = 0;    // the widest a line may be
        std::size_t lines = 1;
    };

    stage::SheetRef sheet(int picture) const;
    const stage::Ink& ink(const stage::Sheet& sheet, int strip) const;

    stage::Stage& stage_;
    std::string locale_;
    double scaler_;
    double scalerY_;
    std::map<int, Sheet> sheets_;
    std::map<int, Words> words_;
    mutable std::map<std::string, std::vector<stage::Ink>> ink_;  // of the strips of a sheet
};
