// The phone, as the game sees it: what it is, and what it does for the game. Nothing here answers inside
// the call; answers come on a later turn, exactly once.
#pragma once

#include <functional>
#include <string>

#include "device/ads.h"
#include "device/alerts.h"
#include "device/analytics.h"
#include "device/cloud.h"
#include "device/documents.h"
#include "device/game_network.h"
#include "device/http.h"
#include "device/links.h"
#include "device/permissions.h"
#include "device/profile.h"
#include "device/reachability.h"
#include "device/reminders.h"
#include "device/share.h"
#include "device/store.h"

namespace device {

struct Device {
    Profile profile;
    std::string openedBy;  // the address that opened the game; empty when the player tapped its icon

    std::string eventServer;  // where it asks for events and the time; empty: where the publisher says

    Documents& documents;
    Http& http;
    Reachability& reachability;
    Alerts& alerts;
    Links& links;
    ShareSheet& share;
    Permissions& permissions;
    Reminders& reminders;
    Store& store;
    Ads& ads;
    GameNetwork& gameNetwork;
    Cloud& cloud;
    Analytics& analytics;

    /** Ends the game. It is told so first. */
    std::function<void()> quit;
};

}  // namespace device
