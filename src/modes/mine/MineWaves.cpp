/*
 * Runs a wave of MineDefence from its loading to the choice of teams for the next. Load picks the
 * monsters' level or a stone, StepSpawns lets the groups in as their time comes, and InitMonsters
 * places each monster and gives it its gold. A stone falls first, and isBeginTouchBonusMode is set
 * only when it lands. remainMonsterCount ties this together: it covers monsters left from earlier
 * waves as well as those still to come, and decides about bonus mode and team changes.
 */
#include "battle/kinds/NPC.h"
#include "core/scene/Resource.h"
#include "engine/motion/tween/Tweens.h"
#include "modes/mine/MineDefence.h"
#include "modes/mine/MineScreen.h"
#include "tables/GenerateData.h"
#include "tables/Sounds.h"
#include "tables/Tables.h"
#include "tables/rows/CBuff.h"

namespace App::Game {

using Enum::STAGE_STATE;
using Enum::UNIT_GROUP;

namespace {

constexpr int STONE_LANDS_SOUND = 10038;
constexpr std::array STONE_EFFECTS{500003, 500004};  // as long as it may be touched
constexpr float STONE_HEIGHT = 20, STONE_FALL_SECONDS = 0.7f;

}  // namespace

const WaveInfo* MineDefence::GetLevelInfobyWaveNum(int wave) const {
    const auto found = waveDataList.find(wave);
    return found == waveDataList.end() ? nullptr : &found->second;
}

void MineDefence::Load() {
    spawns = {};
    RemoveTouchEffects();
    bonusTarget = nullptr;
    CalmDown();
    const WaveInfo* wave = GetLevelInfobyWaveNum(waveNum);
    if (!wave) return;

    // Must be read before the new monsters are added: with 3 still about and 10 to come, leftOver
    // is 3 and remainMonsterCount becomes 13.
    leftOver = remainMonsterCount;
    isBonusMode = wave->isBonus && remainMonsterCount < 1;
    isBeginTouchBonusMode = false;
    mineLevelInfo = isBonusMode ? DrawStone() : wave->info;
    bGold = BigInteger(Table::Reader().Mine[waveNum].GetGold());
    spawns = WaveSpawns(mineLevelInfo.LevelID(), Table::Const("Mine_WaveLimitTime"));
    remainMonsterCount += spawns.Waiting();
    if (waveNum == Table::ConstInt("Mine_MaxWave")) waveEnd = true;

    TellScreen(&MineScreen::SetWaveInfo, waveNum, startWaveNum < waveNum);
    TellScreen(&MineScreen::SetRemainMonster, remainMonsterCount);
    SetState(STAGE_STATE::BATTLE);
    if (waveNum == startWaveNum) PlayAutoChange(waveNum);
}

void MineDefence::StepSpawns() {
    for (const WaveSpawns::Monster& monster : spawns.Step(BattleSeconds()))
        Guard("MineDefence.InitMonsters", [&] { InitMonsters(monster); });
}

void MineDefence::InitMonsters(const WaveSpawns::Monster& monster) {
    monLv = waveNum + Table::Reader().Mine[waveNum].MobEnhance();
    const Ref<App::Unit::NPC> unit =
        AddMonster(monster.row.MonsterID(), monLv, monster.pos, monster.seqNo, monster.sum);
    unit->LookAt(App::Unit::GameUnit::LOOK_LEFT);
    const float x = unit->Position().x;
    if (x > FenceX()) unit->Move(std::max(HiddenX() - x, 0.0f));  // latecomers walk in
    // Comes after the move above, because DropStone keeps the stone's position as the place to
    // land.
    if (isBonusMode) DropStone(unit);
    // Monster 3 of wave 12 gets 1203; the numbers of two waves stay apart while a wave has at most
    // 100 monsters.
    unit->SetMineType(waveNum * 100 + monster.number, waveNum, MonsterGold(spawns.Share()));

    if (monster.row.IsBuffTarget() != 1) return;
    for (const int group : mineLevelInfo.MobBuff()) unit->ApplyBuffs(group);
}

void MineDefence::DropStone(const Ref<App::Unit::NPC>& stone) {
    bonusTarget = stone;
    originPos = stone->Position();
    stoneGPS = TouchGold(stone->MaxHP());
    stone->Spawn(originPos + Vec3(0, STONE_HEIGHT));
    stone->PlayAnimationStone("idle3", true, TimeScale());
    Tweens::MoveY(stone->Viewer(), originPos.y, STONE_FALL_SECONDS)
        .With(Ease::IN_QUINT)
        .OwnedBy(stone)
        .OnComplete(Action(this, [this] {
            // Load or LeaveStone may have cleared the target during the fall; then there is
            // nothing left to touch.
            if (!bonusTarget) return;
            Table::PlaySound(STONE_LANDS_SOUND);
            for (size_t i = 0; i < STONE_EFFECTS.size(); ++i)
                touchEffects[i] = bonusTarget->ApplyEffect(STONE_EFFECTS[i]);
            isBeginTouchBonusMode = true;
        }));
}

// The stone's time is over, and it pays no more.
void MineDefence::LeaveStone() {
    // UnitList makes a copy, so the loop holds even if a death takes the unit out of its group.
    for (const Ref<App::Unit::GameUnit>& unit : UnitList(UnitsOf(UNIT_GROUP::ENEMY))) unit->ForceDie(true);
    bonusTarget = nullptr;
    remainMonsterCount = spawns.Waiting();
    TellScreen(&MineScreen::SetRemainMonster, 0);
}

void MineDefence::RemoveTouchEffects() {
    for (Lease<Node>& effect : touchEffects)
        if (const Ref<Node> node = std::exchange(effect, nullptr)) Global::Manager::Resource().ReleaseOrDestroy(node);
}

// The teams are chosen for this wave once all before it are gone, and for the next one once it is empty too.
void MineDefence::RateNextWave() {
    if (leftOver > 0) return;
    // In wave 7 with 4 monsters left the teams are rated for 7, with none left for 8. The exchange
    // below tells the screen only when that number changes.
    const int wave = remainMonsterCount == 0 ? waveNum + 1 : waveNum;
    if (changeCharacterWaveNum != wave) PlayAutoChange(wave);
    if (std::exchange(changeWaveAdvantageNum, wave) != wave) TellScreen(&MineScreen::SetAdvantage, wave);
}

BigInteger MineDefence::MonsterGold(float share) const {
    const BigInteger gold = bGold * BigInteger(Bonus()) * BigInteger(share);
    return isBonusMode ? gold * BigInteger(Table::Const("Mine_BonusWave_GoldRatio")) : gold;
}

BigInteger MineDefence::TouchGold(const BigInteger& stoneHP) const {
    // Gold per hit point of the stone: 1000 gold, a ratio of 3 and a bonus of 2 over 500 hit
    // points make 12.
    return bGold * BigInteger(Table::Const("Mine_BonusWave_GoldRatio")) * BigInteger(Bonus()) / stoneHP;
}

void MineDefence::ShowGoldBonus() {
    const std::string text = "x" + (BigInteger(goldBonus) * 100).ToDisplay() + "%";
    const bool isShown = goldBonus > 1;
    TellScreen(&MineScreen::SetGoldBonusText, isShown ? text : "", isShown);
}

}  // namespace App::Game
