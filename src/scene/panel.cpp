/*
 * Puts picture, title and cross on the group that SmallDialog has made, the picture first. The
 * cross only sends crossPressed; nothing here closes the dialog.
 */
#include "scene/panel.h"

#include "scene/catalogue.h"
#include "scene/scene.h"
#include "scene/sounds.h"

Panel::Panel(Scene& scene, const PanelLook& look, const Ref<Group>& layer)
    : SmallDialog(scene, layer ? layer : scene.layers.dialogs, look.fall, look.shade, look.down),
      picture(panel->picture(look.picture)) {
    put(picture, {});
    title = Label(scene, panel, LetterSize::large, look.title);
    title->tint = look.titleColour;
    write(title, look.titlePlace);

    cross = panel->sprite(scene.sheets->upgradeIcons, "closebutton");
    // Made even when it isn't wanted, so that `cross` always holds a sprite.
    cross->visible = look.cross;
    put(cross, look.crossPlace);
    Press press{.time = 150, .ease = Ease::outQuad};
    press.ready = [this] { return ready(); };
    press.sound = scene.sounds->click;
    button(cross, std::move(press), [this] { crossPressed(); });
}
