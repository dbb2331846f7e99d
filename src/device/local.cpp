#include "device/local.h"

namespace device {

LocalDevice::LocalDevice(const Profile& profile, Documents& documents, const stage::Clock& clock)
    : turns_(clock),
      http(turns_),
      reachability(turns_),
      alerts(turns_),
      links(alerts),
      share(alerts),
      permissions(turns_, alerts, documents.path("permissions")),
      store(turns_, alerts, profile, documents.path("store")),
      ads(turns_, alerts),
      gameNetwork(turns_, alerts),
      cloud(turns_, alerts, documents.path("cloud")),
      device{.profile = profile,
             .openedBy = {},
             .eventServer = {},
             .documents = documents,
             .http = http,
             .reachability = reachability,
             .alerts = alerts,
             .links = links,
             .share = share,
             .permissions = permissions,
             .reminders = reminders,
             .store = store,
             .ads = ads,
             .gameNetwork = gameNetwork,
             .cloud = cloud,
             .analytics = analytics,
             .quit = [this] { ended_ = true; }} {}

void LocalDevice::poll() {
    // Answers from the internet are handed out before the queued turns.
    http.poll();
    reachability.poll();
    turns_.poll();
}

}  // namespace device
