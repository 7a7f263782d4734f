/*
 * Puts a ready WeaponLook on screen and lets the host switch single parts afterwards.
 */
#pragma once

#include "engine/scene/Node.h"
#include "ui/views/WeaponLook.h"

class Label;
class Progress;
class Sprite;

// Draws a weapon on "UI/Weapon/Tile": picture, grade, steps, level and copies.
class WeaponTile : public Component {
    COMPONENT(WeaponTile, Component)
    using WeaponLook = App::UI::WeaponLook;

    void Show(const WeaponLook& look, bool asShadow = false);
    // Call it after Show, which sets transBox again from the look's step. The same goes for
    // ShowLevel and levelBox, while the worn mark is left alone by Show.
    void HideSteps() { transBox->SetActive(false); }
    void ShowLevel(bool shown) { levelBox->SetActive(shown); }
    void ShowWorn(bool worn) { equip->SetActive(worn); }

private:
    void DrawIcon(const WeaponLook& look, bool asShadow);
    void DrawCopies(const WeaponLook& look);
    void DrawSteps(const WeaponLook& look);

    Ref<Sprite> icon, holyIcon, treasureIcon, slot, crest, transBack, transFrame, transSlot;
    Ref<Node> holy, guild, transBox, gem1, gem2, gem3, levelBox, up, equip;
    Ref<Label> level, copies;
    Ref<Progress> bar;
};
