/*
 * Keeps the team of a run: who fights, who rests and at what level. InitPlayers fills
 * battleUnitList, and the other steps find their member there by side and place. A change swaps
 * the places of two entries and leaves the entries where they are, so level and cooldown stay with
 * the character. Ending cooldowns lead to automatic changes, and gold from remainGoldCount buys
 * levels, by hand or in auto mode.
 */
#include "battle/kinds/PC.h"
#include "battle/kinds/SpawnPoints.h"
#include "core/enums/UNIT_TYPE_AIRGROUND.h"
#include "model/units/ModePC.h"
#include "model/user/User.h"
#include "modes/common/DeckParty.h"
#include "modes/mine/MineDefence.h"
#include "modes/mine/MineScreen.h"
#include "net/records/Mine.h"
#include "tables/Sounds.h"
#include "tables/Tables.h"
#include "tables/rows/CMineCharEnhance.h"

namespace App::Game {

using Enum::STAGE_STATE;

namespace {

// Resting units stay spawned, at this point far from the field.
constexpr Vec3 BENCH{-10000, 1000, 0};
constexpr float FLYING_HEIGHT = 1.8f;
constexpr int CHANGE_SOUND = 10037, ENTRY_EFFECT = 500001;
constexpr int BLOCK = 10;  // levels at once
constexpr float BETWEEN_LEVELS = 0.3f;

}  // namespace

// A stored list may be longer or shorter than the team is today.
void MineDefence::InitPlayers(const Net::MineData& run) {
    const bool isUnderWay = IsUnderWay();
    // The stored teams count only when both lists are there; if one is empty, both sides come from
    // the first lists.
    const bool hasTeams = !run.playList.empty() && !run.holdList.empty();
    const DeckParty party(Enum::DECK_SLOT::MINE);
    battleUnitList.clear();
    const auto add = [&](const std::vector<Ref<Net::MineMember>>& team, const char* places, bool isStandBy) {
        for (int place = 0; place < Table::ConstInt(places); ++place) {
            // An entry is made for every place, also an empty one, so that GetBattleUnit finds
            // each key and a character can be moved to a vacant place.
            BattleUnit& member = battleUnitList.emplace_back();
            member.primaryKey = place;
            member.isStandBy = isStandBy;
            if (place >= std::ssize(team) || team[place]->idx == 0) continue;
            member.charIdx = team[place]->idx;
            const Ref<Data::MineDefence> data = party.Find<Data::MineDefence>(member.charIdx);
            // The charIdx stays in the entry even without data, so MemberList goes on reporting
            // the character.
            if (!data) continue;
            data->IsStandBy = isStandBy;
            member.data = data;
            // Stored levels count only for a run under way, and never below 1, the level at which
            // Grown adds no growth.
            if (isUnderWay) member.level = std::max(team[place]->Level, 1);
        }
    };
    add(hasTeams ? run.playList : run.firstPlayList, "Mine_BattleEntryMembers", false);
    add(hasTeams ? run.holdList : run.firstHoldList, "Mine_WaitEntryMembers", true);

    // Only now, since a unit asks for its level as it is made.
    for (BattleUnit& member : battleUnitList) {
        if (member.IsVacant()) continue;
        member.unit = AddCharacter(member.data);
        // Fighters start on the bench too; Place brings a unit to the field.
        member.unit->Spawn(BENCH);
    }
}

Vec3 MineDefence::GetSpawnPos(int key) {
    // Places count from 0 but the table from 1: key 2 reads Mine_BattleEntryPos_3. Without a spawn
    // point of that number the result is a default Vec3.
    const float point = Table::ConstOr("Mine_BattleEntryPos_" + std::to_string(key + 1), 0);
    return Unit::SpawnPoints::ByIdx(static_cast<int>(point)).value_or(Vec3());
}

void MineDefence::Place(Unit::PC& unit, Vec3 point) {
    if (unit.Data()->Desc->AirGround == Enum::UNIT_TYPE_AIRGROUND::AIR) point.y = FLYING_HEIGHT;
    unit.Spawn(point);
}

void MineDefence::Rest(Unit::PC& unit) {
    unit.Data()->IsStandBy = true;
    unit.ResetBattle();
    unit.SetState(Enum::UNIT_STATE::IDLE);
    unit.Spawn(BENCH);
}

BattleUnit* MineDefence::GetBattleUnit(bool isPlay, int primaryKey) {
    // The result points into battleUnitList, so it must not be kept across InitPlayers, which
    // clears the list. After a change it still means the same character, but at another place.
    const auto found = std::ranges::find_if(battleUnitList, [=](const BattleUnit& member) {
        return member.isStandBy != isPlay && member.primaryKey == primaryKey;
    });
    return found == battleUnitList.end() ? nullptr : &*found;
}

RECOMMEND_TYPE MineDefence::CharacterRecommended(int wave, int charIdx) const {
    const WaveInfo* info = GetLevelInfobyWaveNum(wave);
    return info ? Rate(info->info, charIdx) : RECOMMEND_TYPE::INVAILD;
}

void MineDefence::PlayAutoChange(int wave) {
    if (State() != STAGE_STATE::BATTLE || !isAutoMode) return;
    // The wave is remembered, so that later calls without a new one, as from ReduceCoolTime, and
    // the automatic level-ups choose for the same wave.
    if (wave != THE_SAME_WAVE) changeCharacterWaveNum = wave;
    const WaveInfo* info = GetLevelInfobyWaveNum(changeCharacterWaveNum);
    if (!info) return;
    for (const auto& [out, in] : ChooseChanges(battleUnitList, info->info))
        ChangePlayers(out->primaryKey, in->primaryKey);
}

void MineDefence::ChangePlayers(int playKey, int holdKey) {
    BattleUnit *leaving = GetBattleUnit(true, playKey), *coming = GetBattleUnit(false, holdKey);
    if (!leaving || !coming) return;
    Table::PlaySound(CHANGE_SOUND);
    // An entry that is vacant or fallen may come in as well: nothing is placed then, but the
    // places are still swapped below.
    if (coming->IsAlive()) {
        Unit::PC& unit = *coming->unit;
        Vec3 point = GetSpawnPos(playKey);
        // The newcomer takes over where the leaving one stands, with the height of the spawn
        // point; Place then raises flyers to their own height.
        if (leaving->IsAlive()) point = {leaving->unit->Position().x, point.y, leaving->unit->Position().z};
        unit.Data()->IsStandBy = false;
        Place(unit, point);
        unit.BeginRageMode();
        unit.BeginMineMode();
        unit.ApplyEffect(ENTRY_EFFECT);
    }
    // Only after the newcomer is placed, because Rest moves the leaving unit to the bench and its
    // position on the field would be lost. A fallen one gets no cooldown.
    if (leaving->IsAlive()) {
        Rest(*leaving->unit);
        leaving->coolTime = Table::Const("Mine_MemChangeCooltime");
    }
    std::swap(leaving->primaryKey, coming->primaryKey);
    std::swap(leaving->isStandBy, coming->isStandBy);
    TellScreen(&MineScreen::ShowChange, playKey, holdKey);
}

void MineDefence::StepCoolTimes() {
    ReduceCoolTime(BattleSeconds());
}

void MineDefence::ReduceCoolTime(float seconds) {
    bool isReady = false;
    for (BattleUnit& member : battleUnitList) {
        if (member.coolTime <= 0) continue;
        // Stopping at exactly 0 makes the comparison below reliable: 0.02 less 0.05 becomes 0, not
        // -0.03.
        member.coolTime = std::max(member.coolTime - seconds, 0.0f);
        isReady |= member.coolTime == 0;
    }
    // Once, after the loop: a change made within it would set new cooldowns that the same pass
    // might already shorten.
    if (isReady) PlayAutoChange();
}

BigInteger MineDefence::CalculationGold(int level) {
    // A level without a row costs zero, which LevelUp takes as the end of the price list.
    const auto row = Table::Reader().MineCharEnhance.Find(level);
    return row ? BigInteger(row.EnhanceGold()) : BigInteger();
}

BigInteger MineDefence::GetNeedGold(bool isPlay, int primaryKey) {
    const BattleUnit* member = GetBattleUnit(isPlay, primaryKey);
    return member && member->charIdx != 0 ? CalculationGold(member->level) : BigInteger();
}

void MineDefence::LevelUpCharacter(bool isPlay, int primaryKey, bool isPress) {
    BattleUnit* member = GetBattleUnit(isPlay, primaryKey);
    // A long press tries ten levels first and falls back to one when those cannot be paid. A tap
    // buys one.
    if (member && !(isPress && LevelUp(*member, BLOCK))) LevelUp(*member, 1);
}

// Buys as many levels as there are prices for; false when the gold does not cover them all.
bool MineDefence::LevelUp(BattleUnit& member, int levels) {
    // With a maximum of 100, a block bought at level 95 ends at 100 and costs five prices.
    const int end = std::min(member.level + levels, Table::ConstInt("Mine_MaxLevel"));
    BigInteger price;
    int level = member.level;
    for (; level < end; ++level) {
        const BigInteger next = CalculationGold(level);
        if (next.IsZero()) break;
        price += next;
    }
    // All or nothing: the gold must cover the whole sum, and neither gold nor level has changed up
    // to here.
    if (level == member.level || remainGoldCount < price) return false;

    remainGoldCount -= price;
    // The exchange stores the new level and returns the old one: from 12 to 20 gives 8.
    const int gained = level - std::exchange(member.level, level);
    // After the new level is stored, since the stats are computed from it. A fallen member can
    // gain levels too, but has no living unit to refresh.
    if (member.IsAlive()) member.unit->ApplyGameStats();
    TellScreen(&MineScreen::SetText, false);
    TellScreen(&MineScreen::SetLevelMotion, !member.isStandBy, member.primaryKey, gained);
    return true;
}

void MineDefence::StepAutoLevelUp() {
    if (!isAutoMode) return;
    waitForTime += BattleSeconds();
    if (waitForTime <= BETWEEN_LEVELS) return;
    waitForTime = 0;
    PlayAutoLevelUp();
}

void MineDefence::PlayAutoLevelUp() {
    const WaveInfo* wave = GetLevelInfobyWaveNum(changeCharacterWaveNum);
    if (!wave) return;
    // One purchase per call: the first living member in this order who can pay for a block, or
    // else for one level, ends the search.
    for (BattleUnit* member : InLevelOrder(battleUnitList, wave->info))
        if (member->IsAlive() && (LevelUp(*member, BLOCK) || LevelUp(*member, 1))) return;
}

}  // namespace App::Game
