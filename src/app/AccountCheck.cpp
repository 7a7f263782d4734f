#include "app/AccountCheck.h"

#include <algorithm>
#include <boost/json/parse.hpp>
#include <boost/json/serialize.hpp>
#include <limits>

#include "core/time/CUtils.h"
#include "engine/base/Text.h"
#include "model/rules/ShopTime.h"
#include "model/user/User.h"
#include "tables/Tables.h"
#include "tables/rows/CShop.h"

namespace {
namespace json = boost::json;

constexpr double ANYTHING = std::numeric_limits<double>::infinity();

// Where the two may differ, and how much more the player may see.
struct Leeway {
    std::string_view path;
    double most = ANYTHING;
};
constexpr Leeway LEEWAY[] = {
    {"_assets*"},  // the expectation `wallet` compares it
    // The fight goes on, and is reported later.
    {"stage"},
    {"nowMax"},
    {"maxLv"},
    {"*rage*"},
    {"maps.*.stage"},
    {"maps.*.nowMax"},
    {"maps.*.maxLv"},
    {"helpers.*.progress"},
    {"characters.*.param"},
    {"dungeons.*._j"},
    {"dungeons.*._r*"},
    {"shops.*.time"},
    {"shops.*._t", 60},
    {"shops.*._i", 0},  // one that has run out is gone
    {"shops.*._l", 0},
    // Told when somebody looks, or when it counts.
    {"dailyQuest.*.value1"},
    {"hotDeal*"},
    {"goldFeverBonusDate"},
    {"mineBonusDate"},
    {"accountState"},
    {"caveTicket._c", 1},  // for the run that stands in the cave
    {"caveTicket._g"},
    {"*RankingReward*"},
    // The client's clock decides about this: a league ends ten minutes early, and a clock that jumps cools nothing.
    {"pvp.league"},
    {"shops.*._c"},
    // A choice stands for the player, though it was refused.
    {"option.*"},
    {"dungeons.*._s"},
    // Only one of the two keeps it.
    {"*stageReward.*._m"},
    {"achieves.*.mapID"},
    {"battlepets.*.grade*"},
};

// What has refilled or ended since it was written down is so for the player, and what was never touched isn't there.
json::value Seen(const std::string& written) {
    const auto account = Make<App::Net::Account>();
    Json::DecodeInto(written, *account);

    const Ref<App::Net::TicketBase> allTickets[] = {
        account->dungeonTicket, account->pvpTicket,         account->mapTicket, account->missionResetTicket,
        account->mineTicket,    account->mineRevivalTicket, account->caveTicket};
    for (const auto& tickets : allTickets) {
        App::Net::TicketBuyResult shown;
        shown._c = tickets->Count();
        shown._g = tickets->Remain();
        shown._b = tickets->BuyCount();
        tickets->Set(shown);
    }
    for (const auto& [id, rolls] : account->adLimitCount) {
        const auto full = LocalTime::TryParse(rolls->date);
        if (full && full->Date() <= Global::Utils().ToLocalTime().Date()) rolls->date = "full", rolls->count = 0;
    }
    for (const int id : account->shops.Keys()) {
        const App::Net::Shop& item = *account->shops[id];
        const bool hasRunOut = App::ShopTime::SecondsLeft(item) == 0 && App::ShopTime::CoolDownLeft(item) == 0;
        const bool growsByLevel = Table::Reader().Shop[id].Lifetime() == 0;
        if (growsByLevel ? item._l == 0 : hasRunOut) account->shops.Remove(id);
    }
    for (const int id : account->dungeons.Keys())
        if (account->dungeons[id]->MaxLevel() <= 1 && account->dungeons[id]->Clears().empty())
            account->dungeons.Remove(id);
    account->capsuleKingdomStage = std::max(account->capsuleKingdomStage, 1);  // 0 until the first visit
    constexpr int ON_OFFER = 1;                                                // asked for by their screen
    std::erase_if(account->soloMissions, [=](const auto& mission) { return mission->state == ON_OFFER; });
    // The player's list ends with the planet entered last.
    std::ranges::sort(account->maps, {}, &App::Net::Account::Map::mapID);
    // The boxes of a planet's next run come as the party sets out.
    for (const auto& map : account->maps)
        if (map->state != App::Enum::MAP_STATE_TYPE::PLAY) map->stageReward.Clear();
    // The party chosen for the story map is told with its next stage.
    if (Global::Data::User().IsPlayingMap()) account->slots.clear();
    return json::parse(Json::Encode(account));
}

// To the player, none is as good as nothing.
bool IsBlank(const json::value& value) {
    if (const auto* members = value.if_object())
        return std::ranges::all_of(*members, [](const auto& member) { return IsBlank(member.value()); });
    if (const auto* items = value.if_array()) return items->empty();
    if (const auto* text = value.if_string()) return text->empty();
    return value.is_null() || value == false || value.to_number<double>() == 0;
}

bool IsAllowed(const std::string& path, const json::value& shown, const json::value& stored) {
    const auto leeway = std::ranges::find_if(LEEWAY, [&](auto& each) { return MatchesPattern(path, each.path); });
    if (leeway == std::end(LEEWAY)) return false;
    if (leeway->most == ANYTHING) return true;
    const auto number = [](const json::value& value) { return value.is_number() ? value.to_number<double>() : 0; };
    return number(shown) - number(stored) <= leeway->most;
}

json::value Member(const json::value& record, std::string_view name) {
    const auto* members = record.if_object();
    const json::value* member = members ? members->if_contains(name) : nullptr;
    return member ? *member : json::value();
}

// The first difference in words, or nothing.
std::string Compare(const std::string& path, const json::value& shown, const json::value& stored) {
    if (shown == stored || (IsBlank(shown) && IsBlank(stored)) || IsAllowed(path, shown, stored)) return "";

    const auto below = [&](auto name) { return path.empty() ? Text::Of(name) : Text::Format("{0}.{1}", path, name); };
    if (shown.is_array() && stored.is_array() && shown.as_array().size() == stored.as_array().size()) {
        for (size_t i = 0; i < shown.as_array().size(); ++i)
            if (auto found = Compare(below(i), shown.as_array()[i], stored.as_array()[i]); !found.empty()) return found;
        return "";
    }
    if (!shown.is_object() && !stored.is_object())
        return Text::Format("{0} is {1}, and at the server {2}", path, json::serialize(shown), json::serialize(stored));

    for (const json::value* side : {&shown, &stored}) {
        if (!side->is_object()) continue;
        for (const auto& member : side->as_object()) {
            const std::string name = member.key();
            if (auto found = Compare(below(name), Member(shown, name), Member(stored, name)); !found.empty())
                return found;
        }
    }
    return "";
}

}  // namespace

Finding ShowsAccount(const std::string& stored) {
    const std::string difference = Compare("", Seen(Json::Encode(Global::Data::User().data)), Seen(stored));
    return {difference.empty(), difference.empty() ? "both have the same" : difference};
}
