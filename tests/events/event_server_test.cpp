/*
 * Runs the event server against a clock set by hand and reads its answers with the game's own
 * parsers and picture loader. Each request goes over HTTP into one file, which the next request
 * overwrites, so a test has to look at an answer before it asks again. One test moves the clock
 * week by week and follows the announcement to the definition and pictures it leads to; the other
 * makes the server fail and recover.
 */
#include "event_server/event_server.h"

#include <gtest/gtest.h>

#include <fstream>
#include <sstream>

#include "device/http.h"
#include "folder.h"
#include "game/event_definition.h"
#include "game/server_date.h"
#include "stage/stage.h"

namespace {

constexpr std::int64_t week = 7 * 86400;
constexpr std::int64_t monday = 1'699'833'600;  // 13 November 2023, midnight

class EventServerTest : public testing::Test {
  protected:
    device::HttpAnswer get(const std::string& path) {
        device::HttpAnswer answer;
        // The callback writes into a local variable, so it has to run within the poll below,
        // before this function returns.
        internet.get(server.address() + path, (folder.path / "answer").string(),
                     [&answer](const device::HttpAnswer& got) { answer = got; });
        internet.poll(true);
        return answer;
    }
    std::string text() const {
        std::ifstream in(folder.path / "answer");
        std::ostringstream all;
        all << in.rdbuf();
        return all.str();
    }

    Folder folder;
    stage::HandClock clock{monday};
    EventServer server{ASSETS "/events", clock};
    device::Internet internet;
};

TEST_F(EventServerTest, HasAnotherEventEachWeekThatRunsAllWeek) {
    const stage::HandClock still;
    stage::Stage stage({.width = 10, .height = 10, .documents = folder.path.string()}, still);
    std::string before;
    // The clock is advanced in milliseconds, while week is in seconds.
    for (int i = 0; i < 5; ++i, clock.advance(week * 1000)) {
        const auto answer = get("/index.json");
        EXPECT_EQ(serverDate(answer.header("date")), clock.today());
        const auto said = readAnnouncement(text());
        ASSERT_TRUE(said && said->event);
        EXPECT_EQ(*said->event, server.current());
        const std::string event = "/" + std::to_string(*said->event) + "/";

        get(event + "index.json");
        const auto definition = readEventDefinition(text());
        ASSERT_TRUE(definition) << text();
        EXPECT_EQ(definition->startTime, clock.today());
        EXPECT_EQ(definition->duration, week);
        get(event + "128x128.png");
        EXPECT_TRUE(stage.download("answer", 128, 128, 4, 256, 256)->usable());
        get(event + "100x100.png");
        EXPECT_TRUE(stage.download("answer", 100, 100, 65, 1000, 700)->usable());
        // The file now holds the larger picture, so this compares its bytes with last week's.
        EXPECT_NE(text(), before);
        before = text();
    }
}

TEST_F(EventServerTest, FailsWhereItIsToldTo) {
    server.troubles("/index.json", {.status = 500});
    EXPECT_EQ(get("/index.json").status, 500);
    server.troubles("/index.json", {.cut = true});
    EXPECT_EQ(get("/index.json").status, 0);
    server.isWell();
    EXPECT_EQ(get("/index.json").status, 200);
    EXPECT_EQ(get("/2809/../../assets.json").status, 404);
    // Failed and refused requests are counted like the one that succeeded.
    EXPECT_EQ(server.asked().size(), 4U);
}

}  // namespace
