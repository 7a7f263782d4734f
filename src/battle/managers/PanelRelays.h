#pragma once

#include "core/enums/ASSET.h"
#include "core/enums/SYSTEMPOPUP_TYPE.h"
#include "core/numbers/BigInteger.h"
#include "engine/base/Args.h"

namespace App::Unit {
class GameUnit;
}

namespace App::Manager {

// What the panel manager hears of the player, the guild and the running mode, once App::Manager::UI has bound it.
// The class that is the Core::Panels implements it.
class PanelRelays {
public:
    virtual ~PanelRelays() = default;

    virtual void PCLevelUpEvt(int /*charIdx*/, int /*level*/, int /*type*/) {}
    virtual void PCGradeUpEvent(int /*charIdx*/, int /*param*/) {}
    virtual void AssetEvt(Enum::ASSET, const BigInteger& /*value*/) {}
    virtual void PCUpdate(int /*charIdx*/, int /*unitType*/) {}
    virtual void AddWeapon(int /*idx*/, int /*count*/) {}
    virtual void SetBattleBoxIcon(int /*idx*/, int /*count*/) {}
    virtual void AchiEvt() {}
    virtual void InboxEvt(int /*cnt*/) {}

    virtual void GuildChatEvt() {}
    virtual void GuildDataUpdateEvt() {}
    virtual void GuildInOutEvt(int /*grade*/) {}

    virtual void StageLoadEvt(int /*stage*/) {}
    virtual void StageClearEvt(int /*stage*/) {}
    virtual void StageEndEvt(int /*stage*/, bool /*isClear*/, const Arg& /*argv*/) {}
    virtual void OpenOfflineReward() {}
    virtual void DeadPcEvt(int /*idx*/) {}
    virtual void SkillEvt(const Ref<Unit::GameUnit>& /*sender*/, const Arg& /*argv*/) {}
    virtual void SystemPopupEvt(Enum::SYSTEMPOPUP_TYPE, int /*param*/) {}
    virtual void BattleEnterPcEvt(int /*idx*/) {}
};

}  // namespace App::Manager
