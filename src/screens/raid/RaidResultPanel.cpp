/*
 * Shows how the last raid fight ended, using the fight kept by the battle manager and the raid
 * index and begin record in User. Init fills everything at once and then starts the main
 * animation. The animation's events reveal the damage rows one by one, and its end starts the
 * countdown to leaving. The close button and that countdown both go through ExitPanel.
 */
#include "screens/raid/RaidResultPanel.h"

#include "battle/managers/Battle.h"
#include "engine/base/Numbers.h"
#include "engine/base/Text.h"
#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"
#include "engine/motion/Animator.h"
#include "engine/widgets/Progress.h"
#include "model/social/Guild.h"
#include "model/user/User.h"
#include "modes/common/BossFight.h"
#include "screens/lobbies/BossFightPanel.h"
#include "screens/ranks/DamageRankContainer.h"
#include "tables/Tables.h"
#include "tables/lookups/ArmsBoxDesc.h"
#include "tables/rows/CMonster.h"
#include "tables/texts/UIText.h"
#include "ui/panels/Panel.h"
#include "ui/panels/links/FightResults.h"
#include "ui/widgets/ZYUIPartclePlay.h"

DESCRIBE_RECORD(RaidResultPanel::RewardItem) {
    FIELD(go, icon, labelName, labelAmount);
}

DESCRIBE(RaidResultPanel) {
    FIELD(damageRankContainer, mainAnim, monsterPivot, buttonClose, rewardsCoveredObj, sliderMonsterHp, labelTitle,
          labelMonsterName, labelMonsterProperty, labelMonsterHp, labelDamage, labelDamagePercent, rewardItems);
    CLICK(buttonClose, ExitPanel);
    METHOD(OnAnimEventDamageMeter1, OnAnimEventDamageMeter2, OnAnimEventDamageMeter3, OnAnimEventDamageMeter4,
           OnAnimEventDamageMeter5, OnAnimEventCompleteAnimation, ExitPanel);
}

using Global::Data::User;

namespace {

constexpr float SECONDS_SHOWN = 10;
constexpr BossFigure::Sizes FIGURE_IN_RESULT{.big = 70, .boss = 52, .other = 80, .most = 1.5f};

// The callers use the result unchecked, so this panel needs a raid fight to have been played.
Ref<App::Game::BossFight> LastFight() {
    return Global::Manager::Battle().Last(App::Enum::GAME_MODE::RAID).As<App::Game::BossFight>();
}

std::string TitleOf(const TBL::Data::CGuild_Raid& raid) {
    // Nightmare grades are numbered anew from 1 at the threshold. If that were 11, grade 13 would
    // be nightmare 3, while grade 10 gives 0 and keeps the ordinary title with its own grade.
    const int nightmare = raid.RaidGrade() - Table::ConstInt("Raid_NightmareLv") + 1;
    const std::string boss = Table::Reader().Monster[raid.BossID()].Name();
    return nightmare < 1 ? Text::Format(Util::UIText("UI_RAID_19"), raid.RaidGrade(), boss)
                         : Text::Format(Util::UIText("UI_RAID_RESULT_NIGHTMARE_TITLE_TEXT"), nightmare, boss);
}

// The last part of "x,y,z,size,animation".
std::string PoseOf(const TBL::Data::CGuild_Raid& raid) {
    // Unless the text splits into exactly five parts, the pose falls back to attack1.
    const std::vector<std::string> parts = Text::Split(raid.MobTransformResult(), ',');
    return parts.size() == 5 ? parts.back() : "attack1";
}

}  // namespace

void RaidResultPanel::Init(UI_PANEL id, const Args& arguments) {
    TSBasePanel::Init(id, arguments);
    const bool isKilled = data.Get<App::UI::RaidResultOpening>(0).isKilled;
    raid = Table::Reader().Guild_Raid[User().RaidIndex];

    // The effect is made once and kept. Stopping it first means that a lost fight shown after a
    // won one does not go on playing it.
    if (!fxWin) fxWin = Make<ZYUIPartclePlay>(GetNode(), "Effects/UI/eff_win");
    fxWin->Stop();
    if (isKilled) fxWin->Play();
    // Must come before SetHpAndDamage, which reads the total that this call adds up.
    damageRankContainer->SetData(App::Enum::GAME_MODE::RAID, LastFight()->GetDamage());
    SetBossInfo(isKilled);
    SetHpAndDamage(isKilled);
    SetRewardInfo();
    mainAnim->Restart("UI_raid_result");
}

void RaidResultPanel::SetBossInfo(bool isKilled) {
    labelTitle->SetText(TitleOf(raid));
    labelMonsterName->SetText(Table::Reader().Monster[raid.BossID()].Name());
    BossFigure::ShowDefence(*labelMonsterProperty, TryParseInt(raid.LevelDesc2()).value_or(-1));
    boss.Show(monsterPivot, BossFigure::Of(raid, raid.MobTransformResult()), FIGURE_IN_RESULT);
    boss.Play(isKilled ? "idle" : PoseOf(raid));
}

void RaidResultPanel::SetHpAndDamage(bool isKilled) {
    // For a killed boss the health is set to zero outright, whatever value the fight last held.
    const BigInteger full = LastFight()->GetBossMaxHp(), left = isKilled ? BigInteger::Zero : LastFight()->GetBossHp();
    const double share = BossFightPanel::Share(left, full);
    labelMonsterHp->SetText(Text::Format("{0} ({1:0.00}%)", left.ToDisplay(false, true), share * 100));
    sliderMonsterHp->SetValue(static_cast<float>(share));

    const BigInteger& total = damageRankContainer->TotalDamage();
    labelDamage->SetText(total.ToDisplay(false, true));
    // Damage may exceed the boss's full health, so the share is capped: 1200 against 1000 reads
    // 100.00%, while the label before it keeps the whole 1200.
    labelDamagePercent->SetText(Text::Format("({0:0.00}%)", std::min(BossFightPanel::Share(total, full), 1.0) * 100));
}

void RaidResultPanel::SetRewardInfo() {
    // A practice fight brings nothing: the covering object replaces the reward items, and their
    // texts are left alone.
    const bool isPractice = User().RaidBegin->practice == 1;
    rewardsCoveredObj->SetActive(isPractice);
    for (const RewardItem& item : rewardItems) item.go->SetActive(!isPractice);
    if (isPractice) return;

    // The items are addressed by position, so their order in the layout must match, and at()
    // throws if there are fewer than four.
    rewardItems.at(0).labelAmount->SetText(Text::Format("x{0}", raid.BattleRewardRP()));
    rewardItems.at(1).labelAmount->SetText(Text::Format("x{0}", raid.BattleRewardGem()));
    rewardItems.at(2).labelAmount->SetText(
        Text::Format("+{0}{1}", raid.BattleRewardSpeedx3(), Util::UIText("UI_Character_024")));
    const RewardItem& box = rewardItems.at(3);
    box.labelAmount->SetText("x1");
    // For a box without a description the item keeps the icon and name it already has.
    if (const auto desc = Table::GenData().ArmsBoxDesc[raid.BattleRewardBox()]) {
        box.icon->SetSpriteName(desc.IconSprite());
        box.labelName->SetText(desc.Name());
    }
}

void RaidResultPanel::PlayDamage(int place) {
    damageRankContainer->PlayAnimation(place);
}

void RaidResultPanel::OnAnimEventCompleteAnimation() {
    // The call is booked by name, so this text has to stay the same as the one cancelled in
    // ExitPanel.
    CallLater("ExitPanel", SECONDS_SHOWN);
}

void RaidResultPanel::ExitPanel() {
    // The player may close the panel before the time is up; without this the booked call could
    // leave a second time.
    CancelCall("ExitPanel");
    Global::Data::Guild().SetContributionRefresh(true);
    Global::UI::Panel().LoadStageScene(false);
}
