/*
 * Records what is to be shared and shows it in an alert; any button it reports calls closed, if
 * there is one.
 */
#include "device/share.h"

namespace device {

void LocalShareSheet::show(const Shared& shared, std::function<void()> closed) {
    sent.push_back(shared);
    alerts_.show({.title = "Share",
                  .text = shared.text + "\n" + shared.link + "\n" + shared.picture,
                  .buttons = {"Close"}},
                 [closed = std::move(closed)](int) {
                     if (closed) closed();
                 });
}

}  // namespace device
