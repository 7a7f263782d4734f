/*
 * Sets the walking pace by the bonuses against a limit drawn from the last run, with a floor under
 * that limit.
 */
#include "model/rules/OfflinePace.h"

#include "model/user/User.h"
#include "tables/Tables.h"

namespace App::Data {

using Global::Data::User;

OfflinePace::OfflinePace()
    : OfflinePace(User().GetPlayerReadStats().Get(Enum::STATS::MOV_SPD_OFFLINE_UP) +
                      static_cast<float>(User().ShopBuff().Get(Enum::SHOP_BUFF::MOV_SPD_OFFLINE_UP)),
                  User().Reborn()->stagePerMin) {}

OfflinePace::OfflinePace(float bonus, float stagesPerMinuteOfLastRun)
    : bonus(bonus),
      ofLastRun(Table::Const("STAGE_PROGRESS_SPEED_PAR1") * stagesPerMinuteOfLastRun),
      least(Table::Const("STAGE_PROGRESS_SPEED_MAX")) {}

// A bonus of 0.5 gives 1.5 stages; with ofLastRun 1.2 and least 2 the limit is 2, so 1.5 stands
// and IsHighest is false.
float OfflinePace::StagesPerMinute() const {
    return std::min(1 + bonus, std::max(ofLastRun, least));
}

bool OfflinePace::IsHighest() const {
    return 1 + bonus >= std::max(ofLastRun, least);
}

}  // namespace App::Data
