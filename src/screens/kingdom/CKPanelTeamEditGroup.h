#pragma once

#include "engine/scene/Node.h"
#include "screens/lobbies/BossFigure.h"
#include "tables/rows/CCapsuleKingdom.h"

class Label;
class Tween;
class WeaponSetGroup;

// The second step in the lobby of the tower: who fights the floor's boss, and the way in.
class CKPanelTeamEditGroup : public Component {
    COMPONENT(CKPanelTeamEditGroup, Component)

    void Init(const TBL::Data::CCapsuleKingdom& data, Action onClickBackButton);

private:
    void ShowBoss();
    void ShowControls(bool on);
    void OnClickButtonBack();
    void StartCKBattle();
    static void EnterBattle();

    Ref<Node> buttonBack, buttonDungeon, monsterPivot;
    Ref<Label> labelFloor, labelMonsterName, labelBossProperty;
    Ref<Tween> tweenRightGroup;
    Ref<WeaponSetGroup> weaponSetGroup;

    TBL::Data::CCapsuleKingdom dungeon;
    Action onClickBackButton;
    BossFigure boss;
};
