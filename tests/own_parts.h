// A phone of stand-ins, some of which the test has made itself.
//
//   device::Device device = withOwn(phone, store, phone.gameNetwork);
#pragma once

#include "device/local.h"

inline device::Device withOwn(device::LocalDevice& phone, device::Store& store,
                              device::GameNetwork& gameNetwork) {
    const device::Device& usual = phone.device;
    return {.profile = usual.profile,
            .openedBy = {},
            .documents = usual.documents,
            .http = usual.http,
            .reachability = usual.reachability,
            .alerts = usual.alerts,
            .links = usual.links,
            .share = usual.share,
            .permissions = usual.permissions,
            .reminders = usual.reminders,
            .store = store,
            .ads = usual.ads,
            .gameNetwork = gameNetwork,
            .cloud = usual.cloud,
            .analytics = usual.analytics,
            .quit = {}};
}
