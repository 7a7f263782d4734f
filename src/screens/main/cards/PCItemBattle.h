#pragma once

#include "core/enums/GAME_MODE.h"
#include "engine/scene/Node.h"

class Label;
class PCItem;
class Sprite;
namespace App::UI {
class Unit;
}
namespace App::Unit {
class GameUnit;
}

// A character's slot in duels, raids and the kingdom: face, grade and rage skill. A tap spends a charge on its rage.
class PCItemBattle : public Component {
    COMPONENT(PCItemBattle, Component)

    // `sub_order` is the place in a raid's stand-by party, from 1.
    void Init(const Ref<App::UI::Unit>& shown, App::Enum::GAME_MODE game_mode, bool is_main, int sub_order);
    void SetData();
    void SetCharing(bool charged);
    void DeadPc();
    void SetEnterBattle() { isMain = true; }
    // These two do nothing when the slot shows another character.
    void DeadPc(int charIdx);
    void BattleEnterPC(int charIdx);
    void UseRageMode();

    Ref<PCItem> baseItem;
    Ref<Node> skillReadySet, skillActiveSet;
    Ref<Sprite> icon, skillIcon, skillIconGray;
    Ref<Label> gradeLabel, labelSkillTimer;
    Ref<Node> objAutoLevelGrp;
    int subOrder = 0;

private:
    void OnFrame() override;
    void SetIcon();
    void SetGrade();
    void SetSkillSet();
    void ShowRageTime();
    void SetRageInfo(int count);
    void PlaySkillAnimation();
    bool IsRaging() const;
    bool Waits() const;  // on the bench of a raid

    bool isInit = false;
    App::Enum::GAME_MODE curGameMode = App::Enum::GAME_MODE::NONE;
    Ref<App::UI::Unit> unit;
    Lease<App::Unit::GameUnit> pc;
    bool isCharing = false;  // a charge is there to spend
    bool isDead = false;
    bool isRageMode = false;  // begun from this slot, and running
    bool isMain = false;
};
