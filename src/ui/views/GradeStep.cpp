/*
 * Works out what the next grade of a unit costs and what first stands in its way. The constructor
 * does the work, and the other methods read its results.
 */
#include "ui/views/GradeStep.h"

#include "engine/base/Text.h"
#include "model/units/Growth.h"
#include "model/user/User.h"
#include "tables/Manager.h"
#include "tables/Tables.h"
#include "ui/views/Unit.h"

namespace App::UI {

using Enum::ASSET;

bool CanAfford(ASSET asset, const BigInteger& price) {
    return Global::Data::User().Assets()[asset]->CheckCost(price);
}

// Members are set in the order of their declaration, so `grade` has to be declared ahead of those
// computed from it, and `takesSeals` ahead of `seals`. Helpers pay no seals.
GradeStep::GradeStep(const Unit& unit)
    : grade(unit.Grade() + 1),
      isBeyondTheEnd(grade > Table::ConstInt("CHAR_MAX_GRADE")),
      takesSeals(grade >= Table::ConstInt("CHAR_OVERGRADE") && !unit.isHelper),
      seal(App::Data::SealOf(unit.idx)),
      karma(Table::Manager::Inst().GetGradeCost(grade)),
      seals(takesSeals ? Table::Manager::Inst().GetOverGradeCost(grade) : 0) {
    // The order picks the message when several apply: no further grade or price, then karma, then
    // seals.
    if (isBeyondTheEnd || !IsPriced())
        obstacle = "UI_ETC_065";
    else if (!CanAfford(ASSET::KARMA, karma))
        obstacle = "UI_Character_005";
    else if (!CanAfford(seal, seals))
        obstacle = "UI_LACK_TRANSSEAL";
}

bool GradeStep::IsCovered() const {
    return IsPriced() && CanAfford(ASSET::KARMA, karma) && CanAfford(seal, seals);
}

// A price of -1 means there is none and shows as a dash.
std::string GradeStep::KarmaText() const {
    return isBeyondTheEnd || karma == -1 ? "-" : karma.ToDisplay(false, true);
}

std::string GradeStep::SealText() const {
    return isBeyondTheEnd || seals == -1 ? "-" : Text::Of(seals, "N0");
}

}  // namespace App::UI
