// What stands on the stage: groups, pictures, sprites, areas of colour and text.
//
//   auto lamp = wall->picture("graphics/brontell_recruit_lamp_01.png");
//   lamp->x = 120;
//   lamp->toFront();
//
// A group makes its children, later ones above earlier ones. Position, scale, rotation and alpha are
// plain fields, read when the next frame is drawn. They pass down a group, as visibility and greyness
// do; its tint and its blending count only when it is flat. An object that was removed can still be
// used; nothing happens.
#pragma once

#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "stage/geometry.h"
#include "stage/ref.h"
#include "stage/sheet.h"
#include "stage/touch.h"

namespace stage {

class Stage;
class Group;
class Clip;
class Picture;
class Sprite;
class Box;
class Text;
class Painter;
class Font;
struct Glyph;

enum class Blend { normal, add, screen };

class Object : public std::enable_shared_from_this<Object> {
  public:
    static std::shared_ptr<Object> nobody();
    virtual ~Object() = default;
    Object(const Object&) = delete;

    // The place of the anchor, in the parent's units.
    double x = 0;
    double y = 0;
    // The anchor within the object: 0,0 its upper left corner, 1,1 its lower right one.
    double anchorX = 0.5;
    double anchorY = 0.5;
    double scaleX = 1;  // negative mirrors
    double scaleY = 1;
    double rotation = 0;  // degrees clockwise
    double alpha = 1;
    bool visible = true;
    bool touchable = false;  // takes touches though it is hidden itself
    bool catchable = false;  // flies about: whoever taps where it comes by means it, however fast he taps
    bool ground = false;     // whoever holds on to it does so whatever others open
    Colour tint;             // multiplies
    Blend blend = Blend::normal;
    double desaturation = 0;           // 1 is grey
    std::optional<Colour> silhouette;  // a picture's shape, all of this colour

    void place(double toX, double toY) { x = toX, y = toY; }
    void scale(double both) { scaleX = scaleY = both; }
    void anchor(double ax, double ay) { anchorX = ax, anchorY = ay; }

    /** Its own size, before any scale; a group's is that of what it shows. */
    virtual double width() const = 0;
    virtual double height() const = 0;
    /** The upright area that it covers on the screen. */
    Bounds bounds() const;
    /** Own places are counted from the anchor; in a group, from its origin. */
    Point toScreen(Point own) const;
    Point fromScreen(Point screen) const;

    Ref<Group> parent() const;
    void toFront();
    void toBack();
    /** Is drawn after the other, and would cover it. */
    bool isBefore(const Ref<Object>& other) const;
    /** Takes it off the stage with all that it holds; its tweens, listeners and held fingers end. */
    virtual void remove();
    bool removed() const { return removed_; }
    /** True when it and all groups above it are visible and not fully transparent. */
    bool shown() const;

    void onTouch(const TouchListener& listener);
    void onTouch(TouchFunction function) { onTouch(touchListener(std::move(function))); }
    void offTouch(const TouchListener& listener);
    /** Nothing beneath it is touched through it. */
    void stopTouches();
    /** From now on this object gets all phases of the finger, until it lets go or the touch ends. */
    void hold(std::int64_t finger);
    void letGo(std::int64_t finger);
    /** From now on it does something else: for whoever taps on it has only just come. */
    void becomeAnother();

    /** Draws it and what it holds into a PNG file, on transparency. False when that fails. */
    bool savePng(const std::string& file) const;

    Stage* stage() const { return stage_; }

  protected:
    Object() = default;
    Object& operator=(const Object&) = default;

    /** From its own units to those of its group. */
    Transform transform() const { return Transform::of({x, y}, scaleX, scaleY, rotation); }
    /** Its own area, around the anchor. */
    Bounds area() const;
    /** The same object as one that was removed. */
    template <class T>
    static std::shared_ptr<T> lost(std::shared_ptr<T> object) {
        object->removed_ = true;
        object->visible = false;
        return object;
    }

  private:
    template <class T>
    friend class Ref;
    friend class Group;
    friend class Stage;
    friend class Painter;
    friend class Touches;

    /** Draws the object itself; place, scale, alpha and tint are the painter's state by then. */
    virtual void draw(Painter& painter) const = 0;
    /** What it covers, seen through `from`. Nothing when it is an empty group. */
    virtual std::optional<Bounds> covers(const Transform& from) const { return from(area()); }
    Transform onScreen() const;
    /** Its places in the groups that hold it, from the stage inwards. */
    std::vector<int> way() const;

    Stage* stage_ = nullptr;
    std::weak_ptr<Group> parent_;
    std::vector<TouchListener> listeners_;
    bool removed_ = false;
};

class Group : public Object {
  public:
    static std::shared_ptr<Group> nobody();

    /** Its children are drawn as one picture, so that overlaps don't darken under its alpha. */
    bool flat = false;

    Ref<Group> group();
    /** A group that shows, and can be touched, only within its area. Its origin is its middle. */
    Ref<Clip> clip(double width, double height);
    /** A whole picture, at its own size or at the one given. */
    Ref<Picture> picture(std::string_view path);
    Ref<Picture> picture(std::string_view path, double width, double height);
    /** Shows the first row of its list, or the one named. */
    Ref<Sprite> sprite(const Frames& frames, std::string_view name = {});
    Ref<Sprite> sprite(const SheetRef& sheet, std::string_view name = {});
    Ref<Box> box(double width, double height, Colour colour = white);
    /** Letters of a font that the drawings provide, `size` high. */
    Ref<Text> text(std::string_view letters, std::string_view font, double size);

    /** Takes an object from wherever it is; it keeps its own x and y. Index counts from 1; 0 is on top. */
    void insert(const Ref<Object>& child, int index = 0);
    int count() const { return static_cast<int>(children_.size()); }
    Ref<Object> child(int index) const;
    /** Where a child stands, from 1; 0: it isn't one. */
    int indexOf(const Ref<Object>& child) const;
    void removeChildren();

    double width() const override;
    double height() const override;
    void remove() override;

  protected:
    Group() = default;
    void draw(Painter& painter) const override;
    std::optional<Bounds> covers(const Transform& from) const override;

  private:
    friend class Object;
    friend class Stage;
    friend class Painter;
    friend class Touches;

    template <class T>
    Ref<T> adopt(std::shared_ptr<T> child);
    void take(const Object& child);

    std::vector<std::shared_ptr<Object>> children_;
    bool holdsScreens_ = false;
    bool opensScreens_ = false;  // and they come and go by what a finger does
};

class Clip : public Group {
  public:
    static std::shared_ptr<Clip> nobody();

    double areaWidth = 0;
    double areaHeight = 0;

    double width() const override { return areaWidth; }
    double height() const override { return areaHeight; }

  protected:
    void draw(Painter& painter) const override;
    std::optional<Bounds> covers(const Transform& from) const override;

  private:
    friend class Group;
    Clip() = default;
};

/** A whole picture file, stretched to its size. */
class Picture : public Object {
  public:
    static std::shared_ptr<Picture> nobody();

    double ownWidth = 0;
    double ownHeight = 0;

    /** False when the file is missing or broken; nothing is drawn then. */
    bool usable() const { return sheet_ && sheet_->usable(); }
    void show(std::string_view path);
    double width() const override { return ownWidth; }
    double height() const override { return ownHeight; }

  protected:
    void draw(Painter& painter) const override;

  private:
    friend class Group;
    Picture() = default;
    SheetRef sheet_;
};

/** Shows one of its named rows; a moving one plays. */
class Sprite : public Object {
  public:
    static std::shared_ptr<Sprite> nobody();

    double speed = 1;

    /** Stops the play and shows the first frame of the row; an unknown name changes nothing. */
    void show(std::string_view name);
    /** Frame of the current row, from 1. */
    void frame(int number);
    int frame() const { return frame_; }
    const std::string& name() const;
    void play();
    void pause();
    bool playing() const { return playing_; }
    /** Whether the drawings touch where the other one stands `by` away from this one, at their own size. */
    bool meets(const Sprite& other, Point by) const;

    double width() const override;
    double height() const override;

  protected:
    void draw(Painter& painter) const override;

  private:
    friend class Group;
    friend class Stage;
    Sprite() = default;
    const Row* row() const;
    bool filled(int fromLeft, int fromTop) const;
    void advance(double milliseconds);

    Frames frames_;
    int row_ = 0;  // index in frames_.rows()
    int frame_ = 1;
    double played_ = 0;
    bool playing_ = false;
    bool listed_ = false;  // among those that the stage moves on
};

/** An area of one colour (its tint), or filled with a picture that repeats. */
class Box : public Object {
  public:
    static std::shared_ptr<Box> nobody();

    double ownWidth = 0;
    double ownHeight = 0;
    double corner = 0;  // radius of its round corners
    // The pattern's place as a share of one tile, the size of a tile as a share of the box (0.25: four
    // tiles fill it), its turn in degrees.
    double fillX = 0;
    double fillY = 0;
    double fillScaleX = 1;
    double fillScaleY = 1;
    double fillRotation = 0;

    void fill(std::string_view path);
    void fill(const SheetRef& sheet);
    double width() const override { return ownWidth; }
    double height() const override { return ownHeight; }

  protected:
    void draw(Painter& painter) const override;

  private:
    friend class Group;
    Box() = default;
    SheetRef pattern_;
};

/** Outlined letters. UTF-8; "\n" begins a line. Width and bounds are right at once. */
class Text : public Object {
  public:
    static std::shared_ptr<Text> nobody();

    enum class Justify { left, middle, right };
    Justify justify = Justify::middle;

    void set(std::string_view letters);
    /** Whole numbers print whole, others in their shortest form with at most 14 digits. */
    void set(double number);
    const std::string& letters() const { return letters_; }
    void size(double height);
    double size() const { return size_; }
    double width() const override;
    double height() const override;

  protected:
    void draw(Painter& painter) const override;

  private:
    friend class Group;
    Text() = default;
    void layOut();

    /** A letter on its line; `x` is in the font's units. */
    struct Place {
        const Glyph* glyph;
        double x;
        int line;
    };

    std::shared_ptr<Font> font_;
    std::string letters_;
    double size_ = 0;
    std::vector<Place> places_;
    std::vector<double> lines_;  // their widths
};

/** A number as the game prints it: 12450, 0.5. */
std::string numberText(double number);

}  // namespace stage
