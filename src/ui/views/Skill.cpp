/*
 * Builds the list of a character's skills from the tables and takes a single skill through a
 * level-up. Of makes and sorts the skills; level() looks up the held level in the account, and the
 * prices, the needed grade and the obstacle are derived from it. InTheWay explains what blocks the
 * next level, while Buy makes its own checks, pays and passes the new level on.
 */
#include "ui/views/Skill.h"

#include "core/links/Application.h"
#include "model/units/Growth.h"
#include "model/user/User.h"
#include "tables/Manager.h"
#include "tables/rows/CActive.h"
#include "tables/rows/CPassive.h"
#include "tables/rows/CStandby.h"
#include "ui/helpers/MythicWeaponUtil.h"
#include "ui/views/Data.h"

namespace App::UI {

using Enum::SKILL_KIND;

namespace {

// Shared mark for a level not held, a price that does not exist and a passive without a start
// grade.
constexpr int NO_STEP = -1;

// Sort key, smallest first: false sorts before true, so active skills lead, and the negated
// mythicIdx puts changed ones before those with 0. A changed stand-by skill gets no such lead.
auto PlaceOf(const Skill& skill) {
    const bool isActive = skill.skillType == SKILL_KIND::ACTIVE;
    return std::tuple(!isActive, isActive ? -skill.mythicIdx : 0, skill.TableOpenGrade(), skill.idx);
}

}  // namespace

std::vector<Skill> Skill::Of(int charIdx) {
    const Ref<App::Data::PC> owner = Global::UI::Data().Unit()[charIdx]->Base();
    const auto replacementOf = [&](int skill) {
        const auto row = MythicWeaponUtil::GetMythicSkill(charIdx, skill, owner ? owner->Weapon() : 0);
        return row ? row.ActiveIDAfter() : 0;
    };
    std::vector<Skill> skills;
    for (const auto& row : Table::GenData().Active.GetOr(charIdx)) {
        // A mythic skill has no entry of its own; it appears as the mythicIdx of the skill it
        // replaces.
        if (MythicWeaponUtil::IsMythicSkill(row.ID())) continue;
        const int mythic = replacementOf(row.ID());
        // A row not marked as a skill is still listed when the worn weapon replaces it.
        if (mythic != 0 || row.IsSkill() != 0) skills.emplace_back(row, mythic);
    }
    for (const auto& row : Table::GenData().Passive.GetOr(charIdx))
        if (row.OpenGrade() <= Table::ConstInt("CHAR_MAX_GRADE")) skills.emplace_back(row);
    if (const auto* row = Table::GenData().Standby.Find(charIdx))
        skills.emplace_back(*row, replacementOf(row->SkillID()));
    std::ranges::sort(skills, {}, PlaceOf);
    return skills;
}

template <class Row>
Skill::Skill(const Row& row, SKILL_KIND kind, int idx, int seqNo, int mythicIdx)
    : unit(Global::UI::Data().Unit()[row.CharIdx()]),
      charIdx(row.CharIdx()),
      idx(idx),
      seqNo(seqNo),
      name(row.Name()),
      skillIcon(row.SkillIcon()),
      desc(row.Description()),
      skillType(kind),
      mythicIdx(mythicIdx),
      rowStartGrade(row.StartGrade()),
      rowOpenGrade(row.OpenGrade()) {}

Skill::Skill(const TBL::Data::CActive& row, int mythicIdx)
    : Skill(row, SKILL_KIND::ACTIVE, row.ID(), row.SeqNo(), mythicIdx) {}

Skill::Skill(const TBL::Data::CPassive& row) : Skill(row, SKILL_KIND::PASSIVE, row.ID(), row.ID(), 0) {
    isTrans = App::Data::TakesSeals(row);
}

Skill::Skill(const TBL::Data::CStandby& row, int mythicIdx)
    : Skill(row, SKILL_KIND::STANDBY, row.Index(), row.Index(), mythicIdx) {}

int Skill::level() const {
    const Ref<App::Data::PC>& owner = unit->Base();
    if (!owner) return NO_STEP;
    if (skillType == SKILL_KIND::ACTIVE) {
        const auto* held = owner->Active.Find(seqNo);
        return held ? (*held)->Level() : NO_STEP;
    }
    const auto held = (skillType == SKILL_KIND::PASSIVE ? owner->Passive() : owner->Standby()).GetOr(seqNo);
    return held ? held->level : NO_STEP;
}

int Skill::startGrade() const {
    return skillType == SKILL_KIND::PASSIVE && rowStartGrade == NO_STEP ? 0 : rowStartGrade;
}

BigInteger Skill::cost() const {
    const Table::Manager& prices = Table::Manager::Inst();
    // A skill not yet held is priced as if at level 0, so its first price can be shown.
    const int from = std::max(level(), 0);
    if (skillType == SKILL_KIND::ACTIVE) return prices.GetActiveUpCost(idx, from);
    if (skillType == SKILL_KIND::PASSIVE) return prices.GetPassiveUpCost(idx, from);
    return prices.GetStandbyUpCost(idx, from);
}

int Skill::transSeal() const {
    return Table::Manager::Inst().GetPassiveUpTransSeal(idx, std::max(level(), 0));
}

// Each level needs one more grade. With start grade 2 and level 3, a unit of grade 5 gets 6 and
// must rise first; at grade 6 the sum of 5 lies below it, and the table's opening grade is
// returned.
int Skill::openGrade() const {
    const int held = level();
    if (held < 0) return rowOpenGrade;
    if (skillType == SKILL_KIND::PASSIVE && rowStartGrade == NO_STEP) return 0;
    return held + startGrade() < unit->Grade() ? rowOpenGrade : held + startGrade() + 1;
}

// The order decides which reason is shown: a skill not learned is reported before the wallet is
// looked at, and karma before seals.
Skill::Obstacle Skill::InTheWay() const {
    using enum Obstacle;
    App::Data::AssetMap& wallet = Global::Data::User().Assets();
    const BigInteger karma = cost();
    const int seals = isTrans ? transSeal() : 0;
    if (skillType == SKILL_KIND::ACTIVE && mythicIdx > 0) return GROWS_WITH_WEAPON;
    if (karma == NO_STEP || seals == NO_STEP) return LAST_LEVEL;
    if (unit->Grade() < openGrade()) return GRADE;
    if (level() < 0) return NOT_LEARNED;
    if (!wallet[Enum::ASSET::KARMA]->CheckCost(karma)) return KARMA;
    return wallet[App::Data::SealOf(charIdx)]->CheckCost(seals) ? NONE : SEALS;
}

bool Skill::SkillUp() {
    return Buy(std::nullopt);
}

bool Skill::SkillUpOver(Enum::ASSET curSeal) {
    return Buy(curSeal);
}

// Without a seal only karma is checked and paid. Grade and mythic changes are not tested here;
// InTheWay reports those. All checks come before the first payment, so a refusal leaves the wallet
// untouched.
bool Skill::Buy(std::optional<Enum::ASSET> seal) {
    App::Data::AssetMap& wallet = Global::Data::User().Assets();
    const BigInteger karma = cost();
    const int seals = seal ? transSeal() : 0;
    if (level() < 0 || karma == NO_STEP || seals == NO_STEP) return false;
    if (!wallet[Enum::ASSET::KARMA]->CheckCost(karma) || (seal && !wallet[*seal]->CheckCost(seals))) return false;

    // Taken before unit->SkillUp, since level() reads the account anew and could then already give
    // the raised level.
    const int next = level() + 1;
    wallet[Enum::ASSET::KARMA]->Calculator(-karma);
    if (seal) wallet[*seal]->Calculator(-seals);
    Core::Application::Inst().OnSkillLvUp(charIdx, seqNo, static_cast<int>(skillType), next);
    unit->SkillUp(seqNo, next, skillType);
    return true;
}

}  // namespace App::UI
