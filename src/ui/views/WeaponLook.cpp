/*
 * Works out in one pass everything a widget needs to draw a weapon. The table row gives the
 * pictures, the player's record gives level, step and copies, and the rules of the place decide
 * how these are told. Owned and unowned weapons take separate branches that both fill need, cost,
 * state and the number of copies to show; the bar, the arrow and the button texts are then derived
 * from these, so the order of the blocks matters.
 */
#include "ui/views/WeaponLook.h"

#include "core/enums/BATTLE_PET.h"
#include "core/enums/WEAPON_GRADE.h"
#include "engine/base/Text.h"
#include "tables/Tables.h"
#include "tables/rows/CArms.h"
#include "tables/rows/CArmsLvUp.h"
#include "ui/helpers/Alarms.h"
#include "ui/views/Data.h"
#include "ui/views/UIWeapon.h"

namespace App::UI {

namespace {

using enum Enum::WEAPON_GRADE;
using Enum::WeaponEnhanceState;

// Of how many copies the text speaks while the player has no such weapon.
enum class Unowned { NONE, ONE, FIRST_PRICE, SECOND_PRICE };

// How the places differ. A new difference belongs here as a field, so that the constructor needs
// no test for a single place.
struct PlaceRules {
    const char* level;
    bool realGrade;          // on its crest, which then tells apart the kinds of artifacts and mythic weapons
    bool fullWhenFree;       // the bar of a level that takes no copies
    bool bareWhenFree;       // and its text: "3" instead of "3/0"
    bool knowsCap;           // at the cap only the copies are told
    bool treasureEndsAtCap;  // as holy weapons do
    bool lackBesideSale;     // what is missing is told also where the weapon can be bought
    Unowned unowned;
};

// Indexed by the value of WeaponPlace: the rows must stay in the order of that enum, and a new
// place needs its row here.
constexpr PlaceRules PLACES[] = {
    /* LIST    */ {"+{0}", false, false, false, true, false, false, Unowned::NONE},
    /* BOX     */ {"", false, false, false, true, false, false, Unowned::SECOND_PRICE},
    /* CARD    */ {"+{0}", true, true, true, true, false, false, Unowned::FIRST_PRICE},
    /* UPGRADE */ {"+{0}", true, true, true, true, true, true, Unowned::FIRST_PRICE},
    /* SALE    */ {"", false, true, false, false, false, false, Unowned::ONE},
    /* DRAW    */ {"{0}", false, true, false, true, false, false, Unowned::FIRST_PRICE},
};

// Entry 0 is the price of leaving level 1, entry 1 that of leaving level 2. NONE ends at 0, which
// the constructor treats as a level that takes no copies.
int CopiesShownUnowned(Unowned rule, const TBL::Data::CArmsLvUp& prices) {
    switch (rule) {
        case Unowned::ONE: return 1;
        case Unowned::FIRST_PRICE: return prices.ArmsCost(0);
        case Unowned::SECOND_PRICE: return prices.ArmsCost(1);
        default: return 0;
    }
}

}  // namespace

WeaponLook::WeaponLook(int weaponIdx, WeaponPlace place) {
    const PlaceRules& rules = PLACES[static_cast<int>(place)];
    const TBL::Data::CArms row = Table::Reader().Arms[weaponIdx];

    if (row.Grade() == Holy) icon = Icon::HOLY;
    if (row.Grade() == Treasure) icon = Icon::TREASURE;
    isGuild = row.Guild() == 1;
    atlas = "Atlas/Common/" + row.AtlasName();
    sprite = row.ArmIcon();
    // A battle pet's part of grade 95 becomes 5 here and gets "weapon_grade_05". The colours below
    // are looked up by the full grade.
    grade = Enum::PlainGrade(row.Grade());
    gradeSprite = Text::Format("weapon_grade_{0:00}", rules.realGrade ? Enum::PlainGrade(row.RealGrade()) : grade);
    colours = Global::UI::Data().GradeInfo().Find(row.Grade());

    UIWeapon& weapons = Global::UI::Data().Weapon();
    // Both a missing view and a view whose record has gone count as not owned.
    const Ref<WeaponItem> view = weapons.ContainsKey(weaponIdx) ? weapons[weaponIdx] : nullptr;
    const Ref<Net::WeaponItem> mine = view ? view->Base() : nullptr;
    owned = static_cast<bool>(mine);
    int shownNeed = 0;
    if (owned) {
        level = mine->Level();
        step = mine->Grade();
        count = mine->Count();
        levelText = Text::Format(rules.level, level);
        if (step > 0) {
            frame = Text::Format("weapon_border_trans_{0:00}", step);
            gemSlot = Text::Format("weapon_slot_trans_{0:00}", grade);
        }
        const bool capped = view->isMaxLv();
        // At the cap need and cost keep their 0, and the state below is worked out from that.
        if (!capped) {
            need = view->GetLevelUpItemCount();
            cost = view->GetLevelUpCost();
        }
        isMax = capped && rules.knowsCap;
        // A place that ignores the cap still shows the copies the price table names for this
        // level, even when need is 0.
        shownNeed = rules.knowsCap ? need : view->GetLevelUpItemCount();
        state = Util::GetWeaponEnhanceState(weaponIdx, count, step, need, cost);
    } else {
        const auto prices = Table::Reader().ArmsLvUp[row.Grade()];
        need = prices.ArmsCost(0);
        cost = prices.StoneCost(0);
        shownNeed = CopiesShownUnowned(rules.unowned, prices);
        state = Util::GetWeaponEnhanceState2(weaponIdx, count, row.Grade(), need, cost);
    }

    // With 3 copies of 5 the text is "3/5" and the bar 0.6. When nothing is needed the bar is set
    // outright, which also keeps the division below from meeting a 0.
    const bool isFree = shownNeed < 1;
    progress = isMax || (isFree && rules.bareWhenFree) ? Text::Of(count) : Text::Format("{0}/{1}", count, shownNeed);
    if (isMax || isFree)
        bar = isMax || rules.fullWhenFree;
    else
        bar = std::min(static_cast<float>(count) / static_cast<float>(shownNeed), 1.0f);
    // An unowned weapon has no copies, so its bar is full only where a free level fills it: it is
    // ripe on a CARD if the first price is 0, but not in a LIST.
    isRipe = !isMax && (owned ? count >= shownNeed : bar >= 1);

    const bool isPart = row.Type() == Enum::BATTLE_PET::UNIT_TYPE;
    // Always filled, with the text for missing copies as the default; showsLack decides whether it
    // is seen.
    lack = state != WeaponEnhanceState::LackOfStone ? "UI_ETC_054" : isPart ? "UI_LACK_PET_STONES" : "UI_Arm_10";

    const bool endsAtCap = icon == Icon::HOLY || (icon == Icon::TREASURE && rules.treasureEndsAtCap);
    // Reaching the level cap is not enough for ordinary weapons, as a further step would raise it;
    // they must also have taken the last step. Holy weapons end at the cap everywhere, treasures
    // only where the place says so.
    isFinished = state == WeaponEnhanceState::MaxLevel && (endsAtCap || step >= Table::ConstInt("Transcendence_Max"));
    showsLack = state == WeaponEnhanceState::LackOfWeapon || state == WeaponEnhanceState::LackOfStone ||
                (state == WeaponEnhanceState::LackOfWeaponAndSale && rules.lackBesideSale);
}

}  // namespace App::UI
