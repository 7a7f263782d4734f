#pragma once

#include "battle/kinds/KindLinks.h"
#include "battle/mode/BattleScreens.h"
#include "engine/base/OrderedMap.h"
#include "engine/content/Template.h"
#include "net/connection/Ask.h"
#include "net/connection/ServerNotices.h"
#include "screens/main/cards/BaseCharItem.h"
#include "screens/main/cards/LevelUpJob.h"
#include "screens/main/groups/ScheduledReturnGroup.h"
#include "screens/main/icons/UIBuffSet.h"
#include "ui/panels/base/BasePanel.h"
#include "ui/panels/links/MainScreenParts.h"
#include "ui/panels/links/StageScreens.h"

class DrawPanel;
class Grid;
class MainPanelLuckyCoinGroup;
class MainPanelPVPAssetInfoGroup;
class MainPanelStageInfoGroup;
class TableLayout;

// The screen over the battle of the story and the planets (docs/main-screen.md). It listens to nothing itself: the
// panel manager tells it what has changed. Each section names the file of its bodies.
class MainPanel : public BasePanel,
                  public App::UI::IMainPanel,
                  public App::Game::RushScreen,
                  public App::Unit::SkillGaugeScreen,
                  public App::Net::GiftButtonScreen,
                  public GameSpeedScreen {
    COMPONENT(MainPanel, BasePanel)
    enum class MENU_ORDER { Dungeon, CapsuleKingdom, Planet, PvP, Rank, Max };

    // One way of the menu of places.
    struct MenuButton {
        RECORD(MenuButton)
        Ref<Node> go, alarm, lock, whyLocked;
        Ref<Sprite> icon;
        Ref<Label> label;
    };

    // Life, purse, rage and stage: MainPanel.cpp.

    void Init(UI_PANEL id, const Args& arguments) override;
    void Reload() override;
    using BasePanel::EndPanel;
    void EndPanel() override;
    void EndScene() override;
    void UpdateAsset(App::Enum::ASSET type) override;
    void SetUserAssetInfoPanel(int depth, int so) override;

    // `gauge` is the next charge in per cent.
    void SetRageInfo(int count, float gauge) override;
    void OnClickRageButton();

    void SetStageInfo(int stage, bool isInit) override;
    void SetNextStage(bool isView) override { stageNext->SetActive(isView); }
    void SetRushStageInfo(int stages) override;
    void OnEndWarpProcess() override;
    void SetLuckyCoinData() override;
    void StartNextPvP() override;
    void SetScheduledReturnInfo() override { scheduledReturnGroup->Update(); }

    // The bars slide away while a full screen is open.
    void OnUpdateDisplayFullScreenWindow(bool is_show, bool is_immediately) override;
    void UpdateDisplay(bool shown, bool isImmediately);
    void OnShowRewardInventory(bool isShow);

    // The level-up buttons: MainPanelParty.cpp.

    void SetCharInfoBtnGrp() override;
    void SetRefrashCharBtn(int charIdx) override;
    void SetBtnLevelUp(int charIdx) override;
    void SetBtnGradeUp(int charIdx) override;
    void IsAbleCharacterLevelUp();
    void HelperProcess(float process, float CoolTime, bool isReward) override;
    void SetSkillGauge(int charIdx, int gauge) override;
    bool IsEnabledLevelUp(int charIdx) const;

    // The row of buffs, and the work of every second: MainPanelBuffs.cpp.

    void SetGameBuffData(bool isLuckyCoinBuffAdded, bool isInit) override;
    void SetGameSpdData() override;
    void ProcessGameSpdTimer() override;
    void GameSpeendBtnClick() override;
    int NowGameSpeed() const { return nowGameSpd; }

    // The ways to other screens, and their red dots: MainPanelButtons.cpp.

    void EventController(const Ref<Node>& sender);
    void ShopInfoBtnClick();
    void CharInfoPanelBtnClick();
    void ArmsInfoPanelBtnClick();
    void PetBtnClick();
    void QuestPanelBtnClick();
    void WebEventPanelBtnClick();
    void DungeonInfoBtnClick() { Open(UI_PANEL::DUNGEON_PANEL); }
    void PvPBtnClick() { Open(UI_PANEL::PVP_PANEL); }
    void CapsuleKingdomBtnClick() { Open(UI_PANEL::CK_PANEL); }
    void RetrunBtnClick() { Open(UI_PANEL::RETRUN_PANEL); }

    void UpdateTopRightIcons() override;
    void SetRightGrid() override;
    bool IsQuestButtonShown() const override { return questPanelBtn->IsActive(); }
    void RefreshQuestAlarm() override;
    void DailyNotiSetActive(bool shown) { notiDailyQuest->SetActive(shown); }

    void RefreshAccountIcon() override { Tell(accountIcon, &App::UI::IAccountIcon::Init); }
    void RefreshAccountFrame() override { Tell(accountIcon, &App::UI::IAccountIcon::SetFrame); }
    void RefreshAccountAlarm() override;
    void SetAccountIconNoti(bool shown) { accountNotiGroup->SetActive(shown); }
    bool IsAccountNotiActive() const { return accountNotiGroup->IsActiveInHierarchy(); }
    void SetCharacterButtonAlarm() override;
    void SetHotDealAlarm() override;
    void ShowTipAlarm() { Tell(tipAlarmGroup, &App::UI::IStartDashAlarmPanel::Show); }
    void SetTipAlarmStep() { Tell(tipAlarmGroup, &App::UI::IStartDashAlarmPanel::SetStep); }

    // The end of the hot deal that the player has last seen; kept on the device.
    static int64_t GetHotDealTTL();
    static void SaveHotDealTTL(int64_t ttl);
    // Sleep mode is open to the player, and has cooled down.
    static bool CheckGoodnight();

    // Reply handlers for the requests of the guild and mail screens.
    void LoadRaidPanel(const std::string& result, const std::string& reply) override;
    static void LoadMissionPanel(const std::string& result, const std::string& reply);

    // Gifts, a kind of mail that is taken right here: MainPanelGifts.cpp.

    void SetGiftButton() override;
    void GiftBtnClick();

    // The menu of places: MainPanelMenu.cpp.

    void MainMenuBtnClick();
    bool ActionAndroidBackButton() override;
    void TurnMainMenu();
    void HideMainMenu();
    void SetMenuBtn();
    void MakeMenuBtn(const MenuButton& button, MENU_ORDER menu);
    void SetNotify() override;

    // Parts of other features (MainScreenParts.h).
    Ref<Node> accountIcon, tipAlarmGroup, weaponSetGroup;
    Ref<MainPanelPVPAssetInfoGroup> pvpAssetInfoGroup;

    Ref<Node> topContainer, bottomContainer, developPanel;
    std::vector<Ref<Node>> updatableWidgets;
    Ref<DrawPanel> userAssetPanel;
    Ref<Node> rageGroup, rageButton;
    std::vector<Ref<Sprite>> rageFills;
    Ref<MainPanelStageInfoGroup> stageInfoGroup;
    Ref<Node> stageNext;
    Ref<MainPanelLuckyCoinGroup> luckyCoinGroup;
    Ref<ScheduledReturnGroup> scheduledReturnGroup;
    Ref<Grid> charInfoBtnGrp;
    Template buffSetPref;
    std::vector<Ref<Node>> buffContainers;

    Ref<Node> accountIconGroup, plusDiamondButtonGroup, shopInfoPanelBtn, charPanelBtn, weaponPanelBtn, petPanelBtn;
    Ref<Node> questPanelBtn, webPanelBtn, giftBtn, GameBtnManuGrp;
    std::vector<MenuButton> menuButtons;
    Ref<TableLayout> tableRightGrid;
    Ref<Label> labelCount;  // of the gifts
    Ref<Node> accountNotiGroup, notiIconCharacter, notiDailyQuest, shopAlarmGrp, hotDealAlarm;

    bool allCharLvlUp = false;  // holds all level-up buttons

private:
    struct CharLvUpObjectData {
        Lease<Node> unitBtnObject;
        Lease<BaseCharItem> charItemScript;
        Lease<LevelUpJob> charLevelUpJobScript;
    };

    template <class Part>
    static void Tell(const Ref<Node>& place, void (Part::*what)()) {
        if (const Ref<Part> part = place->GetBelow<Part>()) std::invoke(what, *part);
    }

    void OnCreate() override;
    void OnPhysics() override;
    void OnDisable() override { jobs->clear(); }
    void PlayTweens(int group, bool forward);
    void ShowAccount();

    Ref<Node> AllocateCharInfoBtn(std::string_view path, int charIdx);
    Ref<BaseCharItem> Card(int charIdx) const;
    void RefreshSkillGauges();
    void ResetJobs();
    void ActionJob();
    void PressAll(bool pressed);
    Routine AutoLevelUp();
    void StepAutoLevelUp();
    int ChooseForLevelUp() const;

    static Routine CRMainPanelSecWorking(Ref<MainPanel> screen);
    Ref<UIBuffSet> FindBuff(UIBuffSet::BuffType kind, std::optional<int> order = {}) const;
    Ref<UIBuffSet> CreateUIBuffSet();
    void RemoveAndRepositionBuffItems(const Ref<UIBuffSet>& icon);
    void ShowBuff(UIBuffSet::BuffType kind, bool shown, int speed = 1);
    void SetPowerBuffData();
    void SetRunBuffData();
    void SetLuckyCoinBuffData(bool isAdded);
    void ProcessRunBuffTimer();

    void Open(UI_PANEL id, Args arguments = {});
    void OpenHeroes(App::Enum::CHAR_INFO_PANEL_TYPE page);
    void FillMenu();
    void EndGifts(const std::string& result);
    void ListGifts();

    OrderedMap<int, CharLvUpObjectData> unitBtns;
    Ref<LevelUpJob::Queue> jobs = Make<LevelUpJob::Queue>();
    bool isJobing = false;
    bool isCharLevelUp = false;  // allCharLvlUp as last applied

    Routine levelling;
    bool isAutoLevelUp = false;  // it may hold a button
    int autoLevelUpTimer = 0;    // seconds since the helper could level

    std::vector<Lease<UIBuffSet>> buffSets;       // the n-th stands in the n-th container
    std::optional<std::vector<int>> curBuffList;  // the lucky-coin buffs already shown
    int nowGameSpd = 1;
    bool prevIgnoreSpd = false;
    bool isRunBuff = false;
    float shownPower = 0;

    bool areGiftsUnsure = false;  // whether the server has given one of them

    std::vector<MENU_ORDER> menus;
    const MenuButton* dongeonPanelBtn = nullptr;  // one of menuButtons
    bool isMainMenuVisible = false;
};
