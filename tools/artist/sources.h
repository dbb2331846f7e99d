// What people draw and write under art/: named colours, tables, parts and sheets. All of it is read at the
// start; parts and sheets stay as they are until a picture needs them.
#pragma once

#include <filesystem>
#include <functional>
#include <map>
#include <memory>
#include <pugixml.hpp>
#include <string>
#include <vector>

#include "expression.h"
#include "icons.h"
#include "letters.h"
#include "mistake.h"
#include "table.h"

namespace artist {

/** A file of parts or sheets. */
struct Document {
    std::string file;
    std::string text;
    pugi::xml_document xml;

    Place place(pugi::xml_node node) const;
};

struct Part {
    const Document* document;
    pugi::xml_node node;
};

/** A sheet as it stands in its file, with the names that hold where it stands. */
struct SheetSource {
    std::string path;
    const Document* document;
    pugi::xml_node node;
    Scope scope;
};

class Sources {
  public:
    /** `memory` is where measured icons are remembered. */
    Sources(const std::filesystem::path& art, const std::filesystem::path& memory);

    const Part* part(const std::string& name) const;
    std::string partNames() const;
    const Table& table(const std::string& name) const;
    const Knowledge& knowledge() const { return knowledge_; }
    const std::vector<SheetSource>& sheets() const { return sheets_; }
    /** Faults found while reading: the rest can be drawn all the same. */
    const std::vector<std::string>& faults() const { return faults_; }

    Icons& icons() const { return *icons_; }
    const Letters& letters() const { return *letters_; }

  private:
    void readColours(const std::filesystem::path& file);
    const Document* readDocument(const std::filesystem::path& file, const std::string& shownAs);
    void collectParts(const Document& document);
    void collectSheets(const Document& document);

    std::map<std::string, std::string, std::less<>> colours_;
    std::map<std::string, Table> tables_;
    std::vector<std::unique_ptr<Document>> documents_;
    std::map<std::string, Part> parts_;
    std::vector<SheetSource> sheets_;
    std::vector<std::string> faults_;
    Knowledge knowledge_;
    std::unique_ptr<Icons> icons_;
    std::unique_ptr<Letters> letters_;
};

/** Calls `act` for every child of `parent`, once <each>, <repeat>, <if> and <let> among them are resolved. */
using Act = std::function<void(pugi::xml_node, const Scope&)>;
void unfold(const Sources& sources, const Document& document, pugi::xml_node parent, const Scope& scope,
            const Act& act);

/** Complains about attributes that an element of ours doesn't have: mostly they are slips of the pen. */
void onlyKnows(pugi::xml_node node, std::string_view attributes);

/** Runs `work`; a Mistake in it that has no place yet gets that of the node. */
template <class Work>
auto placed(const Document& document, pugi::xml_node node, Work work) {
    try {
        return work();
    } catch (const Mistake& mistake) {
        if (mistake.placed()) throw;
        throw Mistake(document.place(node), mistake.what());
    }
}

}  // namespace artist
