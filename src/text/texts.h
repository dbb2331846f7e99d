// Every word that the player reads, in the language of the phone.
//
//   title.set(texts["settings"]);
//   title.set(texts["factory"] + " 2");             // only where the language is written in letters
//   alerts.show(texts["purchase"].letters, ...);
//
// The words stand in the tables of art/text, a file for each language.
#pragma once

#include <map>
#include <string>
#include <string_view>

/** A text: letters or, in languages that the game's letters don't reach, the number of a picture of it. */
struct Phrase {
    std::string letters;
    int picture = 0;

    Phrase() = default;
    Phrase(std::string written) : letters(std::move(written)) {}
    Phrase(const char* written) : letters(written) {}
    explicit Phrase(int picture_) : picture(picture_) {}

    bool empty() const { return letters.empty() && picture == 0; }
    bool operator==(const Phrase&) const = default;
};

/** Letters go on; a picture can't, and stays as it is. */
Phrase operator+(const Phrase& text, std::string_view more);

class Texts {
  public:
    Texts() = default;
    /** `assets` is the folder of what was drawn for the game. */
    Texts(const std::string& assets, std::string_view locale);

    /** Empty where the language has no such text. */
    const Phrase& operator[](std::string_view key) const;

  private:
    std::map<std::string, Phrase, std::less<>> texts_;
};

/** Where the table of a language lies. */
std::string textFile(const std::string& assets, std::string_view name);
