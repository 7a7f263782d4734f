/*
 * Fills a reward slot in two ways, as a reward of some type or as guild mission points. Both go
 * through SetUp, then set the two type fields, of which Refresh makes the prefix of the number,
 * and show one of three icons. A slot set up with an effect stays hidden until PlayPutInAnimation
 * shows it.
 */
#include "ui/widgets/CommonItem.h"

#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"
#include "tables/lookups/ArmsBoxDesc.h"
#include "ui/helpers/Icons.h"
#include "ui/widgets/ZYUIPartclePlay.h"
#include "ui/widgets/ZYUISoundPlay.h"

using App::Enum::REWARD_TYPE;

DESCRIBE(CommonItem) {
    FIELD(iconItem, iconBox, iconCommon, bgLabel, label);
}

void CommonItem::SetUp(int order, bool is_fx) {
    if (is_fx) {
        // The effect is made once and used again when the slot is refilled; stopping it ends a
        // flash still running from before.
        if (!fx) fx = Make<ZYUIPartclePlay>(GetNode(), "Effects/Common/UI/eff_Inven_Item_Open");
        fx->Stop();
        GetNode()->SetActive(false);
    }
    // Order 0 keeps the ground as it is, order 1 turns it over, order 2 keeps it again.
    bgLabel->flip = order % 2 ? Sprite::Flip::Y : Sprite::Flip::NONE;
}

void CommonItem::Init(REWARD_TYPE type, int value, const BigInteger& count, int order, bool is_fx) {
    SetUp(order, is_fx);
    rewardType = type;
    pointType = PointAssetType::None;
    // Comes after both type fields, because Refresh reads them to choose the prefix.
    Refresh(count);

    const bool isBox = type == REWARD_TYPE::ARMS_BOX,
               isWeapon = type == REWARD_TYPE::ARMS || type == REWARD_TYPE::WEAPON;
    iconItem->GetNode()->SetActive(!isBox);
    iconBox->GetNode()->SetActive(isBox);
    iconCommon->GetNode()->SetActive(false);
    // The value goes into the icon's name only for weapons; other kinds pass 0. A box id without a
    // row leaves the box's sprite unchanged.
    if (!isBox)
        iconItem->SetSpriteName(Util::GetRewardTypeShopIconName(type, isWeapon ? value : 0));
    else if (const auto box = Table::GenData().ArmsBoxDesc[value])
        iconBox->SetSpriteName(box.IconSprite());
}

void CommonItem::InitGuildMissionPoint(const BigInteger& value, int order, bool is_fx) {
    SetUp(order, is_fx);
    // INVALID marks the slot as one of points, which sends Refresh on to pointType.
    rewardType = REWARD_TYPE::INVALID;
    pointType = PointAssetType::GuildMissionPoint;
    iconItem->GetNode()->SetActive(false);
    iconBox->GetNode()->SetActive(false);
    iconCommon->GetNode()->SetActive(true);
    iconCommon->SetSpriteName("icon_go_guild_mission_01");
    Refresh(value);
}

// A reward of 5 reads "x5", points read "+5". A slot that was never filled keeps its text.
void CommonItem::Refresh(const BigInteger& value) {
    if (rewardType != REWARD_TYPE::INVALID)
        label->SetText("x" + value.ToDisplay(false));
    else if (pointType == PointAssetType::GuildMissionPoint)
        label->SetText("+" + value.ToDisplay(false));
}

void CommonItem::PlayPutInAnimation() {
    // Shown before anything plays, since SetUp may have hidden the node.
    GetNode()->SetActive(true);
    PlayFx();
    if (const auto sound = GetNode()->Get<ZYUISoundPlay>()) sound->OnApply();
}

void CommonItem::PlayFx() {
    // There is no effect in a slot that was never set up with one.
    if (fx) fx->Play();
}
