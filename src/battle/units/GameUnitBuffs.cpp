/*
 * Gives units their buffs, debuffs and dispels, counts them down and takes them back. Rows due at
 * a given moment go through GiveBuff or GiveDispel to the giver, the other unit or the giver's
 * group, and each receiver makes its own checks and roll. AddBuff then renews an entry or adds one
 * to buffs, while ApplySkillDeBuff fills debuffs with damage over time. CheckAppliedBuff runs both
 * lists down and works out stunTime afresh, and UndoBuff reverses what a departing entry did.
 */
#include "battle/mode/GameMode.h"
#include "battle/show/HpBar.h"
#include "battle/tools/BattleLog.h"
#include "battle/units/GameUnit.h"
#include "battle/units/UnitSnapshot.h"
#include "core/enums/DISPELL_MAIN.h"
#include "engine/base/Numbers.h"
#include "engine/base/Time.h"
#include "engine/motion/tween/Tweens.h"
#include "tables/Tables.h"
#include "tables/rows/CDispell.h"
#include "tables/rows/CEffects.h"

namespace App::Unit {

using Enum::BUFF_TARGET;
using Enum::BUFF_TYPE;
using Enum::DISPELL_MAIN;
using Enum::DISPELL_TARGET;
using Enum::STATS;
using TBL::Data::CBuff;
using TBL::Data::CDispell;

namespace {

// The values of a buff's `Trigger`.
constexpr int NEEDS_GROUP = 1, NEEDS_NO_GROUP = 2;

constexpr float SCALE_SECONDS = 0.2f;
constexpr float WORD_GAP = 0.5f;

bool Is(CBuff row, BUFF_TYPE type) {
    return row.Type() == static_cast<int>(type);
}

bool ChangesMaxHP(CBuff row) {
    return row.StatType() == static_cast<int>(STATS::HP) || row.StatType() == static_cast<int>(STATS::LEVEL_UP);
}

std::span<const CBuff> BuffsOf(const ApplySkill& apply) {
    return apply.BuffList ? std::span(*apply.BuffList) : std::span<const CBuff>();
}

// Group 0 and an unknown group both give an empty span. Otherwise the span looks straight into the
// table's rows and copies nothing.
std::span<const CDispell> DispelsOf(const ApplySkill& apply) {
    const auto* rows = apply.DispellGroup != 0 ? Table::GenData().Dispell.Find(apply.DispellGroup) : nullptr;
    return rows ? std::span(*rows) : std::span<const CDispell>();
}

// `other` is the giver's target, or whom its hit has struck.
void GiveBuff(Game::GameMode& mode, GameUnit& giver, GameUnit* other, CBuff row, const ApplySkill& apply, int level) {
    const auto to = static_cast<BUFF_TARGET>(row.Target());
    if (to == BUFF_TARGET::MYSELF) giver.ApplySkillBuff(to, row, apply, level, giver);
    if (to == BUFF_TARGET::TARGET && other) other->ApplySkillBuff(to, row, apply, level, giver);
    // Each ally rolls for itself, so one cast may reach only part of the group. Allies on standby
    // take part only under a rule of the mode; for dispels they are left out in any mode.
    if (to == BUFF_TARGET::PARTY)
        for (const Ref<GameUnit>& ally : UnitSnapshot(mode.UnitsOf(giver.Data()->Group)))
            if (!ally->Data()->IsStandBy || mode.Rules().standByTakesBuffs)
                ally->ApplySkillBuff(to, row, apply, level, giver);
}

void GiveDispel(Game::GameMode& mode, GameUnit& giver, GameUnit* other, CDispell row, int level) {
    const auto to = static_cast<DISPELL_TARGET>(row.Target());
    if (to == DISPELL_TARGET::SELF) giver.ApplySkillDispel(to, row, level);
    if (to == DISPELL_TARGET::ENEMY_SINGLE && other) other->ApplySkillDispel(to, row, level);
    if (to == DISPELL_TARGET::PLAYER_ALL)
        for (const Ref<GameUnit>& ally : UnitSnapshot(mode.UnitsOf(giver.Data()->Group)))
            if (!ally->Data()->IsStandBy) ally->ApplySkillDispel(to, row, level);
}

// The chance of a dispel, out of 10000.
int ChanceOf(CDispell row, int level) {
    // With a default of 2000, a term of 5 and a bonus of 300, level 10 gives 2000 + 2 * 300 =
    // 2600. A term of 0 means no bonus by level and also avoids dividing by it.
    return row.RateDefault() + (row.RatebonusTerm() == 0 ? 0 : Divide(level, row.RatebonusTerm())) * row.RateBonus();
}

bool Matches(CDispell dispel, CBuff buff) {
    const int main = dispel.DispelledMain(), detail = dispel.DispelledDetail();
    // A detail below 1 accepts buffs of any detail, but the main attribute must still agree unless
    // it is BOTH.
    return (main == static_cast<int>(DISPELL_MAIN::BOTH) || main == buff.AttributeMain()) &&
           (detail < 1 || detail == buff.AttributeDetail());
}

}  // namespace

void GameUnit::ApplySkillBuff(const CActive& skill, int when) {
    if (!skill.apply) return;
    for (const CBuff row : BuffsOf(*skill.apply))
        if (row.When() == when) GiveBuff(*manager, *this, target.Get(), row, *skill.apply, skill.Level());
}

void GameUnit::ApplySkillBuff(GameUnit& sender, const ApplySkill& apply) {
    // For a boss, a stun is given with no other unit, which drops it only where the row aims at
    // TARGET. Rows for the sender or its party still go through.
    const bool isBoss = unit->Desc->Type2 == Enum::UNIT_TYPE_SIZE::BOSS;
    for (const CBuff row : BuffsOf(apply))
        if (row.When() == AT_HIT)
            GiveBuff(*manager, sender, isBoss && Is(row, BUFF_TYPE::STUN) ? nullptr : this, row, apply,
                     sender.GetSkillLevel(apply.SeqNo));
}

void GameUnit::ApplySkillBuff(BUFF_TARGET eTarget, CBuff cbuff, const ApplySkill& applySkill, int skillLv,
                              GameUnit& sender, Lease<Node> effGo) {
    if (!cbuff || cbuff.Target() != static_cast<int>(eTarget) || !IsTriggered(cbuff)) return;
    // A negative value in either column means that the buff is certain and no number is drawn.
    const bool isRolled = cbuff.RateDefault() >= 0 && cbuff.RateLevel() >= 0;
    // With a default of 3000 and 500 a level, level 4 gives 5000: a draw of 4999 succeeds and one
    // of 5000 fails.
    if (isRolled && random.Next() >= cbuff.RateDefault() + skillLv * cbuff.RateLevel()) return;
    Guard("GameUnit.ApplySkillBuff", [&] { AddBuff(cbuff, applySkill.ID, skillLv, &sender, effGo); });
}

// This form and the next skip the target and the roll, and enter the buff with skill 0 at level 1.
void GameUnit::ApplySkillBuff(CBuff cbuff, GameUnit& sender, Lease<Node> effGo) {
    if (cbuff && IsTriggered(cbuff)) Guard("GameUnit.ApplySkillBuff", [&] { AddBuff(cbuff, 0, 1, &sender, effGo); });
}

void GameUnit::ApplySkillBuff(CBuff cbuff, Lease<Node> effGo) {
    if (cbuff && IsTriggered(cbuff)) Guard("GameUnit.ApplySkillBuff", [&] { AddBuff(cbuff, 0, 1, nullptr, effGo); });
}

void GameUnit::ApplyBuffs(int group) {
    for (const CBuff row : Table::GenData().Buff.GetOr(group)) ApplySkillBuff(row);
}

bool GameUnit::IsTriggered(CBuff cbuff) const {
    if (cbuff.Trigger() != NEEDS_GROUP && cbuff.Trigger() != NEEDS_NO_GROUP) return true;
    // The wanted group must be present for NEEDS_GROUP and absent for NEEDS_NO_GROUP. Only buffs
    // is searched here, whereas CalcTriggerBuff looks in debuffs.
    return (buffs.FindBuffGroup(cbuff.TriggerValue()) >= 0) == (cbuff.Trigger() == NEEDS_GROUP);
}

// Without a sender the entry has no bonus.
void GameUnit::AddBuff(CBuff cbuff, int skill, int skillLv, GameUnit* sender, Lease<Node> effGo) {
    // A GameMode of 0 lets the buff work in every mode.
    if (IsDead() || (cbuff.GameMode() != 0 && cbuff.GameMode() != static_cast<int>(Rules().kind))) return;

    // A row that does not overlap is renewed instead of stacked: with 3 seconds left of 10, it
    // goes back to 10, not to 13. The entry keeps the bonus and level it was first given.
    if (const Ref<Buff> same = cbuff.Overlap() == 0 ? buffs.FindBuff(cbuff.SeqNo()) : nullptr) {
        same->Remain = cbuff.ApplyTime();
        RenewEffect(same->Effect, cbuff.ApplyTime());
        return;
    }

    // Only a text with an underscore is queued for display; CheckAppliedBuffText shows the words
    // one at a time.
    if (const std::string_view word = cbuff.FloatingTextView(); word.find('_') != std::string_view::npos)
        words.queue.push_back(word);

    const BigInteger bonus = !sender ? BigInteger::Zero
                                     : GetBonusStat(sender->unit, &sender->buffs, cbuff.ValueBonusStatRatio(),
                                                    static_cast<STATS>(cbuff.ValueBonusStat()));
    const Ref<Buff> entry = Global::Pool::Buff().GetObject();
    entry->Init(cbuff, skill, bonus, sender ? cbuff.ValueBonusStatCalcType() : 0, skillLv);
    // A caller may hand in an effect that several entries share, which is why UndoBuff looks for
    // other users before releasing it.
    entry->Effect = effGo ? effGo : ApplyEffectBuff(cbuff, Table::Reader().Effects.Find(cbuff.Effect()), {});
    buffs.Add(entry);
    BattleLog::Write("buff", *this, entry->Index, entry->Type());

    if (hpBar) hpBar->ApplyBuffIcon();
    // The entry must be in the list by now, so that the new stats can count it.
    if (ChangesMaxHP(cbuff)) ApplyGameStats();
    if (Is(cbuff, BUFF_TYPE::SCALE)) ScaleView(cbuff.ApplyValue());
}

// Takes back what an entry did, however it goes: by its time, a dispel, a change of skill or a cure.
void GameUnit::UndoBuff(const Buff& entry) {
    // The entry has to be out of buffs before this runs. If it were still there, it would be found
    // as a user of its own effect, and the effect would not be released.
    const auto showsIt = [&](const Ref<Buff>& other) { return other->Effect == entry.Effect; };
    if (Lease<Node> effect = entry.Effect; effect && std::ranges::none_of(buffs, showsIt)) Release(effect);
    if (!inBattle || !manager) return;

    BattleLog::Write("unbuff", *this, entry.Index, entry.Type());
    if (ChangesMaxHP(entry.Desc)) SetMaxHP(manager->MaxHP(*unit, &buffs), false);
    // While another SCALE entry remains, the view keeps its present size; only the last one to go
    // restores 1.
    if (entry.Type() == BUFF_TYPE::SCALE && !buffs.Has(BUFF_TYPE::SCALE)) ScaleView(1);
    if (hpBar) hpBar->ApplyBuffIcon();
}

void GameUnit::ScaleView(float scale) {
    // The old tween is stopped first, or two of them would drive the same scale.
    scaleTween.Kill();
    scaleTween = Tweens::Scale(goViewer, scale, SCALE_SECONDS).With(Ease::OUT_ELASTIC);
}

void GameUnit::ApplySkillDeBuff(const ApplySkill& applySkill, const BigInteger& value) {
    if (IsDead()) return;
    for (const CBuff row : BuffsOf(applySkill)) {
        // Only DAMAGE rows matter here, and they are taken without a roll, a trigger or a look at
        // When.
        if (!Is(row, BUFF_TYPE::DAMAGE)) continue;
        if (const Ref<Buff> same = row.Overlap() == 0 ? debuffs.FindBuff(row.SeqNo()) : nullptr) {
            // Only the time starts again; the damage per tick stays that of the blow that first
            // set the entry.
            same->Remain = row.ApplyTime();
            continue;
        }
        const Ref<Buff> entry = Global::Pool::Buff().GetObject();
        // A blow of 200 with an ApplyValue of 0.1 costs 20 at each tick.
        entry->Init(row, value * row.ApplyValue());
        debuffs.Add(entry);
        BattleLog::Write("debuff", *this, entry->Index, entry->Type());
    }
}

float GameUnit::CalcTriggerBuff(float value, STATS stats, std::span<const CBuff> buffList) const {
    for (const CBuff row : buffList) {
        if (row.StatType() != static_cast<int>(stats) || row.Trigger() != NEEDS_GROUP) continue;
        if (debuffs.FindBuffGroup(row.TriggerValue()) < 0) continue;
        // Rows work in list order, and the order counts: 100 times 1.5 and then plus 20 gives 170,
        // but the other way round gives 180.
        if (row.ApplyCalc() == 1 || row.ApplyCalc() == 3) value *= row.ApplyValue();
        if (row.ApplyCalc() == 2 || row.ApplyCalc() == 4) value += row.ApplyValue();
    }
    return value;
}

void GameUnit::CheckAppliedBuff() {
    if (IsDead()) return;
    // The stun is worked out anew on every pass as the longest time left among STUN entries, so it
    // ends by itself once none is left to raise it.
    stunTime = 0;
    CheckAppliedBuff(buffs, true);
    CheckAppliedBuff(debuffs, false);
    CheckAppliedBuffText();
}

void GameUnit::CheckAppliedBuff(BuffList& buffList, bool isBuff) {
    const float tick = ScaledDelta();
    for (int place = 0; place < buffList.Count(); ++place) {
        const Ref<Buff> entry = buffList[place];
        // The overshoot is carried over: with 0.2 left, a tick of 0.5 and a period of 1, the next
        // wait is 0.7. An entry ticks at most once a pass, however long the pass was.
        if (const float period = entry->Desc.Period(); period > 0 && (entry->Period -= tick) <= 0) {
            entry->Period += period;
            // The unit counts as its own attacker here, and the blow goes straight to the loss of
            // hp, with no test for a miss and no defence.
            if (!isBuff) OnDamaged(*entry->Apply, entry->Value, false, *this, true);
            if (IsDead()) return;
        }

        // An entry whose row has no time does not run out; it stays until something else removes
        // it.
        if (entry->Desc.ApplyTime() <= 0) continue;
        entry->Remain -= tick;
        // Stepping back cancels the loop's own step, so the entry that moves into the gap is not
        // skipped.
        if (entry->Remain <= 0)
            buffList.RemoveAt(place--);
        else if (entry->Type() == BUFF_TYPE::STUN)
            stunTime = std::max(stunTime, entry->Remain);
    }
}

void GameUnit::CheckAppliedBuffText() {
    if (words.queue.empty()) {
        // An idle queue sets the wait above WORD_GAP, so the first new word appears at the next
        // check and only those after it are spaced out.
        words.wait = 1;
    } else if ((words.wait += Time::Delta()) > WORD_GAP) {
        words.wait = 0;
        DisplayBuff(words.queue.front());
        words.queue.erase(words.queue.begin());
    }
}

void GameUnit::ApplySkillDispel(const CActive& skill, int when) {
    if (!skill.apply) return;
    for (const CDispell row : DispelsOf(*skill.apply))
        if (row.When() == when) GiveDispel(*manager, *this, target.Get(), row, skill.Level());
}

// Lands calls this with Dodgeable set after a miss, which leaves out the rows marked as dodgeable.
// Resolve calls it without, for a blow that struck.
void GameUnit::ApplySkillDispel(GameUnit& sender, const ApplySkill& apply, bool Dodgeable) {
    for (const CDispell row : DispelsOf(apply))
        if (row.When() == AT_HIT && !(Dodgeable && row.Dodgeable() == 1))
            GiveDispel(*manager, sender, this, row, sender.GetSkillLevel(apply.SeqNo));
}

void GameUnit::ApplySkillDispel(DISPELL_TARGET eTarget, CDispell desc, int skillLv) {
    const auto main = static_cast<DISPELL_MAIN>(desc.DispelledMain());
    // The RAGE branch does not fill the list, so entries left from an earlier dispel would
    // otherwise be removed by the loop at the end.
    deletedList.clear();
    if (main == DISPELL_MAIN::RAGE) {
        if (!rage.isOn) return;
    } else {
        for (const Ref<Buff>& entry : buffs) {
            if (entry->Desc.Dispellable() == 0 || desc.Target() != static_cast<int>(eTarget)) continue;
            // Every dispellable entry gets its own draw, made before the attributes are compared,
            // so one dispel may take some matching buffs and leave others.
            if (desc.RateDefault() >= 0 && random.Next() >= ChanceOf(desc, skillLv)) continue;
            if (Matches(desc, entry->Desc)) deletedList.push_back(entry);
        }
        if (deletedList.empty()) return;
    }

    BattleLog::Write("dispel", *this, desc.Index(), main, eTarget);
    if (desc.Effect() != 0) ApplyEffect(desc.Effect());
    if (main == DISPELL_MAIN::RAGE) FreeRageMode();
    // An entry takes the others of its row with it.
    for (const Lease<Buff>& entry : deletedList)
        if (entry) ApplyRemoveBuffByDispel(entry);
}

void GameUnit::ApplyRemoveBuffByDispel(Ref<Buff> currentBuff) {
    // Without this the unit would stay stunned until the next pass. If another stun is still
    // running, that pass sets the time again.
    if (currentBuff->Type() == BUFF_TYPE::STUN) stunTime = 0;
    buffs.RemoveSkillApplyByDispel(currentBuff->Index);
}

void GameUnit::RemoveBuff() {
    buffs.Clear();
    debuffs.Clear();
    words.queue.clear();
    stunTime = 0;
}

}  // namespace App::Unit
