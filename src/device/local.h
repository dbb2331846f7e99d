// A phone made of stand-ins: what the game runs on in a window, in pictures and in tests. The stand-ins
// are open to who holds the phone, so that a test can break the store or answer an alert:
//
//   LocalDevice phone(profile, documents, clock);
//   App app(stage, phone.device);
//   phone.store.offline = true;
//   phone.alerts.answer(1);
//   phone.poll();                 // answers what was asked
#pragma once

#include "device/device.h"

namespace device {

class LocalDevice {
  public:
    LocalDevice(const Profile& profile, Documents& documents, const stage::Clock& clock);
    LocalDevice(const LocalDevice&) = delete;
    LocalDevice& operator=(const LocalDevice&) = delete;

    /** Once a frame. */
    void poll();
    /** An advertisement covers the game, which stands still meanwhile. */
    bool covered() const { return ads.showing(); }
    /** The game has asked for its end. */
    bool ended() const { return ended_; }

  private:
    Turns turns_;
    bool ended_ = false;

  public:
    LocalHttp http;
    LocalReachability reachability;
    LocalAlerts alerts;
    LocalLinks links;
    LocalShareSheet share;
    LocalPermissions permissions;
    LocalReminders reminders;
    LocalStore store;
    LocalAds ads;
    LocalGameNetwork gameNetwork;
    LocalCloud cloud;
    LocalAnalytics analytics;

    Device device;  // what the game is handed
};

}  // namespace device
