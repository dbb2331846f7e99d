/*
 * Turns the event server's JSON text into an EventDefinition or an Announcement. The small readers
 * check type and range before they convert, because get() throws on a wrong type. Each of the
 * functions from readColours to readVersion fills its part of one shared event and answers false
 * if that part can't be. A half-filled event is dropped, so the caller gets a complete one or
 * nothing.
 */
#include "game/event_definition.h"

#include <cmath>
#include <limits>
#include <nlohmann/json.hpp>

#include "game/numbers.h"
#include "game/server_date.h"

namespace {

using nlohmann::json;

constexpr Seconds longestEvent = 366.0 * 86400;
constexpr int lastTool = 11;
constexpr std::size_t longestFile = 16'000;  // letters; both have a few hundred, and so many take no frame

/** Nothing where it can't be one: what is far too long isn't even looked at. */
json parse(const std::string& text) {
    // With exceptions switched off, broken text gives a discarded value. That and the null of
    // json() both fail the callers' is_object().
    return text.size() > longestFile ? json() : json::parse(text, nullptr, false);
}

/** A number, or a text that is one, as servers write it. */
std::optional<double> number(const json& value) {
    if (value.is_number()) return value.get<double>();
    return value.is_string() ? readNumber(value.get_ref<const std::string&>()) : std::nullopt;
}

std::optional<int> wholeNumber(const json& value, int from, int to) {
    const auto read = number(value);
    // The range comes before the cast, because a double that doesn't fit into an int has no
    // defined result there. 3 passes, as a number or as a text; 3.5 doesn't, nor does NaN, which
    // differs from its own floor.
    if (!read || *read < from || *read > to || *read != std::floor(*read)) return std::nullopt;
    return static_cast<int>(*read);
}

std::optional<stage::Colour> colour(const json& colours, const char* key) {
    const auto found = colours.find(key);
    // A longer array is let through, and its first three parts count.
    if (found == colours.end() || !found->is_array() || found->size() < 3) return std::nullopt;
    float parts[3] = {};
    for (std::size_t i = 0; i < 3; ++i) {
        const json& part = (*found)[i];
        if (!part.is_number() || part.get<double>() < 0 || part.get<double>() > 1) return std::nullopt;
        parts[i] = part.get<float>();
    }
    return stage::Colour{parts[0], parts[1], parts[2]};
}

bool readColours(const json& all, EventDefinition& event) {
    const auto colours = all.find("colors");
    if (colours == all.end() || !colours->is_object()) return false;
    const auto bg = colour(*colours, "bg"), fg = colour(*colours, "fg"), wall = colour(*colours, "wall"),
               lamp = colour(*colours, "lamp");
    if (!bg || !fg || !wall || !lamp) return false;
    event.behind = *bg;
    event.floor = *fg;
    event.wall = *wall;
    event.lamp = *lamp;
    return true;
}

bool readTimes(const json& all, EventDefinition& event) {
    const auto start = all.find("startTime"), duration = all.find("duration");
    if (start == all.end() || !start->is_string() || duration == all.end() || !duration->is_number())
        return false;
    const auto date = serverDate(start->get_ref<const std::string&>());
    event.duration = duration->get<double>();
    // The negated range refuses NaN too. Unlike the whole numbers elsewhere, a duration written as
    // a text was already turned down above.
    if (!date || *date <= 0 || !(event.duration > 0 && event.duration <= longestEvent)) return false;
    event.startTime = *date;
    return true;
}

bool readTools(const json& all, EventDefinition& event) {
    const auto tools = all.find("toolTypes");
    // Without the key the list stays empty. If it is there, it needs exactly productsPerFactory
    // types from 1 to 11, and one bad entry refuses the whole event.
    if (tools == all.end()) return true;
    if (!tools->is_array() || tools->size() != productsPerFactory) return false;
    for (const json& tool : *tools) {
        const auto type = wholeNumber(tool, 1, lastTool);
        if (!type) return false;
        event.toolTypes.add(*type);
    }
    return true;
}

bool readMotion(const json& all, EventDefinition& event) {
    const auto motion = all.find("powerUpAnimType");
    if (motion == all.end()) return true;
    // A value that can't be read leaves this empty and refuses the event; a missing key doesn't.
    event.powerUpAnimType = wholeNumber(*motion, 0, std::numeric_limits<int>::max());
    return event.powerUpAnimType.has_value();
}

bool readVersion(const json& all, EventDefinition& event) {
    const auto version = all.find("requiredEventVersion");
    // The default of 1 stays.
    if (version == all.end()) return true;
    const auto read = wholeNumber(*version, 0, std::numeric_limits<int>::max());
    event.requiredEventVersion = read.value_or(0);
    return read.has_value();
}

}  // namespace

std::optional<EventDefinition> readEventDefinition(const std::string& text) {
    const json all = parse(text);
    EventDefinition event;
    if (!all.is_object() || !readColours(all, event) || !readTimes(all, event) || !readTools(all, event) ||
        !readMotion(all, event) || !readVersion(all, event))
        return std::nullopt;
    return event;
}

std::optional<Announcement> readAnnouncement(const std::string& text) {
    const json all = parse(text);
    if (!all.is_object()) return std::nullopt;
    const auto event = all.find("event");
    if (event == all.end()) return Announcement{};
    // A missing key and an unreadable value both end in an Announcement with an empty event, while
    // 0 is kept as an answer.
    return Announcement{wholeNumber(*event, 0, std::numeric_limits<int>::max())};
}
