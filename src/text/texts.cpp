/*
 * Fills a map of phrases by key once, from the language's table, and replaces written line breaks
 * and {ok} on the way. In a pictured language the keys table then overwrites each text that has a
 * picture number, while a key without one keeps its letters.
 */
#include "text/texts.h"

#include <algorithm>
#include <cassert>
#include <cctype>

#include "text/locale.h"
#include "text/table.h"

namespace {

void replaceAll(std::string& text, std::string_view sign, std::string_view meaning) {
    // The search goes on behind what was put in, so a meaning that holds the sign itself can't
    // loop forever.
    for (auto at = text.find(sign); at != std::string::npos; at = text.find(sign, at + meaning.size()))
        text.replace(at, sign.size(), meaning);
}

}  // namespace

Phrase operator+(const Phrase& text, std::string_view more) {
    Phrase longer = text;
    if (text.picture == 0) longer.letters += more;
    return longer;
}

Texts::Texts(const std::string& assets, std::string_view locale) {
    const TextTable words(textFile(assets, locale));
    for (int row = 0; row < words.rows(); ++row) {
        std::string letters = words.at(row, "text");
        replaceAll(letters, "\\n", "\n");
        texts_[words.at(row, "key")] = letters;
    }
    // A copy, taken once all rows are in: the row of "ok" may come after those that use it, and
    // the loop below changes the texts in the map.
    const std::string ok = (*this)["ok"].letters;
    for (auto& [key, text] : texts_) replaceAll(text.letters, "{ok}", ok);
    if (!isPictured(locale)) return;
    const TextTable keys(textFile(assets, "keys"));
    for (int row = 0; row < keys.rows(); ++row)
        if (const int picture = keys.number(row, "picture")) texts_[keys.at(row, "key")] = Phrase(picture);
}

const Phrase& Texts::operator[](std::string_view key) const {
    static const Phrase nothing;
    const auto found = texts_.find(key);
    // In builds with asserts a missing key stops the program, unless there are no texts at all.
    assert((found != texts_.end() || texts_.empty()) && "no such text");
    return found == texts_.end() ? nothing : found->second;
}

std::string textFile(const std::string& assets, std::string_view name) {
    std::string file(name);
    std::ranges::transform(file, file.begin(), [](unsigned char c) { return std::tolower(c); });
    return assets + "/text/" + file + ".tsv";
}
