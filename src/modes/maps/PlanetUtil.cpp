/*
 * Looks up the rows of maps, stages and planets, and derives from them the unlock rule, the price
 * of tickets and the list of banned dealers. It keeps no state: each call reads the tables and the
 * user afresh, so the answers follow purchases and progress at once.
 */
#include "modes/maps/PlanetUtil.h"

#include "engine/draw/Label.h"
#include "engine/scene/Node.h"
#include "model/user/User.h"
#include "tables/Tables.h"
#include "tables/rows/CContentPrice.h"
#include "tables/rows/CPlanet.h"
#include "tables/texts/UIText.h"
#include "ui/helpers/Formats.h"
#include "ui/views/Prices.h"

namespace PlanetUtil {
namespace {

TBL::Data::CContentPrice TicketPrices() {
    return Table::Reader().ContentPrice[static_cast<int>(App::Enum::CONTENT_PRICE_TYPE::MAP)];
}

}  // namespace

TBL::Data::CMapData GetMapData(int mapID) {
    return Table::Reader().MapData[mapID];
}

MapStageDataMapper GetStageData(int mapID, int stageNo) {
    const TBL::Reader& tables = Table::Reader();
    switch (mapID) {
        case 1: return {mapID, tables.StageData_1[stageNo]};
        case 2: return {mapID, tables.StageData_2[stageNo]};
        case 3: return {mapID, tables.StageData_3[stageNo]};
        case 4: return {mapID, tables.StageData_4[stageNo]};
        default: return {};
    }
}

int RequiredClearCapsuleKingdomStage() {
    int lowest = 0;
    // Finds the smallest positive requirement, with 0 standing for none found yet. Requirements of
    // 0, 30 and 20 give 20.
    for (const auto [index, planet] : Table::Reader().Planet) {
        const int required = planet.RequiredGachaWorldLevel();
        if (required > 0 && (lowest == 0 || required < lowest)) lowest = required;
    }
    return lowest;
}

int CurrentCapsuleKingdomStage() {
    return Global::Data::User().KingdomStage();
}

bool IsContentsUnlocked() {
    // The comparison is strict: with 20 required, a current stage of 20 is still locked and 21
    // opens the menu.
    return RequiredClearCapsuleKingdomStage() < CurrentCapsuleKingdomStage();
}

int CalculatePurchasingFuelCost(int count) {
    const int bought = Global::Data::User().MapTicket()->BuyCount();
    int sum = 0;
    // Each ticket is priced by its own place in the row of purchases. With 2 bought and 3 wanted,
    // the prices at 2, 3 and 4 are added.
    for (int i = 0; i < count; ++i) sum += App::UI::Prices::OfTicket(App::Enum::CONTENT_PRICE_TYPE::MAP, bought + i);
    return sum;
}

void SetFuelToLabel(Label& countLabel, Label& chargeLabel) {
    App::Net::MapTicket& tickets = *Global::Data::User().MapTicket();
    countLabel.SetText(Text::Format("{0}/{1}", tickets.Count(), TicketPrices().Max()));

    const int64_t seconds = tickets.Remain();
    // Hidden while there is nothing to wait for, so the old text may stay in the label.
    chargeLabel.GetNode()->SetActive(seconds > 0);
    if (seconds <= 0) return;
    chargeLabel.SetText(Util::ConvertSecToTimeString(seconds, Util::HOURS_MINUTES_SECONDS) + " " +
                        Util::UIText("UI_Dungeon_002", ""));
}

std::vector<int> GetBanDealerIDs(int planetIndex) {
    std::vector<int> ids = Table::Reader().Planet[planetIndex].BanDealerID();
    // Ids of 0 or less are dropped here, so IsBanDealerID answers false for them whatever the row
    // holds.
    std::erase_if(ids, [](int id) { return id <= 0; });
    return ids;
}

bool IsBanDealerID(int planetIndex, int dealerID) {
    return std::ranges::count(GetBanDealerIDs(planetIndex), dealerID) > 0;
}

}  // namespace PlanetUtil
