/*
 * Keeps the boss's health and the player's badge on the screen of a boss fight. FightPanel's
 * repeating Refresh lands here, redraws the shared parts through the base, then the health bar and
 * its text. The fight is looked up anew at each use, so the panel holds no reference to one that
 * has ended.
 */
#include "screens/lobbies/BossFightPanel.h"

#include "battle/managers/Battle.h"
#include "engine/base/Text.h"
#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"
#include "engine/widgets/Progress.h"
#include "model/user/User.h"
#include "modes/common/BossFight.h"
#include "tables/Tables.h"
#include "tables/rows/CMonster.h"

DESCRIBE(BossFightPanel) {
    FIELD(playerAccountIcon, labelTeamLevel, labelBossName, labelBossHpPercent, sliderBossHp);
}

using Global::Data::User;

Ref<App::Game::BossFight> BossFightPanel::Fight() {
    return Global::Manager::Battle().Now().As<App::Game::BossFight>();
}

void BossFightPanel::Refresh() {
    // The base calls RemainTime, which uses Fight() unchecked, as does SetBossHp, so this test has
    // to come first.
    if (!Fight()) return;
    FightPanel::Refresh();
    SetBossHp();
}

float BossFightPanel::RemainTime() const {
    return Fight()->RemainTime();
}

void BossFightPanel::OnConfirmGiveUpBattle() {
    // The fight may be over by the time the player answers the question.
    if (const auto fight = Fight()) fight->OnConfirmGiveUp();
}

void BossFightPanel::SetTeamInfo() {
    playerAccountIcon->SetSpriteName(User().CurrentSealIcon());
    labelTeamLevel->SetText(Text::Of(User().PartyLv()));
}

void BossFightPanel::SetBossInfo(int monster) {
    labelBossName->SetText(Table::Reader().Monster[monster].Name());
    SetBossHp();
}

void BossFightPanel::SetBossHp() {
    const BigInteger left = Fight()->GetBossHp(), full = Fight()->GetBossMaxHp();
    sliderBossHp->SetValue(static_cast<float>(Share(left, full)));
    labelBossHpPercent->SetText(HpText(left, full));
}

// 250 left of 1000 gives 0.25, shown as 25.00 %. A full value of 0 gives 0 instead of a division
// by zero.
double BossFightPanel::Share(const BigInteger& left, const BigInteger& full) {
    return full.IsZero() ? 0 : left.ToDouble() / full.ToDouble();
}

std::string BossFightPanel::HpText(const BigInteger& left, const BigInteger& full) {
    return Text::Format("{0} / {1} ( {2:0.00} % )", left.ToDisplay(false, true), full.ToDisplay(false, true),
                        Share(left, full) * 100);
}
