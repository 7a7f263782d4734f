#pragma once

#include "core/enums/BATTLE_PET_LOCK_WEAPON_TYPE.h"
#include "engine/scene/Node.h"

class Animator;
class Arranger;
class Label;
namespace App {
class Stats;
}

// One power of a weapon on the upgrade screen: now and after the next step, or what opens it. Without a stat the row is
// hidden. `level` is 0 for a weapon that the player lacks, `grade` its step of transcendence.
class WeaponUpStatItem : public Component {
    COMPONENT(WeaponUpStatItem, Component)
    using LockType = App::Enum::BATTLE_PET_LOCK_WEAPON_TYPE;
    using Stats = Ref<App::Stats>;

    // The next level. `isOpen`: it has just been opened, which flashes; `isSet`: it comes from a battle pet's set.
    void SetData(int weaponIdx, int level, int grade, const Stats& stats, bool isOpen, bool isSet);
    // The next step, of a weapon whose powers open at levels and of any other.
    void SetHolyTransData(int weaponIdx, int level, int grade, const Stats& stats, bool isOpen);
    void SetTransData(int weaponIdx, int level, int grade, const Stats& stats);
    // The next level of what may not be owned yet.
    void SetDataHotDeal(int weaponIdx, int level, int grade, const Stats& stats);
    void SetDataWeaponInfo(int weaponIdx, int level, int grade, const Stats& stats);

    void SetLocked(int weaponIdx, int level, int grade, const Stats& stats, LockType lockType);

private:
    using TextOf = std::string (*)(const App::Stats& stats, float value);

    void Show(const App::Stats& stats, const std::string& before, const std::string& after);
    void ShowOffer(int weaponIdx, int level, int grade, const Stats& stats, TextOf textOf);
    void Highlight(const App::Stats& stats, bool isOpen, bool isSet);

    Ref<Node> lockObj, highLightObj;
    Ref<Label> labelStatName, labelBeforeStat, labelAfterStat, labellock;
    Ref<Arranger> gridLock;
    Ref<Animator> animator;
};
