#pragma once

#include "battle/mode/GameMode.h"
#include "net/operations/PvPMatches.h"
#include "net/records/Rage.h"
#include "tables/rows/CAccountLv.h"

namespace App::Game {

// A duel: the player's party for duels against another player's. The server hears who is left standing, and says who
// has won.
class PvP : public GameMode {
public:
    PvP() : GameMode(Enum::GAME_MODE::PVP) {}

    void ShowArena();  // for the wait until the server allows the match
    // The match of User().pvpInfo. Throws when there is none.
    void Load();

    float RemainTime() const { return remainTime; }
    // The report as it is being filled: by character, "0" for the fallen.
    const Net::PvPGameEnd::Req& Info() const { return *endReq; }
    int PrevPoint() const { return prevPoint; }  // the player's before the match

    void OnConfirmGiveUp();  // nothing once the fight is decided
    using GameMode::BeginRageMode;
    bool BeginRageMode(Unit::GameUnit& unit) override;

    // The same for both sides. Nobody's level counts; the league makes fights longer.
    BigInteger maxHp(const Data::Unit& unit, int level, int grade) override;
    BigInteger atk(const Data::Unit& unit, int level, int grade) override;
    BigInteger Def(const Data::Unit& unit, int level, int grade) override;
    BigInteger Mdef(const Data::Unit& unit, int level, int grade) override;
    float HIT(const Data::Unit& unit, const BuffList* buffs) override;
    float MOVSPD(const Data::Unit& unit, const BuffList* buffs, int option) override;

protected:
    void NextTick() override;
    void OnUnitDead(Unit::GameUnit& unit) override;
    void OnRageGained() override;

private:
    struct Stat;

    void InitPC();
    void InitOpponent();
    void Fight();
    void StandStill();
    void WaitForAnswer();
    void AddEnemyRage();
    void CheckEnemyRage();
    void GameEnd(bool hasExpired);
    void Report();
    void GameEndRecv(const Net::PvPGameEnd::Ack& ack);
    void OnRefused(const std::string& result);
    void ForgetMatch();
    BigInteger Grown(const Data::Unit& unit, int grade, const Stat& stat);

    Ref<Net::PvPGameStartAck> match;  // until it is told how it ended, or the player has gone home
    Ref<Net::PvPGameEnd::Req> endReq;
    TBL::Data::CAccountLv accountLv;  // the league
    float remainTime = 0;
    float waitAck = 10;  // seconds, for the answer to the report
    bool bSentEndReq = false;
    int prevPoint = 0;
    Net::Rage rageEnemy;  // `last` counts those granted, `time` runs down to the one that is pending
};

}  // namespace App::Game
