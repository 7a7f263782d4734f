/*
 * Shows how a tower fight ended and lets a lost one be continued for keys. Init gathers the
 * outcome from the opening arguments, the user's kingdom and the last BossFight; when the opening
 * animation ends, either the clear clip or the countdown starts. From there clip events and
 * buttons lead on: to the same battle scene after a retry, or to the stage scene. isSelectedRetry
 * stops a second choice, and isContinuing blocks the exits while a retry is under way.
 */
#include "screens/kingdom/CKResultPanel.h"

#include "battle/managers/Battle.h"
#include "core/enums/REWARD_TYPE.h"
#include "core/links/Refusal.h"
#include "core/settings/GameOption.h"
#include "engine/audio/Sound.h"
#include "engine/base/Text.h"
#include "engine/content/Template.h"
#include "engine/draw/Label.h"
#include "engine/motion/Animator.h"
#include "engine/widgets/Progress.h"
#include "model/rules/Tower.h"
#include "model/social/Guild.h"
#include "model/user/User.h"
#include "modes/common/BossFight.h"
#include "net/records/Kingdom.h"
#include "screens/kingdom/CKResultItem.h"
#include "screens/lobbies/BossFightPanel.h"
#include "screens/ranks/DamageRankContainer.h"
#include "tables/Tables.h"
#include "tables/rows/CCapsuleKingdom.h"
#include "tables/rows/CMonster.h"
#include "tables/texts/UIText.h"
#include "ui/panels/Panel.h"
#include "ui/widgets/Rows.h"
#include "ui/widgets/ZYUIPartclePlay.h"

DESCRIBE(CKResultPanel) {
    FIELD(damageRankContainer, mainAnim, monsterPivot, buttonClose, buttonRetry, buttonDontRetry, labelTitle,
          labelMonsterInfo, labelMonsterName, labelMonsterHp, labelRewardTitle, labelSpeechFailResult,
          labelTimeContinued, sliderMonsterHp, rewardSlots, rewardEmptyObjs);
    CLICK(buttonClose, ExitPanel);
    CLICK(buttonRetry, OnClickButtonRetry);
    CLICK(buttonDontRetry, OnClickButtonDontRetry);
    METHOD(OnAnimEventDamageMeter1, OnAnimEventDamageMeter2, OnAnimEventDamageMeter3, OnAnimEventDamageMeter4,
           OnAnimEventDamageMeter5, OnAnimEventEndCountDown, OnAnimEventStartContinue, OnAnimEventClear, ExitPanel);
}

using App::Net::KingdomRetry;
using Global::Data::User;

namespace {

constexpr float SECONDS_TO_READ = 10;
constexpr BossFigure::Sizes FIGURE_IN_RESULT{.big = 70, .boss = 60, .other = 80, .most = 1.5f};

Ref<App::Game::BossFight> LastFight() {
    return Global::Manager::Battle().Last(App::Enum::GAME_MODE::CAPSULEKINGDOM).As<App::Game::BossFight>();
}

// The bounds belong to the lower step: exactly 30 gives 93, 42 gives 92, and anything above 50
// gives 91.
const char* TauntAt(double hpPercent) {
    if (hpPercent <= 30) return "UI_Capsule_NPCScript_93";
    return hpPercent <= 50 ? "UI_Capsule_NPCScript_92" : "UI_Capsule_NPCScript_91";
}

}  // namespace

void CKResultPanel::Init(UI_PANEL id, const Args& arguments) {
    TSBasePanel::Init(id, arguments);
    result = data.Get<App::UI::TowerResultOpening>(0);
    // After a win the user's idx already stands on the next floor: idx 8 means that 7 was fought.
    // A loss leaves it in place. SetResult reads this, so it must be set before.
    kingdomIdx = User().KingdomInfo->idx - (result.isWon ? 1 : 0);
    isSelectedRetry = isContinuing = false;
    mainAnim->speed = 1;

    if (!fxWin) fxWin = Make<ZYUIPartclePlay>(GetNode(), "Effects/UI/eff_win");
    // The effect is kept between openings, so it is stopped before a loss can show it.
    fxWin->Stop();
    if (result.isWon) fxWin->Play();
    SetResult();
    SetBossHp();
    SetRewardInfo();
    damageRankContainer->SetData(App::Enum::GAME_MODE::CAPSULEKINGDOM, LastFight()->GetDamage());
    if (const auto sound = GetNode()->Get<Sound>(); sound && GameOption::EffectSound()) sound->Play();
}

void CKResultPanel::SetResult() {
    const auto floor = Table::Reader().CapsuleKingdom[kingdomIdx];
    labelTitle->SetText(
        Text::Format(Util::UIText(result.isWon ? "UI_Capsule_Clear" : "UI_Capsule_Failed_01"), floor.Name()));
    labelRewardTitle->SetKey(result.isWon ? "UI_CK_TEXT_08" : "UI_CK_TEXT_09");
    labelMonsterName->SetText(Table::Reader().Monster[floor.BossID()].Name());
    labelTimeContinued->SetText(
        Text::Format(Util::UIText("UI_Capsule_TimeExtension"), Table::Const("Kingdom_Continue_Time")));
    BossFigure::ShowDefence(*labelMonsterInfo, floor.BossTag());
    boss.Show(monsterPivot, BossFigure::Of(floor), FIGURE_IN_RESULT);
    boss.Play(result.isWon ? "idle" : floor.BossIsPC() == 1 ? "dance" : "attack1");
}

void CKResultPanel::SetBossHp() {
    const BigInteger left = LastFight()->GetBossHp();
    const double share = BossFightPanel::Share(left, LastFight()->GetBossMaxHp());
    // Kept for the taunt, which is chosen later when the countdown starts. A share of 0.42 shows
    // as 42.00% and sets the slider to 0.42.
    hpPercent = share * 100;
    labelMonsterHp->SetText(Text::Format("{0} ({1:0.00}%)", left.ToDisplay(false, true), hpPercent));
    sliderMonsterHp->SetValue(static_cast<float>(share));
}

void CKResultPanel::SetRewardInfo() {
    const App::Net::RewardList rewards = result.isWon ? result.rewards : LostRewards();
    const Template row = Template::Find("UI/CapsuleKingdom/CKResultItem");
    // Slots past the end of the list ask for zero rows. With two rewards and five slots, the first
    // two get one row each and the other three none.
    for (size_t i = 0; i < rewardSlots.size(); ++i)
        for (const auto& item : Rows<CKResultItem>(rewardSlots[i], row, i < rewards.size() ? 1 : 0))
            item->Init(*rewards[i]);
    // This asks for the rewards truly received, not the list shown above, so after a loss without
    // any the lost weapons appear together with these objects.
    for (const Ref<Node>& lock : rewardEmptyObjs) lock->SetActive(result.rewards.empty());
}

// What is still in the capsules: each of them, with the number of those that hold the same.
App::Net::RewardList CKResultPanel::LostRewards() const {
    App::Net::RewardList lost;
    const auto& capsules = User().KingdomInfo->rewards;
    for (const auto& capsule : capsules) {
        // Capsules holding 11, 11 and 12 give three entries: 11 with count 2, again 11 with count
        // 2, and 12 with count 1.
        const auto same = std::ranges::count(capsules, capsule->weaponIdx, &App::Net::KingdomReward::weaponIdx);
        lost.push_back(Make<App::Net::RewardItem>(static_cast<int>(App::Enum::REWARD_TYPE::ARMS),
                                                  static_cast<int>(same), capsule->weaponIdx));
    }
    return lost;
}

bool CKResultPanel::CanContinue() const {
    // A fight that was given up can't be continued. The limit counts retries already made: with a
    // limit of 3, a user at 2 may go on and one at 3 may not.
    return !result.isWon && !LastFight()->IsGiveUp() && User().kindomRetry < Table::ConstInt("Kingdom_Continue_Count");
}

void CKResultPanel::OpenAniEndEvent() {
    TSBasePanel::OpenAniEndEvent();
    if (!CanContinue()) {
        mainAnim->Restart("UI_ck_clear");
        return;
    }
    mainAnim->Restart("UI_ck_countdown");
    labelSpeechFailResult->SetKey(TauntAt(hpPercent));
}

void CKResultPanel::PlayDamage(int place) {
    damageRankContainer->PlayAnimation(place);
}

void CKResultPanel::OnClickButtonRetry() {
    if (isSelectedRetry || !CanContinue()) return;
    if (User().DungeonTicket()->Count() < Table::ConstInt("Kingdom_Continue_Cost"))
        return Core::Refuse(Util::UIText("UI_Capsule_NoKey"));

    // Both flags are set before asking, so further clicks and the exits do nothing while the
    // answer is awaited. Speed 0 holds the countdown, whose end event would otherwise choose to
    // quit in the meantime.
    isSelectedRetry = isContinuing = true;
    mainAnim->speed = 0;
    const auto request = Make<KingdomRetry::Req>();
    request->gameKey = User().CKBegin->gameKey;
    request->idx = User().KingdomStage();
    // The user's data takes the answer even if the panel has gone. Otherwise the animator must run
    // again before the next clip, whose event loads the fight; isContinuing stays set until then.
    const auto take = [self = Lease(this)](const KingdomRetry::Ack& ack) {
        App::Data::Take(ack);
        if (!self) return;
        self->mainAnim->speed = 1;
        self->mainAnim->Restart("UI_ck_continue_start");
    };
    // After a refusal the countdown runs on from where it was held, and the player may choose
    // again.
    const auto refused = [self = Lease(this)](const std::string& result) {
        App::Net::ShowRefusal(result);
        if (!self) return;
        self->mainAnim->speed = 1;
        self->isSelectedRetry = self->isContinuing = false;
    };
    Ask<KingdomRetry>(request, take, refused, {.covered = true});
}

void CKResultPanel::OnClickButtonDontRetry() {
    if (isSelectedRetry || result.isWon) return;
    isSelectedRetry = true;
    mainAnim->Restart("UI_ck_continue_quit");
}

void CKResultPanel::OnAnimEventEndCountDown() {
    // Running out of time counts as a choice, so a late click on retry is ignored while the quit
    // clip plays.
    isSelectedRetry = true;
    mainAnim->Restart("UI_ck_continue_quit");
}

void CKResultPanel::OnAnimEventStartContinue() {
    Global::UI::Panel().LoadScene("CapsuleKingdom", false);
}

void CKResultPanel::OnAnimEventClear() {
    CallLater("ExitPanel", SECONDS_TO_READ);
}

void CKResultPanel::ExitPanel() {
    // This also stops a delayed call or the close button from leading to the stage scene once a
    // retry has been asked for.
    if (isContinuing) return;
    Global::Data::Guild().SetContributionRefresh(true);
    Global::UI::Panel().LoadStageScene(false);
}

bool CKResultPanel::ActionAndroidBackButton() {
    if (!isContinuing) Global::UI::Panel().LoadStageScene(false);
    return true;
}
