/*
 * Lists everything that makes up a unit's strength in three sections: its base values, its own
 * values with those of the current stage, and what it gives the party. Init first collects plain
 * name and value pairs into Lines and only then draws them, so a section without lines can be
 * hidden together with its title. The numbers come from the tables, from the user's applied stats
 * and from the formulas of the current battle mode. How many sections are filled depends on
 * whether the unit is a helper, and whether a hero is owned.
 */
#include "screens/heroes/CharacterStatusInfoList.h"

#include <cmath>

#include "battle/managers/Battle.h"
#include "core/pools/GlobalPool.h"
#include "engine/base/Text.h"
#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"
#include "engine/widgets/ScrollView.h"
#include "model/user/User.h"
#include "screens/heroes/HeroStats.h"
#include "screens/heroes/StatLine.h"
#include "tables/Tables.h"
#include "tables/rows/CActive.h"
#include "tables/rows/CCharacter.h"
#include "tables/rows/CHelper.h"
#include "tables/texts/UIText.h"
#include "ui/helpers/CharacterIcons.h"
#include "ui/helpers/Formats.h"
#include "ui/helpers/StartStage.h"
#include "ui/views/Data.h"
#include "ui/views/Unit.h"
#include "ui/widgets/Rows.h"

DESCRIBE(CharacterStatusInfoList) {
    FIELD(scrollView, baseStatGrid, unitStatGrid, partyStatGrid, baseStatTitleGroup, unitStatTitleGroup);
    FIELD(partyStattitleGroup, labelBubble, spGodSprite);
}

namespace {

using enum App::Enum::STATS;
using enum App::Enum::STAT_TARGET;
using App::Enum::STAT_TARGET;
using App::Enum::STATS;
using App::Net::Stats;
using TBL::Data::CCharacter;
using Stand = App::Game::GameStatsResult;

// An argument of the mode's formulas: with what the stage takes off, as the battle counts.
constexpr int ON_THIS_STAGE = 0;
constexpr int WARP = 100404;  // Tavikoo's skill

// The lines of one section, in their order.
struct Lines : std::vector<std::pair<std::string, std::string>> {
    // A value of 0 or less gets no line.
    void Add(STAT_TARGET target, STATS stat, const BigInteger& value) {
        // Written as a negation, the test also drops a value that is not a number, which a test
        // for 0 or less would let through.
        if (!(value.ToFloat() > 0)) return;
        // Set for four stats of the unit itself: HP for UNIT is growth, while BASE_HP, or HP for
        // GROUP, is not.
        const bool isGrowth = target == UNIT && (stat == HP || stat == ATK || stat == DEF || stat == MDEF);
        const bool isDelay = target == UNIT && stat == ATTDELAY;  // which weapons name by the speed that they add
        App::UI::Data& data = Global::UI::Data();
        emplace_back(Util::UIText(isDelay ? "UI_INFO_ATKSPD" : data.StatsName().At(target).At(stat)),
                     data.GetStatsString(target, stat, App::UI::STATS_UNIT_TYPE::CHAR, value, isGrowth));
    }
    // This form leaves out a value of 0 or less, but the one below adds its line whatever the
    // text, so a gauge at 0% on this stage is still listed.
    void AddOnStage(int hero, STATS stat, const char* name, float value) {
        if (value > 0) AddOnStage(name, HeroStats::Text(hero, stat, value));
    }
    void AddOnStage(const char* name, const std::string& value, bool isMax = false) {
        // The name is a format that takes the stage number; a value at its limit gets a word in
        // brackets after it.
        emplace_back(Text::Format(Util::UIText(name), Global::Manager::Battle().Now()->StageNo()),
                     isMax ? value + "(" + Util::UIText("UI_ETC_067") + ")" : value);
    }
};

std::string Percent(float share) {
    // A share of 0.125 becomes "12.5%"; at most four decimals are kept, and zeros at the end are
    // dropped.
    return Text::Of(share * 100, "0.####") + "%";
}

const Stats& StatsOf(int idx) {
    // Static, so that the reference returned for a unit without an entry stays valid after the
    // call.
    static const Stats none;
    const auto* entry = Global::Data::User().GetGameStats()->chars.Find(idx);
    return entry ? (*entry)->stats : none;
}

Lines BaseLines(const CCharacter& row) {
    const Stats& own = StatsOf(row.ID());
    Lines lines;
    // The three base values include what the unit has gained; the rest are the bare table values,
    // to which UnitLines adds the gains. No Base is needed, so this works for a hero not owned
    // yet.
    lines.Add(UNIT, BASE_ATK, row.ATK() + own.Get(BASE_ATK));
    lines.Add(UNIT, BASE_DEF, row.DEF() + own.Get(BASE_DEF));
    lines.Add(UNIT, BASE_HP, row.HP() + own.Get(BASE_HP));
    lines.Add(UNIT, CRIT, row.CRIT());
    lines.Add(UNIT, CPOW, row.CPOW());
    lines.Add(UNIT, HIT, row.HIT());
    lines.Add(UNIT, DOD, row.DOD());
    lines.Add(UNIT, ATTDELAY, row.ATTDELAY());
    lines.Add(UNIT, MOVSPD, row.MOVSPD());
    return lines;
}

// Gauges that one hero alone has: their plain values, and what is left of them on this stage.
void AddOwnGauges(Lines& lines, const App::Data::PC& hero, const Stats& own, App::Game::GameMode& mode) {
    const int idx = hero.Idx();
    if (idx == Global::Pool::GetTavikooIndex()) {
        lines.Add(UNIT, CORVANE_GAUGE_RATE, mode.CorvayneRate(hero, false));
        lines.Add(UNIT, CORVANE_GAUGE_UP, mode.CorvayneGauage(hero, 0, false));
        // The rate is cleared of tiny remains first, because the gauge on the next line is
        // computed from it.
        const float rate = Util::ToZeroIfTooSmall(mode.CorvayneRate(hero, true));
        const int gauge = mode.CorvayneGauage(hero, rate, true);
        lines.AddOnStage("UI_StatName_028_1", Percent(rate));
        lines.AddOnStage("UI_StatName_029_1", Text::Of(gauge), gauge >= Table::Const("GrassValueMax"));
        const auto warp = Table::Reader().Active[WARP];
        // Both bounds are rounded down after adding the bonus. With table values 2 and 5 and
        // bonuses of 0.5 and 1.5, the lower is 2, and the upper is 6 less 1, so 5.
        lines.Add(UNIT, CORVANE_MOVE_MIN, std::floor(warp.Parameter(3) + own.Get(CORVANE_MOVE_MIN)));
        // A jump stops short of the upper bound.
        lines.Add(UNIT, CORVANE_MOVE_MAX, std::floor(warp.Parameter(4) + own.Get(CORVANE_MOVE_MAX)) - 1);
    } else if (idx == Global::Pool::GetOrvelinIndex()) {
        lines.Add(UNIT, SOULGAIN_RATE, mode.SoulGainRate(hero, false));
        lines.Add(UNIT, SOULGAIN_UP, mode.SoulGain(hero, false, true));
        const float rate = Util::ToZeroIfTooSmall(mode.SoulGainRate(hero, true));
        const int souls = mode.SoulGain(hero, true, true);
        // Rate and souls are each compared with a limit of their own, so one can be marked as full
        // without the other.
        lines.AddOnStage("UI_StatName_057_1", Percent(rate), rate >= Table::Const("Soul_GetRate_Max"));
        lines.AddOnStage("UI_StatName_058_1", Text::Of(souls), souls >= Table::Const("Soul_GetSoul_Max"));
    } else if (idx == Global::Pool::GetBramwickIndex()) {
        // The start stages come from GameStatUtil, not from this hero's stats as the food cost
        // does.
        lines.Add(GROUP, START_STAGE_MIN, GameStatUtil::StartStageMin());
        lines.Add(GROUP, START_STAGE_MAX, GameStatUtil::StartStageMax());
        lines.Add(GROUP, FOOD_COST_REDUCTION, own.Get(FOOD_COST_REDUCTION));
    } else if (idx == Global::Pool::GetConstantIndex()) {
        lines.Add(GROUP, FAKE_MANA, mode.FakeMana(hero, false, false));
        lines.Add(GROUP, FATAL_MANA, mode.FatalMana(hero, false, false));
        lines.AddOnStage("UI_StatName_074_1", BigInteger(mode.FakeMana(hero, true, false)).ToDisplay());
        lines.AddOnStage("UI_StatName_075_1", BigInteger(mode.FatalMana(hero, true, false)).ToDisplay());
    }
}

Lines UnitLines(const App::Data::PC& hero, const CCharacter& row) {
    App::Game::GameMode& mode = *Global::Manager::Battle().Now();
    const int idx = hero.Idx();
    const Stats& own = StatsOf(idx);
    Lines lines;
    const auto addOwn = [&](std::initializer_list<STATS> stats) {
        // Add drops what is not above 0, so a list may name stats that the hero does not have.
        for (const STATS stat : stats) lines.Add(UNIT, stat, own.Get(stat));
    };
    addOwn({ATK, DEF, MDEF, HP, PVP_ATK, PVP_DEF, PVP_HP, RAID_ATK, RAID_DEF, RAID_HP});
    lines.Add(UNIT, CRIT, row.CRIT() + own.Get(CRIT));
    lines.Add(UNIT, CPOW, row.CPOW() + own.Get(CPOW));
    // These take the stage's reduction into account, so they can differ from the lines just above
    // and from the hero page, which passes the other argument.
    lines.AddOnStage(idx, CRIT, "UI_StatName_004_1", mode.CRIT(hero, ON_THIS_STAGE));
    lines.AddOnStage(idx, CPOW, "UI_StatName_005_1", mode.CPOW(hero, ON_THIS_STAGE, nullptr));
    addOwn({EVD_CRIT, CPOW_DEF});
    lines.Add(UNIT, HIT, row.HIT() + own.Get(HIT));
    lines.Add(UNIT, DOD, row.DOD() + own.Get(DOD));
    // A speed bonus shortens the delay, so it divides: 2 with a bonus of 0.25 gives 1.6. Movement
    // on the next line is multiplied: 3 with the same bonus gives 3.75.
    lines.Add(UNIT, ATTDELAY, row.ATTDELAY() / (own.Get(ATTDELAY) + 1));
    lines.Add(UNIT, MOVSPD, row.MOVSPD() * (own.Get(MOVSPD) + 1));
    lines.AddOnStage(idx, ATTDELAY, "UI_StatName_008_1", mode.ATTDELAY(hero, nullptr, ON_THIS_STAGE));
    lines.AddOnStage(idx, MOVSPD, "UI_StatName_009_1", mode.MOVSPD(hero, nullptr, ON_THIS_STAGE));
    AddOwnGauges(lines, hero, own, mode);
    addOwn({MISSION_BOX_CHANCE, MISSION_WEAPON_CHANCE, MISSION_STONE_CHANCE, MISSION_BOX_TICKET_CHANCE,
            MISSION_COIN_RATE_UP, MISSION_STAT_UP});
    return lines;
}

// Adds up one stat over every target but UNIT, since what a unit keeps for itself is no gift to
// the party.
float SumBeyondItself(const Stand::TargetGroup& groups, STATS stat) {
    float sum = 0;
    for (const auto& [target, stats] : groups)
        if (target != UNIT) sum += stats.Get(stat);
    return sum;
}

// What a unit gives the party by its skills, its weapons and its costume.
float GivenToParty(int idx, int weaponKind, STATS stat) {
    const Stand& stand = *Global::Data::User().GetGameStats();
    const auto* entry = stand.chars.Find(idx);
    // Without an entry among the units the answer is 0, even if weapons or a costume are on
    // record.
    if (!entry) return 0;
    float given = SumBeyondItself((*entry)->passive, stat);
    if (const auto* weapons = stand.weaponMap().Find(weaponKind)) {
        // The collection is grouped by target, but worn weapons come as single stats, so the loop
        // below tests target and type itself. Passive 0.1, collection 0.05 and a worn 0.2 give
        // 0.35; a worn value for UNIT adds nothing.
        given += SumBeyondItself(weapons->collection, stat);
        for (const Stand::CStat& worn : weapons->equip)
            if (worn.Target != UNIT && worn.Type == stat) given += worn.Value;
    }
    if (const auto* costume = stand.costume.Find(idx)) given += SumBeyondItself(*costume, stat);
    return given;
}

Lines PartyLines(int idx, int weaponKind, bool isHelper) {
    Lines lines;
    // Base values given to the party are listed under their UNIT names; for a helper they are left
    // out.
    if (!isHelper)
        for (const STATS stat : {BASE_ATK, BASE_DEF, BASE_HP})
            lines.Add(UNIT, stat, GivenToParty(idx, weaponKind, stat));
    const auto& names = Global::UI::Data().StatsName();
    // The target serves to find the name: GROUP if it has one for this stat, otherwise PRICE,
    // which must then have it.
    for (const STATS stat : StatLine::ForParty())
        lines.Add(names.At(GROUP).Contains(stat) ? GROUP : PRICE, stat, GivenToParty(idx, weaponKind, stat));
    return lines;
}

void Show(const Ref<Node>& title, const Ref<Node>& grid, const Lines& lines) {
    title->SetActive(!lines.empty());
    grid->SetActive(!lines.empty());
    // Rows are made to the number of lines, so the counter pairs each row with its line and stays
    // in range.
    size_t place = 0;
    for (const auto& row : Rows<StatLine>(grid, Template::Find("UI/Character/CharacterInfoStatItem"), lines.size())) {
        row->Set(lines[place].first, lines[place].second);
        ++place;
    }
}

}  // namespace

void CharacterStatusInfoList::Init(int idx) {
    // Comes before any line is built, because StatsOf and GivenToParty read the stats that this
    // call applies.
    Global::Data::User().ApplyGameStats();
    scrollView->ResetPosition();
    const auto unit = Global::UI::Data().Unit()[idx];
    const std::string face = unit->Desc().CharacterIcon_Close;
    spGodSprite->SetSprite(Util::GetCharacterAtlas(face), face);

    // A section that stays empty is hidden by Show: a helper fills just the party's, a hero not
    // owned just the base, an owned hero can fill all three.
    Lines base, own, party;
    if (unit->isHelper) {
        const auto row = Table::Reader().Helper[idx];
        labelBubble->SetKey(row.CharConcept());
        party = PartyLines(idx, row.UnitType(), true);
    } else {
        const auto row = Table::Reader().Character[idx];
        labelBubble->SetKey(row.CharConcept());
        base = BaseLines(row);
        // Base is dereferenced here, so it must not be reached for a hero the player does not
        // have.
        if (unit->isHave) {
            own = UnitLines(*unit->Base(), row);
            party = PartyLines(idx, row.UnitType(), false);
        }
    }
    Show(baseStatTitleGroup, baseStatGrid, base);
    Show(unitStatTitleGroup, unitStatGrid, own);
    Show(partyStattitleGroup, partyStatGrid, party);
}
