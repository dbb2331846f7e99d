/*
 * Fetches headers, short texts and files with curl on one worker thread, and hands the answers out
 * on the thread that polls. A request is queued under a mutex, moves to the worker's own list
 * while curl runs it, and returns through a second queue that Internet::poll() empties. Each body
 * goes into the answer's text or into a file beside the target, which is renamed only after a
 * complete, successful answer. LocalHttp answers from its own pages first and passes other
 * addresses to an Internet, if it has one.
 */
#include "device/http.h"

#include <curl/curl.h>
#include <unistd.h>

#include <algorithm>
#include <atomic>
#include <condition_variable>
#include <cstdio>
#include <ctime>
#include <mutex>
#include <thread>
#include <vector>

namespace device {

namespace {

constexpr long redirects = 5;
constexpr std::size_t largest = 4'000'000;  // bytes of a download: the largest sheet of pictures, unpacked
constexpr std::size_t longestText = 64'000;
constexpr long trickle = 100;         // bytes a second; a server that sends fewer counts as silent
constexpr int longestSleep = 60'000;  // milliseconds; a new request wakes the worker earlier

std::string small(std::string_view text) {
    std::string result(text);
    for (auto& letter : result)
        if ('A' <= letter && letter <= 'Z') letter = static_cast<char>(letter - 'A' + 'a');
    return result;
}

std::string_view trimmed(std::string_view text) {
    const auto from = text.find_first_not_of(" \t\r\n");
    // Text of blanks alone ends here; otherwise npos would go to substr as a position, which
    // throws.
    if (from == std::string_view::npos) return {};
    return text.substr(from, text.find_last_not_of(" \t\r\n") - from + 1);
}

/** Sun, 06 Nov 1994 08:49:37 GMT */
std::string httpDate(std::time_t seconds) {
    std::tm parts{};
    gmtime_r(&seconds, &parts);
    char text[40];
    std::strftime(text, sizeof text, "%a, %d %b %Y %H:%M:%S GMT", &parts);
    return text;
}

/** A file that is written beside the one it shall replace, and stands in its place only when kept. */
class Download {
  public:
    explicit Download(const std::string& file) : file_(file), part_(partOf(file)) {
        // When the file can't be opened, out_ stays null: write() then takes nothing and keep()
        // returns false.
        out_ = std::fopen(part_.c_str(), "wb");
    }
    ~Download() {
        if (!out_) return;
        std::fclose(out_);
        std::remove(part_.c_str());
    }
    Download(const Download&) = delete;
    Download& operator=(const Download&) = delete;

    std::size_t write(const char* bytes, std::size_t count) {
        // The sum counts before the bytes are written, so a file may reach exactly 4,000,000 bytes
        // and the piece that would pass that is refused whole. Curl takes a count other than its
        // own as an error and ends the transfer.
        written_ += count;
        return out_ && written_ <= largest ? std::fwrite(bytes, 1, count, out_) : 0;
    }
    bool keep() {
        if (!out_) return false;
        // The bytes must be on the disk before the rename; otherwise a power cut could leave the
        // new name on a file with holes in place of the old one.
        const bool written = std::fflush(out_) == 0 && fsync(fileno(out_)) == 0;
        const bool closed = std::fclose(out_) == 0;
        // From here the destructor has nothing to do; it would otherwise close the file twice and
        // remove the part.
        out_ = nullptr;
        if (written && closed && std::rename(part_.c_str(), file_.c_str()) == 0) return true;
        std::remove(part_.c_str());
        return false;
    }

  private:
    /** Two downloads of one file don't write into each other. */
    static std::string partOf(const std::string& file) {
        // The first download of a.png in this process writes to a.png.1.part, the next one to
        // a.png.2.part.
        static std::atomic<int> count = 0;
        return file + "." + std::to_string(++count) + ".part";
    }

    std::string file_;
    std::string part_;
    std::FILE* out_ = nullptr;
    std::size_t written_ = 0;
};

struct Request {
    std::string url;
    bool head;                           // the headers alone
    std::unique_ptr<Download> download;  // none: the text comes with the answer
    Http::Answered answered;
    HttpAnswer answer;
};

/** Curl tells one header a call. Each answer on a way of redirects begins anew with its status. */
std::size_t takeHeader(const char* bytes, std::size_t, std::size_t count, void* to) {
    auto& headers = static_cast<Request*>(to)->answer.headers;
    const std::string_view line(bytes, count);
    const auto colon = line.find(':');
    // The status line of a redirect's target drops the headers of the redirect itself.
    // "Content-Type: text/html\r\n" is stored as "text/html" under "content-type"; a name sent
    // twice keeps its last value.
    if (line.starts_with("HTTP/"))
        headers.clear();
    else if (colon != std::string_view::npos)
        headers[small(line.substr(0, colon))] = trimmed(line.substr(colon + 1));
    return count;
}

std::size_t takeBody(const char* bytes, std::size_t, std::size_t count, void* to) {
    auto& request = *static_cast<Request*>(to);
    if (request.download) return request.download->write(bytes, count);
    std::string& text = request.answer.text;
    // Returning 0 makes curl break off, so a text that is too long arrives as status 0 and no
    // text, never cut short.
    if (text.size() + count > longestText) return 0;
    text.append(bytes, count);
    return count;
}

}  // namespace

std::string HttpAnswer::header(std::string_view name) const {
    const auto found = headers.find(small(name));
    return found == headers.end() ? std::string() : found->second;
}

// Owns the curl handles and the thread that drives them. Only that thread touches the easy handles
// and running_; the game's thread reaches it through asked, done and open, under the mutex, and
// through curl_multi_wakeup, which curl allows from other threads.
struct Internet::Worker {
    explicit Worker(Patience thePatience) : patience(thePatience), thread([this] { run(); }) {}
    ~Worker() {
        // The flag must be set before the wakeup, or the thread could look at it too early and
        // sleep on for up to a minute. The multi handle goes only after the join, since the thread
        // uses it to its end.
        leaving = true;
        curl_multi_wakeup(multi);
        thread.join();
        curl_multi_cleanup(multi);
    }

    void ask(std::unique_ptr<Request> request) {
        {
            const std::lock_guard lock(mutex);
            asked.push_back(std::move(request));
            // Counted under the same lock as the queueing, so poll(true) also waits for requests
            // that the worker hasn't picked up yet.
            ++open;
        }
        curl_multi_wakeup(multi);
    }

    /** The thread: takes new requests, lets curl work, puts the finished ones aside. */
    void run() {
        while (!leaving) {
            begin();
            int running = 0;
            curl_multi_perform(multi, &running);
            int left = 0;
            while (const auto* message = curl_multi_info_read(multi, &left))
                if (message->msg == CURLMSG_DONE) end(message->easy_handle, message->data.result);
            curl_multi_poll(multi, nullptr, 0, longestSleep, nullptr);
        }
        // Transfers cut off by leaving give up their handles here. Their requests go with
        // running_, and each Download then removes its part.
        for (auto& [easy, request] : running_) {
            curl_multi_remove_handle(multi, easy);
            curl_easy_cleanup(easy);
        }
    }

    void begin() {
        std::vector<std::unique_ptr<Request>> fresh;
        {
            const std::lock_guard lock(mutex);
            fresh.swap(asked);
        }
        for (auto& request : fresh) {
            CURL* easy = curl_easy_init();
            prepare(easy, *request);
            curl_multi_add_handle(multi, easy);
            // Only the pointer moves. The Request stays where it is, so the address that prepare()
            // gave to curl holds even when the list grows.
            running_.emplace_back(easy, std::move(request));
        }
    }

    void prepare(CURL* easy, Request& request) const {
        curl_easy_setopt(easy, CURLOPT_URL, request.url.c_str());
        curl_easy_setopt(easy, CURLOPT_PROTOCOLS_STR, "http,https");
        curl_easy_setopt(easy, CURLOPT_FOLLOWLOCATION, 1L);
        curl_easy_setopt(easy, CURLOPT_MAXREDIRS, redirects);
        // Keeps curl from using signals for its timeouts, which doesn't go well with threads.
        curl_easy_setopt(easy, CURLOPT_NOSIGNAL, 1L);
        curl_easy_setopt(easy, CURLOPT_QUICK_EXIT, 1L);  // leaving doesn't wait for a name server
        curl_easy_setopt(easy, CURLOPT_CONNECTTIMEOUT_MS, patience.connect);
        // With the usual patience a transfer ends after 20 seconds below 100 bytes a second. A
        // download has no limit on its whole time, so a slow but steady one may finish.
        curl_easy_setopt(easy, CURLOPT_LOW_SPEED_LIMIT, trickle);
        curl_easy_setopt(easy, CURLOPT_LOW_SPEED_TIME, patience.silence);
        curl_easy_setopt(easy, CURLOPT_HEADERFUNCTION, takeHeader);
        curl_easy_setopt(easy, CURLOPT_HEADERDATA, &request);
        curl_easy_setopt(easy, CURLOPT_WRITEFUNCTION, takeBody);
        curl_easy_setopt(easy, CURLOPT_WRITEDATA, &request);
        if (!request.head) return;
        curl_easy_setopt(easy, CURLOPT_NOBODY, 1L);
        curl_easy_setopt(easy, CURLOPT_TIMEOUT_MS, patience.head);
    }

    void end(CURL* easy, CURLcode result) {
        const auto found = std::find_if(running_.begin(), running_.end(),
                                        [easy](const auto& one) { return one.first == easy; });
        auto request = std::move(found->second);
        running_.erase(found);
        long status = 0;
        curl_easy_getinfo(easy, CURLINFO_RESPONSE_CODE, &status);
        curl_multi_remove_handle(multi, easy);
        curl_easy_cleanup(easy);

        request->answer.status = static_cast<int>(status);
        const bool complete = result == CURLE_OK;
        // An answer such as 404 keeps its status and headers but not its file. A 200 whose
        // transfer broke off, or whose file couldn't be put in place, becomes an empty answer with
        // status 0.
        const bool kept =
            !request->download || !request->answer.ok() || (complete && request->download->keep());
        if (!complete || !kept) request->answer = {};
        // Removes the part of a download that wasn't kept, before the answer can be seen.
        request->download.reset();
        const std::lock_guard lock(mutex);
        done.push_back(std::move(request));
        --open;
        answered.notify_one();
    }

    Patience patience;
    CURLM* multi = curl_multi_init();
    std::vector<std::pair<CURL*, std::unique_ptr<Request>>> running_;  // the thread's own
    std::mutex mutex;                                                  // of what follows
    std::condition_variable answered;
    int open = 0;  // asked, and not done yet
    std::vector<std::unique_ptr<Request>> asked;
    std::vector<std::unique_ptr<Request>> done;
    std::atomic<bool> leaving = false;
    // Stays the last member: the thread starts in the constructor and uses all those above at
    // once.
    std::thread thread;
};

Internet::Internet() : Internet(Patience{}) {}

Internet::Internet(Patience patience) {
    // A static runs once in the process, however many Internets are made, and before the first
    // worker starts.
    static const auto ready = curl_global_init(CURL_GLOBAL_DEFAULT);
    static_cast<void>(ready);
    worker_ = std::make_unique<Worker>(patience);
}

// Stands here because Worker is incomplete in the header, where unique_ptr couldn't delete it.
Internet::~Internet() = default;

void Internet::head(const std::string& url, Answered answered) {
    worker_->ask(std::make_unique<Request>(Request{url, true, nullptr, std::move(answered), {}}));
}

void Internet::get(const std::string& url, const std::string& file, Answered answered) {
    auto download = file.empty() ? nullptr : std::make_unique<Download>(file);
    worker_->ask(
        std::make_unique<Request>(Request{url, false, std::move(download), std::move(answered), {}}));
}

void Internet::poll(bool all) {
    std::vector<std::unique_ptr<Request>> done;
    {
        std::unique_lock lock(worker_->mutex);
        if (all) worker_->answered.wait(lock, [this] { return worker_->open == 0; });
        // The answers are taken out under the lock and called without it. A callback may thus ask
        // for something new, which locks the same mutex.
        done.swap(worker_->done);
    }
    for (const auto& request : done)
        if (request->answered) request->answered(request->answer);
}

void LocalHttp::head(const std::string& url, Answered answered) {
    const auto page = pages.find(url);
    if (page == pages.end() && internet) return internet->head(url, std::move(answered));
    answer(page == pages.end() ? nullptr : &page->second, nullptr, std::move(answered));
}

void LocalHttp::get(const std::string& url, const std::string& file, Answered answered) {
    const auto page = pages.find(url);
    if (page == pages.end() && internet) return internet->get(url, file, std::move(answered));
    answer(page == pages.end() ? nullptr : &page->second, &file, std::move(answered));
}

// A null page means that no server answered, status 0. A null file means headers alone, an empty
// name means text in the answer, and any other name a file, written only for a status from 200 to
// 299.
void LocalHttp::answer(const Page* page, const std::string* file, Answered answered) {
    HttpAnswer answer;
    if (page) {
        answer = {page->status, page->headers};
        // emplace leaves a date that the page brings itself as it is.
        answer.headers.emplace("date", httpDate(turns_.clock().today()));
    }
    if (file && file->empty()) {
        answer.text = page ? page->body : "";
    } else if (file && answer.ok()) {
        Download download(*file);
        if (download.write(page->body.data(), page->body.size()) != page->body.size() || !download.keep())
            answer = {};
    }
    // The file is already in place when the answer comes, and the caller never hears back from
    // within its own call.
    turns_.later([answer, answered = std::move(answered)] { answered(answer); });
}

void LocalHttp::poll() {
    if (internet) internet->poll(waits);
}

}  // namespace device
