#pragma once

#include "screens/lobbies/FightPanel.h"

class PvPScoreGroup;
class Sprite;
namespace App::Game {
class PvP;
}

// The screen over a duel: both players face each other, with a lantern for everybody who still stands.
class PvPMainPanel : public FightPanel {
    COMPONENT(PvPMainPanel, FightPanel)

    void Init(UI_PANEL id, const Args& arguments) override;
    void SetDeadPC(int) override { SetDisplayCharInfo(); }

protected:
    void Refresh() override;
    float RemainTime() const override;
    void OnConfirmGiveUpBattle() override;

private:
    static Ref<App::Game::PvP> Duel();  // none when another mode runs
    void SetTeamInfo();
    void SetDisplayCharInfo();

    Ref<PvPScoreGroup> scoreGroup;
    Ref<Sprite> playerAccountIcon, enemyAccountIcon, playerFrame, enemyFrame;
    Ref<Label> labelMyLevel, labelEnemyLevel, labelMyName, labelEnemyName;
};
