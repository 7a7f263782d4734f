#pragma once

#include "engine/scene/Node.h"

class Arranger;
class DrawPanel;
class Label;
class Sprite;
class WeaponTile;
class ZYUIWrapContent;

// A weapon in a list: picture, grade, marks, level and copies. On the hero screen a tap raises an owned one over its
// neighbours, lays over it what can be done with it, and shows it on the weapon card. Results and pools show it too.
// The host decides what a tap does: `Listener::Of(row)->onClick = On(&item, &WeaponItem::SelectItem);`
class WeaponItem : public Component {
    COMPONENT(WeaponItem, Component)
    static constexpr int NO_PART = -100;

    // `charIdx` is the hero or battle pet whose list this is; `partsIdx` the pet's part, 0 to 3.
    void Init(int charIdx, int weaponIdx, const Ref<ZYUIWrapContent>& efwrap = nullptr, int partsIdx = NO_PART);
    int WeaponIndex() const { return weaponIdx; }
    // From now on a tap on an owned weapon does this and nothing else.
    void SetSelectAcion(Handler<int> action) { itemSelectAction = std::move(action); }

    // Only for the weapon that it shows.
    void RefreshWeapon(int weaponIdx);
    void SetMarkEquip();
    void SelectItem(const Ref<Node>& go);
    void UnselectItem();

    // What a box held or may hold; an unknown weapon changes nothing. The rate is in percent, of the main prize or not.
    void SetBoxOpenInfo(int weaponIdx, bool isMain = false, std::optional<float> rate = std::nullopt);

private:
    void DrawWeapon();
    int EquippedIdx() const;
    void SetActionPanel();
    void ClickDetailWeapon();
    void ClickEquipWeaponBtn();
    void ClickChangeWeaponBtn();
    void FinishEquip();

    Ref<WeaponTile> tile;
    Ref<Sprite> sprWemb, wembBG;
    Ref<Node> goActiveEffect, goBasicItem, oneButtonBgGroup, twoButtonBgGroup, mainRateGrp, subRateGrp;
    Ref<Node> buttonDetail, buttonEquip, buttonUnEquip, buttonChange;
    Ref<Label> labelmainRate, labelsubRate;
    Ref<Arranger> buttonGrid;

    int charIdx = 0, weaponIdx = 0, partsIdx = NO_PART;
    bool isActive = false, isHoly = false, isHelper = false, isBattlepet = false;
    Lease<ZYUIWrapContent> efwrap;
    Handler<int> itemSelectAction;
};
