/*
 * Lists the prizes of a floor's capsules with the chance of each in percent. Init takes the floor
 * from the opening data and loads boxGoods first, because MakeRates counts the prizes in it to
 * find how many share an entry. The scroll list then calls OnInitializeItem with an index into
 * boxGoods, and RateOf looks up the chance in rateList.
 */
#include "screens/kingdom/CKWeaponPoolPanel.h"

#include "engine/base/Text.h"
#include "engine/draw/Label.h"
#include "model/user/User.h"
#include "screens/weapons/list/WeaponItem.h"
#include "tables/rows/CCapsuleKingdomReward.h"
#include "tables/texts/UIText.h"
#include "ui/widgets/ZYUIWrapContent.h"

DESCRIBE(CKWeaponPoolPanel) {
    FIELD(buttonClose, labelTitle, wrapContent);
    CLICK(buttonClose, ClickCloseBtn);
}

namespace {

using App::Data::CapsulePrize;

constexpr int WEAPONS = 24;

// A reward entry names a weapon or a whole grade by the same number, so weapon ids must stay apart
// from grades.
bool Covers(int type, const CapsulePrize& prize) {
    return type == prize.weapon || type == prize.grade;
}

}  // namespace

void CKWeaponPoolPanel::Init(UI_PANEL id, const Args& arguments) {
    TSBasePanel::Init(id, arguments);
    curFloor = data.Get<Opening>(0).floor;
    boxGoods = App::Data::CapsulePool(curFloor);
    MakeRates();
    labelTitle->SetText(Text::Format(Util::UIText("UI_Capsule_RewardList"), curFloor));
    wrapContent->Show<WeaponItem>(Template::Find("UI/Weapon/WeaponItem"), WEAPONS, static_cast<int>(boxGoods.size()),
                                  On(this, &Self::OnInitializeItem));
}

void CKWeaponPoolPanel::MakeRates() {
    rateList.clear();
    for (const auto& row : App::Data::CapsuleRows(curFloor)) {
        for (int j = 0; j < row.RewardCategoryLength(); ++j) {
            const int category = row.RewardCategory(j), type = row.RewardDataValue(j);
            auto rate = std::ranges::find_if(
                rateList, [&](const auto& known) { return known.category == category && known.entry == j; });
            if (rate == rateList.end()) {
                const auto shares = std::ranges::count_if(boxGoods, [&](const CapsulePrize& prize) {
                    return prize.category == category && Covers(type, prize);
                });
                // insert may move the vector's storage, so rate is taken anew from its result
                // before the sums below use it.
                rate = rateList.insert(rate, {category, j, type, 0, 0, static_cast<int>(shares)});
            }
            ++rate->count;
            rate->allrate += row.RewardRate(j);
        }
    }
}

// Averages the entry's rate over the rows that have it, then splits it among its prizes: 3000 and
// 5000 in two rows with 4 prizes give 8000 / 8 / 100 = 10 percent. With no fitting prize listCount
// is 0, and so is the result.
float CKWeaponPoolPanel::CK_WEAPON_RATE::GetRate() const {
    const auto parts = static_cast<float>(count * listCount);
    return parts > 0 ? static_cast<float>(allrate) / parts / 100 : 0;
}

float CKWeaponPoolPanel::RateOf(const CapsulePrize& prize) const {
    const auto rate = std::ranges::find_if(rateList, [&](const auto& known) { return Covers(known.type, prize); });
    return rate == rateList.end() ? 0 : rate->GetRate();
}

void CKWeaponPoolPanel::OnInitializeItem(WeaponItem& item, int index) {
    const CapsulePrize& prize = boxGoods[index];
    item.SetBoxOpenInfo(prize.weapon, prize.category == CapsulePrize::MAIN, RateOf(prize));
    item.GetNode()->SetName(Text::Of(prize.weapon));
}
