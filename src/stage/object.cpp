/*
 * Keeps a tree of objects, places them and hands them to a Painter. A group owns its children,
 * while a child knows its parent weakly and its stage by plain pointer; adopt() sets both links,
 * insert() changes the parent, and remove() clears them. Places on the screen are worked out
 * through the parents when asked for, not stored. Text is laid out in font units when set, and
 * scaled when measured or drawn.
 */
#include "stage/object.h"

#include <algorithm>
#include <cmath>
#include <cstdio>

#include "stage/inner.h"
#include "stage/painter.h"

namespace stage {

namespace {

constexpr int cornerSteps = 8;  // straight pieces of a quarter of a round corner

void join(std::optional<Bounds>& all, const std::optional<Bounds>& one) {
    if (!one) return;
    if (!all) all = one;
    all = {std::min(all->xMin, one->xMin), std::min(all->yMin, one->yMin), std::max(all->xMax, one->xMax),
           std::max(all->yMax, one->yMax)};
}

/** Clockwise, from the upper left. */
std::vector<Point> outline(const Bounds& area, double corner) {
    corner = std::min({corner, area.width() / 2, area.height() / 2});
    if (corner <= 0)
        return {
            {area.xMin, area.yMin}, {area.xMax, area.yMin}, {area.xMax, area.yMax}, {area.xMin, area.yMax}};
    std::vector<Point> points;
    // Angles grow clockwise because y points down. Quarter 2 runs from the left edge to the top
    // one, and the nine points of a corner include both its ends.
    const auto round = [&](double x, double y, int quarter) {
        for (int i = 0; i <= cornerSteps; ++i) {
            const double turn = (quarter + static_cast<double>(i) / cornerSteps) * std::numbers::pi / 2;
            points.push_back({x + corner * std::cos(turn), y + corner * std::sin(turn)});
        }
    };
    round(area.xMin + corner, area.yMin + corner, 2);
    round(area.xMax - corner, area.yMin + corner, 3);
    round(area.xMax - corner, area.yMax - corner, 0);
    round(area.xMin + corner, area.yMax - corner, 1);
    return points;
}

}  // namespace

// Object

std::shared_ptr<Object> Object::nobody() {
    return Group::nobody();
}

Bounds Object::area() const {
    const double w = width();
    const double h = height();
    return {-anchorX * w, -anchorY * h, (1 - anchorX) * w, (1 - anchorY) * h};
}

// The parent's transform stands on the left, so the object's own is applied first and the
// outermost last.
Transform Object::onScreen() const {
    const auto above = parent_.lock();
    return above ? above->onScreen() * transform() : transform();
}

Bounds Object::bounds() const {
    const Transform place = onScreen();
    return covers(place).value_or(Bounds{place.x, place.y, place.x, place.y});
}

Point Object::toScreen(Point own) const {
    return onScreen()(own);
}

Point Object::fromScreen(Point screen) const {
    return onScreen().inverse()(screen);
}

Ref<Group> Object::parent() const {
    return Ref<Group>(parent_.lock());
}

void Object::toFront() {
    if (const auto above = parent_.lock()) above->insert(Ref<Object>(shared_from_this()));
}

void Object::toBack() {
    if (const auto above = parent_.lock()) above->insert(Ref<Object>(shared_from_this()), 1);
}

std::vector<int> Object::way() const {
    const auto above = parent_.lock();
    if (!above) return {};
    std::vector<int> places = above->way();
    const auto is = [this](const auto& child) { return child.get() == this; };
    places.push_back(static_cast<int>(std::ranges::find_if(above->children_, is) - above->children_.begin()));
    return places;
}

// Compares child indexes from the root down: 0,2 beats 0,1,5 because it is drawn later. A child's
// way extends that of its group, so the child counts as before the group.
bool Object::isBefore(const Ref<Object>& other) const {
    return way() > other->way();
}

void Object::remove() {
    if (removed_) return;
    // Keeps the object alive: take() may drop the last other reference, and parent_ is still
    // touched after that. Set early, removed_ makes a second call return at once.
    const auto self = shared_from_this();
    removed_ = true;
    visible = false;
    stage_ = nullptr;
    listeners_.clear();
    if (const auto above = parent_.lock()) above->take(*this);
    parent_.reset();
}

bool Object::shown() const {
    if (removed_ || !visible || alpha <= 0) return false;
    const auto above = parent_.lock();
    return !above || above->shown();
}

bool Object::savePng(const std::string& file) const {
    return stage_ && stage_->inner_->saveAlone(*this, file);
}

// Group

std::shared_ptr<Group> Group::nobody() {
    return lost(std::shared_ptr<Group>(new Group));
}

template <class T>
Ref<T> Group::adopt(std::shared_ptr<T> child) {
    if (removed_) return {};
    child->stage_ = stage_;
    child->parent_ = std::static_pointer_cast<Group>(shared_from_this());
    children_.push_back(child);
    return Ref<T>(std::move(child));
}

Ref<Group> Group::group() {
    return adopt(std::shared_ptr<Group>(new Group));
}

Ref<Clip> Group::clip(double width, double height) {
    const std::shared_ptr<Clip> clip(new Clip);
    clip->areaWidth = width;
    clip->areaHeight = height;
    return adopt(clip);
}

Ref<Picture> Group::picture(std::string_view path) {
    // Adopted before show(), which finds the sheet through the stage that adopt() sets.
    const auto picture = adopt(std::shared_ptr<Picture>(new Picture));
    picture->show(path);
    if (picture->sheet_) {
        picture->ownWidth = picture->sheet_->frameWidth;
        picture->ownHeight = picture->sheet_->frameHeight;
        stage_->inner_->sheets.expect(picture->sheet_->texture);
    }
    return picture;
}

Ref<Picture> Group::picture(std::string_view path, double width, double height) {
    const auto picture = adopt(std::shared_ptr<Picture>(new Picture));
    picture->show(path);
    if (picture->sheet_) stage_->inner_->sheets.expect(picture->sheet_->texture);
    picture->ownWidth = width;
    picture->ownHeight = height;
    return picture;
}

Ref<Sprite> Group::sprite(const Frames& frames, std::string_view name) {
    const std::shared_ptr<Sprite> sprite(new Sprite);
    sprite->frames_ = frames;
    if (!name.empty()) sprite->show(name);
    if (sprite->row() && !removed_) stage_->inner_->sheets.expect(sprite->row()->sheet->texture);
    return adopt(sprite);
}

Ref<Sprite> Group::sprite(const SheetRef& sheet, std::string_view name) {
    return sprite(Frames(sheet), name);
}

Ref<Box> Group::box(double width, double height, Colour colour) {
    const std::shared_ptr<Box> box(new Box);
    box->ownWidth = width;
    box->ownHeight = height;
    box->tint = colour;
    return adopt(box);
}

Ref<Text> Group::text(std::string_view letters, std::string_view font, double size) {
    const auto text = adopt(std::shared_ptr<Text>(new Text));
    // A removed group has no stage to ask for a font. Further down, the font has to be there
    // before set(), which lays the letters out by it.
    if (!text) return text;
    text->font_ = stage_->inner_->fonts.find(font);
    text->size_ = size;
    text->set(letters);
    return text;
}

void Group::insert(const Ref<Object>& child, int index) {
    if (removed_ || !child || child->stage_ != stage_ || !child->parent_.lock()) return;
    const auto& object = child.shared();
    // A group can't go into itself or into anything it holds: the ring would keep itself alive,
    // and onScreen() would never end.
    for (const Object* above = this; above; above = above->parent_.lock().get())
        if (above == object.get()) return;
    object->parent_.lock()->take(*object);
    object->parent_ = std::static_pointer_cast<Group>(shared_from_this());
    // The object has left its old place by now, so the index fits the final order: A moved to 2 in
    // A, B, C gives B, A, C, while 3 exceeds the remaining count and appends.
    children_.insert(index < 1 || index > count() ? children_.end() : children_.begin() + index - 1, object);
}

void Group::take(const Object& child) {
    std::erase_if(children_, [&](const auto& object) { return object.get() == &child; });
}

Ref<Object> Group::child(int index) const {
    return index < 1 || index > count() ? Ref<Object>()
                                        : Ref<Object>(children_[static_cast<std::size_t>(index) - 1]);
}

int Group::indexOf(const Ref<Object>& child) const {
    const auto found = std::ranges::find(children_, child.shared());
    return found == children_.end() ? 0 : static_cast<int>(found - children_.begin()) + 1;
}

void Group::removeChildren() {
    // The list is emptied first, because each child's remove() calls take() on this group and
    // would change the list under the loop.
    for (const auto& child : std::exchange(children_, {})) child->remove();
}

void Group::remove() {
    // Object::remove() may release the last owner, and the children are still to be removed after
    // it.
    const auto self = shared_from_this();
    Object::remove();
    removeChildren();
}

// Children are measured straight in the target's units, which gives a tighter area than turning an
// upright one. A hidden child counts if it is touchable.
std::optional<Bounds> Group::covers(const Transform& from) const {
    std::optional<Bounds> all;
    for (const auto& child : children_)
        if (child->visible || child->touchable) join(all, child->covers(from * child->transform()));
    return all;
}

double Group::width() const {
    return covers({}).value_or(Bounds{}).width();
}
double Group::height() const {
    return covers({}).value_or(Bounds{}).height();
}

void Group::draw(Painter& painter) const {
    if (flat)
        painter.flat(*this);
    else
        for (const auto& child : children_) painter.object(*child);
}

// Clip

std::shared_ptr<Clip> Clip::nobody() {
    return lost(std::shared_ptr<Clip>(new Clip));
}

std::optional<Bounds> Clip::covers(const Transform& from) const {
    return from(area());
}

void Clip::draw(Painter& painter) const {
    painter.clip(*this);
}

// Picture

std::shared_ptr<Picture> Picture::nobody() {
    return lost(std::shared_ptr<Picture>(new Picture));
}

// Leaves ownWidth and ownHeight alone, so another picture is stretched to the size already set.
// Once removed, the object has no stage and keeps its sheet.
void Picture::show(std::string_view path) {
    if (stage()) sheet_ = stage()->sheet(path);
}

void Picture::draw(Painter& painter) const {
    if (sheet_) painter.frame(*sheet_, 1, area());
}

// Sprite

std::shared_ptr<Sprite> Sprite::nobody() {
    return lost(std::shared_ptr<Sprite>(new Sprite));
}

const Row* Sprite::row() const {
    return frames_.empty() ? nullptr : &frames_.rows()[static_cast<std::size_t>(row_)];
}

const std::string& Sprite::name() const {
    static const std::string none;
    return row() ? row()->name : none;
}

void Sprite::show(std::string_view name) {
    const Row* found = frames_.find(name);
    if (!found) return;
    row_ = static_cast<int>(found - frames_.rows().data());
    playing_ = false;
    frame(1);
}

void Sprite::frame(int number) {
    if (!row() || number < 1 || number > row()->count) return;
    frame_ = number;
    // Playing goes on from here: frame 3 of 8 in a row of 800 ms starts at 200 ms.
    played_ = row()->time * (number - 1) / row()->count;
}

void Sprite::play() {
    // advance() divides by the row's time, so a row without one can't play.
    if (playing_ || removed() || !row() || row()->time <= 0) return;
    if (row()->loops > 0 && played_ >= row()->time * row()->loops) frame(1);
    playing_ = true;
    // After pause() the sprite may still be on the stage's list; listed_ keeps it from being added
    // twice.
    if (listed_) return;
    listed_ = true;
    stage()->inner_->playing.push_back(std::static_pointer_cast<Sprite>(shared_from_this()));
}

void Sprite::pause() {
    playing_ = false;
}

void Sprite::advance(double milliseconds) {
    const Row& now = *row();
    played_ += milliseconds * speed;
    if (now.loops > 0 && played_ >= now.time * now.loops) {
        played_ = now.time * now.loops;
        frame_ = now.count;
        playing_ = false;
        return;
    }
    const double share = played_ / now.time;
    // With 8 frames in 800 ms, 1000 ms played is 1.25 rounds; 0.25 times 8 is 2, so frame 3 shows.
    // At a negative speed floor() keeps the share from being negative, and min() catches one
    // rounded up to 1.
    frame_ = 1 + std::min(now.count - 1, static_cast<int>((share - std::floor(share)) * now.count));
}

bool Sprite::filled(int fromLeft, int fromTop) const {
    const Sheet& sheet = *row()->sheet;
    const Bounds frame = sheet.frame(row()->first + frame_ - 1);
    return sheet.texture && sheet.texture->filled(frame.xMin + fromLeft / sheet.fileWidth,
                                                  frame.yMin + fromTop / sheet.fileHeight);
}

// Scans just the overlap, in this sprite's pixels: with both 64 wide and `by` 40 to the right,
// columns from 40 here meet those from 0 there. Scale and rotation don't count. A sprite without a
// row is 0 wide, so filled() isn't reached.
bool Sprite::meets(const Sprite& other, Point by) const {
    constexpr int step = 2;  // a narrower touch is hardly seen
    const int right = static_cast<int>(std::lround(by.x));
    const int down = static_cast<int>(std::lround(by.y));
    for (int top = std::max(0, down); top < std::min(height(), other.height() + down); top += step)
        for (int left = std::max(0, right); left < std::min(width(), other.width() + right); left += step)
            if (filled(left, top) && other.filled(left - right, top - down)) return true;
    return false;
}

double Sprite::width() const {
    return row() ? row()->sheet->frameWidth : 0;
}
double Sprite::height() const {
    return row() ? row()->sheet->frameHeight : 0;
}

void Sprite::draw(Painter& painter) const {
    if (row()) painter.frame(*row()->sheet, row()->first + frame_ - 1, area());
}

// Box

std::shared_ptr<Box> Box::nobody() {
    return lost(std::shared_ptr<Box>(new Box));
}

void Box::fill(std::string_view path) {
    if (stage()) fill(stage()->sheet(path));
}

void Box::fill(const SheetRef& sheet) {
    pattern_ = sheet;
}

void Box::draw(Painter& painter) const {
    if (!pattern_) {
        painter.shape(outline(area(), corner));
        return;
    }
    const Bounds whole = area();
    const Transform turned = Transform::of(whole.middle(), 1, 1, fillRotation);
    // A tile is a share of the box: 200 wide at fillScaleX 0.25 gives 50. Read from the right, the
    // product below shifts by shares of a tile, stretches it, then turns it around the box's
    // middle.
    const Transform tile = {.xx = ownWidth * fillScaleX, .yy = ownHeight * fillScaleY};
    // At rest, the middle of a tile lies in the middle of the box.
    painter.pattern(outline(whole, corner), *pattern_,
                    turned * tile * Transform{.x = fillX - 0.5, .y = fillY - 0.5});
}

// Text

std::shared_ptr<Text> Text::nobody() {
    return lost(std::shared_ptr<Text>(new Text));
}

void Text::set(std::string_view letters) {
    letters_ = letters;
    layOut();
}

void Text::set(double number) {
    set(numberText(number));
}

// Needs no new layout, since places and line widths are in the font's units.
void Text::size(double height) {
    size_ = height;
}

void Text::layOut() {
    places_.clear();
    lines_.assign(1, 0);
    if (!font_) return;
    // Zero stands for no letter before this one; it is set again at a line break, so that letters
    // aren't kerned across it.
    char32_t last = 0;
    for (const char32_t letter : decode(letters_)) {
        double& pen = lines_.back();
        if (letter == U'\n') {
            lines_.push_back(0);
            last = 0;
            continue;
        }
        const Glyph* glyph = font_->glyph(letter);
        // A missing letter leaves a space; if the font has no space either, it is skipped.
        if (!glyph) glyph = font_->glyph(U' ');
        if (!glyph) continue;
        pen += font_->kerning(last, letter);
        places_.push_back({glyph, pen, static_cast<int>(lines_.size()) - 1});
        pen += glyph->advance;
        last = letter;
    }
}

double Text::width() const {
    return font_ && !lines_.empty() ? *std::max_element(lines_.begin(), lines_.end()) * size_ / font_->size
                                    : 0;
}

double Text::height() const {
    return font_ ? static_cast<double>(lines_.size()) * font_->lineHeight * size_ / font_->size : 0;
}

void Text::draw(Painter& painter) const {
    if (places_.empty() || !font_->texture()) return;
    const Bounds whole = area();
    const double unit = size_ / font_->size;
    // The part of the free room that goes left of a line: in a text 160 wide, a line of 100 begins
    // 30 in when justified to the middle.
    const double share = justify == Justify::left ? 0 : justify == Justify::middle ? 0.5 : 1;
    const auto write = [&](const Place& place, const Bounds& letter) {
        const auto line = static_cast<std::size_t>(place.line);
        const Bounds& glyph = place.glyph->area;
        const double left = whole.xMin + share * (whole.width() - lines_[line] * unit) + place.x * unit;
        const double top = whole.yMin + place.line * font_->lineHeight * unit;
        painter.picture(*font_->texture(), letter,
                        {left + glyph.xMin * unit, top + glyph.yMin * unit, left + glyph.xMax * unit,
                         top + glyph.yMax * unit});
    };
    // Outlines go first for the whole text, so none covers a neighbour's face; white leaves their
    // own colours as they are. Letters drawn from a font file have none.
    painter.tint(white);
    for (const Place& place : places_)
        if (place.glyph->outline) write(place, *place.glyph->outline);
    painter.tint(tint);
    for (const Place& place : places_) write(place, place.glyph->face);
}

std::string numberText(double number) {
    // Room for the largest double, which has 309 digits when printed whole.
    char text[400];
    const bool whole = std::isfinite(number) && number == std::floor(number);
    // Minus zero prints as 0. The sum of 0.1 and 0.2 prints as 0.3, since 14 digits hide the
    // rounding error.
    std::snprintf(text, sizeof text, whole ? "%.0f" : "%.14g", number == 0 ? 0 : number);
    return text;
}

}  // namespace stage
