#include "ui/views/Skill.h"

#include "core/links/Application.h"
#include "model/units/Growth.h"
#include "model/user/User.h"
#include "tables/Manager.h"
#include "tables/rows/CActive.h"
#include "tables/rows/CPassive.h"
#include "tables/rows/CStandby.h"
#include "ui/views/Data.h"

namespace App::UI {

using Enum::SKILL_KIND;

namespace {

constexpr int NONE = -1;

}  // namespace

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
    if (!owner) return NONE;
    if (skillType == SKILL_KIND::ACTIVE) {
        const auto* held = owner->Active.Find(seqNo);
        return held ? (*held)->Level() : NONE;
    }
    const auto held = (skillType == SKILL_KIND::PASSIVE ? owner->Passive() : owner->Standby()).GetOr(seqNo);
    return held ? held->level : NONE;
}

int Skill::startGrade() const {
    return skillType == SKILL_KIND::PASSIVE && rowStartGrade == NONE ? 0 : rowStartGrade;
}

BigInteger Skill::cost() const {
    const Table::Manager& prices = Table::Manager::Inst();
    const int from = std::max(level(), 0);
    if (skillType == SKILL_KIND::ACTIVE) return prices.GetActiveUpCost(idx, from);
    if (skillType == SKILL_KIND::PASSIVE) return prices.GetPassiveUpCost(idx, from);
    return prices.GetStandbyUpCost(idx, from);
}

int Skill::transSeal() const {
    return Table::Manager::Inst().GetPassiveUpTransSeal(idx, std::max(level(), 0));
}

int Skill::openGrade() const {
    const int held = level();
    if (held < 0) return rowOpenGrade;
    if (skillType == SKILL_KIND::PASSIVE && rowStartGrade == NONE) return 0;
    return held + startGrade() < unit->Grade() ? rowOpenGrade : held + startGrade() + 1;
}

bool Skill::SkillUp() {
    return Buy(std::nullopt);
}

bool Skill::SkillUpOver(Enum::ASSET curSeal) {
    return Buy(curSeal);
}

bool Skill::Buy(std::optional<Enum::ASSET> seal) {
    App::Data::AssetMap& wallet = Global::Data::User().Assets();
    const BigInteger karma = cost();
    const int seals = seal ? transSeal() : 0;
    if (level() < 0 || karma == NONE || seals == NONE) return false;
    if (!wallet[Enum::ASSET::KARMA]->CheckCost(karma) || (seal && !wallet[*seal]->CheckCost(seals))) return false;

    const int next = level() + 1;
    wallet[Enum::ASSET::KARMA]->Calculator(-karma);
    if (seal) wallet[*seal]->Calculator(-seals);
    Core::Application::Inst().OnSkillLvUp(charIdx, seqNo, static_cast<int>(skillType), next);
    unit->SkillUp(seqNo, next, skillType);
    return true;
}

}  // namespace App::UI
