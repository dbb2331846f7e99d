/*
 * Works out the small expressions that stand between braces in a text, and settles which colour a
 * paint text means. A filled text hands each braced part to a reader that parses and computes in a
 * single pass, with no tree in between, so a branch that isn't wanted still has to be read
 * through. Values carry a text and, where that text reads as one, a number. Names are looked up in
 * the scopes from the inside out, then among the known colours. Colour functions and paint texts
 * call each other, since a paint may be an expression and an expression may need a paint. Errors
 * in expressions and paints are thrown as Mistake.
 */
#include "expression.h"

#include <algorithm>
#include <array>
#include <charconv>
#include <cmath>
#include <cstdint>
#include <numbers>

#include "mistake.h"

namespace artist {
namespace {

constexpr double darker = 0.8;    // the side away from the light
constexpr double lighter = 1.18;  // the side towards it

// Channels run from 0 to 255 but are kept as fractions, and may go past either end while they are
// scaled or mixed; writeColour() brings them back.
struct Colour {
    double r = 0, g = 0, b = 0;
};

// The whole text must be a finite number: "12px" and "inf" give nothing.
std::optional<double> readNumber(std::string_view text) {
    double number = 0;
    const char* begin = text.data();
    const char* end = begin + text.size();
    // from_chars doesn't accept a leading plus, so it is stepped over here.
    if (begin != end && *begin == '+') ++begin;
    auto [stop, error] = std::from_chars(begin, end, number);
    if (begin == end || error != std::errc() || stop != end || !std::isfinite(number)) return std::nullopt;
    return number;
}

std::optional<Colour> readColour(std::string_view text) {
    if (text.empty() || text[0] != '#' || (text.size() != 4 && text.size() != 7)) return std::nullopt;
    const size_t digits = text.size() == 4 ? 1 : 2;
    std::array<double, 3> parts{};
    for (size_t i = 0; i < 3; ++i) {
        int part = 0;
        const char* at = text.data() + 1 + i * digits;
        auto [stop, error] = std::from_chars(at, at + digits, part, 16);
        if (error != std::errc() || stop != at + digits) return std::nullopt;
        // A single digit stands for itself doubled, and 17 does that: 8 becomes 136, which is
        // 0x88, and f becomes 255.
        parts[i] = digits == 1 ? part * 17 : part;
    }
    return Colour{parts[0], parts[1], parts[2]};
}

std::string writeColour(const Colour& colour) {
    std::string text = "#";
    for (double part : {colour.r, colour.g, colour.b}) {
        // Clamping comes before rounding, so the value stays within 0 to 255 and both digit
        // lookups stay inside the sixteen digits.
        const int whole = static_cast<int>(std::lround(std::clamp(part, 0.0, 255.0)));
        text += "0123456789abcdef"[whole / 16];
        text += "0123456789abcdef"[whole % 16];
    }
    return text;
}

/** The same for the same seed, on every machine: 0 up to 1. */
double scatter(const std::string& seed) {
    std::uint64_t hash = 1469598103934665603ULL;
    // Going through unsigned char keeps bytes above 127 alike where plain char is signed and where
    // it isn't.
    for (unsigned char c : seed) hash = (hash ^ c) * 1099511628211ULL;
    hash ^= hash >> 33;
    hash *= 0xff51afd7ed558ccdULL;
    hash ^= hash >> 33;
    // The top 53 bits are as many as a double holds exactly, so the quotient can't round up to 1.
    return static_cast<double>(hash >> 11) / static_cast<double>(1ULL << 53);
}

/** One line of a text of the game's, where \n parts them; the first is 1. Nothing beyond the last. */
std::string lineOf(std::string_view text, double wanted) {
    // The separator is two characters, a backslash and an n, not a real line break, hence the step
    // of 2. With "a\nb", 2 drops "a" and its separator and leaves "b"; 1 or less gives the first
    // line.
    for (; wanted > 1; --wanted) {
        const size_t end = text.find("\\n");
        if (end == std::string_view::npos) return {};
        text.remove_prefix(end + 2);
    }
    return std::string(text.substr(0, text.find("\\n")));
}

std::string listed(std::vector<std::string> names) {
    // A name set in several nested scopes comes in more than once; sorting puts the repeats side
    // by side so that unique() can drop them.
    std::sort(names.begin(), names.end());
    names.erase(std::unique(names.begin(), names.end()), names.end());
    std::string text;
    for (const std::string& name : names) text += (text.empty() ? "" : ", ") + name;
    return text.empty() ? "none" : text;
}

/** Reads and works out an expression in one go, from left to right. */
class Reader {
  public:
    // Keeps a view and two references, no copies, so the text, scope and knowledge must outlive
    // the reader.
    Reader(std::string_view text, const Scope& scope, const Knowledge& knowledge)
        : text_(text), scope_(scope), knowledge_(knowledge) {}

    Value whole() {
        Value value = choice();
        space();
        // Anything left over is a mistake; without this check "1 2" would quietly give 1.
        if (at_ < text_.size()) wrong("can't read it from '" + std::string(text_.substr(at_)) + "' on");
        return value;
    }

  private:
    [[noreturn]] void wrong(const std::string& what) const {
        throw Mistake("in {" + std::string(text_) + "}: " + what);
    }

    void space() {
        while (at_ < text_.size() && std::isspace(static_cast<unsigned char>(text_[at_]))) ++at_;
    }

    // Matches by prefix, so where one sign begins another the longer must be tried first. Spaces
    // are skipped even when the sign isn't there.
    bool take(std::string_view sign) {
        space();
        if (text_.substr(at_, sign.size()) != sign) return false;
        at_ += sign.size();
        return true;
    }

    // Takes the word only if no name goes on after it, so "order" isn't read as "or" followed by
    // "der".
    bool takeWord(std::string_view word) {
        space();
        const size_t end = at_ + word.size();
        if (text_.substr(at_, word.size()) != word || (end < text_.size() && isNamePart(text_[end])))
            return false;
        at_ = end;
        return true;
    }

    // The dot belongs to names, so "1.5" and a dotted name are each read as one piece.
    static bool isNamePart(char c) {
        return std::isalnum(static_cast<unsigned char>(c)) || c == '_' || c == '.';
    }

    double number(const Value& value) const {
        if (!value.isNumber()) wrong("'" + value.text() + "' isn't a number");
        return value.number();
    }

    // Loosest of the levels; each one calls the next tighter: choice, or, and, not, comparison,
    // sum, product, sign, single value. Both branches are read to get past them, but the one not
    // taken is idle: with n at 0, "n == 0 ? 0 : 10 / n" gives 0 and doesn't complain about the
    // division. Faults of syntax are reported even there.
    Value choice() {
        Value test = either();
        if (!take("?")) return test;
        // An outer idle branch must keep everything within it idle, so the old state is combined
        // with the new one and put back at the end.
        const bool before = idle_;
        idle_ = before || !test.truth();
        Value first = choice();
        if (!take(":")) wrong("a ':' is missing after '?'");
        idle_ = before || test.truth();
        Value second = choice();
        idle_ = before;
        return test.truth() ? first : second;
    }

    // Gives 1 or 0, not one of the operands. Once the left side is true the right is read idle, so
    // it can't fail over a value that doesn't matter.
    Value either() {
        Value left = both();
        while (takeWord("or")) {
            const bool before = idle_;
            idle_ = before || left.truth();
            const Value right = both();
            idle_ = before;
            left = Value(left.truth() || right.truth() ? 1.0 : 0.0);
        }
        return left;
    }

    // As with either(), but the right side goes idle once the left is false, so "n != 0 and 10 / n
    // > 2" is fine for n at 0.
    Value both() {
        Value left = negated();
        while (takeWord("and")) {
            const bool before = idle_;
            idle_ = before || !left.truth();
            const Value right = negated();
            idle_ = before;
            left = Value(left.truth() && right.truth() ? 1.0 : 0.0);
        }
        return left;
    }

    // Sits above comparison, so "not a == b" means not (a == b).
    Value negated() {
        if (takeWord("not")) return Value(negated().truth() ? 0.0 : 1.0);
        return comparison();
    }

    Value comparison() {
        const Value left = sum();
        // The two-character signs come first, or "<=" would be taken as "<" with a stray "="
        // behind it. One comparison is read at most: "1 < 2 < 3" stops at the second sign, and
        // whole() rejects it.
        for (std::string_view sign : {"==", "!=", "<=", ">=", "<", ">"}) {
            if (!take(sign)) continue;
            return Value(holds(left, sign, sum()) ? 1.0 : 0.0);
        }
        return left;
    }

    bool holds(const Value& left, std::string_view sign, const Value& right) const {
        // Two values that both read as numbers are compared as numbers, so '1.0' equals 1;
        // otherwise their texts must match exactly.
        const bool numbers = left.isNumber() && right.isNumber();
        const bool same = numbers ? left.number() == right.number() : left.text() == right.text();
        if (sign == "==") return same;
        if (sign == "!=") return !same;
        // Operands in an idle branch may be placeholders that aren't numbers, so this has to come
        // before number() can complain.
        if (idle_) return false;
        const double a = number(left), b = number(right);
        return sign == "<" ? a < b : sign == ">" ? a > b : sign == "<=" ? a <= b : a >= b;
    }

    // Plus adds two numbers and joins texts otherwise. It goes from left to right, so 1 + 2 + 'a'
    // is "3a" while 'a' + 1 + 2 is "a12".
    Value sum() {
        Value left = product();
        while (true) {
            if (take("+")) {
                const Value right = product();
                if (left.isNumber() && right.isNumber())
                    left = Value(left.number() + right.number());
                else
                    left = Value(left.text() + right.text());
            } else if (take("-")) {
                left = counted(left, product(), [](double a, double b) { return a - b; });
            } else {
                return left;
            }
        }
    }

    // The remainder takes the sign of the divisor, unlike fmod: -1 % 4 is -1 - 4 * floor(-0.25),
    // which is 3. That suits counting round in a circle.
    Value product() {
        Value left = signedValue();
        while (true) {
            if (take("*"))
                left = counted(left, signedValue(), [](double a, double b) { return a * b; });
            else if (take("/"))
                left = divided(left, signedValue(), [](double a, double b) { return a / b; });
            else if (take("%"))
                left = divided(left, signedValue(),
                               [](double a, double b) { return a - b * std::floor(a / b); });
            else
                return left;
        }
    }

    template <class Work>
    Value counted(const Value& left, const Value& right, Work work) const {
        // In an idle branch the operands aren't looked at, and 0 stands in for the result.
        return idle_ ? Value(0.0) : Value(work(number(left), number(right)));
    }

    template <class Work>
    Value divided(const Value& left, const Value& right, Work work) const {
        if (!idle_ && number(right) == 0) wrong("it divides by 0");
        return counted(left, right, work);
    }

    Value signedValue() {
        if (take("-")) return counted(Value(0.0), signedValue(), [](double a, double b) { return a - b; });
        return single();
    }

    // The smallest piece: something in brackets, a quoted text, a colour, a number, a call or a
    // name. The first character decides which, except that a call is told from a name by the
    // bracket after it.
    Value single() {
        space();
        if (take("(")) {
            Value value = choice();
            if (!take(")")) wrong("a ')' is missing");
            return value;
        }
        if (take("'")) {
            // There is no escape, so a quoted text can't hold a ' itself.
            const size_t end = text_.find('\'', at_);
            if (end == std::string_view::npos) wrong("a text has no closing '");
            std::string text(text_.substr(at_, end - at_));
            at_ = end + 1;
            return Value(std::move(text));
        }
        if (at_ < text_.size() && text_[at_] == '#') return colourLiteral();
        const size_t start = at_;
        while (at_ < text_.size() && isNamePart(text_[at_])) ++at_;
        const std::string name(text_.substr(start, at_ - start));
        if (name.empty())
            wrong(at_ < text_.size() ? "didn't expect '" + std::string(1, text_[at_]) + "'"
                                     : "it ends too soon");
        if (std::isdigit(static_cast<unsigned char>(name[0])) || name[0] == '.') {
            if (auto value = readNumber(name)) return Value(*value);
            wrong("'" + name + "' is neither a number nor a name");
        }
        if (take("(")) return call(name);
        return named(name);
    }

    // Takes every hex digit that follows and leaves the length to readColour(), so "#ff00" is
    // refused as a whole rather than cut to "#ff0".
    Value colourLiteral() {
        const size_t start = at_++;
        while (at_ < text_.size() && std::isxdigit(static_cast<unsigned char>(text_[at_]))) ++at_;
        std::string text(text_.substr(start, at_ - start));
        if (!readColour(text)) wrong("'" + text + "' isn't a colour: write #rgb or #rrggbb");
        return Value(std::move(text));
    }

    // The scope comes before the colours, so a parameter hides a colour of the same name. Unknown
    // names pass in an idle branch.
    Value named(const std::string& name) const {
        if (const Value* value = scope_.find(name)) return *value;
        if (auto colour = knowledge_.colour(name)) return Value(*colour);
        if (idle_) return Value();
        wrong("there's no '" + name + "' here. Known names: " + listed(scope_.names()) +
              ", and the colours of colours.tsv");
    }

    Value call(const std::string& name) {
        std::vector<Value> given;
        if (!take(")")) {
            do given.push_back(choice());
            while (take(","));
            if (!take(")")) wrong("a ')' is missing after " + name + "(");
        }
        // The arguments have been read by now, which is all an idle branch needs; even an unknown
        // function passes there.
        return idle_ ? Value(0.0) : result(name, given);
    }

    void expect(const std::string& name, const std::vector<Value>& given, size_t least, size_t most) const {
        if (given.size() < least || given.size() > most)
            wrong(name + "() can't take " + std::to_string(given.size()) + " values");
    }

    // Going through paint() lets colour functions take names and paint expressions as well as hex.
    // Paints with no channels to work on, such as "none" or "url(...)", get through paint() but
    // are refused here.
    Colour colour(const Value& value) const {
        const std::string text = paint(value.text(), scope_, knowledge_);
        if (auto colour = readColour(text)) return *colour;
        wrong("'" + value.text() + "' isn't a colour");
    }

    Value result(const std::string& name, const std::vector<Value>& given) const {
        // A second argument replaces the usual factor. dark('#646464') takes 100 * 0.8 = 80 and
        // gives "#505050"; light() on a channel of 255 reaches 300.9 and is clamped to 255.
        const auto scaled = [&](double usual) {
            expect(name, given, 1, 2);
            const double k = given.size() > 1 ? number(given[1]) : usual;
            const Colour c = colour(given[0]);
            return Value(writeColour({c.r * k, c.g * k, c.b * k}));
        };
        if (name == "dark") return scaled(darker);
        if (name == "light") return scaled(lighter);
        if (name == "mix") {
            expect(name, given, 2, 3);
            const Colour a = colour(given[0]), b = colour(given[1]);
            // 0 gives the first colour and 1 the second; left out, it is halfway.
            const double t = given.size() > 2 ? number(given[2]) : 0.5;
            return Value(
                writeColour({std::lerp(a.r, b.r, t), std::lerp(a.g, b.g, t), std::lerp(a.b, b.b, t)}));
        }
        if (name == "cell") {
            expect(name, given, 3, 3);
            return knowledge_.cell(given[0].text(), given[1].text(), given[2].text());
        }
        if (name == "line") {
            expect(name, given, 2, 2);
            return Value(lineOf(given[0].text(), number(given[1])));
        }
        if (name == "pick") {
            expect(name, given, 2, 1000);
            const double which = number(given[0]);
            const size_t count = given.size() - 1;
            // Choices count from 0 and wrap both ways, and fractions are cut off. With three
            // choices, 4 gives 4 - 1 * 3 = 1, the second; -1 gives -1 + 3 = 2, the last. The added
            // 1 skips the index argument itself.
            return given[1 + static_cast<size_t>(which - std::floor(which / count) * count)];
        }
        if (name == "random") {
            expect(name, given, 1, 1);
            // Nothing is remembered between calls, so the same seed gives the same number again;
            // different draws need different seeds.
            return Value(scatter(given[0].text()));
        }
        if (name == "min" || name == "max") {
            expect(name, given, 1, 1000);
            double best = number(given[0]);
            for (const Value& value : given)
                best = name == "min" ? std::min(best, number(value)) : std::max(best, number(value));
            return Value(best);
        }
        return Value(counting(name, given));
    }

    double counting(const std::string& name, const std::vector<Value>& given) const {
        static constexpr double degree = std::numbers::pi / 180;
        // The root is what remains at the end of this function, so a name added here without its
        // own line below would come out as a square root.
        const bool known = name == "round" || name == "floor" || name == "ceil" || name == "abs" ||
                           name == "sqrt" || name == "sin" || name == "cos";
        if (!known) wrong("there's no function " + name + "()");
        expect(name, given, 1, 1);
        const double x = number(given[0]);
        // Halves go up, also below zero: -2.5 gives -2, where std::round would give -3.
        if (name == "round") return std::floor(x + 0.5);
        if (name == "floor") return std::floor(x);
        if (name == "ceil") return std::ceil(x);
        if (name == "abs") return std::abs(x);
        if (name == "sin") return std::sin(x * degree);
        if (name == "cos") return std::cos(x * degree);
        if (x < 0) wrong("there's no root of a negative number");
        return std::sqrt(x);
    }

    std::string_view text_;
    const Scope& scope_;
    const Knowledge& knowledge_;
    size_t at_ = 0;
    bool idle_ = false;  // in the branch not taken: read it, but don't complain
};

bool looksLikeName(std::string_view text) {
    return !text.empty() && std::isalpha(static_cast<unsigned char>(text[0])) &&
           std::all_of(text.begin(), text.end(),
                       [](unsigned char c) { return std::isalnum(c) || c == '_' || c == '.'; });
}

}  // namespace

// The text is rounded to four decimals while the number stays exact: 1 / 3 shows as "0.3333" but
// goes on being calculated in full.
Value::Value(double number) : text_(written(number)), number_(number) {}
// Reads the member, since the parameter has been moved from by then; text_ must therefore be
// declared before number_.
Value::Value(std::string text) : text_(std::move(text)), number_(readNumber(text_)) {}
double Value::number() const {
    return number_.value_or(0);
}
// False are the empty text, "no", "false" and anything that reads as zero, such as "0.0"; every
// other text is true.
bool Value::truth() const {
    return !text_.empty() && text_ != "no" && text_ != "false" && !(number_ && *number_ == 0);
}

// Replaces or adds in this scope alone; a value of the same name further out is hidden, not
// changed.
void Scope::set(std::string name, Value value) {
    for (auto& [known, old] : values_)
        if (known == name) {
            old = std::move(value);
            return;
        }
    values_.emplace_back(std::move(name), std::move(value));
}

// The innermost match wins. The pointer leads into the scope's own storage, and the outer scopes
// must still be alive.
const Value* Scope::find(std::string_view name) const {
    for (const Scope* scope = this; scope; scope = scope->outer_)
        for (const auto& [known, value] : scope->values_)
            if (known == name) return &value;
    return nullptr;
}

// Outer values go in first, so that inner ones of the same name overwrite them.
Scope Scope::flat() const {
    Scope all = outer_ ? outer_->flat() : Scope();
    for (const auto& [name, value] : values_) all.set(name, value);
    return all;
}

std::vector<std::string> Scope::names() const {
    std::vector<std::string> names;
    for (const Scope* scope = this; scope; scope = scope->outer_)
        for (const auto& [name, value] : scope->values_) names.push_back(name);
    return names;
}

Value evaluate(std::string_view expression, const Scope& scope, const Knowledge& knowledge) {
    return Reader(expression, scope, knowledge).whole();
}

// Text outside the braces is kept as it is: "a{1+1}b" gives "a2b".
Value fill(std::string_view text, const Scope& scope, const Knowledge& knowledge) {
    size_t open = text.find('{');
    if (open == std::string_view::npos) return Value(std::string(text));
    std::string filled;
    size_t at = 0;
    while (open != std::string_view::npos) {
        // The first } ends the expression, even inside a quoted text, so an expression can't
        // contain one.
        const size_t close = text.find('}', open);
        if (close == std::string_view::npos)
            throw Mistake("'" + std::string(text) + "' has a { without its }");
        const Value value = evaluate(text.substr(open + 1, close - open - 1), scope, knowledge);
        // A text that is one expression and nothing else returns its value untouched, so "{1/3}"
        // keeps its exact number rather than the rounded text.
        if (open == 0 && close + 1 == text.size()) return value;
        filled.append(text.substr(at, open - at)).append(value.text());
        at = close + 1;
        open = text.find('{', at);
    }
    filled.append(text.substr(at));
    return Value(std::move(filled));
}

// Turns a paint text into one that SVG can take. Ready-made paints and the empty text pass through
// first, so a parameter called "none" is never asked.
std::string paint(const std::string& text, const Scope& scope, const Knowledge& knowledge) {
    if (text.empty() || text[0] == '#' || text.starts_with("url(") || text.starts_with("rgb")) return text;
    if (text == "none" || text == "transparent" || text == "currentColor" || text == "inherit") return text;
    if (looksLikeName(text)) {
        // The value found is resolved with an empty scope, so a parameter "leaf" that holds "leaf"
        // leads to the colour of that name instead of calling itself for ever.
        if (const Value* value = scope.find(text)) return paint(value->text(), Scope(), knowledge);
        if (auto colour = knowledge.colour(text)) return *colour;
        throw Mistake("'" + text + "' isn't a colour of colours.tsv, nor a parameter or column here");
    }
    // Calls such as "dark(leaf)" may stand here without braces; "url(" and "rgb" were let through
    // above and don't get this far.
    if (text.find('(') != std::string::npos) return evaluate(text, scope, knowledge).text();
    throw Mistake("'" + text + "' isn't a colour");
}

// At most four decimals, no exponent and no trailing zeros: 2.50001 becomes "2.5".
std::string written(double number) {
    const double rounded = std::round(number * 1e4) / 1e4;
    std::array<char, 64> text{};
    // Small negatives such as -0.00001 round to minus zero; the plain 0.0 keeps "-0" out of the
    // text.
    auto [end, error] = std::to_chars(text.data(), text.data() + text.size(), rounded == 0 ? 0.0 : rounded,
                                      std::chars_format::fixed);
    // A number too long for the 64 characters falls back to to_string().
    return error == std::errc() ? std::string(text.data(), end) : std::to_string(number);
}

}  // namespace artist
