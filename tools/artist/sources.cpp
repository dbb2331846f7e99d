/*
 * Reads the folder of art into memory and unfolds the elements each, repeat, if and let, handing
 * every other node to a function of the caller's. unfold and its helpers call one another, and
 * each level opens a scope that points to the one around it. The constructor sets up the lookups
 * for expressions, then reads colours, tables, parts and sheets in that order, because finding the
 * sheets can already loop over tables. A Mistake in one file joins the list of faults, and reading
 * goes on with the next.
 */
#include "sources.h"

#include <algorithm>
#include <array>

namespace artist {
namespace {

// What <draw> does with a part itself; a part can't have parameters of these names.
constexpr std::array<std::string_view, 9> placing{"part", "x",      "y",       "scale", "sx",
                                                  "sy",   "rotate", "opacity", "name"};

// A missing folder counts as an empty one. The paths are sorted because a directory comes in no
// fixed order, and the order decides which of two parts with one name is reported.
std::vector<std::filesystem::path> filesIn(const std::filesystem::path& folder, const std::string& ending) {
    std::vector<std::filesystem::path> files;
    if (!std::filesystem::is_directory(folder)) return files;
    for (const auto& entry : std::filesystem::recursive_directory_iterator(folder))
        if (entry.path().extension() == ending) files.push_back(entry.path());
    std::sort(files.begin(), files.end());
    return files;
}

/** Attributes like test="hat != 'none'" and times="8": an expression, with or without its braces. */
Value worked(const std::string& text, const Scope& scope, const Knowledge& knowledge) {
    // Without a brace the whole text is one expression, so 8 and {4 * 2} both work.
    return text.find('{') == std::string::npos ? evaluate(text, scope, knowledge)
                                               : fill(text, scope, knowledge);
}

void eachRow(const Sources& sources, const Document& document, pugi::xml_node node, const Scope& scope,
             const Act& act) {
    onlyKnows(node, "row from to where");
    const Knowledge& knowledge = sources.knowledge();
    const Table& table = sources.table(fill(node.attribute("row").value(), scope, knowledge).text());
    // A missing attribute gives no limit on that side. Limits are worked out once in the outer
    // scope, so they can't use the row's columns; where can.
    const auto limit = [&](const char* name) {
        const pugi::xml_attribute attribute = node.attribute(name);
        return attribute ? std::optional(worked(attribute.value(), scope, knowledge).number()) : std::nullopt;
    };
    const auto from = limit("from"), to = limit("to");
    const std::string where = node.attribute("where").value();
    for (size_t row = 0; row < table.rows.size(); ++row) {
        Scope inner(&scope);
        inner.set("row", Value(static_cast<double>(row + 1)));
        for (size_t column = 0; column < table.columns.size(); ++column)
            inner.set(table.columns[column], Value(table.rows[row][column]));
        // from and to compare with the first column if it is a number, otherwise with the row's
        // count from 1. With ids 10, 20 and 30, from 20 starts at the second row; with words as
        // ids, from 2 does.
        const Value id(table.rows[row][0]);
        const double number = id.isNumber() ? id.number() : static_cast<double>(row + 1);
        if ((from && number < *from) || (to && number > *to)) continue;
        if (!where.empty() && !worked(where, inner, knowledge).truth()) continue;
        unfold(sources, document, node, inner, act);
    }
}

void repeat(const Sources& sources, const Document& document, pugi::xml_node node, const Scope& scope,
            const Act& act) {
    onlyKnows(node, "times as");
    const Value times = worked(node.attribute("times").value(), scope, sources.knowledge());
    // Text and more than 10000 rounds are refused. Zero or less draws nothing, and 2.5 gives three
    // rounds: 0, 1 and 2.
    if (!times.isNumber() || times.number() > 10000) throw Mistake("<repeat> needs times=\"...\", a number");
    for (int i = 0; i < times.number(); ++i) {
        Scope inner(&scope);
        // A fresh scope for every round, counted from 0, under the name i unless the element gives
        // another.
        inner.set(node.attribute("as").as_string("i"), Value(static_cast<double>(i)));
        unfold(sources, document, node, inner, act);
    }
}

}  // namespace

void onlyKnows(pugi::xml_node node, std::string_view attributes) {
    // The spaces around both sides make only whole names match: without them ro would pass as a
    // piece of row.
    for (const pugi::xml_attribute attribute : node.attributes())
        if ((" " + std::string(attributes) + " ").find(" " + std::string(attribute.name()) + " ") ==
            std::string::npos)
            throw Mistake("<" + std::string(node.name()) + "> has no '" + attribute.name() + "'; it knows " +
                          std::string(attributes));
}

void unfold(const Sources& sources, const Document& document, pugi::xml_node parent, const Scope& outer,
            const Act& act) {
    // What a let sets holds for the siblings after it and for what is inside them, and ends with
    // this parent; a let within an if isn't seen outside the if.
    Scope scope(&outer);
    const Knowledge& knowledge = sources.knowledge();
    for (const pugi::xml_node node : parent.children()) {
        const std::string_view name = node.name();
        // A return in here ends the work on one child only; the loop goes on with the next.
        placed(document, node, [&] {
            if (name == "each") return eachRow(sources, document, node, scope, act);
            if (name == "repeat") return repeat(sources, document, node, scope, act);
            if (name == "if") {
                onlyKnows(node, "test");
                if (worked(node.attribute("test").value(), scope, knowledge).truth())
                    unfold(sources, document, node, scope, act);
                return;
            }
            if (name == "let") {
                // Attributes are set from left to right, so one may use those before it in the
                // same let.
                for (const pugi::xml_attribute attribute : node.attributes())
                    scope.set(attribute.name(), fill(attribute.value(), scope, knowledge));
                return;
            }
            // Text nodes come here too, so the caller's function has to sort them out.
            act(node, scope);
        });
    }
}

Place Document::place(pugi::xml_node node) const {
    const std::ptrdiff_t offset = std::max<std::ptrdiff_t>(0, node.offset_debug());
    return {file, 1 + static_cast<int>(std::count(text.begin(), text.begin() + offset, '\n'))};
}

Sources::Sources(const std::filesystem::path& art, const std::filesystem::path& memory) {
    // Both lookups hold a pointer to this object and read its maps when they are called, so they
    // can be set up while the maps are still empty, but the object must stay where it is.
    knowledge_.colour = [this](std::string_view name) -> std::optional<std::string> {
        const auto found = colours_.find(name);
        return found == colours_.end() ? std::nullopt : std::optional(found->second);
    };
    knowledge_.cell = [this](const std::string& name, const std::string& id, const std::string& column) {
        const Table& from = table(name);
        if (from.column(column) < 0) throw Mistake("the table '" + name + "' has no column '" + column + "'");
        // The first column is the id, and the first row that has it wins.
        for (size_t row = 0; row < from.rows.size(); ++row)
            if (from.rows[row][0] == id) return Value(from.at(row, column));
        throw Mistake("the table '" + name + "' has no row '" + id + "'");
    };
    const std::filesystem::path packages = art / "node_modules";
    icons_ = std::make_unique<Icons>(packages / "@iconify-json/noto/icons.json", memory);
    letters_ = std::make_unique<Letters>(packages);

    // Messages show the path from the art folder on, such as art/parts/tree.svg, wherever that
    // folder lies.
    const auto shownAs = [&](const std::filesystem::path& file) {
        return (art.filename() / file.lexically_relative(art)).string();
    };
    // Only a Mistake is kept for the list; any other exception leaves the constructor.
    const auto trying = [&](auto work) {
        try {
            work();
        } catch (const Mistake& mistake) {
            faults_.emplace_back(mistake.what());
        }
    };
    trying([&] { readColours(art / "colours.tsv"); });
    // Both folders fill one map under the file's name without its ending, so expressions don't say
    // which folder a table is from.
    for (const char* folder : {"tables", "text"})
        for (const auto& file : filesIn(art / folder, ".tsv"))
            trying([&] { tables_.emplace(file.stem().string(), readTable(file, shownAs(file))); });
    for (const auto& file : filesIn(art / "parts", ".svg"))
        trying([&] { collectParts(*readDocument(file, shownAs(file))); });
    for (const auto& file : filesIn(art / "sheets", ".svg"))
        trying([&] {
            // A file of sheets can hold parts of its own; collectSheets passes over them.
            const Document& document = *readDocument(file, shownAs(file));
            collectParts(document);
            collectSheets(document);
        });
}

void Sources::readColours(const std::filesystem::path& file) {
    const Table table = readTable(file, "art/colours.tsv");
    for (size_t row = 0; row < table.rows.size(); ++row) {
        try {
            // paint gets the lookup that reads this same map, so a row can find the colours above
            // it but not those below.
            colours_[table.at(row, "name")] = paint(table.at(row, "colour"), Scope(), knowledge_);
        } catch (const Mistake& mistake) {
            throw Mistake(table.place(row), mistake.what());
        }
    }
}

const Document* Sources::readDocument(const std::filesystem::path& file, const std::string& shownAs) {
    // Held by pointer, so that a document stays at its address while the list grows: parts and
    // sheets keep pointers to it.
    documents_.push_back(std::make_unique<Document>());
    Document& document = *documents_.back();
    document.file = shownAs;
    document.text = readFile(file);
    // load_buffer parses a copy, which leaves the text whole for counting lines. The extra flag
    // keeps a text of blanks when it is an element's only content.
    const pugi::xml_parse_result result = document.xml.load_buffer(
        document.text.data(), document.text.size(), pugi::parse_default | pugi::parse_ws_pcdata_single);
    if (!result) {
        // The offset of the error is held within the text before the lines up to it are counted.
        const auto end =
            document.text.begin() + std::min<std::ptrdiff_t>(result.offset, std::ssize(document.text));
        throw Mistake({shownAs, 1 + static_cast<int>(std::count(document.text.begin(), end, '\n'))},
                      std::string("this isn't well-formed XML: ") + result.description());
    }
    if (std::string_view(document.xml.document_element().name()) != "art")
        throw Mistake({shownAs, 1}, "the outermost element must be <art>");
    return &document;
}

void Sources::collectParts(const Document& document) {
    // Only direct children of the outermost element are looked at, with no unfolding.
    for (const pugi::xml_node node : document.xml.document_element().children("part")) {
        const std::string name = node.attribute("name").value();
        if (name.empty()) throw Mistake(document.place(node), "this part has no name");
        // The attributes of a part are its parameters. name is on the list as well, but here it is
        // the part's own and so allowed.
        for (const pugi::xml_attribute attribute : node.attributes())
            if (std::string_view(attribute.name()) != "name" &&
                std::find(placing.begin(), placing.end(), attribute.name()) != placing.end())
                throw Mistake(document.place(node), "part '" + name + "' can't have a parameter '" +
                                                        attribute.name() +
                                                        "': <draw> uses it itself to place the part");
        // emplace leaves an existing entry alone, so known is the first part of this name and the
        // message can tell where it stands.
        const auto [known, fresh] = parts_.emplace(name, Part{&document, node});
        if (!fresh)
            throw Mistake(document.place(node), "part '" + name + "' stands in " +
                                                    known->second.document->place(known->second.node).text() +
                                                    " too");
    }
}

void Sources::collectSheets(const Document& document) {
    unfold(*this, document, document.xml.document_element(), Scope(),
           [&](pugi::xml_node node, const Scope& scope) {
               const std::string_view name = node.name();
               // Parts were collected before, and text between the elements means nothing here.
               if (name == "part" || node.type() != pugi::node_element) return;
               if (name != "sheet")
                   throw Mistake("<" + std::string(name) + "> can't stand here: only <sheet> and <part> can");
               // One element may name several files, parted by spaces, and each becomes a sheet of
               // its own; two spaces in a row give an empty piece, which is skipped. The sheet
               // takes scope.flat() because the scopes of unfold end before the sheet is used.
               for (const std::string& path :
                    split(fill(node.attribute("file").value(), scope, knowledge_).text(), ' '))
                   if (!path.empty()) sheets_.push_back({path, &document, node, scope.flat()});
           });
}

// An unknown name gives null, unlike table(), which throws; the caller has to check.
const Part* Sources::part(const std::string& name) const {
    const auto found = parts_.find(name);
    return found == parts_.end() ? nullptr : &found->second;
}

std::string Sources::partNames() const {
    std::string names;
    for (const auto& [name, part] : parts_) names += (names.empty() ? "" : ", ") + name;
    return names;
}

const Table& Sources::table(const std::string& name) const {
    const auto found = tables_.find(name);
    if (found == tables_.end()) throw Mistake("there's no table '" + name + "' in art/tables and art/text");
    return found->second;
}

}  // namespace artist
