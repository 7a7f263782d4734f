/*
 * Writes the descriptions of skills with their numbers for a given level. Each public function
 * goes through FilledOrAsStored, which returns the stored text if it has no placeholders or if
 * filling it throws. Active skills parse each placeholder and let ActiveNumbers compute its value
 * by name and skill type; passive and standby skills format one amount that grows with the level.
 * The entry for a whole skill view first picks the table and, for mythic weapons, another row and
 * level.
 */
#include "ui/helpers/SkillText.h"

#include "battle/managers/Battle.h"
#include "battle/units/BonusStat.h"
#include "core/enums/BONUS_CALC.h"
#include "core/enums/SKILL_TYPE.h"
#include "core/time/CUtils.h"
#include "engine/base/Numbers.h"
#include "engine/base/Text.h"
#include "model/user/User.h"
#include "net/records/StatsList.h"
#include "tables/Tables.h"
#include "tables/rows/CBuff.h"
#include "tables/rows/CDispell.h"
#include "tables/rows/CPassive.h"
#include "tables/rows/CProjectile.h"
#include "tables/rows/CSkillMove.h"
#include "tables/rows/CStandby.h"
#include "ui/helpers/MythicWeaponUtil.h"
#include "ui/views/Skill.h"

namespace SkillText {
namespace {

using App::Enum::BONUS_CALC;
using App::Enum::SKILL_KIND;
using App::Enum::SKILL_TYPE;
using App::Enum::STATS;
using Global::CUtils;

BigInteger Exact(float amount) {
    // Negative amounts become zero here, so a caller that wants to show one must turn its sign
    // first.
    return amount > 0 ? BigInteger(amount) : BigInteger();
}
// The fraction is cut off, but 5 may have come out as 4.9999.
BigInteger Number(float amount) {
    constexpr float ROUNDING = 0.001f;
    return Exact(amount + ROUNDING).Floor();
}

// "{:KeyEvent.0}": the name, and what follows the point. The sign behind the brace means nothing.
struct Placeholder {
    explicit Placeholder(std::string_view text) {
        // "{:KeyEvent.0}" loses its braces, then the colon, and splits into the name KeyEvent and
        // the argument 0. Without a point the argument stays empty.
        text = text.substr(1, text.size() - 2);
        if (!text.empty()) Text::TakeCodePoint(text);
        const std::vector<std::string> parts = Text::Split(text, '.');
        name = parts[0];
        if (parts.size() > 1) argument = parts[1];
    }
    int Index() const { return ParseInt(argument); }

    std::string name, argument;
};

// The numbers of one active skill at one level.
class ActiveNumbers {
public:
    ActiveNumbers(TBL::Data::CActive row, int level)
        : row(row), type(static_cast<SKILL_TYPE>(row.Type())), level(level), grown(static_cast<float>(level - 1)) {
        const App::Data::User& user = Global::Data::User();
        // The owner stays null unless the player is loaded and has this character; the bonuses
        // from the owner's stats are then left out.
        if (user.IsLoaded() && user.CharacterInven().Contains(row.CharIdx())) owner = user.FindPC(row.CharIdx());
    }

    // `place` is that of the placeholder in the text.
    std::string TextOf(const Placeholder& wanted, int place) const {
        // Len asks how many hits there are, not how strong one is, and therefore skips the percent
        // formatting.
        if (wanted.argument == "Len") return Text::Of(wanted.name == "KeyEvent" ? HitCount() : 0);
        return CUtils::Rounded(ValueOf(wanted, place)).ToPercent();
    }

private:
    BigInteger ValueOf(const Placeholder& wanted, int place) const {
        const std::string& name = wanted.name;
        if (name == "KeyEvent") return Number(Hit(wanted.Index()));
        if (name == "Apply_Value") return Buff(place);
        // Here and below, at() throws when the row is absent, which makes the caller fall back to
        // the stored text.
        if (name == "Apply_Time") return type == SKILL_TYPE::BUFF ? Number(Seconds(OwnBuffs().at(0))) : BigInteger();
        if (name == "DispellRate") return DispelChance(wanted.Index());
        if (name == "SkillMove_Hit" || name == "SkillMove_End") return Run(name == "SkillMove_End");
        if (name == "Value_Bonus") return Bonus();
        if (name == "Value_Total") return Total();
        // This term and Parameter multiply by the full level, unlike hits and buffs, which count
        // only the levels above the first.
        if (name == "Value_Level")
            return type == SKILL_TYPE::SUMMON ? Number(Levels() * row.ValueLevel() * 100) : BigInteger();
        if (name == "Parameter") return Exact((row.Parameter(wanted.Index()) + Levels() * row.ValueLevel()) * 100);
        return {};
    }

    float Levels() const { return static_cast<float>(level); }
    // Integer division counts completed steps: level 7 with a term of 3 gives 2. A term of 0 means
    // no growth, and testing it avoids a division by zero.
    float Step(int term) const { return static_cast<float>(term == 0 ? 0 : level / term); }
    int FirstKey() const { return ToInt(row.KeyEvent(0)); }

    int HitCount() const {
        int count = 0;
        // Only entries above 0 count as hits; the rest of the row's slots are unused.
        for (int i = 0; i < row.KeyEventLength(); ++i) count += row.KeyEvent(i) > 0;
        return count;
    }

    float Hit(int index) const {
        float rate = row.KeyEvent(index);
        // For projectiles the key event holds the id of a projectile, whose attack rate takes its
        // place.
        if (type == SKILL_TYPE::PROJECTILE) rate = Table::Reader().Projectile[ToInt(rate)].AtkRate();
        if (type == SKILL_TYPE::SUMMON) return (grown * row.ValueLevel() + 1) * 100;
        // With a rate of 1.2, a ValueLevel of 0.1 and level 3, a buff adds and gives 140, while
        // the last line multiplies and gives 144. A summon ignores the rate and gives 120.
        if (type == SKILL_TYPE::BUFF) return (rate + grown * row.ValueLevel()) * 100;
        return rate * (grown * row.ValueLevel() + 1) * 100;
    }

    const std::vector<TBL::Data::CBuff>& OwnBuffs() const { return Table::GenData().Buff[ToInt(row.BuffPar(0))]; }

    BigInteger Buff(int place) const {
        const auto amountOf = [this](TBL::Data::CBuff buff) { return buff.ApplyValue() + grown * buff.ApplyLevel(); };
        if (type == SKILL_TYPE::BUFF) {
            const auto buff = OwnBuffs().at(0);
            // A factor is shown as its gain: 1.25 becomes 25. Other buffs show the plain amount.
            return Number(IsFactor(buff) ? amountOf(buff) * 100 - 100 : amountOf(buff));
        }
        if (type != SKILL_TYPE::PROJECTILE) return {};
        const auto projectile = Table::Reader().Projectile[FirstKey()];
        // The place among all placeholders of the text selects the buff, so their order in the
        // description must match the order of the buff rows. A place beyond the rows throws.
        const auto buff = Table::GenData().Buff[ToInt(projectile.BuffPar(0))].at(place);
        const float amount = amountOf(buff);
        if (!IsFactor(buff)) return Exact(std::abs(amount * 100));
        // A factor of 1.3 reads as 30, and one of -0.3 also as 30, since the text shows the size
        // without the sign.
        return Number(amount >= 0 ? amount * 100 - 100 : -(amount * 100));
    }
    static bool IsFactor(TBL::Data::CBuff buff) { return buff.ApplyCalc() == 1 || buff.ApplyCalc() == 3; }

    float Seconds(TBL::Data::CBuff buff) const {
        // A base of 5 with a bonus of 1 for every 3 levels gives 7 at level 7.
        return buff.ApplyTime() + buff.ApplyTimeBonus() * Step(buff.ApplyTimeBonusTerm());
    }

    BigInteger DispelChance(int index) const {
        int group = row.Dispell();
        if (group == 0 && FirstKey() == 0) return {};
        // The skill's own group comes first; without one, the projectile of the first key event
        // supplies it. With neither there is nothing to dispel.
        if (group == 0) group = Table::Reader().Projectile[FirstKey()].Dispell();
        const auto& rows = Table::GenData().Dispell[group];
        if (index >= std::ssize(rows)) return Exact(0);
        const auto dispel = rows.at(index);
        // A negative default rate stands for certainty, whatever the level.
        if (dispel.RateDefault() < 0) return Exact(100);
        const float bonus = Step(dispel.RatebonusTerm()) * static_cast<float>(dispel.RateBonus());
        // Rates are in hundredths of a per cent: a default of 5000 is shown as 50.
        return Exact((static_cast<float>(dispel.RateDefault()) + bonus) * 0.01f);
    }

    BigInteger Run(bool isEnd) const {
        if (type != SKILL_TYPE::RUN_ATTACK) return {};
        const auto run = Table::Reader().SkillMove.Find(FirstKey());
        if (!run) return Exact(0);
        const float base = isEnd ? run.EndAtkRatio() : run.HitAtkRatio();
        // The growth uses the full level, so the per-level ratio is already added once at level 1.
        const float ratio = base + Levels() * (isEnd ? run.EndAtkRatioPerLevel() : run.HitAtkRatioPerLevel());
        if (!owner) return Exact(ratio * 100);
        const float bonus = isEnd ? BonusOf(run.EndBonusStat(), run.EndBonusStatRatio())
                                  : BonusOf(run.HitBonusStat(), run.HitBonusStatRatio());
        // With a ratio of 2 and a bonus of 0.5, adding gives 250 and multiplying gives 100. In the
        // multiplied case a bonus of 0 counts as none and leaves 200, instead of wiping out the
        // ratio.
        if ((isEnd ? run.EndBonusStatCalcType() : run.HitBonusStatCalcType()) == BONUS_CALC::ADDED)
            return Exact((ratio + bonus) * 100);
        return Exact(bonus == 0 ? ratio * 100 : ratio * bonus * 100);
    }

    BigInteger BonusStat(int stat, float ratio) const {
        // Dereferences the owner, so each caller has to test it first; Run, Bonus and Total do.
        return App::Unit::BonusStat(*Global::Manager::Battle().Now(), *owner, nullptr, ratio, static_cast<STATS>(stat));
    }
    float BonusOf(int stat, float ratio) const { return BonusStat(stat, ratio).ToFloat(); }

    BigInteger Bonus() const {
        // An added bonus is an amount of the stat and is shown whole; a multiplied one is a factor
        // and is shown in per cent.
        if (owner && row.ValueBonusStatCalcType() == BONUS_CALC::ADDED)
            return BonusStat(row.ValueBonusStat(), row.ValueBonusStatRatio()).Floor();
        if (owner && row.ValueBonusStatCalcType() == BONUS_CALC::MULTIPLIED)
            return Exact(BonusOf(row.ValueBonusStat(), row.ValueBonusStatRatio()) * 100);
        return {};
    }

    BigInteger Total() const {
        if (!owner || row.ValueBonusStat() < 1) return {};
        return Number(BonusOf(row.ValueBonusStat(), row.ValueBonusStatRatio()) * 100);
    }

    TBL::Data::CActive row;
    SKILL_TYPE type;
    int level;
    float grown;  // the levels above the first
    Ref<App::Data::PC> owner;
};

std::string FillActive(TBL::Data::CActive row, int level) {
    std::string text(row.Description());
    // The list is taken before any replacement, so `place` keeps to the order of the stored text
    // while the text changes.
    const std::vector<std::string> placeholders = CUtils::Placeholders(text);
    const ActiveNumbers numbers(row, level);
    for (int place = 0; place < std::ssize(placeholders); ++place)
        text = Text::Replace(text, placeholders[place], numbers.TextOf(Placeholder(placeholders[place]), place));
    return text;
}

std::string FillPassive(TBL::Data::CPassive row, int level) {
    const auto type = static_cast<STATS>(row.Type());
    const bool isPower = type == STATS::HP || type == STATS::ATK || type == STATS::DEF || type == STATS::MDEF;
    // The four basic stats grow by a power of the level; the rest grow evenly, so 5 with 2 per
    // level makes 9 at level 3.
    const float amount = isPower ? row.Parameter(0) * std::pow(static_cast<float>(level), App::Stats::pADH1())
                                 : row.Parameter(0) + static_cast<float>(level - 1) * row.Parameter(1);
    return CUtils::ToRichTextFmt(CUtils::Placeholders(row.Description()), row.Description(), BigInteger(amount));
}

std::string FillStandby(TBL::Data::CStandby row, int level, int mythicIdx) {
    enum { CHANCE = 1, CHANCE_OF_SKILL = 2, ALWAYS = 3 };
    const auto withChance = [&](const std::string& text) {
        // The first parameter is the chance at level 1, the second what each further level adds.
        const float chance = row.Parameter(0) + static_cast<float>(level - 1) * row.Parameter(1);
        return CUtils::ToRichTextFmt(CUtils::Placeholders(text), text, chance);
    };
    const auto withName = [&] {
        // A mythic skill lends its name in place of the one in the row.
        const auto named = Table::Reader().Active[mythicIdx > 0 ? mythicIdx : row.SkillID()];
        return Text::Format(row.Description(), named.Name());
    };
    switch (row.Type()) {
        case CHANCE: return withChance(row.Description());
        // The name goes in first; the chance placeholder is appended afterwards, so that only the
        // second formatting sees it.
        case CHANCE_OF_SKILL: return withChance(withName() + " {0:P}%");
        case ALWAYS: return withName();
        default: return row.Description();
    }
}

// The tables decide what is missing, and the player can still read the rest of the card.
template <class Row, class Fill, class... A>
std::string FilledOrAsStored(Row row, int level, Fill fill, A... arguments) {
    if (CUtils::Placeholders(row.DescriptionView()).empty()) return row.Description();
    try {
        // A level below 1 is read as 1, so the count of levels above the first cannot turn
        // negative.
        return fill(row, std::max(level, 1), arguments...);
    } catch (const std::exception&) {
        return row.Description();
    }
}

}  // namespace

std::string OfActive(TBL::Data::CActive skill, int level) {
    return FilledOrAsStored(skill, level, FillActive);
}

std::string OfPassive(TBL::Data::CPassive skill, int level) {
    return FilledOrAsStored(skill, level, FillPassive);
}

std::string OfStandby(TBL::Data::CStandby skill, int level, int mythicIdx) {
    return FilledOrAsStored(skill, level, FillStandby, mythicIdx);
}

std::string Of(const App::UI::Skill& skill) {
    const auto& tables = Table::Reader();
    switch (skill.skillType) {
        case SKILL_KIND::PASSIVE: return OfPassive(tables.Passive[skill.idx], skill.level());
        case SKILL_KIND::STANDBY: return OfStandby(tables.Standby[skill.idx], skill.level(), skill.mythicIdx);
        case SKILL_KIND::ACTIVE: break;
    }
    if (skill.mythicIdx == 0) return OfActive(tables.Active[skill.idx], skill.level());
    // A mythic skill is described by its own row and the level of the weapon; the level of the
    // skill view plays no part.
    return OfActive(tables.Active[skill.mythicIdx], MythicWeaponUtil::WeaponLevelOf(skill.charIdx, skill.mythicIdx));
}

}  // namespace SkillText
