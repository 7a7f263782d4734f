#pragma once

#include <optional>
#include <string>
#include <vector>

#include "core/enums/ASSET.h"
#include "tables/Tables.h"
#include "ui/views/Unit.h"

namespace App::UI {

// One active, passive or stand-by skill of one character: its level, what the next one takes, and buying it.
// It reads the account anew each time, so it stays right across level-ups.
class Skill {
public:
    Skill(const TBL::Data::CActive& row, int mythicIdx);
    explicit Skill(const TBL::Data::CPassive& row);
    Skill(const TBL::Data::CStandby& row, int mythicIdx);

    // The skills of a hero or the helper, owned or not: what they do comes first, and of that what the worn weapon has
    // changed.
    static std::vector<Skill> Of(int charIdx);

    int level() const;  // -1: the character is not owned or does not hold the skill
    int startGrade() const;
    // Karma and seals for the next level; -1 at the last.
    BigInteger cost() const;
    int transSeal() const;
    int openGrade() const;  // the character's grade that the next level needs
    int TableOpenGrade() const { return rowOpenGrade; }

    // What stands between it and its next level: the first of these that holds. One that a mythic weapon has changed
    // grows with the weapon.
    enum class Obstacle { NONE, GROWS_WITH_WEAPON, LAST_LEVEL, GRADE, KARMA, SEALS, NOT_LEARNED };
    Obstacle InTheWay() const;

    // False, and nothing changes, when the wallet falls short or there is no next level.
    bool SkillUp();
    bool SkillUpOver(Enum::ASSET curSeal);

    Ref<Unit> unit;
    bool isTrans = false;  // its levels also cost seals
    int charIdx;
    int idx;
    int seqNo;  // under which the character holds its level
    std::string name, skillIcon, desc;
    Enum::SKILL_KIND skillType;
    int mythicIdx;  // the mythic weapon's skill that it stands for, or 0

private:
    template <class Row>
    Skill(const Row& row, Enum::SKILL_KIND kind, int idx, int seqNo, int mythicIdx);

    bool Buy(std::optional<Enum::ASSET> seal);

    int rowStartGrade, rowOpenGrade;
};

}  // namespace App::UI
