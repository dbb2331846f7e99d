// A small server on this computer that behaves well or badly, by the address that is asked.
#pragma once

#include <arpa/inet.h>
#include <netinet/in.h>
#include <sys/socket.h>
#include <unistd.h>

#include <algorithm>
#include <atomic>
#include <string>
#include <thread>
#include <vector>

// Serves one guest after another on a thread of its own: one read, one reply, then the next.
class Server {
  public:
    Server() {
        sockaddr_in address{};
        address.sin_family = AF_INET;
        address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
        socklen_t size = sizeof address;
        // The port in `address` is still 0, so the system picks a free one; getsockname then tells
        // which.
        bind(door_, reinterpret_cast<sockaddr*>(&address), size);
        listen(door_, 16);
        getsockname(door_, reinterpret_cast<sockaddr*>(&address), &size);
        base_ = "http://127.0.0.1:" + std::to_string(ntohs(address.sin_port));
        // Last, when the door is open and the address is known.
        thread_ = std::thread([this] { serve(); });
    }
    ~Server() {
        // Makes the waiting accept fail, which ends serve(). Until the join the thread may still
        // use door_ and kept_, so both are closed after it.
        shutdown(door_, SHUT_RDWR);
        thread_.join();
        close(door_);
        for (const int guest : kept_) close(guest);
    }

    std::string url(const std::string& path) const { return base_ + path; }
    int guests() const { return guests_; }

  private:
    void serve() {
        for (int guest = accept(door_, nullptr, nullptr); guest >= 0;
             guest = accept(door_, nullptr, nullptr)) {
            std::string asked(4096, '\0');
            // A failed read gives -1, which becomes an empty text.
            asked.resize(
                static_cast<std::size_t>(std::max<ssize_t>(0, read(guest, asked.data(), asked.size()))));
            // In "GET /event HTTP/1.1" the blanks are at 3 and 10, so 10 - 3 - 1 = 6 characters
            // are taken from 4 on. Searching from 5 passes the first blank of "HEAD " too.
            const auto path = asked.substr(asked.find(' ') + 1, asked.find(' ', 5) - asked.find(' ') - 1);
            const auto text = answer(path, asked.starts_with("HEAD"));
            // A guest who has hung up must not end the test program with a signal.
            send(guest, text.data(), text.size(), MSG_NOSIGNAL);
            ++guests_;
            // Left open, so that the guest can't tell that nothing more will come.
            if (path == "/silent" || path == "/stalled")
                kept_.push_back(guest);
            else
                close(guest);
        }
    }

    static std::string answer(const std::string& path, bool head) {
        if (path == "/silent") return "";
        if (path == "/moved")
            return "HTTP/1.1 302 Found\r\nDate: yesterday\r\nLocation: /event\r\nContent-Length: 0\r\n\r\n";
        if (path == "/missing") return "HTTP/1.1 404 Not Found\r\nContent-Length: 4\r\n\r\nnone";
        const std::string headers = "HTTP/1.1 200 OK\r\nDate: Sun, 06 Nov 1994 08:49:37 GMT\r\n";
        if (path == "/broken" || path == "/stalled")
            return headers + "Content-Length: 1000\r\n\r\nonly a part";
        // HEAD gets the length of "the event", 9, but not the text.
        return headers + "Content-Length: 9\r\n\r\n" + (head ? "" : "the event");
    }

    int door_ = socket(AF_INET, SOCK_STREAM, 0);
    std::string base_;
    // Counted on the serving thread and read by the test.
    std::atomic<int> guests_ = 0;
    std::vector<int> kept_;
    std::thread thread_;
};
