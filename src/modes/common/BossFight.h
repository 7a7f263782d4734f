#pragma once

#include <optional>

#include "battle/mode/GameMode.h"
#include "engine/base/OrderedMap.h"
#include "model/units/Unit.h"

namespace App::Game {

// A party against one boss and the clock: the fights of the capsule tower and of the guild's raid. A mode puts both
// sides on the field and calls Begin; Report then hears once how it ended.
class BossFight : public GameMode {
public:
    // By character. Those who still stand are added as the fight is reported.
    using Damage = OrderedMap<int, BigInteger>;

    // In seconds; below 0 once the time has run out.
    float RemainTime() const { return remainTime; }
    const Damage& GetDamage() const { return damage; }
    virtual BigInteger GetBossHp();
    BigInteger GetBossMaxHp() { return bossData ? MaxHP(*bossData, 0, 0) : 0; }
    bool IsGiveUp() const { return isGiveUp; }

    void OnConfirmGiveUp();  // nothing once the fight is decided

    void RunAway() override;
    void OnBossDead(int idx) override;
    void OnPcDead(Unit::PC& pc) override;
    using GameMode::OnPcDead;

protected:
    struct Course {
        float reportDelay;  // from the end of the fight to its report, in the fight's seconds
        float walkSeconds;  // for which the party walks off, when no answer comes, before it goes home
    };

    BossFight(Enum::GAME_MODE kind, Course course)
        : GameMode(kind), untilReport(course.reportDelay), walkTime(course.walkSeconds) {}

    // The boss has a character's body. Without a place it stands where characters do.
    Ref<Unit::PC> AddBoss(const Ref<Data::Unit>& data, const std::string& sheet, const std::string& weapon,
                          std::optional<Vec3> place);
    // The last step of a load.
    void Begin(float seconds);

    void NextTick() final;  // what throws in it leads home
    void OnBattleEnd(bool pcWin) override;
    virtual void StepFight() { Works(); }
    virtual bool BossDances() const { return true; }  // over a party that it has beaten
    // Sends the result, or shows it.
    virtual void Report() = 0;
    void GoHome();
    // The party still walks off, in the fight's own scene. An answer that comes later has nobody to tell.
    bool IsAwaited() const { return State() == Enum::STAGE_STATE::WAIT && !ctrlList.All().empty(); }
    // Leads home once the player has read why. A lost answer needs no word: the account comes anew, with the stage.
    void LeaveBecause(const std::string& result);

    bool bKillBoss = false;

private:
    void CountThoseWhoStand();
    void Step(float passed);
    void Fight(float passed);
    void TimeOut();
    void Finish();
    void WalkOff();

    Lease<Unit::PC> boss;
    Ref<Data::Unit> bossData;
    Damage damage;
    float startWait = 1;
    float remainTime = 0;
    float untilReport, walkTime;
    bool isGiveUp = false;
};

}  // namespace App::Game
