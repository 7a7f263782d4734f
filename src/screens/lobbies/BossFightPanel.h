#pragma once

#include "core/numbers/BigInteger.h"
#include "screens/lobbies/FightPanel.h"

class Progress;
class Sprite;
namespace App::Game {
class BossFight;
}

// The screen over a fight against one boss: who fights, and what is left of the boss.
class BossFightPanel : public FightPanel {
    COMPONENT(BossFightPanel, FightPanel)

    // "649.00K / 983.00K ( 66.00 % )"
    static std::string HpText(const BigInteger& left, const BigInteger& full);
    // Of an empty bar there is nothing left.
    static double Share(const BigInteger& left, const BigInteger& full);

protected:
    void Refresh() override;
    float RemainTime() const override;
    void OnConfirmGiveUpBattle() override;

    // None when another mode runs.
    static Ref<App::Game::BossFight> Fight();
    void SetTeamInfo();
    void SetBossInfo(int monster);
    void SetBossHp();

private:
    Ref<Sprite> playerAccountIcon;
    Ref<Label> labelTeamLevel, labelBossName, labelBossHpPercent;
    Ref<Progress> sliderBossHp;
};
