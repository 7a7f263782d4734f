/*
 * Works out the stage range and the food price for starting a run at a later stage, tells whether
 * a map allows it, and sets up the button for it. The numbers are table constants shifted by one
 * character's stats. WhyNoStartStage judges the map alone; the callers add the check of the food,
 * at the same calculated price.
 */
#include "ui/helpers/StartStage.h"

#include "core/pools/GlobalPool.h"
#include "engine/base/Numbers.h"
#include "engine/base/Text.h"
#include "engine/system/Prefs.h"
#include "model/rules/MapRules.h"
#include "model/user/User.h"
#include "tables/Tables.h"
#include "tables/rows/CMapData.h"
#include "tables/texts/UIText.h"
#include "ui/widgets/UIButtonSet.h"

namespace {

using App::Enum::STATS;

constexpr auto FOOD = App::Enum::ASSET::DRAGON_FOOD_1;
constexpr const char* PAYS_WITH_FOOD = "USER_USE_RECORD_DRAGON_FOOD";

// One character alone brings these bonuses.
float Bonus(STATS stat) {
    constexpr int DRAGON_KEEPER = 1012;
    // Without that character every bonus is 0, and the table's defaults stand.
    const auto keeper = Global::Data::User().GetGameStats()->chars.GetOr(DRAGON_KEEPER);
    return keeper ? keeper->stats.Get(stat) : 0;
}

}  // namespace

int GameStatUtil::StartStageMin() {
    return ToInt(Table::Const("StartStageMin_Default") + Bonus(STATS::START_STAGE_MIN));
}

int GameStatUtil::StartStageMax() {
    return ToInt(Table::Const("StartStageMax_Default") + Bonus(STATS::START_STAGE_MAX));
}

int GameStatUtil::CalculateStartStageFoodCost() {
    // The reduction becomes a whole number before it is subtracted. With a default of 100, a
    // minimum of 10 and a reduction of 120, the difference is -20 and the cost 10.
    const int cost = ToInt(Table::Const("StartStageFood_Default") - ToInt(Bonus(STATS::FOOD_COST_REDUCTION)));
    return std::max(cost, Table::ConstInt("StartStageFood_Min"));
}

const char* GameStatUtil::WhyNoStartStage(int mapId, bool isPlanned) {
    const App::Data::User& user = Global::Data::User();
    if (!Table::Reader().MapData[mapId].Jumpable()) return "UI_NOFLYZONE";
    // A planned return counts only on the map being played; any other map needs a return already
    // on record.
    const bool returnsHere = isPlanned && mapId == user.CurrentPlayingMapId();
    return returnsHere || App::Data::MapRules::ReturnsOn(*user.data, mapId) > 0 ? nullptr : "UI_DRAGON_REQREBORNCNT";
}

bool GameStatUtil::CanUseStartStage(int mapId) {
    App::Data::User& user = Global::Data::User();
    // The plan flag stays false here, so only returns already made count.
    return user.CharacterInven().Contains(Global::Pool::GetBramwickIndex()) && !WhyNoStartStage(mapId) &&
           user.Assets()[FOOD]->CheckCost(CalculateStartStageFoodCost());
}

void GameStatUtil::ShowPlannedStartStage(UIButtonSet& button, int mapId) {
    using enum UIButtonSet::ButtonState;
    const int cost = CalculateStartStageFoodCost();
    // The map's reason goes before a lack of food. Only in the latter case does the disabled
    // button still show the price.
    if (const char* why = WhyNoStartStage(mapId, true))
        button.SetData(Disabled, Util::UIText(why));
    else if (Global::Data::User().Assets()[FOOD]->CheckCost(cost))
        button.SetData(Enabled, Text::Of(cost));
    else
        button.SetData(Disabled, Text::Of(cost), Util::UIText("UI_LOW_DRAGONFOOD"));
}

void UILocalSaveUtil::SetUserUseRecordAssetStartStage(bool flag) {
    Prefs::SetString(PAYS_WITH_FOOD, flag ? "True" : "False");
}

bool UILocalSaveUtil::GetUserUseRecordAssetStartStage() {
    // Case does not matter, and anything but that word reads as false.
    return Text::Lower(Prefs::GetString(PAYS_WITH_FOOD)) == "true";
}
