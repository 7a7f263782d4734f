#pragma once

#include "core/enums/BATTLE_PET_LOCK_WEAPON_TYPE.h"
#include "engine/scene/Node.h"

class Label;
namespace App {
class Stats;
}

// One stat on the weapon card, or what is still missing for it.
class WeaponInfoItem : public Component {
    COMPONENT(WeaponInfoItem, Component)
    using LockType = App::Enum::BATTLE_PET_LOCK_WEAPON_TYPE;

    // At a weapon level and step. Without a stat the row is hidden.
    void SetData(int level, int grade, const Ref<App::Stats>& stats, bool isActivateSet);
    // `level` opens it.
    void SetLocked(int level, int grade, const Ref<App::Stats>& stats, LockType lockType);

private:
    void Show(int level, int grade, const Ref<App::Stats>& stats, bool locked, bool lit);

    Ref<Node> goLock, goHighlight;
    Ref<Label> labelTitle, labelStat, labelLock;
};
