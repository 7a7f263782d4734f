/*
 * Answers questions about owned pets and turns grades and stats into sprite names and texts. Most
 * pet questions start from PetOf, which looks the pet up in the account's inventory, and then use
 * its grade as the key to the table rows for level cap and costs. Nothing is stored here, so each
 * call reads the account as it is at that moment.
 */
#include "screens/heroes/pets/PetUtil.h"

#include "engine/base/Text.h"
#include "engine/draw/Sprite.h"
#include "model/user/User.h"
#include "tables/Tables.h"
#include "tables/rows/CPet_EggUpgrade.h"
#include "tables/rows/CPet_Grade.h"
#include "tables/rows/CPets.h"
#include "tables/rows/CPetsLvUp.h"
#include "tables/texts/UIText.h"
#include "ui/views/Data.h"

namespace PetUtil {
namespace {

using App::Enum::ASSET;
using App::Enum::STAT_TARGET;
using App::Enum::STATS;
using Global::Data::User;

// The callers use the result without a null check, which is why the id must be that of an owned
// pet.
Ref<App::Net::Pet> PetOf(int64_t petId) {
    return User().PetInven()[petId];
}

bool IsGrade(int grade) {
    return grade >= 1 && grade <= 5;
}

// Pads the grade to two digits: "pet_grade_" with grade 3 gives "pet_grade_03". A grade outside 1
// to 5 gives an empty string.
std::string Numbered(const char* name, int grade) {
    return IsGrade(grade) ? Text::Format("{0}{1:00}", name, grade) : std::string();
}

}  // namespace

int GetGrade(int64_t petId) {
    return PetOf(petId)->grade.ToInt();
}

int GetMaxLevel(int64_t petId) {
    // The cap hangs on the grade alone, so two pets of the same grade share it.
    return Table::Reader().Pet_Grade[GetGrade(petId)].LvCap();
}

bool IsMaxLevel(int64_t petId) {
    return PetOf(petId)->level.ToInt() >= GetMaxLevel(petId);
}

int GetLevelUpCost(int64_t petId) {
    // Costs are listed from index 0 while levels start at 1: a pet of level 1 reads entry 0, the
    // price of reaching level 2.
    return Table::Reader().PetsLvUp[GetGrade(petId)].FoodCost(PetOf(petId)->level.ToInt() - 1);
}

int GetChangeEffectCost(int64_t petId) {
    // Uses the same shift by one as the food cost.
    return Table::Reader().PetsLvUp[GetGrade(petId)].PassiveChangeCost(PetOf(petId)->level.ToInt() - 1);
}

bool CanLevelUp(int64_t petId) {
    // Enough food is not sufficient: a pet at its grade's cap is refused as well.
    return User().Assets()[ASSET::PET_FOOD]->CheckCost(GetLevelUpCost(petId)) && !IsMaxLevel(petId);
}

bool CanChangeEffect(int64_t petId) {
    const int cost = GetChangeEffectCost(petId);
    // A cost below 1 means that the gifts cannot be changed at this level, not that the change is
    // free.
    return cost >= 1 && User().Assets()[ASSET::CHANGE_DRUG]->CheckCost(cost);
}

std::string ToGradeIconName(int grade) {
    return Numbered("pet_grade_", grade);
}

std::string GetGradeIconName(int64_t petId) {
    return ToGradeIconName(GetGrade(petId));
}

// The text of the key is a key itself.
std::string ToLocalizedGradeName(int grade) {
    static constexpr const char* KEYS[] = {"UI_Grade_D", "UI_Grade_C", "UI_Grade_B", "UI_Grade_A", "UI_Grade_S"};
    // Grade 1 takes the first key, "UI_Grade_D", and grade 5 the last, "UI_Grade_S". The range
    // check also keeps the index inside the array.
    return IsGrade(grade) ? Util::UIText(Util::UIText(KEYS[grade - 1])) : std::string();
}

std::string GetLocalizedGradeName(int64_t petId) {
    return ToLocalizedGradeName(GetGrade(petId));
}

std::string GetPetNameBackgroundIconName(int grade) {
    return Numbered("text_bg_", grade);
}

bool IsNormalEgg(int boxId) {
    return Table::Reader().Pet_EggUpgrade.Contains(boxId);
}

void SetPetIcon(int64_t petId, Sprite& sprite) {
    // The table row is found by the pet's idx, the kind of pet, and not by petId, which names the
    // single owned one.
    const auto row = Table::Reader().Pets[PetOf(petId)->idx];
    sprite.SetSprite(Global::UI::AtlasPool().Get("Atlas/Common/" + row.AtlasName()), row.PetIcon());
}

std::string GetStatTypeString(STAT_TARGET target, STATS stat) {
    using enum STAT_TARGET;
    const auto& names = Global::UI::Data().StatsName();
    // The asked target comes first, then the others as fallbacks in this order. If GROUP has no
    // name for the stat but UNIT has, the UNIT name is returned; with no name anywhere the text is
    // empty.
    for (const STAT_TARGET asked : {target, UNIT, GROUP, PRICE, ENEMY_UNIT})
        if (const auto* stats = names.Find(asked))
            if (const std::string* key = stats->Find(stat)) return Util::UIText(*key);
    return {};
}

std::string GetStatValueString(STAT_TARGET target, STATS stat, float value) {
    using enum STATS;
    // These stats are shown as factors, so a text of "2" becomes "x 2"; the others keep their text
    // as it is.
    const bool multiplies = stat == HP || stat == ATK || stat == DEF || stat == QUEST_REWARD || stat == QUEST_PRICE ||
                            stat == HERO_PRICE || stat == REBIRTH_REWARD;
    const std::string text =
        Global::UI::Data().GetStatsString(target, stat, App::UI::STATS_UNIT_TYPE::WEAPON, BigInteger(value));
    return (multiplies ? "x " : "") + text;
}

}  // namespace PetUtil
