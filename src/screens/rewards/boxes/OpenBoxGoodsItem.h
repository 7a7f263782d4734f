#pragma once

#include <map>
#include <optional>
#include <string>

#include "engine/scene/Node.h"
#include "screens/rewards/boxes/BoxGoods.h"

class Label;
class Sprite;
class WeaponItem;
class ZYUIPartclePlay;

// One thing that came out of a box: a weapon's card in the light of its grade, or a picture, with name and number.
class OpenBoxGoodsItem : public Component {
    COMPONENT(OpenBoxGoodsItem, Component)

    // `isBox`: it stands over a box, where the lights are larger than the cards.
    void Init(const BoxGoods& goods, bool isBox);
    void ClearData() { reward.reset(); }
    int Idx() const { return reward ? reward->idx : -1; }

    // Lets it jump out, with sparks and its sound; the answer is how long that takes.
    Wait Reveal();

private:
    void OnCreate() override;
    void ShowWeapon(const BoxGoods& goods, bool isBox);
    void ShowThing(const BoxGoods& goods);
    void ShowLight(const std::string& path);

    Ref<Label> labelTitle, labelCount, labelFirst;
    Ref<Sprite> iconCharacter, iconAsset, iconBuff;
    Ref<Node> basicItem, effects;
    Ref<WeaponItem> weaponItem;
    std::string soundNormal, soundRare;

    std::optional<BoxGoods> reward;
    bool isRare = false;
    Ref<ZYUIPartclePlay> partclePlay;
    std::map<std::string, Ref<Node>> lights;  // made when first wanted
};
