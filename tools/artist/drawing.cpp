/*
 * Writes the frames of a sheet as SVG texts, one for each frame. drawFrames() unfolds the sheet,
 * gives each frame its number and lets a new Drawer write it; labelled() uses a Drawer for a line
 * of letters alone. Inside the Drawer content() and element() call each other down the tree and
 * add to one string, which take() hands out at the end. Letters turn into paths, and parts and
 * icons are written out in place, so a change to one of them shows in the text.
 */
#include "drawing.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <map>
#include <utility>

namespace artist {
namespace {

constexpr int deepest = 40;            // parts within parts; beyond it a part draws itself
constexpr double usualOutline = 0.2;   // of the letters' size, half of it on either side of their edge
constexpr double lineDistance = 1.05;  // of the letters' size

// Every name has a space on both sides, because element() searches for " name " and would
// otherwise accept a piece of a longer word.
constexpr std::string_view shapes =
    " g path rect circle ellipse line polyline polygon defs linearGradient radialGradient stop clipPath mask "
    "pattern "
    "filter use symbol marker image title desc metadata feBlend feColorMatrix feComponentTransfer "
    "feComposite "
    "feConvolveMatrix feDiffuseLighting feDisplacementMap feDistantLight feDropShadow feFlood feFuncA "
    "feFuncB feFuncG "
    "feFuncR feGaussianBlur feImage feMerge feMergeNode feMorphology feOffset fePointLight "
    "feSpecularLighting "
    "feSpotLight feTile feTurbulence ";

// Attributes whose value goes through paint() before it's written.
constexpr std::array<std::string_view, 6> paints{"fill",        "stroke",         "stop-color",
                                                 "flood-color", "lighting-color", "color"};
// Attributes that <draw> uses itself; part() takes every other one for a parameter of the part.
constexpr std::array<std::string_view, 9> placing{"part", "x",      "y",       "scale", "sx",
                                                  "sy",   "rotate", "opacity", "name"};

template <class List>
bool holds(const List& list, std::string_view wanted) {
    return std::find(list.begin(), list.end(), wanted) != list.end();
}

// The parser has already turned &amp; and the like into plain signs, so they must be written back.
// These three are enough for text and for attributes in double quotes.
std::string escaped(const std::string& text) {
    std::string safe;
    for (char c : text) {
        if (c == '&')
            safe += "&amp;";
        else if (c == '<')
            safe += "&lt;";
        else if (c == '"')
            safe += "&quot;";
        else
            safe += c;
    }
    return safe;
}

/** Names inside an icon or a part are its own: every copy gets its own set. */
std::string withOwnNames(std::string text, const std::string& mark) {
    // With the mark "n3-", id="a" becomes id="n3-a" and url(#a) becomes url(#n3-a), so both still
    // meet. The space before id keeps attributes that merely end in "id" out of it.
    for (const std::string_view sign : {" id=\"", "url(#", "href=\"#"})
        for (size_t at = text.find(sign); at != std::string::npos; at = text.find(sign, at + sign.size()))
            text.insert(at + sign.size(), mark);
    return text;
}

/** Texts of <words>: spaces run together, a | starts a new line. */
std::vector<std::string> paragraphs(const std::string& text) {
    // Starts with one line, so lines.back() is there from the first sign, and an empty text gives
    // one empty line.
    std::vector<std::string> lines(1);
    for (char c : text) {
        std::string& line = lines.back();
        if (c == '|') {
            while (!line.empty() && line.back() == ' ') line.pop_back();
            lines.emplace_back();
        } else if (!std::isspace(static_cast<unsigned char>(c))) {
            // Spaces at the start of a line fall away, as the branch below wants something before
            // them: " Big   red |fox" gives "Big red" and "fox".
            line += c;
        } else if (!line.empty() && line.back() != ' ') {
            line += ' ';
        }
    }
    while (!lines.back().empty() && lines.back().back() == ' ') lines.back().pop_back();
    return lines;
}

/** Where a line may break: after spaces, and between the signs of languages that write without them. */
std::vector<std::string> pieces(const std::string& text) {
    // Joined together the pieces give the text again, which wrapped() relies on.
    std::vector<std::string> all(1);
    for (char32_t letter : decoded(text)) {
        // From 0x2e80 on a sign starts its own piece. The four marks named here don't, so they
        // stay with the sign before them and can't begin a line: "你好。" gives "你" and "好。".
        const bool own =
            letter >= 0x2e80 && letter != U'。' && letter != U'、' && letter != U'！' && letter != U'？';
        const std::string& last = all.back();
        if (!last.empty() && (last.back() == ' ' || own)) all.emplace_back();
        all.back() += encoded({&letter, 1});
    }
    return all;
}

// Serves for one frame or one label. The marks count from 1 in every Drawer, so names are unique
// within one SVG, and the same drawing gives the same text on each run, as the cache key in
// drawSheet() needs.
class Drawer {
  public:
    explicit Drawer(const Sources& sources) : sources_(sources), knowledge_(sources.knowledge()) {}

    // Moves the text out, so it's called once, when everything is drawn.
    std::string take() { return std::move(out_); }

    // Hands every node that unfold() yields to element(), together with the scope that holds
    // there.
    void content(const Document& document, pugi::xml_node parent, const Scope& scope) {
        unfold(sources_, document, parent, scope,
               [&](pugi::xml_node node, const Scope& inner) { element(document, node, inner); });
    }

    void words(const std::string& text, const pugi::xml_node node, const Scope& scope);

  private:
    struct Style {
        // All in units. A fit of 0 or less sets no limit to the width, and spacing is a factor of
        // the size.
        double size, fit, outlineWidth, spacing;
        std::string font, anchor, fill, outline;
    };

    // The usual value stands in only for an attribute that isn't there; one that is there but
    // empty gives an empty text.
    std::string read(pugi::xml_node node, const char* name, const std::string& usual,
                     const Scope& scope) const {
        const pugi::xml_attribute attribute = node.attribute(name);
        return attribute ? fill(attribute.value(), scope, knowledge_).text() : usual;
    }

    double number(pugi::xml_node node, const char* name, double usual, const Scope& scope) const {
        const pugi::xml_attribute attribute = node.attribute(name);
        if (!attribute) return usual;
        const Value value = fill(attribute.value(), scope, knowledge_);
        if (!value.isNumber()) throw Mistake(std::string(name) + "=\"" + value.text() + "\" isn't a number");
        return value.number();
    }

    // The usual value goes through paint() as well.
    std::string colour(pugi::xml_node node, const char* name, const std::string& usual,
                       const Scope& scope) const {
        return paint(read(node, name, usual, scope), scope, knowledge_);
    }

    void element(const Document& document, pugi::xml_node node, const Scope& scope) {
        // Text is filled in and escaped. Nodes that are neither text nor elements, such as
        // comments, leave nothing behind.
        if (node.type() == pugi::node_pcdata || node.type() == pugi::node_cdata) {
            out_ += escaped(fill(node.value(), scope, knowledge_).text());
            return;
        }
        if (node.type() != pugi::node_element) return;
        const std::string_view name = node.name();
        if (name == "draw") return part(document, node, scope);
        if (name == "noto") return icon(node, scope);
        if (name == "words") return words(text(node), node, scope);
        if (name == "nine") return nine(document, node, scope);
        // Unknown elements throw, so a misspelt one is told instead of leaving a hole in the
        // picture.
        if (shapes.find(" " + std::string(name) + " ") == std::string_view::npos) {
            const std::string hint = name == "text"    ? ": write <words> for letters"
                                     : name == "frame" ? ": it belongs right into a <sheet>"
                                                       : "";
            throw Mistake("<" + std::string(name) + "> isn't known here" + hint);
        }
        plain(document, node, scope);
    }

    // Takes the text directly inside the node: for a child element pugixml's value() is empty, so
    // words within one are left out.
    static std::string text(pugi::xml_node node) {
        std::string all;
        for (const pugi::xml_node child : node.children()) all += child.value();
        return all;
    }

    void plain(const Document& document, pugi::xml_node node, const Scope& scope) {
        out_ += '<';
        out_ += node.name();
        for (const pugi::xml_attribute attribute : node.attributes()) {
            // The order matters: braces are filled first, then colours worked out, then the value
            // escaped. The mark comes last, because withOwnNames() looks for the space, the name
            // and the quote together.
            std::string value = fill(attribute.value(), scope, knowledge_).text();
            if (holds(paints, attribute.name())) value = paint(value, scope, knowledge_);
            out_ += withOwnNames(' ' + std::string(attribute.name()) + "=\"" + escaped(value) + '"', mark_);
        }
        if (!node.first_child()) {
            out_ += "/>";
            return;
        }
        out_ += '>';
        content(document, node, scope);
        out_.append("</").append(node.name()).append(">");
    }

    /** Opens a group that moves, turns and sizes what is drawn into it. */
    void open(pugi::xml_node node, const Scope& scope, double size = 1) {
        // Writes the opening <g> and leaves it open: whoever calls this must add the </g>.
        const double scale = number(node, "scale", 1, scope) * size;
        // The factors multiply: scale 2, size 0.5 and sx -1 give -1 across and 1 down, which
        // mirrors the drawing.
        const double sx = number(node, "sx", 1, scope) * scale, sy = number(node, "sy", 1, scope) * scale;
        const double x = number(node, "x", 0, scope), y = number(node, "y", 0, scope);
        const double turn = number(node, "rotate", 0, scope), opacity = number(node, "opacity", 1, scope);
        std::string transform;
        // SVG applies these from right to left: the drawing is sized, then turned, then moved, so
        // x and y are in the units outside. Steps that change nothing are left out.
        if (x != 0 || y != 0) transform += "translate(" + written(x) + ' ' + written(y) + ')';
        if (turn != 0) transform += "rotate(" + written(turn) + ')';
        if (sx != 1 || sy != 1) transform += "scale(" + written(sx) + ' ' + written(sy) + ')';
        out_ += "<g";
        if (!transform.empty()) out_ += " transform=\"" + transform + '"';
        if (opacity != 1) out_ += " opacity=\"" + written(opacity) + '"';
        out_ += '>';
    }

    void part(const Document& document, pugi::xml_node node, const Scope& scope) {
        const std::string name = read(node, "part", "", scope);
        // Lets a parameter switch a part off by giving an empty name or "none".
        if (name.empty() || name == "none") return;
        const Part* part = sources_.part(name);
        if (!part) throw Mistake("there's no part '" + name + "'; there are " + sources_.partNames());
        // Starts empty and without a parent: a part sees its own parameters, not the names that
        // hold where it's drawn.
        Scope own;
        // Goes through the parameters in the order they're written. Since own grows on the way, a
        // usual value can refer to parameters before it.
        for (const pugi::xml_attribute parameter : part->node.attributes())
            if (std::string_view(parameter.name()) != "name")
                own.set(parameter.name(),
                        given(*part, parameter, node.attribute(parameter.name()), own, scope));
        // Looks at the attribute before it's filled. When braces choose the part, the parts may
        // differ in their parameters, so an unknown one is let pass below.
        const bool chosen =
            std::string_view(node.attribute("part").value()).find('{') != std::string_view::npos;
        for (const pugi::xml_attribute attribute : node.attributes())
            if (!chosen && !holds(placing, attribute.name()) && !part->node.attribute(attribute.name()))
                throw Mistake("part '" + name + "' has no parameter '" + attribute.name() + "'");
        // Counts the parts that are open at the moment; the 41st within another throws before the
        // calls run out of stack.
        if (++depth_ > deepest) throw Mistake("part '" + name + "' draws itself without end");
        open(node, scope);
        // Two copies of a part with id="a" thus get names such as "n1-a" and "n2-a". The outer
        // mark is kept, to go on with it after the part.
        const std::string mark = std::exchange(mark_, nextMark());
        try {
            content(*part->document, part->node, own);
        } catch (const Mistake& mistake) {
            // Adds the place of this <draw>, so a fault deep inside shows which drawing led there.
            throw Mistake(mistake, document.place(node));
        }
        // Set back only when all went well. A Mistake leaves drawFrames() and takes this Drawer
        // with it.
        mark_ = mark;
        --depth_;
        out_ += "</g>";
    }

    /** A parameter's value: what the drawing gives; where it gives none or an empty one, the part's own. */
    Value given(const Part& part, pugi::xml_attribute parameter, pugi::xml_attribute attribute,
                const Scope& own, const Scope& scope) const {
        // What the drawing gives is read with the drawing's scope, and the usual value below with
        // the part's own.
        if (attribute) {
            const Value value = argument(attribute.value(), scope);
            if (!value.text().empty()) return value;
        }
        return placed(*part.document, part.node, [&] { return argument(parameter.value(), own); });
    }

    /** A colour function needs no braces here: face="dark(cloth)". */
    Value argument(const char* text, const Scope& where) const {
        const Value value = fill(text, where, knowledge_);
        // Looked at after filling, so a function that came out of braces is worked out as well.
        for (const std::string_view function : {"dark(", "light(", "mix("})
            if (value.text().starts_with(function)) return evaluate(value.text(), where, knowledge_);
        return value;
    }

    void icon(pugi::xml_node node, const Scope& scope) {
        onlyKnows(node, "name size x y scale sx sy rotate opacity flip stands tint shade shine silhouette");
        const std::string name = read(node, "name", "", scope);
        if (name.empty() || name == "none") return;
        std::string body = sources_.icons().body(name);
        const Box box = sources_.icons().box(name);
        const Tint tint{colour(node, "tint", "", scope), colour(node, "shade", "", scope),
                        colour(node, "shine", "", scope)};
        const std::string silhouette = colour(node, "silhouette", "", scope);
        if (!tint.colour.empty()) body = tinted(body, tint);
        // size is the length of the longer side: a box of 128 by 64 at size 100 is scaled by 100 /
        // 128, about 0.78.
        open(node, scope, number(node, "size", 100, scope) / std::max(box.w, box.h));
        const bool flipped = Value(read(node, "flip", "no", scope)).truth();
        const bool stands = Value(read(node, "stands", "no", scope)).truth();
        // Moves the middle of the box to 0, 0, or with stands the middle of its lower edge. A box
        // of 128 by 128 at 0, 0 moves by -64 -64, or by -64 -128 when it stands. Flipping works on
        // the result, so the icon keeps its place.
        out_ += "<g transform=\"scale(" + std::string(flipped ? "-1" : "1") + " 1)translate(" +
                written(-box.x - box.w / 2) + ' ' + written(-box.y - (stands ? box.h : box.h / 2)) + ")\"";
        const std::string mark = nextMark();
        // Floods the ground with the colour and keeps it where the icon is drawn. The text ends in
        // "</filter" without its bracket, because the next one begins with ">", which otherwise
        // closes the <g>.
        if (!silhouette.empty()) {
            out_ += " filter=\"url(#" + mark + "shape)\"><filter id=\"" + mark +
                    "shape\" color-interpolation-filters=\"sRGB\"><feFlood flood-color=\"" + silhouette +
                    "\"/><feComposite in2=\"SourceAlpha\" operator=\"in\"/></filter";
        }
        // Some icons draw beyond their ground and count on being cut there.
        out_ +=
            "><svg width=\"128\" height=\"128\">" + withOwnNames(std::move(body), mark) + "</svg></g></g>";
    }

    /** A picture of `fromw` by `fromh` stretched to `w` by `h`; an `edge` all round keeps its size. */
    void nine(const Document& document, pugi::xml_node node, const Scope& scope) {
        onlyKnows(node, "fromw fromh w h edge x y scale sx sy rotate opacity");
        const double fromW = number(node, "fromw", 100, scope), fromH = number(node, "fromh", 100, scope);
        const double w = number(node, "w", fromW, scope), h = number(node, "h", fromH, scope);
        const double edge = number(node, "edge", 20, scope);
        // The middle must have a size, as its scale is divided by it below.
        if (edge * 2 >= std::min(fromW, fromH)) throw Mistake("<nine>: the edges leave no middle to stretch");
        struct Span {
            double from, fromSize, to, toSize;
        };
        // Cuts a side into edge, middle and edge, counted from the centre. From 100 to 200 with an
        // edge of 20, -50 to -30 goes to -100 to -80, -30 to 30 goes to -80 to 80, and 30 to 50
        // goes to 80 to 100.
        const auto spans = [&](double from, double to) {
            return std::array<Span, 3>{{{-from / 2, edge, -to / 2, edge},
                                        {-from / 2 + edge, from - 2 * edge, -to / 2 + edge, to - 2 * edge},
                                        {from / 2 - edge, edge, to / 2 - edge, edge}}};
        };
        open(node, scope);
        for (const Span& across : spans(fromW, w))
            for (const Span& down : spans(fromH, h)) {
                const std::string clip = nextMark() + "cut";
                // In that example an edge has the factor 20 / 20 = 1 and keeps its size, while the
                // middle has 160 / 60, about 2.67.
                const double sx = across.toSize / across.fromSize, sy = down.toSize / down.fromSize;
                // The clip lies inside the moved group, so it's in the units of the source.
                // Scaling moves the start of a piece to from * sx, and the translation makes up
                // the rest to where it belongs.
                out_ += "<clipPath id=\"" + clip + "\"><rect x=\"" + written(across.from) + "\" y=\"" +
                        written(down.from) + "\" width=\"" + written(across.fromSize) + "\" height=\"" +
                        written(down.fromSize) + "\"/></clipPath><g transform=\"translate(" +
                        written(across.to - across.from * sx) + ' ' + written(down.to - down.from * sy) +
                        ")scale(" + written(sx) + ' ' + written(sy) + ")\"><g clip-path=\"url(#" + clip +
                        ")\">";
                // The whole content is written nine times, and each time another piece of it is
                // left to see.
                content(document, node, scope);
                out_ += "</g></g>";
            }
        out_ += "</g>";
    }

    // The dash ends the number, so that "n1-" before "1a" can't be taken for "n11-" before "a".
    std::string nextMark() { return "n" + std::to_string(++marks_) + "-"; }

    // Fills each line as far as it goes. A piece that is too wide by itself still gets a line, and
    // fitted() then makes the letters smaller.
    std::vector<std::string> wrapped(const std::string& paragraph, const Style& style) const {
        std::vector<std::string> lines(1);
        for (const std::string& piece : pieces(paragraph)) {
            const std::string longer = lines.back() + piece;
            if (lines.back().empty() || width(longer, style) <= style.fit)
                lines.back() = longer;
            else
                lines.push_back(piece);
        }
        return lines;
    }

    // Spaces at the end don't count, as words() cuts them before it draws.
    double width(std::string line, const Style& style) const {
        while (!line.empty() && line.back() == ' ') line.pop_back();
        return sources_.letters().line(line, style.size, style.font).width;
    }

    // Makes style.size smaller until the lines fit, and leaves the new size in style for words()
    // to draw with.
    std::vector<std::string> fitted(const std::vector<std::string>& given, Style& style, size_t most) const {
        if (style.fit <= 0) return given;
        while (true) {
            std::vector<std::string> lines;
            // Lines are broken only when more than one is allowed, and broken anew in each round,
            // since smaller letters need fewer lines.
            for (const std::string& paragraph : given)
                for (std::string& line : most > 1 ? wrapped(paragraph, style) : std::vector{paragraph})
                    lines.push_back(std::move(line));
            double widest = 0;
            for (const std::string& line : lines) widest = std::max(widest, width(line, style));
            // Lines that the text itself asks for with | are allowed even when there are more of
            // them than most.
            if (widest <= style.fit && lines.size() <= std::max(most, given.size())) return lines;
            if (style.size < 2) throw Mistake("these words can't be made to fit");
            // Too wide: shrinks by what is lacking, so 125 for a fit of 100 turns size 30 into 24.
            // The bound of 0.995 makes sure that each round gets smaller. Narrow enough but too
            // many lines: 3 percent less.
            style.size *= widest > style.fit ? std::clamp(style.fit / widest, 0.5, 0.995) : 0.97;
        }
    }

    const Sources& sources_;
    const Knowledge& knowledge_;
    std::string out_;
    // Stands before the names that plain() writes; empty outside of parts.
    std::string mark_;
    // Counts on through the whole drawing and isn't set back, unlike depth_, so no mark comes
    // twice.
    int marks_ = 0;
    int depth_ = 0;
};

void Drawer::words(const std::string& text, const pugi::xml_node node, const Scope& scope) {
    onlyKnows(node,
              "size fill outline outline-width font anchor fit lines spacing x y scale sx sy rotate opacity");
    // The outline's width stays 0 for now, because it depends on the size that fitted() settles.
    Style style{number(node, "size", 30, scope),
                number(node, "fit", 0, scope),
                0,
                number(node, "spacing", lineDistance, scope),
                read(node, "font", "baloo", scope),
                read(node, "anchor", "middle", scope),
                colour(node, "fill", "#ffffff", scope),
                colour(node, "outline", "none", scope)};
    const double asked = style.size;
    const std::vector<std::string> lines = fitted(paragraphs(fill(text, scope, knowledge_).text()), style,
                                                  static_cast<size_t>(number(node, "lines", 1, scope)));
    // The outline shrinks with the letters: asked for at 40 and fitted at 20, the usual width of 8
    // becomes 4.
    style.outlineWidth = number(node, "outline-width", usualOutline * asked, scope) * style.size / asked;
    const double step = style.size * style.spacing, capital = sources_.letters().capital(style.size);
    // The baseline of the first line, so that the block has its middle at 0. With capitals of 20,
    // a step of 30 and three lines it's -20; the others follow at 10 and 40, and the letters reach
    // from -40 to 40.
    double y = (capital - step * static_cast<double>(lines.size() - 1)) / 2;
    std::string faces, edges;
    for (std::string line : lines) {
        while (!line.empty() && line.back() == ' ') line.pop_back();
        const Lettering lettering = sources_.letters().line(line, style.size, style.font);
        const double x = style.anchor == "start" ? 0
                         : style.anchor == "end" ? -lettering.width
                                                 : -lettering.width / 2;
        const std::string path = "<path transform=\"translate(" + written(x) + ' ' + written(y) + ")\" d=\"" +
                                 lettering.path + "\"/>";
        faces += path;
        edges += path;
        y += step;
    }
    open(node, scope);
    // The outlines of all lines come before the faces, so the edge of one line doesn't cover the
    // letters of the next. The faces then hide the inner half of the stroke.
    if (style.outline != "none")
        out_ += "<g fill=\"" + style.outline + "\" stroke=\"" + style.outline + "\" stroke-width=\"" +
                written(style.outlineWidth) + "\" stroke-linejoin=\"round\">" + edges + "</g>";
    // The fill may name a gradient of the part around it, so it needs the same mark as that
    // gradient's id.
    out_ += withOwnNames("<g fill=\"" + style.fill + "\">", mark_) + faces + "</g></g>";
}

// A frame as unfold() found it. It's drawn after the unfolding is done, so it keeps a scope of its
// own.
struct FrameSource {
    std::string name;
    pugi::xml_node node;
    Scope scope;
};

/** The frame that the next drawing of this name belongs to, counted from 0. */
size_t frameNumber(const Asset& asset, const std::string& name, std::map<std::string, int>& drawn, int next) {
    // A frame without a name follows the one drawn before it.
    if (name.empty()) return static_cast<size_t>(next);
    for (const NamedRow& row : asset.names)
        if (row.name == name) {
            // Drawing a name again fills its next picture: with "anim=3..8" the second one gives 3
            // - 1 + 1 = 3, which is frame 4 counted from 1.
            const int nth = drawn[name]++;
            if (nth >= row.count)
                throw Mistake("frame '" + name + "' is drawn " + std::to_string(nth + 1) +
                              " times, but has " + std::to_string(row.count) +
                              (row.count == 1 ? " picture" : " pictures"));
            return static_cast<size_t>(row.first - 1 + nth);
        }
    const Value number{name};
    // Numbers serve as names only on a sheet that has no names: "7" gives 6.
    if (asset.names.empty() && number.isNumber() && number.number() >= 1 && number.number() <= asset.count)
        return static_cast<size_t>(number.number()) - 1;
    std::string known;
    for (const NamedRow& row : asset.names) known += (known.empty() ? "" : ", ") + row.name;
    throw Mistake(asset.path + " has no frame '" + name + "'; it has " +
                  (known.empty() ? "1 to " + std::to_string(asset.count) : known));
}

// On a sheet with names only the named frames have to be drawn, so those marked "-" may stay
// empty. Without names every frame is needed.
std::string missingFrames(const Asset& asset, const std::vector<std::string>& frames) {
    std::string missing;
    const auto miss = [&](const std::string& name) { missing += (missing.empty() ? "" : ", ") + name; };
    for (const NamedRow& row : asset.names)
        for (int i = 0; i < row.count; ++i)
            if (frames[static_cast<size_t>(row.first - 1 + i)].empty())
                miss(row.count == 1 ? row.name : row.name + " (its picture " + std::to_string(i + 1) + ")");
    if (asset.names.empty())
        for (size_t i = 0; i < frames.size(); ++i)
            if (frames[i].empty()) miss(std::to_string(i + 1));
    return missing;
}

// Puts 0, 0 in the middle of the frame: 100 by 60 gives the viewBox "-50 -30 100 60". The border
// isn't part of it; paintSheet() leaves it free.
std::string opened(const Asset& asset) {
    const std::string w = std::to_string(asset.width), h = std::to_string(asset.height);
    return "<svg xmlns=\"http://www.w3.org/2000/svg\" xmlns:xlink=\"http://www.w3.org/1999/xlink\" width=\"" +
           w + "\" height=\"" + h + "\" viewBox=\"" + written(-asset.width / 2.0) + ' ' +
           written(-asset.height / 2.0) + ' ' + w + ' ' + h + "\">";
}

}  // namespace

std::vector<std::string> drawFrames(const Sources& sources, const SheetSource& sheet, const Asset& asset) {
    const Document& document = *sheet.document;
    // Builds on the sheet's own scope, and adds the file and the frame's size for drawings to use.
    Scope scope(&sheet.scope);
    scope.set("file", Value(asset.path));
    scope.set("frame.w", Value(static_cast<double>(asset.width)));
    scope.set("frame.h", Value(static_cast<double>(asset.height)));

    std::vector<FrameSource> found;
    bool loose = false;
    // Gathers first and draws later, because only at the end is it known whether the sheet holds
    // frames or one loose picture. Text beside the frames is passed over.
    unfold(sources, document, sheet.node, scope, [&](pugi::xml_node node, const Scope& inner) {
        if (std::string_view(node.name()) == "frame") {
            onlyKnows(node, "name");
            found.push_back({fill(node.attribute("name").value(), inner, sources.knowledge()).text(), node,
                             inner.flat()});
        } else if (node.type() == pugi::node_element) {
            loose = true;
        }
    });
    if (loose && !found.empty())
        throw Mistake(document.place(sheet.node),
                      "a sheet holds frames, or one picture without <frame>, not both");
    // The sheet itself becomes its single frame; without a name it gets number 0.
    if (loose) found.push_back({"", sheet.node, scope.flat()});

    std::vector<std::string> frames(static_cast<size_t>(asset.count));
    std::map<std::string, int> drawn;
    int next = 0;
    for (const FrameSource& frame : found)
        placed(document, frame.node, [&] {
            const size_t number = frameNumber(asset, frame.name, drawn, next);
            // Reached by frames without a name when there are more of them than the sheet holds.
            if (number >= frames.size())
                throw Mistake(asset.path + " has only " + std::to_string(asset.count) + " frames");
            // Two aliases of one frame are counted apart in drawn, so drawing both shows up here.
            if (!frames[number].empty())
                throw Mistake("frame " + std::to_string(number + 1) + " of " + asset.path +
                              " is drawn twice");
            Drawer drawer(sources);
            drawer.content(document, frame.node, frame.scope);
            frames[number] = opened(asset) + drawer.take() + "</svg>";
            // Also set after a named frame, so nameless ones go on from there.
            next = static_cast<int>(number) + 1;
        });
    const std::string missing = missingFrames(asset, frames);
    if (!missing.empty()) throw Mistake(document.place(sheet.node), asset.path + " lacks frames: " + missing);
    return frames;
}

// Builds a <words> node in memory, so a label obeys the same rules as words in a drawing. It asks
// for no number of lines and thus gets one, made smaller until it fits. The result has no <svg>
// around it; contactSheet() puts it into its page.
std::string labelled(const Sources& sources, const std::string& text, double x, double y, double size,
                     double fit) {
    pugi::xml_document note;
    pugi::xml_node node = note.append_child("words");
    node.append_attribute("x") = x;
    node.append_attribute("y") = y;
    node.append_attribute("size") = size;
    node.append_attribute("fit") = fit;
    node.append_attribute("fill") = "#2b211a";
    Drawer drawer(sources);
    drawer.words(text, node, Scope());
    return drawer.take();
}

}  // namespace artist
