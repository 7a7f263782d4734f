#pragma once

#include <deque>
#include <map>
#include <vector>

#include "battle/kinds/KindLinks.h"
#include "core/enums/REWARD_TYPE.h"
#include "core/enums/SYSTEMPOPUP_TYPE.h"
#include "core/enums/UI_NOTIFY.h"
#include "core/links/Panels.h"
#include "model/user/Links.h"
#include "ui/panels/base/BasePanel.h"
#include "ui/panels/links/ShopScreens.h"

class Camera;
class CoroutineManager;
class MobileBlur;
class TSBasePanel;
namespace TBL::Data {
struct CStillImage;
}
namespace App::Unit {
class GameUnit;
}

namespace App::UI {

// The panel manager: opens and closes every screen by its id, changes scenes, answers the back key and passes the
// game's events on to what is open (docs/screens.md). Each section names its file in manager/.
class Panel : public Object, public Core::Panels, public App::Unit::HelperProgressBar, public App::Data::AccountRelays {
public:
    static constexpr float OpenDuration = 0.5f;  // in which the frames of a full screen fade in
    static constexpr float OpenAlpha = 0.7f;

    Panel();

    // Opening and closing: Registry.cpp.

    // A panel that is asked for while its id is open waits its turn if it is a PanelKind::MESSAGE, else it is dropped.
    // A screen that is not built opens nothing.
    void ShowPanel(Id panel, Args data = {});
    // The same for a screen that takes arguments: ShowPanel(ShopOpening{.tab = CASH}).
    template <Core::ScreenOpening T>
    void ShowPanel(T opening) {
        ShowPanel(T::PANEL, {std::move(opening)});
    }
    void ShowErrorPanel(const std::exception& ex);
    // Asks whether to go on. More than that takes a QuestionOpening (links/CommonScreens.h).
    void ShowQuestion(const std::string& text, Action yes);
    // Closes every screen at once and opens the shop.
    void GoToShop(ShopOpening opening);
    void GoToShop(Enum::SHOP_PANEL_TYPE tab) { GoToShop({.tab = tab}); }
    // Offers tickets of that kind for diamonds; `onBought` runs after a purchase.
    void SellTickets(Enum::REWARD_TYPE kind, Action onBought = nullptr);
    // The id's copy in this scene, made on first need. None without a row or a built screen.
    Ref<Node> LoadPanel(Id panel);
    // The open panel's own EndPanel.
    void End(Id panel) override;
    void CloseAllSubPanel();  // at once, all but messages and the nickname warning
    void CloseAllSubPanel(const std::function<bool(TSBasePanel&)>& predicate);  // with their animations
    void RomoveAllAvtivePanel();                                                // one after another, newest first

    // For the panels themselves.
    void SetActivePanel(Id panel, const Ref<BasePanel>& control);
    void RemoveActivePanel(Id panel);
    void ClosePanel(Id panel);

    bool IsOpen(Id panel) const override { return Find(panel) != nullptr; }
    bool IsActive(Id panel) const { return panel == Id::NONE || IsOpen(panel); }
    Id IsActivePanel(Id panel) const { return IsOpen(panel) ? panel : Id::NONE; }
    bool IsPanelEnabled(Id panel) const { return IsOpen(panel); }
    bool IsLoadPanel(Id panel) const { return static_cast<bool>(Loaded(panel)); }
    std::vector<Id> OpenIds() const;  // oldest first

    // Of an open id, else none. As<T>(id) gives an open screen as any class or interface.
    Ref<BasePanel> GetActiveBasePanel(Id panel) const;
    Ref<Node> GetPanel(Id panel) const;
    Ref<Node> GetPanelEnabled(Id panel) const { return GetPanel(panel); }
    // Open or not.
    Ref<BasePanel> Loaded(Id panel) const;

    int RageEvnet() const;  // open panels that block rage
    int GameStop() const;   // open panels that hold a beginner's battle
    // Open screens and popups, toast and notices aside.
    int GetSubBaseCount() const;
    // No open panel waits for the back key.
    bool IsBackStackEmpty() const;

    // Root, cameras and what covers the game: Covers.cpp.

    const Ref<Node>& UIRoot();
    Ref<Node> RootNode() const override { return mUIRoot; }
    int OpenSubPanels() const override { return GetSubBaseCount(); }
    Ref<Camera> UICamera();
    Ref<Node> MainCamera();
    ::CoroutineManager& CoroutineManager();

    void ShowBlackoutPanel();
    const Ref<BasePanel>& BlackoutPanel() const { return blackoutPanel; }
    bool IsActivePowerSavingMode() const override;
    void SetEnabledUICamera(bool on) override;

    void ShowSmallConnectingPanel() { ShowPanel(Id::SMALL_CONNECTING_PANEL); }
    void EndSmallConnectingPanel() { End(Id::SMALL_CONNECTING_PANEL); }

    void InitCameraBlur();
    void SetCameraBlur(bool on);  // off only when nothing needs it
    void SetCameraBlurInterval(bool on);
    void SetMainPanelUserAssetInfoPanel(int depth, int so);
    void ToggleMainUI(bool is_show, bool is_immediately);
    // The main screen would have come back, but for a popup that was still open.
    bool IsMainUIDue() const { return mainUIDue; }
    // Nothing covers the main screen.
    bool IsNoneControl() const { return GetSubBaseCount() == 0 && !IsSidePanelOpen(); }

    // Scenes: SceneChange.cpp.

    void LoadScene(std::string_view name, bool bDataReset) override;
    void LoadStageScene(bool bDataReset) override;
    void LoadStageScene(int mapId, bool bDataReset);
    std::string SceneName() const override;
    bool IsStageScene() const;  // "Scenario" or "Planet"
    void StartPanel(std::string_view name);
    void UpdateCharBtn();
    void ResetChating(bool isSet);

    // Purchases.cpp and Back.cpp.

    // In a stage scene: finishes what has been delivered, and names a purchase that waits to be claimed. When none
    // does, it says `otherwise`.
    void ConfirmIAP(std::string_view name, const std::string& otherwise = {});
    void BackBtnCtrl();

    // What is no panel: Displays.cpp.

    void ShowLogo(Action callback);
    void ShowLogo2(Action callback);
    void ShowLogo3(Action callback);
    void ShowTitle();
    void ShowTitleLogo();
    void ShowTitleProcess(int now, int max);
    void ShowTitleProcessLabel(const std::string& message) override;
    void ShowTitleLoadEnd();
    void ShowTitleTouchTheScreen();
    void ReleaseTitleTexture();
    void ShowStillImg(const TBL::Data::CStillImage& item);
    void CloseStillImg();
    // Whether a press there, by any button, is one on the picture.
    bool IsStillImgAt(Vec2 point) const;
    void ShowComic(bool isOption);  // nothing while one is open
    void CloseComic();
    bool IsComicOpen() const { return static_cast<bool>(comic); }

    // The game's events: Relays.cpp.

    void AssetEvt(Enum::ASSET type, const BigInteger& value);
    void PCLevelUpEvt(int charIdx, int level, int type);
    void PCGradeUpEvent(int charIdx, int param);
    void PCUpdate(int charIdx, int unitType);
    void AddWeapon(int idx, int count);
    void SetBattleBoxIcon(int idx, int count) override;
    void AchiEvt() { NotifyUI(Enum::UI_NOTIFY::ACHIEVEMENT); }
    void InboxEvt(int) { NotifyUI(Enum::UI_NOTIFY::INBOX); }
    void GuildChatEvt();
    void GuildDataUpdateEvt();
    void GuildInOutEvt(int grade);
    void WelcomeTo(const std::string& guild);
    void StageLoadEvt(int stage);
    void StageClearEvt(int stage);
    void StageEndEvt(int stage, bool isClear, const Arg& argv);
    // Leads on from a stage of a dungeon, with the reply to a win: Dungeons.cpp.
    void DungeonClear(int stageIdx, bool isClear, const Arg& argv);
    void OpenOfflineReward();
    void DeadPcEvt(int idx);
    void SkillEvt(const Ref<App::Unit::GameUnit>& sender, const Arg& argv);
    void SystemPopupEvt(Enum::SYSTEMPOPUP_TYPE type, int param);
    void BattleEnterPcEvt(int idx);
    void RefreshRaidInfo();
    void RefreshGuildMissionInfo();

    // Refreshes of screens that may be open: Refreshes.cpp.

    void NotifyUI(Enum::UI_NOTIFY notiType);
    void CloseChating();
    void UpdateProcessBar(float process, float CoolTime, bool isReward) override;
    float GetHelperProcess(float CoolTime) override { return CoolTime == prevCoolTime ? prevTime : 0; }
    void RefreshCharInfo(int idx, bool resetList);
    void SetStageInfo(int stage);
    void UpdateUnit(int charIdx);
    // The main screen and the quests' page follow the answer.
    void RequestDailyQuests();
    void SetAccountInfo() override;
    void SetAccountFrame();
    void SetRageInfo(int count, float RageGuage);
    void UpdateCharInfo(int charIdx);
    void RefreshCharPanelInfo(int charIdx, bool isSkill);
    void RefreshCostumePanelInfo();
    void UnselectWeapon(int weaponIdx);
    void SelectPetWeapon(int weaponIdx);
    void SetWeaponInfo(int weaponIdx, bool isHoly, bool isHelper);
    void EquipWeapon(int weaponIdx);
    void RefrashWeapon(int weaponIdx);
    void RefreshPetWeapon();
    void RefreshWeaponInfo();
    void RefreshWeaponTransAlarm();
    void ForceRefrashWeapon();
    void RefreshMainPanelAlarm();
    void SetNextStage(bool isView);
    void UpdateGameSpdBuff();
    // Whether to offer sharing. The type is one of ShareOpening: a weapon is `value` itself, all others rise from it to
    // `value2`.
    bool CheckFacebook(int type, int value, int value2) const;

    bool PartyFlags = false;     // the party or its look changed: the next stage load rebuilds its views
    std::vector<Id> stackPanel;  // each start of a stage scene opens the last of these again
    std::vector<Vec3> mainPanelWidgetPositions;

protected:
    void Open(Id panel, Args data) override { ShowPanel(panel, std::move(data)); }
    Object* Screen(Id panel) const override;
    Object* LoadScreen(Id panel) override;

private:
    // What one opening did; closing undoes exactly this.
    struct Opening {
        Id id;
        Ref<BasePanel> control;
        bool blocksRage = false;
        bool holdsBattle = false;
        bool onBackStack = false;
    };
    struct Request {
        Id id;
        Args data;
    };

    const Opening* Find(Id panel) const;
    Opening* Find(Id panel);
    void OpenNow(const Request& request);
    void RollBack(BasePanel& control, Id panel);
    bool IsWaiting(Id panel) const;
    bool IsToldAlready(Id panel, const Args& data) const;
    void OpenWaiting();
    void ForEachOpen(const std::function<void(BasePanel&)>& visit);
    bool IsSidePanelOpen() const;
    void ToggleMainScreen(bool is_show, bool is_immediately);
    void ReloadInPlace();
    void ReloadOpen();
    void FollowDay();
    void LeaveScene();
    void StartStagePanels();
    void RebuildPartyViews();
    void RefreshHelperButton();
    void BackInStageScene();
    Ref<Node> ShowDisplay(std::string_view path);
    void PlayLogo(std::string_view path, Action callback, bool hidesAfter);

    std::vector<Opening> openings;  // oldest first
    std::deque<Request> waiting;
    std::map<Id, Ref<BasePanel>> loadedPanel;
    Ref<Node> mUIRoot, mMainCamera;
    Lease<Node> titleScene, nowStillImg, comic;
    Ref<BasePanel> blackoutPanel;
    Ref<Camera> blackoutUICamera;
    Ref<MobileBlur> camBlur;
    bool mainUIDue = false;
    float prevTime = 0, prevCoolTime = 0;  // the helper's progress, and the cool time that it belongs to
};

}  // namespace App::UI

namespace Global::UI {

// Made on first use; from then on it is also the Core::Panels, and labels take their keys' texts from Util::UIText.
App::UI::Panel& Panel();

}  // namespace Global::UI
