/*
 * Puts weapon icons on the strips of a reel. SetSlotNum stores the result and shows it at rest.
 * PlaySlot then fills each strip with that result and shuffled fillers and spins, so SetSlotNum
 * has to come first. The turning itself is SlotReel's.
 */
#include "screens/kingdom/SlotMachineWeapon.h"

#include "engine/base/Dice.h"
#include "engine/draw/Sprite.h"
#include "tables/Tables.h"
#include "tables/rows/CArms.h"

DESCRIBE_RECORD(SlotMachineWeapon::ItemGroup) {
    FIELD(icons);
    OPTIONAL_FIELD(firstIcon, lastIcon);
}

DESCRIBE(SlotMachineWeapon) {
    FIELD(itemGroups);
}

namespace {

float ScaleOf(int type) {
    return type == 10 ? 0.6f : type == 9 ? 0.8f : 0.7f;
}

void SetSprite(const Ref<Sprite>& sprite, int weapon) {
    // The icons at a strip's ends are optional fields and may be empty.
    if (!sprite) return;
    const auto arms = Table::Reader().Arms.Find(weapon);
    if (arms)
        sprite->SetSprite("Atlas/Common/" + arms.AtlasName(), arms.ArmIcon());
    else
        sprite->SetSprite("Atlas/Common/Common Icon", "icon_question01");
    sprite->GetNode()->SetLocalScale(Vec3::One() * ScaleOf(arms ? arms.Type() : 0));
}

}  // namespace

void SlotMachineWeapon::ItemGroup::SetMainImage(int weapon) const {
    SetSprite(icons.front(), weapon);
}

// With four icons and the fillers 5 and 6 the strip reads weapon, 5, 6, 5; firstIcon then repeats
// the last 5 and lastIcon the weapon. fillers must not be empty, because the index is taken modulo
// its size.
void SlotMachineWeapon::ItemGroup::SetImages(int weapon, const std::vector<int>& fillers) const {
    int last = weapon;
    for (size_t i = 0; i < icons.size(); ++i) {
        last = i == 0 ? weapon : fillers[(i - 1) % fillers.size()];
        SetSprite(icons[i], last);
    }
    SetSprite(firstIcon, last);
    SetSprite(lastIcon, weapon);
}

void SlotMachineWeapon::SetSlotNum(int weapon) {
    mainIdx = weapon;
    itemGroups.front().SetMainImage(weapon);
    Rest(1);
}

void SlotMachineWeapon::PlaySlot(std::vector<int> itemList) {
    if (itemList.empty()) itemList = {mainIdx};
    // Shuffles the copy taken by value, so the caller's list keeps its order.
    for (int left = static_cast<int>(itemList.size()); left > 1; --left)
        std::swap(itemList[left - 1], itemList[Dice::Looks().Below(0, left)]);
    for (const ItemGroup& group : itemGroups) group.SetImages(mainIdx, itemList);
    stopPos = 1;
    Spin();
}
