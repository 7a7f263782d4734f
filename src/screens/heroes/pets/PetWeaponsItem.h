#pragma once

#include <array>
#include <vector>

#include "engine/content/Template.h"
#include "tables/rows/CPetArmsSet.h"

class Label;
class Sprite;
class WeaponItem;

// One outfit of a battle pet: its four parts, and one button that puts them all on.
class PetWeaponsItem : public Component {
    COMPONENT(PetWeaponsItem, Component)

    void Init(int charIdx, TBL::Data::CPetArmsSet outfit);
    // Follows what is owned and worn now.
    void SetButton();
    const std::vector<Ref<WeaponItem>>& Items() const { return items; }

private:
    void EquipSet();

    Ref<Node> grid, setAllEquipBtn, setOnSprite, disableButton;
    Ref<Label> setName;
    Ref<Sprite> SPImage;
    Template part;
    std::vector<Ref<WeaponItem>> items;
    TBL::Data::CPetArmsSet set;
    int nowCharIdx = 0;
};
