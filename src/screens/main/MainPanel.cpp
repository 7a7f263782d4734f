/*
 * Sets up and refreshes the main screen over the battle, and handles its rage button, stage
 * display and sliding bars. Init and Reload both go through ShowAccount, which redraws what
 * depends on the account; Init also starts the work that keeps running. OnPhysics then polls the
 * rage gauge, the level-up jobs and the flag that holds the level-up buttons. The battle's current
 * mode supplies stage and rage, while most of the drawing is passed on to the group widgets.
 */
#include "screens/main/MainPanel.h"

#include "battle/kinds/Helper.h"
#include "battle/managers/Battle.h"
#include "core/links/Refusal.h"
#include "engine/draw/DrawPanel.h"
#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"
#include "engine/motion/tween/Tween.h"
#include "engine/widgets/Grid.h"
#include "engine/widgets/Layout.h"
#include "engine/widgets/TableLayout.h"
#include "model/user/Notifier.h"
#include "model/user/User.h"
#include "screens/main/OldFights.h"
#include "screens/main/groups/MainPanelLuckyCoinGroup.h"
#include "screens/main/groups/MainPanelPVPAssetInfoGroup.h"
#include "screens/main/groups/MainPanelStageInfoGroup.h"
#include "tables/texts/UIText.h"
#include "ui/helpers/Hierarchy.h"
#include "ui/helpers/RageFlames.h"
#include "ui/panels/CoroutineManager.h"
#include "ui/panels/Panel.h"
#include "ui/widgets/UIButtonSet.h"

DESCRIBE_RECORD(MainPanel::MenuButton) {
    FIELD(go, icon, label, alarm, lock, whyLocked);
}

DESCRIBE(MainPanel) {
    FIELD(accountIcon, tipAlarmGroup, pvpAssetInfoGroup, weaponSetGroup, topContainer, bottomContainer, developPanel,
          updatableWidgets, userAssetPanel, rageGroup, rageButton, rageFills, stageInfoGroup, stageNext, luckyCoinGroup,
          scheduledReturnGroup, charInfoBtnGrp, buffSetPref, buffContainers, accountIconGroup, plusDiamondButtonGroup,
          shopInfoPanelBtn, charPanelBtn, weaponPanelBtn, petPanelBtn, questPanelBtn, webPanelBtn, giftBtn, labelCount,
          GameBtnManuGrp, menuButtons, tableRightGrid, accountNotiGroup, notiIconCharacter, notiDailyQuest,
          shopAlarmGrp, allCharLvlUp);
    OPTIONAL_FIELD(hotDealAlarm);
    CLICK(giftBtn, GiftBtnClick);
    METHOD(ArmsInfoPanelBtnClick, PetBtnClick, DungeonInfoBtnClick, PvPBtnClick, CapsuleKingdomBtnClick, RetrunBtnClick,
           MainMenuBtnClick, OnShowRewardInventory);
    CLICK(accountIconGroup, EventController);
    CLICK(plusDiamondButtonGroup, EventController);
    CLICK(shopInfoPanelBtn, EventController);
    CLICK(rageButton, OnClickRageButton);
    CLICK(charPanelBtn, CharInfoPanelBtnClick);
    CLICK(questPanelBtn, QuestPanelBtnClick);
    CLICK(webPanelBtn, WebEventPanelBtnClick);
}

namespace {

using App::Enum::ASSET;

constexpr int HIDE_TWEENS = 1, SHOW_TWEENS = 2, INVENTORY_TWEENS = 30;

// Asks for the current mode afresh instead of keeping it, as the battle may have moved to another.
// There must be one.
App::Game::GameMode& Mode() {
    return *Global::Manager::Battle().Now();
}

}  // namespace

void MainPanel::OnCreate() {
    panelType = App::Enum::PANEL_TYPE::PAGE;
    developPanel->SetActive(false);
    // The template may leave this field out; the shop's alarm then serves for hot deals too, and
    // later code need not test for null.
    if (!hotDealAlarm) hotDealAlarm = shopAlarmGrp;
}

void MainPanel::Init(UI_PANEL id, const Args& arguments) {
    // Puts the bars at the end of their showing tweens without any movement, whatever state an
    // earlier full screen left them in.
    UpdateDisplay(true, true);
    BasePanel::Init(id, arguments);
    Util::ChangeLayersRecursively(GetNode(), "UI MainPanel");

    SetNextStage(false);
    SetRageInfo(Mode().RageCount(), Mode().RageGuage());
    ShowAccount();
    SetCharInfoBtnGrp();
    Global::UI::Panel().CoroutineManager().Add("MainPanel_SecWorking", CRMainPanelSecWorking(this));
    ResetJobs();
    // Init can run again on the same panel. Without the stop, the earlier routine could go on
    // levelling beside the new one.
    levelling.Stop();
    levelling = Start(AutoLevelUp());
    stageInfoGroup->Init();
}

// The panel manager redraws the party's cards.
void MainPanel::Reload() {
    ShowAccount();
    SetRightGrid();
    // The flag is cleared before the list is asked for, so a single doubt leads to a single
    // request unless it is raised again.
    if (std::exchange(areGiftsUnsure, false)) ListGifts();
}

void MainPanel::ShowAccount() {
    TellOldFights();
    RefreshAccountIcon();
    RefreshAccountFrame();
    SetStageInfo(Mode().StageNo(), true);
    SetCharacterButtonAlarm();
    RefreshAccountAlarm();
    RefreshQuestAlarm();
    pvpAssetInfoGroup->Init();
    // Forgets which lucky-coin buffs were shown, so that the next call does not compare with those
    // from before the refresh.
    curBuffList.reset();
    SetGameBuffData(false, true);
    FillMenu();
    SetNotify();
    SetLuckyCoinData();
    Tell(weaponSetGroup, &App::UI::IWeaponSetGroup::Init);
    SetHotDealAlarm();
    SetGiftButton();
    UpdateTopRightIcons();
}

void MainPanel::RefreshAccountAlarm() {
    SetAccountIconNoti(Global::Notifier().PartyNotify());
}

void MainPanel::EndPanel() {
    GetNode()->SetActive(false);
    BasePanel::EndPanel();
}

void MainPanel::EndScene() {
    BasePanel::EndScene();
    // Lets go of the level-up buttons, so that none stays held beyond the scene.
    PressAll(false);
}

void MainPanel::OnPhysics() {
    if (!IsShown()) return;
    ActionJob();
    // Acts on a change alone: when allCharLvlUp turns true the buttons are pressed once, and later
    // steps find both flags equal until it turns false.
    if (allCharLvlUp != isCharLevelUp) PressAll(isCharLevelUp = allCharLvlUp);
    SetRageInfo(Mode().RageCount(), Mode().RageGuage());
}

void MainPanel::UpdateAsset(ASSET type) {
    BasePanel::UpdateAsset(type);
    if (type == ASSET::GOLD) IsAbleCharacterLevelUp();
}

void MainPanel::SetUserAssetInfoPanel(int depth, int so) {
    userAssetPanel->SetDepth(depth);
    userAssetPanel->order = so;
}

void MainPanel::SetRageInfo(int count, float gauge) {
    Util::ShowFlames(rageFills, count, gauge);
}

void MainPanel::OnClickRageButton() {
    App::Game::GameMode& mode = Mode();
    // During a rage event or a pause the touch is dropped without sound or message.
    if (Global::UI::Panel().RageEvnet() > 0 || mode.IsPause()) return;
    const bool danceIsDue = mode.Helper() && mode.Helper()->GainBonus();
    const bool isFight = mode.State() == App::Enum::STAGE_STATE::BATTLE && !danceIsDue;
    // With a charge in a fight, rage begins, or the refusal sound plays if the mode declines.
    // Every other case gets a text: with 2 charges outside a fight, or while the helper's bonus is
    // due, it is the no-fight text; with 0 charges it is the empty text, fight or not.
    if (isFight && mode.RageCount() > 0) return mode.BeginRageMode() ? void() : Core::PlayRefusal();
    Core::Refuse(Util::UIText(mode.RageCount() > 0 ? "UI_RAGE_NO_FIGHT_TEXT" : "UI_RAGE_EMPTY_TEXT"));
}

void MainPanel::SetStageInfo(int stage, bool isInit) {
    // The highest stage and the tip alarm are set up just on a full refresh; the rest runs at each
    // change of stage.
    if (isInit) {
        stageInfoGroup->SetMaxStage();
        Tell(tipAlarmGroup, &App::UI::IStartDashAlarmPanel::Init);
    }
    stageInfoGroup->UpdateInfo(stage);
    Global::Notifier().StartDashNotify();  // a goal counts from the run that reaches it
    scheduledReturnGroup->Update();
    RefreshSkillGauges();
}

void MainPanel::SetRushStageInfo(int stages) {
    stageInfoGroup->StartWarp(stages);
}

void MainPanel::OnEndWarpProcess() {
    stageInfoGroup->OnEndWarpProcess();
}

void MainPanel::SetLuckyCoinData() {
    luckyCoinGroup->Init();
}

// Here is_show refers to the bars, not to the full screen that covers them. The second argument is
// ignored, so the bars move by their tweens unless UpdateDisplay finds them hidden already.
void MainPanel::OnUpdateDisplayFullScreenWindow(bool is_show, bool) {
    if (is_show) {
        // The window may have changed its shape meanwhile.
        for (const Ref<Node>& widget : updatableWidgets) Layout::Refresh(*widget);
        Tell(weaponSetGroup, &App::UI::IWeaponSetGroup::Init);
    }
    UpdateDisplay(is_show, false);
    UpdateTopRightIcons();
}

void MainPanel::UpdateDisplay(bool shown, bool isImmediately) {
    for (const Ref<Node>& bar : {topContainer, bottomContainer}) {
        // Stops the bar's tweens first, since one still running in the opposite direction would
        // work against the group started next.
        for (const Ref<Tween>& tween : bar->GetAll<Tween>()) tween->SetEnabled(false);
        for (const Ref<Tween>& tween : Tween::OfGroup(bar, shown ? SHOW_TWEENS : HIDE_TWEENS)) {
            // A second full screen must not bring hidden bars back for a moment.
            if (isImmediately || (!shown && bar->alpha == 0))
                tween->ResetToEnd();
            else
                tween->Restart();
        }
    }
}

void MainPanel::OnShowRewardInventory(bool isShow) {
    PlayTweens(INVENTORY_TWEENS, isShow);
}

// Searches the whole screen but moves just the given group, so the tweens that slide the bars,
// groups 1 and 2, are left alone when the inventory opens or closes.
void MainPanel::PlayTweens(int group, bool forward) {
    for (const Ref<Tween>& tween : GetNode()->GetAllBelow<Tween>())
        if (tween->group == group) tween->Play(forward);
}
