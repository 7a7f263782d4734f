#include "ui/helpers/StartStage.h"

#include "engine/base/Numbers.h"
#include "engine/base/Text.h"
#include "engine/system/Prefs.h"
#include "model/user/User.h"
#include "tables/Tables.h"

namespace {

using App::Enum::STATS;

constexpr const char* PAYS_WITH_FOOD = "USER_USE_RECORD_DRAGON_FOOD";

// One character alone brings these bonuses.
float Bonus(STATS stat) {
    constexpr int DRAGON_KEEPER = 1012;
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
    const int cost = ToInt(Table::Const("StartStageFood_Default") - ToInt(Bonus(STATS::FOOD_COST_REDUCTION)));
    return std::max(cost, Table::ConstInt("StartStageFood_Min"));
}

void UILocalSaveUtil::SetUserUseRecordAssetStartStage(bool flag) {
    Prefs::SetString(PAYS_WITH_FOOD, flag ? "True" : "False");
}

bool UILocalSaveUtil::GetUserUseRecordAssetStartStage() {
    return Text::Lower(Prefs::GetString(PAYS_WITH_FOOD)) == "true";
}
