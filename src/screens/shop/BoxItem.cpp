/*
 * Fills one line of a box's contents from its table row: name, amount, picture and chance.
 */
#include "screens/shop/BoxItem.h"

#include "core/enums/REWARD_TYPE.h"
#include "core/enums/WEAPON_GRADE.h"
#include "engine/base/Text.h"
#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"
#include "ui/helpers/Icons.h"
#include "ui/helpers/RewardNames.h"

DESCRIBE(BoxItem) {
    FIELD(percentObj, icon, percentBg, labelPercent, labelName, labelAmount);
}

using App::Enum::REWARD_TYPE;

void BoxItem::Show(const TBL::Data::CArmsBox& row) {
    const std::string least = Text::Of(row.RewardCountMin()), most = Text::Of(row.RewardCountMax());
    // 3 and 5 give "x3~x5", 3 and 3 just "x3". The icon below is also chosen by whether the amount
    // varies.
    const bool isRange = least != most;
    labelName->SetText(Util::GetNameByArmsBoxData(row));
    labelAmount->SetText(isRange ? "x" + least + "~x" + most : "x" + most);

    const REWARD_TYPE kind = Util::GetRewardTypeByArmsBoxData(row);
    icon->SetSpriteName(Util::GetRewardTypeShopIconName(kind, row, App::Enum::PlainGrade(row.Rarity()), isRange));

    // Just these two kinds show their chance; for the others the label is still filled, but
    // hidden.
    percentObj->SetActive(kind == REWARD_TYPE::ARMS || kind == REWARD_TYPE::WEAPON);
    const std::string chance = Util::GetProbByArmsBoxData(row);
    // A comparison of texts: exactly "100" gets the blue colours, while "100.0" would get the red
    // ones like any lower chance.
    const bool isSure = chance == "100";
    labelPercent->SetText(chance + "%");
    percentBg->tint = isSure ? Color::Bytes(5, 191, 255) : Color::Bytes(255, 100, 100);
    labelPercent->tint = isSure ? Color::Bytes(36, 65, 104) : Color::Bytes(98, 29, 27);
}
