/*
 * Draws a reward card from a kind, a count and an index. Init stores the three and runs SetData,
 * which hides all pictures and then lets Show choose between weapon, box and plain icon. Each of
 * these branches switches on its own picture and returns the name for the label. The flag isSlot
 * decides between the shop's atlas and the common one. SetMultiply writes to the same label as the
 * count, so it has to follow Init to have an effect.
 */
#include "screens/rewards/CRewardItem.h"

#include "core/enums/REWARD_TYPE.h"
#include "engine/base/Text.h"
#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"
#include "tables/lookups/ArmsBoxDesc.h"
#include "tables/rows/CArms.h"
#include "ui/helpers/Formats.h"
#include "ui/helpers/Icons.h"
#include "ui/helpers/RewardNames.h"

DESCRIBE(CRewardItem) {
    FIELD(showCount, isSlot, WeaponSize);
    FIELD(labelBonus, labelText, spIcon, spArmsBox, spWpIconList, goWeaponGrp, goCommonGrp);
}

namespace {

using enum App::Enum::REWARD_TYPE;
using App::Enum::REWARD_TYPE;

constexpr const char *SMALL_ICONS = "Atlas/Common/Common Icon", *SHOP_ICONS = "Atlas/Common/Shop Icon";
constexpr Vec2 BOX_IN_A_SLOT = {100, 100};

// No day brings these, and no picture is made for them.
constexpr REWARD_TYPE WITHOUT_PICTURE[] = {GOLD, SHOP_BUFF, REBORN_KARMA_X10_BUFF_ITEM};

std::string SmallIconOf(REWARD_TYPE type) {
    // The small icon of PVP_COIN is looked up among the currencies, those of other kinds among the
    // rewards.
    return type == PVP_COIN ? Util::GetAssetTypeIconName(App::Enum::ASSET::PVP_COIN)
                            : Util::GetRewardTypeIconName(type);
}

}  // namespace

void CRewardItem::Init(int type, int count, int idx) {
    rewardType = type;
    rewardCount = count;
    rewardIdx = idx;
    Guard("a reward card", [&] { SetData(); });
    // Done outside the guarded call, so it does not depend on SetData reaching its end.
    labelBonus->GetNode()->SetActive(true);
}

void CRewardItem::SetData() {
    // A card can be filled again with another kind, and the branches of Show merely switch
    // pictures on, so the old one has to go first.
    for (const Ref<Node>& picture : {goWeaponGrp, goCommonGrp, spArmsBox->GetNode()}) picture->SetActive(false);
    labelText->SetText(Show());
    if (showCount) labelBonus->SetText(Text::Format("X {0}", rewardCount));
}

// Gives the name.
std::string CRewardItem::Show() {
    const auto type = static_cast<REWARD_TYPE>(rewardType);
    if (type == ARMS || type == WEAPON) return ShowWeapon();
    if (type == ARMS_BOX) return ShowBox();
    // An empty name also means that no picture was switched on. Kinds are compared by number here,
    // so those above CAVE_STONE end up empty as well.
    if (type > CAVE_STONE || std::ranges::count(WITHOUT_PICTURE, type)) return {};
    const std::string picture = isSlot ? Util::GetRewardTypeShopIconName(type) : SmallIconOf(type);
    if (picture.empty()) return {};
    goCommonGrp->SetActive(true);
    spIcon->SetSprite(isSlot ? SHOP_ICONS : SMALL_ICONS, picture);
    return Util::GetRewardNameUIText(type);
}

std::string CRewardItem::ShowWeapon() {
    goWeaponGrp->SetActive(true);
    const TBL::Data::CArms weapon = Table::Reader().Arms[rewardIdx];
    // The table's size times the card's own factor: 0.5 with a WeaponSize of 1.2 gives a scale of
    // 0.6.
    const float size = weapon.SelectIconSize() * WeaponSize;
    for (const Ref<Sprite>& picture : spWpIconList) {
        picture->SetSprite("Atlas/Common/" + weapon.AtlasName(), weapon.ArmIcon());
        picture->GetNode()->SetLocalScale({size, size, 0});
    }
    return weapon.Name();
}

std::string CRewardItem::ShowBox() {
    const TBL::Data::CArmsBoxDesc box = Table::GenData().ArmsBoxDesc[rewardIdx];
    spArmsBox->GetNode()->SetActive(true);
    spArmsBox->SetSprite(isSlot ? SHOP_ICONS : SMALL_ICONS, isSlot ? box.IconSprite() : box.SmallIconSprite());
    // The size is set after the sprite, because outside a slot it follows from the picture just
    // chosen.
    if (isSlot)
        spArmsBox->SetSize(BOX_IN_A_SLOT);
    else
        spArmsBox->MakePixelPerfect();
    return box.Name();
}

void CRewardItem::SetChecked(bool isSelect) {
    const Color shown = Util::ConvertColor(isSelect ? "150,150,150,255" : "255,213,43,255");
    for (const Ref<Label>& label : {labelText, labelBonus}) label->tint = shown;
}

void CRewardItem::SetMultiply(int multiply) {
    labelBonus->GetNode()->SetActive(true);
    labelBonus->SetText(Text::Format("x{0}", multiply));
}
