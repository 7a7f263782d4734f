/*
 * Answers from the account and the tables whether something waits to be claimed, bought or looked
 * at. PartyNotify joins the checks of tutorials, achievements and profile, while the shop, the
 * start dash and the daily quests are asked separately. Some calls leave traces: NoEventShopNotify
 * keeps lists of candidates for the next call, OffLimitTime uses up a one-time value, and the
 * start dash counts are written to the preferences.
 */
#include "model/user/Notifier.h"
#include "core/enums/SALE_PERIOD.h"
#include "core/enums/STORY_MAP.h"

#include "core/settings/CInfo.h"
#include "engine/base/Numbers.h"
#include "engine/system/Prefs.h"
#include "model/rules/AchievementUtil.h"
#include "model/rules/StartDashSteps.h"
#include "model/rules/TutorialMissions.h"
#include "model/user/User.h"
#include "net/connection/RunningEvents.h"
#include "tables/Tables.h"
#include "tables/rows/CAchievement.h"
#include "tables/rows/CCharSeal.h"
#include "tables/rows/CDailyQuest.h"
#include "tables/rows/CMapData.h"
#include "tables/rows/CStartDash.h"
#include "tables/rows/CTutorial.h"

namespace App::Data {
namespace {

using Enum::ANY_MAP, Enum::LAST_MAP, Enum::STORY_MAP;

constexpr int FIRST_EVENT_COIN = 51, LAST_EVENT_COIN = 70;

User& Player() {
    return Global::Data::User();
}

bool CanPay(int asset, int price) {
    return Player().Assets()[asset]->CheckCost(price);
}

std::string StartDashKey(int id) {
    // The first part ends in an underscore of its own, so Uid 7 and id 3 give
    // "start_dash_reborn_cnt__7_3". Counts already saved on a device are found only under exactly
    // this form.
    return Text::Format("{0}_{1}_{2}", "start_dash_reborn_cnt_", Player().Uid(), id);
}

}  // namespace

int Notifier::OffLimitTime() {
    // The override holds for one call: reading it sets it to 0, and the next call falls back to
    // the table's constant.
    const int once = std::exchange(Global::Info().NextOffLimit, 0);
    return once != 0 ? once : Table::ConstInt("OFFLINE_REWARD_DELAY");
}

bool Notifier::IsWayHomeOpen() const {
    // One stage short is enough: with a minimum of 100, a highest stage of 99 opens the way.
    return Player().NowMax() + 1 >= RebornMinStage();
}

int Notifier::RebornMinStage() const {
    return Player().IsPlayingMap() ? Table::Reader().MapData[Player().CurrentMapID()].MinStageForReborn()
                                   : Table::ConstInt("REBORN_MIN_STAGE");
}

// True means that there is nothing to announce: no event shop is open, or no offer in it can be
// both bought and paid for.
bool Notifier::NoEventShopNotify() {
    constexpr auto SHOP_OPEN = Enum::SHOP_EVENT::EVENT_SHOP_OPEN;
    const Ref<Net::EventMap> events = Global::Events();
    if (!events || events->GetStoreEvent(SHOP_OPEN).empty()) return true;

    const auto& tables = Table::Reader();
    const int shopType = events->GetStoreSubTypeEvent(SHOP_OPEN);
    // The list of offers is built again only when the shop type differs from that of the last
    // call. It must be emptied first, or offers of the former shop would stay in it.
    if (std::exchange(fair, shopType) != shopType) {
        asList.clear();
        for (const auto [id, row] : tables.ArmsShop)
            if (row.ShopType() == shopType) asList.push_back(id);
    }
    // Costumes do not depend on the shop type, so they are gathered once; only an empty result is
    // searched for again.
    if (costumeList.empty()) {
        for (const auto [id, row] : tables.Costume) {
            const bool forEventCoins = row.PriceType() >= FIRST_EVENT_COIN && row.PriceType() <= LAST_EVENT_COIN;
            if (row.Saleperiod() == Enum::SALE_PERIOD::IN_A_WINDOW && forEventCoins) costumeList.push_back(id);
        }
    }
    const auto canBuyAny = [this](const std::vector<int>& ids, const auto& table) {
        // The ids come from lists kept between calls, so each is checked against the table before
        // its row is read.
        return std::ranges::any_of(ids, [&](int id) { return table.Contains(id) && BuyCheck(table[id]); });
    };
    return !canBuyAny(asList, tables.ArmsShop) && !canBuyAny(costumeList, tables.Costume);
}

bool Notifier::BuyCheck(const TBL::Data::CArmsShop& offer) const {
    // With a day limit of 3, counts 0 to 2 still allow a purchase and 3 does not.
    return Player().ShopBoxMap().GetEventBuyCount(offer.Index()) < offer.DayLimit() &&
           CanPay(offer.SellType(), offer.Price());
}

bool Notifier::BuyCheck(const TBL::Data::CCostume& costume) const {
    // A costume that its character already has is no reason for a notice, even if there are coins
    // for it.
    return !std::ranges::count(Player().CostumeMap().GetList(costume.Character()), costume.CostumeID()) &&
           CanPay(costume.PriceType(), costume.Price());
}

bool Notifier::TutoNotify() const {
    using namespace TutorialMissions;
    return std::ranges::any_of(Table::Reader().Tutorial.Values(),
                               [](auto mission) { return StateOf(mission) == State::CLAIMABLE; });
}

bool Notifier::AchiNotify() const {
    const int map = Player().CurrentPlayingMapId();
    for (const auto& [id, achievement] : Player().Achievements()) {
        const auto row = Table::Reader().Achievement.Find(achievement->idx);
        // Passes over achievements without a row, those of another map, and those at their highest
        // level, for which no further target is read.
        if (!row || (row.MapID() != map && row.MapID() != ANY_MAP) || achievement->level >= row.MaxLevel()) continue;
        if (achievement->value >= row.AchLevel(achievement->level)) return true;
    }
    return false;
}

bool Notifier::ProfileNotify() const {
    // Any difference counts, so a number of open seals below the stored one raises the notice as
    // well.
    return getCheckUserProfileCount() != Global::Info().profileCount();
}

bool Notifier::PartyNotify() const {
    return TutoNotify() || AchiNotify() || ProfileNotify();
}

int Notifier::getCheckUserProfileCount() const {
    return static_cast<int>(
        std::ranges::count_if(Table::Reader().CharSeal.Values(), [this](auto seal) { return IsSealOpen(seal); }));
}

bool Notifier::IsSealOpen(const TBL::Data::CCharSeal& seal) const {
    // The order matters: these stand for the values 0, 1 and 2 of the table column. Any other
    // value keeps the seal closed.
    enum Condition { ALWAYS, TUTORIAL, ACHIEVEMENT };
    switch (seal.ReqCheckData()) {
        case ALWAYS: return true;
        case TUTORIAL: return CheckTutorialComplete(seal.ReqDataID());
        case ACHIEVEMENT: return AchievementUtil::GetMaxAchievementLevel(seal.ReqDataID()) >= seal.ReqDataLevel();
        default: return false;
    }
}

bool Notifier::CheckTutorialComplete(int idx) const {
    return TutorialMissions::IsClaimed(idx);
}

// All of them are looked at, since a step counts from the first return after it was seen reached.
bool Notifier::StartDashNotify() {
    bool isAnyDue = false;
    for (int map = STORY_MAP; map <= LAST_MAP; ++map)
        isAnyDue |=
            std::ranges::count(StartDashSteps::Of(map), StartDashSteps::State::DUE, &StartDashSteps::Step::state) > 0;
    return isAnyDue;
}

int Notifier::GetStartDashRebornCount(int id) {
    // -1 stands for a count that was never saved or is no number, which keeps it apart from a
    // saved 0.
    return TryParseInt(Prefs::GetString(StartDashKey(id))).value_or(-1);
}

void Notifier::SetStartDashRebornCount(int id, int count) {
    Prefs::SetString(StartDashKey(id), std::to_string(count));
    Prefs::Save();
}

bool Notifier::DailyQuestNotify() const {
    for (const auto& [idx, quest] : Player().DailyQuest()) {
        const auto row = Table::Reader().DailyQuest.Find(static_cast<int>(idx));
        // State 0 marks a quest that is finished with, as in IsDailyQuestAllClear, so reaching its
        // target no longer counts.
        if (row && quest->state != 0 && quest->value1 >= QuestTarget(row, *quest)) return true;
    }
    return false;
}

bool Notifier::DoesQuestCountLevels() const {
    constexpr int CHARACTER_LV_UP = 6;
    return std::ranges::any_of(Player().DailyQuest(), [](const auto& entry) {
        const auto row = Table::Reader().DailyQuest.Find(static_cast<int>(entry.first));
        // Turns false as soon as the target is reached, since further levels would then change
        // nothing for the quest.
        return row && row.Type() == CHARACTER_LV_UP && entry.second->value1 < QuestTarget(row, *entry.second);
    });
}

int Notifier::QuestTarget(const TBL::Data::CDailyQuest& row, const Net::DailyQuestInfo& quest) {
    constexpr int OWN_TARGET = 1, RETURNS = 3, MINE_DEFENCE = 17;
    // For a value type other than 1 the table's number is the target. With type 1, quest types 3
    // and 17 take it from the quest's own value2, so a value2 of 5 asks for 5; all other quest
    // types ask for 1.
    if (row.ReqValueType() != OWN_TARGET) return row.ReqValue();
    return row.Type() == RETURNS || row.Type() == MINE_DEFENCE ? quest.value2 : 1;
}

bool Notifier::IsDailyQuestAllClear() const {
    // An empty list of quests counts as all clear too.
    return std::ranges::all_of(Player().DailyQuest(), [](const auto& entry) { return entry.second->state == 0; });
}

}  // namespace App::Data
