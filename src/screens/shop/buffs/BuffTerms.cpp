/*
 * Works out the texts of a buff and whether it can be bought, for the cards and popups alike. The
 * two effect texts run through FillOrPlain into Fill, which puts the numbers of the player's level
 * into the placeholders. The tests for cool-down, highest level and party level can be asked one
 * by one, and IsForSale joins them with the price. Nothing is kept here: user, tables and battle
 * are read at each call, so an answer holds only for that moment.
 */
#include "screens/shop/buffs/BuffTerms.h"

#include "battle/managers/Battle.h"
#include "battle/mode/GameMode.h"
#include "core/enums/SHOP_BUFF.h"
#include "core/log/AppLogger.h"
#include "core/time/CUtils.h"
#include "engine/base/Numbers.h"
#include "model/rules/GameStats.h"
#include "model/rules/ShopTime.h"
#include "model/user/User.h"
#include "tables/Tables.h"
#include "tables/texts/UIText.h"
#include "ui/views/GameSpeed.h"

namespace BuffTerms {
namespace {

using enum App::Enum::SHOP_BUFF;
using App::Enum::ASSET;
using Global::CUtils;
using Global::Data::User;

constexpr int LONG_FUSE = 3;  // the one item with two values of its own

// Takes off the tail that float sums leave: 2.34 becomes 23.4, then 23, then 2.3.
double OneDecimal(float value) {
    return std::nearbyint(static_cast<double>(value) * 10) / 10;
}

// Fills a text whose placeholders are those of the row's Description.
std::string Fill(const CShop& row, int level, const std::string& text, std::string_view numberFormat) {
    if (row.ID() == LONG_FUSE) {
        // Levels 0 and 1 both take no step, so the first purchase shows the base values. With a
        // base of 5 and a step of 0.5, level 3 takes two steps and shows 6.
        const auto steps = static_cast<float>(std::max(level - 1, 0));
        return Text::Format(text, OneDecimal(row.RewardInit() + steps * row.RewardInc(0)),
                            OneDecimal(row.Rewardpar(0) + steps * row.Rewardpar(1)));
    }
    // Read from Description even when `text` is the popup's, so both texts have to use the same
    // placeholders. A row without them gets its text back unchanged.
    const auto placeholders = CUtils::Placeholders(row.Description());
    if (placeholders.empty()) return text;
    const int shownLevel = std::max(level, 1);
    const double value = App::Game::GameStats::GetShopBuffValue(shownLevel, row);
    if (row.Type() != DANCE_RATE_UP) return CUtils::ToRichTextFmt(placeholders, text, static_cast<float>(value));
    // Here level 1 already counts one step, and Rewardpar(2) is the ceiling. With 10, 2 and 25,
    // level 5 gives 20, while level 10 would give 30 and is held at 25.
    const float rate = std::min(row.Rewardpar(0) + static_cast<float>(shownLevel) * row.Rewardpar(1), row.Rewardpar(2));
    // Filled in two passes, first with the rate and then with the value. Only this type makes use
    // of `numberFormat`.
    return Text::Format(CUtils::ToRichTextFmt(placeholders, text, rate), Text::Of(value, numberFormat));
}

std::string FillOrPlain(const BuffShop& item, const std::string& text, std::string_view numberFormat) try {
    // A text that does not fit its numbers can throw. The handler logs that and returns the
    // unfilled text, so one bad row does not stop the whole card from being drawn.
    return Fill(item.Info(), item.Level(), text, numberFormat);
} catch (const std::exception& error) {
    AppLogger::OnException(error);
    return text;
}

}  // namespace

std::string GoldText(const CShop& row) {
    // Needs a battle to be current, as the amount depends on its stage: a stage worth 500 with a
    // ShopPar of 20 gives 10000.
    const BigInteger ofStage = Global::Manager::Battle().Now()->StageGainGolds();
    return (ofStage * BigInteger(row.ShopPar())).ToDisplay(false);
}

std::string LevelText(const BuffShop& item) {
    const CShop row = item.Info();
    const auto notYet = [](bool shown) { return shown ? Util::UIText("UI_ETC_106") : std::string(); };
    // Types that do not count in levels get a line of their own here. The others go on to the
    // level below, where 0 means not bought yet.
    switch (static_cast<App::Enum::SHOP_BUFF>(row.Type())) {
        case TIME_SCALE_UP:
        case GOOD_NIGHT: return {};
        case GOLD_BUY: return GoldText(row);
        case AUTO_LEVEL_UP: return notYet(WaitLeft(item) <= 0);
        case REBORN_TICKET: {
            const BigInteger held = User().Assets()[ASSET::REBORN_TICKET]->Value();
            return held > 0 ? Text::Format("x{0}", held.ToDisplay(false)) : notYet(true);
        }
        default: break;
    }
    if (item.Level() == 0) return notYet(true);
    return Text::Format("{0} {1}", Util::UIText("UI_Character_004"), item.Level());
}

std::string EffectText(const BuffShop& item) {
    return FillOrPlain(item, item.Info().Description(), "n0");
}

std::string PopupText(const BuffShop& item) {
    const CShop row = item.Info();
    // LONG_FUSE takes its card text here too, since Fill gives that item two values.
    return FillOrPlain(item, row.ID() == LONG_FUSE ? row.Description() : row.DescriptionPopup(), {});
}

double WaitLeft(const BuffShop& item) {
    const CShop row = item.Info();
    const auto owned = item.BuffShopItem();
    // Never bought, so there is nothing to wait for.
    if (!owned) return 0;
    // One more lifetime has to fit under the limit. With a lifetime of 3600 and a limit of 7200,
    // 5000 seconds left mean a wait of 1400, and 3600 left mean none.
    if (row.ID() == App::UI::GameSpeed::TRIPLE_ITEM)
        return std::max(item.TTL() + static_cast<float>(row.Lifetime()) - Table::Const("Game_Speed_3_Buy_Limit"), 0.0f);
    return row.Cooltime() < 1 ? 0 : App::ShopTime::CoolDownLeft(*owned);
}

bool GrowsByLevels(const CShop& row) {
    return row.Lifetime() == 0 && row.Type() != GOLD_BUY && row.Type() != REBORN_TICKET;
}

bool IsAtHighestLevel(const BuffShop& item) {
    const int highest = item.Info().MaxLevel();
    // A MaxLevel of 0 means that there is no highest level.
    return highest != 0 && item.Level() >= highest;
}

bool WaitsForParty(const BuffShop& item) {
    // With a factor of 2, a party of level 10 can still buy at item level 19 but waits at 20.
    // PartyLevelForNext then gives (20 + 2) / 2 = 11.
    return static_cast<float>(item.Level()) >=
           static_cast<float>(User().PartyLv()) * Table::Const("Shop_AccLv_Condition");
}

int PartyLevelForNext(const BuffShop& item) {
    return ToInt(static_cast<float>(item.Level() + 2) / Table::Const("Shop_AccLv_Condition"));
}

bool IsForSale(const BuffShop& item) {
    return WaitLeft(item) <= 0 && !IsAtHighestLevel(item) && !WaitsForParty(item) &&
           User().Assets()[App::Enum::ASSET::DIAMOND]->CheckCost(item.GetPrice());
}

}  // namespace BuffTerms
