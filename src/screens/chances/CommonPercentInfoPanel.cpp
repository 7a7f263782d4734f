/*
 * Fills one of three pages with the chances of a box, an attendance day or a map's lucky coins.
 * Init reads the Opening, and its type picks the Set method that shows the page and turns table
 * rows into texts for the group components. Box rows become BoxEntry values first, since weapons
 * and other things need different list items. The layout and the scroll position come last,
 * because both depend on the filled content.
 */
#include "screens/chances/CommonPercentInfoPanel.h"

#include "core/enums/WEAPON_GRADE.h"
#include "engine/base/Text.h"
#include "engine/draw/DrawPanel.h"
#include "engine/draw/Label.h"
#include "engine/widgets/ScrollView.h"
#include "engine/widgets/Spring.h"
#include "engine/widgets/TableLayout.h"
#include "model/user/User.h"
#include "screens/chances/AttendPercentGrp.h"
#include "screens/chances/DefaultPercentGrp.h"
#include "screens/chances/LuckyCoinPercentGrp.h"
#include "screens/chances/LuckyCoinRows.h"
#include "tables/lookups/AccountLvMap.h"
#include "tables/lookups/ArmBox.h"
#include "tables/lookups/AttendEventMap.h"
#include "tables/rows/CArmsShop.h"
#include "tables/rows/CBilling.h"
#include "tables/rows/CPassive.h"
#include "tables/texts/UIText.h"
#include "ui/helpers/RewardNames.h"
#include "ui/helpers/ShowOnly.h"
#include "ui/views/Data.h"

DESCRIBE(CommonPercentInfoPanel) {
    FIELD(buttonClose, labelTitle, rateTypeObjectList, mainGrid, attendGrp, luckyCoinGrps, luckyCoinGrid, mPanel,
          defaultGrp);
    CLICK(buttonClose, ClickCloseBtn);
}

namespace {

using App::Enum::REWARD_TYPE;
using App::Enum::STAT_TARGET;
using App::Enum::STATS;
using TBL::Data::CArmsBox;

// The tables count in hundredths of a per cent.
float Percent(int ratio) {
    // The cast comes before the division, so fractions survive: 1250 gives 12.5, not 12.
    return static_cast<float>(ratio) / 100;
}

bool Is(const CArmsBox& row, REWARD_TYPE type) {
    return row.EventType() == static_cast<int>(type);
}

BoxChance ChanceOf(const CArmsBox& row) {
    const int least = row.RewardCountMin(), most = row.RewardCountMax();
    // A range of 1 to 4 reads "1~4" and gives each amount 25 per cent; a fixed count gives 100,
    // which the list item takes as nothing to show. The max keeps the divisor at 1 or more even if
    // the two bounds are reversed.
    return {Util::GetNameByArmsBoxData(row), Percent(row.Ratio()),
            least == most ? Text::Of(least, "N0") : Text::Format("{0:N0}~{1:N0}", least, most),
            100.f / static_cast<float>(std::max(most - least + 1, 1))};
}

std::string BoostText(const TBL::Data::CPassive& passive) {
    const LuckyBoost boost = LuckyBoostOf(passive);
    return boost.name + " " + boost.value;
}

// A ratio of zero or less shows as a dash instead of "0.00%".
std::string TossText(int ratio) {
    return ratio > 0 ? PercentText(Percent(ratio)) : "-";
}

}  // namespace

void CommonPercentInfoPanel::Init(UI_PANEL id, const Args& arguments) {
    TSBasePanel::Init(id, arguments);
    opening = data.Get<Opening>(0);
    // SEQUENTIAL_PROBABILITY shares the default branch with DEFAULT; they differ only in the flag
    // passed on.
    switch (opening.type) {
        case RATE_INFO_TYPE::ATTEND: SetAttendList(); break;
        case RATE_INFO_TYPE::LUCKY_COIN: SetLuckyCoinList(); break;
        default: SetBoxList(opening.type == RATE_INFO_TYPE::SEQUENTIAL_PROBABILITY);
    }
    mainGrid->Reposition();
    SetFocus();
}

void CommonPercentInfoPanel::SetFocus() {
    constexpr float STRENGTH = 8;
    mPanel->Stop();
    const Ref<Node>& list = mPanel->GetNode();
    // The target is the list's position plus the clip offset. With the list at y 300 and an offset
    // of -300, it springs back to 0. Stop comes first so that earlier scrolling does not work
    // against the spring.
    Spring::Begin(list, {list->LocalPosition().XY() + mPanel->Panel()->ClipOffset(), 0}, STRENGTH);
}

void CommonPercentInfoPanel::NavigateTO(Page page) {
    // The page number is used as an index, so rateTypeObjectList must keep the order of the Page
    // enum.
    Util::ShowOnly(rateTypeObjectList, page);
}

const std::vector<CArmsBox>* CommonPercentInfoPanel::BoxRows() const {
    const auto& boxes = Table::GenData().ArmBox;
    const auto product = Table::Reader().Billing.Find(opening.product);
    const auto item = Table::Reader().ArmsShop.Find(opening.shopItem);
    // A Billing row wins over an ArmsShop row. The result is null when neither is found, and
    // callers must check for that.
    return product ? boxes.GetBox(product.ArmsBoxID()) : item ? boxes.GetBox(item.BoxID()) : nullptr;
}

void CommonPercentInfoPanel::SetBoxList(bool sequential) {
    NavigateTO(BOX_PAGE);
    labelTitle->SetText(opening.title);
    defaultGrp->SetData(BoxEntries(sequential));
}

std::vector<BoxEntry> CommonPercentInfoPanel::BoxEntries(bool sequential) const {
    std::vector<BoxEntry> entries;
    // Weapons get a filter so that the list can name them. ARMS_TOTAL rows that arrive here are
    // dropped, which is how they stay out of a list that is not sequential.
    const auto add = [&](const CArmsBox& row, int charBoxType) {
        if (Is(row, REWARD_TYPE::ARMS))
            entries.push_back({ChanceOf(row), WeaponFilter{row.Rarity(), charBoxType}});
        else if (!Is(row, REWARD_TYPE::ARMS_TOTAL))
            entries.push_back({ChanceOf(row), std::nullopt});
    };

    const std::vector<CArmsBox>* rows = BoxRows();
    if (!rows) return entries;
    // This is 100 per cent in table units, lowered by each ARMS_TOTAL row of a sequential box.
    int remaining = 10'000;
    for (const CArmsBox& row : *rows) {
        if (Is(row, REWARD_TYPE::ARMS_BOX)) {
            // For a box within a box, Rarity holds the id of the inner box. Its rows are listed in
            // place of the outer row, but take the weapon type from the outer one. Only one level
            // is opened.
            if (const auto* inner = Table::GenData().ArmBox.GetBox(row.Rarity()))
                for (const CArmsBox& innerRow : *inner) add(innerRow, row.ClassType(0));
        } else if (sequential && Is(row, REWARD_TYPE::ARMS_TOTAL)) {
            BoxChance chance = ChanceOf(row);
            // The last row shows what the totals before it have left over, not its own ratio:
            // after 300 and 2000 it shows 77 per cent.
            if (&row == &rows->back()) chance.rate = Percent(remaining);
            remaining -= row.Ratio();
            const bool ofPets = App::Enum::IsPetGrade(row.Rarity());
            entries.push_back(
                {chance, WeaponFilter{row.Rarity(), ofPets ? row.HolySeason() : row.ClassType(0), ofPets}});
        } else {
            add(row, row.ClassType(0));
        }
    }
    return entries;
}

void CommonPercentInfoPanel::SetAttendList() {
    NavigateTO(ATTEND_PAGE);
    labelTitle->SetKey("UI_DailyBonus_Title");
    attendGrp->Clear();
    // An ATTEND opening must carry its attend object, as it is read without a check. If the day
    // has no rows, the group stays cleared.
    const auto* rows = Table::GenData().AttendEvent.GetList(opening.attend->group, opening.attend->dayNum);
    for (size_t slot = 0; rows && slot < rows->size(); ++slot) {
        const TBL::Data::CCapsuleAttend& row = (*rows)[slot];
        const std::string name = Util::GetRewardNameUIText(static_cast<REWARD_TYPE>(row.EventType()), row.ClassType());
        attendGrp->SetTitle(slot, Text::Format("{0}\nx{1:N0}", name, row.RewardCount()));
        for (int i = 0; i < row.RewardRateLength(); ++i)
            attendGrp->SetRate(slot, i, Text::Of(Percent(row.RewardRate(i))));
    }
}

void CommonPercentInfoPanel::SetLuckyCoinList() {
    NavigateTO(LUCKY_COIN_PAGE);
    const auto coins = LuckyCoinRows(Global::Data::User().CurrentPlayingMapId());
    // Without coins the title and the groups keep what they had.
    if (coins.empty()) return;
    const TBL::Data::CLuckyCoin& first = coins.begin()->second;
    // The title takes its level range from the coin with the lowest CoinType. The upper end is
    // capped at the highest account level, so an open-ended range shows a level that can be
    // reached.
    const int highest = std::min(first.AccountLevelRange(1), Table::GenData().AccountLv.maxLv);
    labelTitle->SetText(Text::Format(Util::UIText("UI_ChancePopup_LuckyCoin"), first.AccountLevelRange(0), highest));

    // All groups are hidden first, so those beyond the number of coins stay hidden.
    for (const auto& group : luckyCoinGrps) group->GetNode()->SetActive(false);
    int order = 0;
    for (const auto& [type, coin] : coins) {
        if (order == std::ssize(luckyCoinGrps)) break;
        // The increment makes order the coin's number from 1 by the time SetData gets it. Coins
        // beyond the last group are not shown.
        LuckyCoinPercentGrp& group = *luckyCoinGrps[order++];
        group.GetNode()->SetActive(true);
        std::vector<LuckyCoinPercentStatItem::Data> boosts;
        for (int i = 0; i < coin.PassiveIDLength(); ++i)
            if (const auto passive = Table::Reader().Passive.Find(coin.PassiveID(i)))
                boosts.push_back(
                    {BoostText(passive), TossText(coin.PassiveRateFirst(i)), TossText(coin.PassiveRateRetry(i))});
        group.SetData(order, boosts);
    }
    luckyCoinGrid->Reposition();
}
