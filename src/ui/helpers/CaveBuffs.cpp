/*
 * Fills the text of a cave buff with its booster's strength, which comes from the table constants.
 */
#include "ui/helpers/CaveBuffs.h"

#include "core/enums/CAVE_BOOSTER.h"
#include "engine/base/Text.h"
#include "tables/Tables.h"
#include "tables/rows/CCaveBuffInfo.h"
#include "tables/texts/UIText.h"

namespace Util {

std::string GetCaveBoosterStrength(int idx) {
    using enum App::Enum::CAVE_BOOSTER;
    switch (static_cast<App::Enum::CAVE_BOOSTER>(idx)) {
        // A share is shown in percent without decimals, so 0.25 reads 25; the speed below keeps
        // its scale and one decimal.
        case POISON_RESIST: return Text::Format("{0:n0}", Table::Const("Cave_BoosterPoisonResist") * 100);
        case SPEED: return Text::Format("{0:n1}", Table::Const("Cave_BoosterJetpack"));
        case STONE_BONUS: return Text::Format("{0:n0}", Table::Const("Cave_BoosterbonusRate") * 100);
        default: return {};
    }
}

std::string GetCaveBuffText(int idx) {
    const auto row = Table::Reader().CaveBuffInfo.Find(idx);
    // A row that is no booster is formatted with an empty strength.
    return row ? Text::Format(UIText(row.Desc()), GetCaveBoosterStrength(idx)) : "";
}

}  // namespace Util
