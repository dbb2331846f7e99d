/*
 * Sends real requests through Internet to the small Server and checks both the answer and what is
 * left in the folder. Answers come out of poll(), not out of the call that asks, so keep()
 * collects them and wait() polls until one is there. wait() expects exactly one in the list, so a
 * test that asks again clears `answers` first.
 */
#include "device/http.h"

#include <gtest/gtest.h>

#include <chrono>
#include <fstream>
#include <sstream>
#include <thread>

#include "device/server.h"
#include "folder.h"

using namespace device;
using namespace std::chrono_literals;

namespace {

// Short enough that a silent or stalled server is given up within the ten seconds that wait()
// allows.
constexpr Internet::Patience impatient{.connect = 2000, .silence = 1, .head = 300};

class HttpTest : public testing::Test {
  protected:
    /** Polls until the answer comes, and a little longer to see whether it comes again. */
    HttpAnswer wait(Internet& internet) {
        const auto end = std::chrono::steady_clock::now() + 10s;
        while (answers.empty() && std::chrono::steady_clock::now() < end) {
            std::this_thread::sleep_for(2ms);
            internet.poll();
        }
        std::this_thread::sleep_for(20ms);
        internet.poll();
        EXPECT_EQ(answers.size(), 1U);
        // -1 marks that no answer came at all; a request that failed answers with 0.
        return answers.empty() ? HttpAnswer{.status = -1} : answers.front();
    }
    Http::Answered keep() {
        return [this](const HttpAnswer& answer) { answers.push_back(answer); };
    }
    std::string content() const {
        std::ostringstream all;
        all << std::ifstream(file).rdbuf();
        return all.str();
    }
    // Counts whatever lies there, so the remains of a broken download show up too.
    std::ptrdiff_t files() const {
        return std::distance(std::filesystem::directory_iterator(folder.path),
                             std::filesystem::directory_iterator());
    }

    Folder folder;
    const std::string file = folder / "index.json";
    std::vector<HttpAnswer> answers;
    Server server;
};

TEST_F(HttpTest, HeadTellsTheHeadersOfTheLastServer) {
    Internet internet(impatient);
    // "/moved" sends on to "/event" with the date "yesterday"; that one must not be what the
    // answer tells.
    for (const auto* path : {"/event", "/moved"}) {
        answers.clear();
        internet.head(server.url(path), keep());
        EXPECT_TRUE(answers.empty()) << "answered inside the call";
        const auto answer = wait(internet);
        EXPECT_EQ(answer.status, 200);
        EXPECT_EQ(answer.header("Date"), "Sun, 06 Nov 1994 08:49:37 GMT") << path;
        EXPECT_EQ(answer.header("X-None"), "");
    }
}

TEST_F(HttpTest, ACompleteDownloadReplacesTheFile) {
    // Longer than the new text, so a file merely written over from its start would keep a tail.
    std::ofstream(file) << "the old event";
    Internet internet(impatient);
    internet.get(server.url("/event"), file, keep());
    EXPECT_TRUE(wait(internet).ok());
    EXPECT_EQ(content(), "the event");
    EXPECT_EQ(files(), 1);
}

TEST_F(HttpTest, AFailedDownloadLeavesTheOldFile) {
    struct Case {
        std::string url;
        int status;
    };
    std::ofstream(file) << "the old event";
    Internet internet(impatient);
    // "/broken" promises 1000 bytes and hangs up early, "/stalled" sends as little and stays on
    // the line. Status 0 stands for no complete answer. A 404 is complete, yet its text must not
    // reach the file either.
    for (const auto& [url, status] :
         {Case{server.url("/broken"), 0}, Case{server.url("/stalled"), 0}, Case{server.url("/missing"), 404},
          Case{"http://127.0.0.1:1/", 0}, Case{"file:///etc/hostname", 0}, Case{"no address", 0}}) {
        answers.clear();
        internet.get(url, file, keep());
        EXPECT_EQ(wait(internet).status, status) << url;
        EXPECT_EQ(content(), "the old event") << url;
        EXPECT_EQ(files(), 1) << url;
    }
}

TEST_F(HttpTest, AShortTextNeedsNoFile) {
    Internet internet(impatient);
    // Without a file name the text comes in the answer itself.
    internet.get(server.url("/event"), "", keep());
    EXPECT_EQ(wait(internet).text, "the event");
    answers.clear();
    internet.get(server.url("/broken"), "", keep());
    EXPECT_FALSE(wait(internet).ok());
    EXPECT_EQ(files(), 0);
}

TEST_F(HttpTest, AFolderThatIsMissingFailsTheDownload) {
    Internet internet(impatient);
    // The folder "none" does not exist, and the download must not pass for a success.
    internet.get(server.url("/event"), folder / "none/index.json", keep());
    EXPECT_FALSE(wait(internet).ok());
}

TEST_F(HttpTest, ASilentServerIsGivenUp) {
    Internet internet(impatient);
    internet.head(server.url("/silent"), keep());
    EXPECT_EQ(wait(internet).status, 0);
}

TEST_F(HttpTest, LeavingDropsWhatIsUnderWayAtOnce) {
    const auto start = std::chrono::steady_clock::now();
    {
        // Has the usual patience, so the short limits above can't be what ends the requests. The
        // loop waits until the server has dealt with both; then the closing brace destroys
        // Internet in the midst of them. That must neither wait for the servers, nor answer, nor
        // leave part of a file.
        Internet internet;
        internet.get(server.url("/stalled"), file, keep());
        internet.head(server.url("/silent"), keep());
        while (server.guests() < 2) std::this_thread::sleep_for(1ms);
    }
    EXPECT_LT(std::chrono::steady_clock::now() - start, 2s);
    EXPECT_TRUE(answers.empty());
    EXPECT_EQ(files(), 0);
}

}  // namespace
