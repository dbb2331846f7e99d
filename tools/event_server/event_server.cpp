/*
 * Answers HTTP requests on threads of its own from folders numbered 1, 2, 3 and so on, one for
 * each theme. A request passes through greet() first, which dates the answer, notes the path and
 * gives the prepared trouble if there is one; otherwise the routes answer. The number of an event
 * is the count of weeks since the first Monday of 1970, and it selects the theme. The mutex guards
 * what the server's threads share with the owner. The clock is kept by reference and has to
 * outlive the server.
 */
#include "event_server/event_server.h"

#include <httplib.h>

#include <ctime>
#include <filesystem>
#include <fstream>
#include <map>
#include <mutex>
#include <nlohmann/json.hpp>
#include <optional>
#include <sstream>
#include <thread>

namespace {

constexpr std::int64_t day = 86400;
constexpr std::int64_t week = 7 * day;
constexpr std::int64_t firstMonday = 4 * day;  // 1970 began on a Thursday

constexpr const char* loopback = "127.0.0.1";
constexpr std::size_t guestsAtOnce = 4;

// Takes seconds since 1970: 950400, eleven days, gives (950400 - 345600) / 604800 = 1.
int weekOf(std::int64_t today) {
    return static_cast<int>((today - firstMonday) / week);
}

/** Tue, 15 Nov 1994 08:12:31 GMT */
std::string httpDate(std::time_t seconds) {
    std::tm parts{};
    // The variant with a buffer of its own, since several requests may be dated at once.
    gmtime_r(&seconds, &parts);
    char text[40];
    std::strftime(text, sizeof text, "%a, %d %b %Y %H:%M:%S GMT", &parts);
    return text;
}

std::optional<std::string> contentOf(const std::filesystem::path& file) {
    std::ifstream in(file, std::ios::binary);
    if (!in) return std::nullopt;
    std::ostringstream content;
    content << in.rdbuf();
    return content.str();
}

}  // namespace

struct EventServer::Desk {
    // Themes are counted up to the first gap: without folder 3, folder 4 is not found.
    Desk(std::filesystem::path events, const stage::Clock& time) : folder(std::move(events)), clock(time) {
        while (std::filesystem::exists(folder / std::to_string(themes + 1) / "index.json")) ++themes;
        http.new_task_queue = [] { return new httplib::ThreadPool(guestsAtOnce); };
        // One request per connection, so that an idle client doesn't hold one of the few threads.
        http.set_keep_alive_max_count(1);
        http.set_pre_routing_handler([this](const httplib::Request& request, httplib::Response& response) {
            return greet(request, response);
        });
        http.Get("/index.json", [this](const httplib::Request&, httplib::Response& response) {
            response.set_content(nlohmann::json{{"event", weekOf(clock.today())}}.dump(), "application/json");
        });
        // Six digits at most keep std::stoi within the range of int.
        http.Get(R"(/(\d{1,6})/(index\.json|100x100\.png|128x128\.png))",
                 [this](const httplib::Request& request, httplib::Response& response) {
                     serve(std::stoi(request.matches[1].str()), request.matches[2].str(), response);
                 });
        // The system picks a free port. Binding before the thread starts makes the address known
        // here.
        address = std::string("http://") + loopback + ":" + std::to_string(http.bind_to_any_port(loopback));
        // The constructor then waits until the server runs, so that stop() in the destructor has
        // something to stop and join() can return.
        thread = std::thread([this] { http.listen_after_bind(); });
        while (!http.is_running()) std::this_thread::yield();
    }
    ~Desk() {
        http.stop();
        thread.join();
    }

    httplib::Server::HandlerResponse greet(const httplib::Request& request, httplib::Response& response) {
        response.set_header("Date", httpDate(clock.today()));
        // Held to the end of the function, because trouble refers into the map.
        const std::lock_guard lock(mutex);
        asked.push_back(request.path);
        const auto found = troubles.find(request.path);
        if (found == troubles.end()) return httplib::Server::HandlerResponse::Unhandled;
        const Trouble& trouble = found->second;
        response.status = trouble.status;
        // Announces 1000 bytes, sends 11 and gives up; the client sees the connection break off.
        // The trouble's body isn't used here.
        if (trouble.cut)
            response.set_content_provider(1000, "image/png",
                                          [](std::size_t, std::size_t, httplib::DataSink& sink) {
                                              sink.write("only a part", 11);
                                              return false;
                                          });
        else
            response.set_content(trouble.body, "text/plain");
        return httplib::Server::HandlerResponse::Handled;
    }

    /** The themes take turns. A definition tells the week in which it is asked for. */
    void serve(int event, const std::string& name, httplib::Response& response) const {
        if (themes == 0) return missing(response);
        // With three themes, event 2954 leaves 2 and comes from folder 3; event 2955 comes from
        // folder 1.
        const auto content = contentOf(folder / std::to_string(event % themes + 1) / name);
        if (!content) return missing(response);
        if (name != "index.json") return response.set_content(*content, "image/png");
        auto definition = nlohmann::json::parse(*content);
        // The reverse of weekOf(): event 1 starts at 345600 + 604800 = 950400.
        definition["startTime"] = httpDate(firstMonday + event * week);
        definition["duration"] = week;
        response.set_content(definition.dump(), "application/json");
    }
    static void missing(httplib::Response& response) { response.status = 404; }

    std::filesystem::path folder;
    const stage::Clock& clock;
    int themes = 0;
    std::string address;

    std::mutex mutex;  // of the next two
    std::map<std::string, Trouble> troubles;
    std::vector<std::string> asked;

    httplib::Server http;
    std::thread thread;
};

EventServer::EventServer(const std::string& folder, const stage::Clock& clock)
    : desk_(std::make_unique<Desk>(folder, clock)) {}

// Defined here because unique_ptr can delete a Desk only where the type is complete.
EventServer::~EventServer() = default;

const std::string& EventServer::address() const {
    return desk_->address;
}

int EventServer::current() const {
    return weekOf(desk_->clock.today());
}

void EventServer::troubles(const std::string& path, const Trouble& trouble) {
    const std::lock_guard lock(desk_->mutex);
    desk_->troubles[path] = trouble;
}

void EventServer::isWell() {
    const std::lock_guard lock(desk_->mutex);
    desk_->troubles.clear();
}

std::vector<std::string> EventServer::asked() {
    const std::lock_guard lock(desk_->mutex);
    // Taken and emptied under one lock, so no request is lost in between.
    return std::exchange(desk_->asked, {});
}
