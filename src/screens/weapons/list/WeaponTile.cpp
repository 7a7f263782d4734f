/*
 * Draws a WeaponLook on the tile's nodes in three parts: picture and grade, copies, and steps.
 * Show writes the visible state of the nodes both ways, on and off, so one tile can be used again
 * for another weapon.
 */
#include "screens/weapons/list/WeaponTile.h"

#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"
#include "engine/widgets/Progress.h"
#include "ui/views/Data.h"

DESCRIBE(WeaponTile) {
    FIELD(icon, holyIcon, treasureIcon, slot, crest, holy, guild, transBox, transBack, transFrame, transSlot);
    FIELD(gem1, gem2, gem3, levelBox, level, bar, copies, up, equip);
}

namespace {

constexpr Color IN_FULL{1, 1, 1, 1}, SILHOUETTE{0, 0, 0, 1};

}  // namespace

void WeaponTile::Show(const WeaponLook& look, bool asShadow) {
    DrawIcon(look, asShadow);
    DrawCopies(look);
    DrawSteps(look);
    levelBox->SetActive(look.owned);
    level->SetText(look.levelText);
}

void WeaponTile::DrawIcon(const WeaponLook& look, bool asShadow) {
    using enum WeaponLook::Icon;
    // One sprite for each kind of icon; only the one that matches is filled and shown, the other
    // two are hidden.
    const std::pair<WeaponLook::Icon, const Ref<Sprite>&> icons[] = {
        {WEAPON, icon}, {HOLY, holyIcon}, {TREASURE, treasureIcon}};
    for (const auto& [kind, sprite] : icons) {
        sprite->GetNode()->SetActive(kind == look.icon);
        if (kind != look.icon) continue;
        sprite->SetSprite(look.atlas, look.sprite);
        // A black tint blots out the picture's colours and leaves its outline.
        sprite->tint = asShadow ? SILHOUETTE : IN_FULL;
    }
    holy->SetActive(look.icon == HOLY);
    guild->SetActive(look.isGuild);
    crest->SetSpriteName(look.gradeSprite);
    // Without colours the slot and the step background keep the tints they had.
    if (!look.colours) return;
    slot->tint = look.colours->icon;
    transBack->tint = look.colours->trans;
}

void WeaponTile::DrawCopies(const WeaponLook& look) {
    copies->SetText(look.progress);
    bar->SetValue(look.bar);
    bar->Foreground()->tint = App::UI::Data::WeaponProgressbarColor(look.isMax);
    up->SetActive(look.isRipe);
}

void WeaponTile::DrawSteps(const WeaponLook& look) {
    transBox->SetActive(look.step > 0);
    transFrame->SetSpriteName(look.frame);
    transSlot->SetSpriteName(look.gemSlot);
    int gem = 0;
    // Counts the gems from 1 and lights those up to the step: at step 2 gem1 and gem2 show and
    // gem3 does not; at step 0 none do.
    for (const Ref<Node>& shown : {gem1, gem2, gem3}) shown->SetActive(++gem <= look.step);
}
