// The small language between braces: {w-16}, {dark(cloth)}, {hat != 'none'}. A value is a text, and a number
// too where the text reads as one. Colours are texts such as #58b84a.
#pragma once

#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace artist {

class Value {
  public:
    Value() = default;
    Value(double number);
    Value(std::string text);

    const std::string& text() const { return text_; }
    bool isNumber() const { return number_.has_value(); }
    double number() const;
    /** Nothing, 0 and "no" are false. */
    bool truth() const;

  private:
    std::string text_;
    std::optional<double> number_;
};

/** Names and their values, looked for from the inside out. */
class Scope {
  public:
    explicit Scope(const Scope* outer = nullptr) : outer_(outer) {}

    void set(std::string name, Value value);
    const Value* find(std::string_view name) const;
    /** The same names and values, standing alone. */
    Scope flat() const;
    /** All names that can be used here, for messages. */
    std::vector<std::string> names() const;

  private:
    const Scope* outer_;
    std::vector<std::pair<std::string, Value>> values_;
};

/** What expressions can ask beyond their scope. */
struct Knowledge {
    /** The value of a named colour, or nothing. */
    std::function<std::optional<std::string>(std::string_view)> colour;
    /** A cell of a table: its name, the first column's value in the row, the column. */
    std::function<Value(const std::string&, const std::string&, const std::string&)> cell;
};

/** Works out one expression, without its braces. */
Value evaluate(std::string_view expression, const Scope& scope, const Knowledge& knowledge);

/** Replaces every {expression} in a text. */
Value fill(std::string_view text, const Scope& scope, const Knowledge& knowledge);

/** What a paint attribute (fill, stroke) means: a colour's name, a colour function, or SVG's own words. */
std::string paint(const std::string& text, const Scope& scope, const Knowledge& knowledge);

/** A number as SVG likes it: 12, 0.333, never 1e-05. */
std::string written(double number);

}  // namespace artist
