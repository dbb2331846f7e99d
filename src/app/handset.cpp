#include "app/handset.h"

#include "game/goods.h"

namespace {

stage::Screen screenOf(const device::Profile& profile, const Handset::Place& place) {
    const auto content = profile.content();
    return {.width = content.width,
            .height = content.height,
            .pixelWidth = profile.pixelWidth,
            .pixelHeight = profile.pixelHeight,
            .assets = place.assets,
            .documents = place.documents,
            .window = place.window,
            .sound = place.window || place.sound,
            .title = "Brontell"};
}

/** Both addresses must be known before the game starts. */
device::Device& prepared(device::Device& device, const Handset::Place& place) {
    device.openedBy = place.openedBy;
    device.eventServer = place.eventServer;
    return device;
}

}  // namespace

Handset::Handset(const device::Profile& profile, const Place& place, const stage::Clock& clock)
    : documents(place.documents),
      phone(profile, documents, clock),
      stage(screenOf(profile, place), clock),
      app(stage, prepared(phone.device, place)) {
    for (int slot = 1; slot <= numberOfGoods; slot++)
        phone.store.dollars[goodsId(app.game(), slot)] = goodsAt(slot).dollars;
}

void Handset::frame(bool draw) {
    phone.poll();
    stage.standStill(phone.covered());
    if (draw)
        stage.frame();
    else
        stage.advance();
}

void Handset::suspend() {
    stage.cancelTouches();
    app.suspend();
    stage.standStill(true);
}

void Handset::resume() {
    stage.standStill(false);
    app.resume();
}

void Handset::exit() {
    app.exit();
}
