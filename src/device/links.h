// Ways out of the game: a page in the browser, another app by its address, the store's page for rating.
#pragma once

#include <functional>
#include <string>
#include <vector>

#include "device/alerts.h"

namespace device {

class Links {
  public:
    virtual ~Links() = default;
    virtual bool canOpen(const std::string& url) const = 0;
    /** In the browser, or in the app that such addresses belong to. False when nobody takes it. */
    virtual bool open(const std::string& url) = 0;
    /** A page that lies over the game, for phones without a browser. */
    virtual void popup(const std::string& url) = 0;
    /** The store's own question what this game is worth. */
    virtual void rate() = 0;
};

/** Hands addresses to the desktop, where there is one, and remembers them. */
class LocalLinks : public Links {
  public:
    explicit LocalLinks(Alerts& alerts) : alerts_(alerts) {}

    bool fails = false;                               // nobody takes any address
    std::vector<std::string> apps;                    // that take addresses of their own: "fb://"
    std::function<bool(const std::string&)> desktop;  // opens an address; the window gives it
    std::vector<std::string> opened;

    bool canOpen(const std::string& url) const override;
    bool open(const std::string& url) override;
    void popup(const std::string& url) override;
    void rate() override;

  private:
    Alerts& alerts_;
};

}  // namespace device
