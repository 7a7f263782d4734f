/*
 * Sends a party off to a map and answers the map screens' questions about tickets, stages and
 * names from the user's data and the tables. Send asks the server first; only its acceptance
 * resets the lucky coin, takes over the run and loads the stage scene, in that order.
 */
#include "screens/map/MapEntry.h"

#include "core/settings/CInfo.h"
#include "engine/base/Text.h"
#include "model/rules/MapRules.h"
#include "model/rules/Runs.h"
#include "model/user/User.h"
#include "net/connection/Ask.h"
#include "screens/chances/LuckyCoinRows.h"
#include "tables/rows/CContentPrice.h"
#include "tables/rows/CMapData.h"
#include "ui/panels/Panel.h"

namespace MapEntry {
namespace {

using App::Enum::STORY_MAP;
using App::Net::MapIn;

// A run begins with the first coin, if the map has one for this party level, and without boosts.
void ResetLuckyCoin(int mapId) {
    const auto coin = Make<App::Net::LuckyCoin>();
    // Just the first number can be 1, and that only if the map's rows hold a coin 1; the other two
    // start at 0.
    coin->coins = {LuckyCoinRows(mapId).contains(1) ? 1 : 0, 0, 0};
    Global::Data::User().SetLuckyCoin(coin);
}

}  // namespace

void Send(int mapId, std::vector<int> party, bool isUseFood, Action onRefused) {
    // For the story map the party joins the user's units before the request goes out, so a refusal
    // doesn't hold this back.
    if (mapId == STORY_MAP)
        for (const int idx : party) Global::Data::User().AddPartyUnit(idx);

    const auto request = Make<MapIn::Req>();
    request->mapID = mapId;
    request->joins = std::move(party);
    request->isUseFood = isUseFood;
    const auto begin = [mapId](const MapIn::Ack& ack) {
        ResetLuckyCoin(mapId);
        App::Data::Take(ack, mapId);
        Global::UI::Panel().LoadStageScene(false);
    };
    const auto refused = [onRefused](const std::string& result) {
        App::Net::ShowRefusal(result);
        // An expired result shows its message but leaves the caller's `onRefused` alone.
        if (result != App::Net::Result::EXPIRED) onRefused();
    };
    Ask<MapIn>(request, begin, refused, {.covered = true});
}

std::string Fuel() {
    const auto price = Table::Reader().ContentPrice[static_cast<int>(App::Enum::CONTENT_PRICE_TYPE::MAP)];
    // Three tickets of at most ten read "3/10". The second number comes from the price row.
    return Text::Format("{0}/{1}", Global::Data::User().MapTicket()->Count(), price.Max());
}

bool CanPay(const TBL::Data::CMapData& row) {
    // Having exactly the cost is enough.
    return Global::Data::User().MapTicket()->Count() >= row.EnterCost();
}

int ReturnsOn(int mapId) {
    return App::Data::MapRules::ReturnsOn(*Global::Data::User().data, mapId);
}

int BestStageOn(int mapId) {
    return App::Data::MapRules::BestStageOn(*Global::Data::User().data, mapId);
}

std::string FramedName(const TBL::Data::CMapData& row) {
    return Global::Info().Language == "JP" ? row.Name() : Text::Format("< {0} >", row.Name());
}

}  // namespace MapEntry
