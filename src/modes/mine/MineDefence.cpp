#include "modes/mine/MineDefence.h"

#include "battle/kinds/PC.h"
#include "core/links/Panels.h"
#include "modes/mine/MineScreen.h"
#include "tables/Tables.h"

namespace App::Game {

using Enum::UNIT_GENERIC;
using Enum::UNIT_GROUP;
using Unit::GameUnit;

namespace {

constexpr float STONE_DAMAGE = 0.0001f;
constexpr int STONE_BREAK_EFFECT = 500006;

}  // namespace

MineDefence::MineDefence() : GameMode(Enum::GAME_MODE::MINE_DEFENCE) {
    destX = 3;
    fenceX = std::abs(Table::Const("Mine_CharMovableArea"));
}

// However strong, a character only knocks at the stone.
BigInteger MineDefence::BlowDamage(const GameUnit& attacker, float atkRate) {
    const bool knocks = isBonusMode && attacker.Data()->Group == UNIT_GROUP::PLAYER;
    return knocks ? BigInteger(STONE_DAMAGE) : GameMode::BlowDamage(attacker, atkRate);
}

void MineDefence::OnDamageDealt(Unit::PC&) {
    if (isBonusMode) StoneTouch();
}

void MineDefence::OnDying(GameUnit& unit) {
    if (isBonusMode) unit.ApplyEffect(STONE_BREAK_EFFECT);
}

void MineDefence::OnKill(GameUnit& fallen, GameUnit* killer) {
    if (fallen.Data()->Group != UNIT_GROUP::ENEMY) return;
    auto* screen = Core::Panels::Inst().As<MineScreen>(Enum::UI_PANEL::MINE_DEFENCE_MAIN_PANEL);
    if (remainMonsterCount > 0) {
        --remainMonsterCount;
        if (killer) killer->AddKillValue(1);
        remainGoldCount += fallen.gainGold;
        if (screen) screen->SetText(false);
    }
    if (screen) screen->SetRemainMonster(remainMonsterCount);
}

bool MineDefence::BreaksDash(const GameUnit&, const TBL::Data::CSkillMove&) const {
    return isBattleEnd || State() != Enum::STAGE_STATE::BATTLE;
}

void MineDefence::CheckClear() {
    const bool holdsOut = life != 0 && !CheckClearGroup(UNIT_GROUP::PLAYER, UNIT_GENERIC::PC_UNIT);
    if (!holdsOut || (waveEnd && remainMonsterCount == 0)) Decide(holdsOut);
}

}  // namespace App::Game
