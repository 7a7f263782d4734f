#pragma once

#include <string>

#include "core/enums/CHAR_INFO_PANEL_TYPE.h"
#include "core/enums/UI_PANEL.h"
#include "core/numbers/BigInteger.h"

// What the panel manager tells the screens of the stage scenes. A screen derives from its interface besides its panel
// base, and overrides what it shows.
namespace App::UI {

// MAIN_PANEL. The warp gauge reaches it as a Unit::SkillGaugeScreen.
class IMainPanel {
public:
    virtual ~IMainPanel() = default;

    virtual void OnUpdateDisplayFullScreenWindow(bool /*is_show*/, bool /*is_immediately*/) {}
    virtual void SetUserAssetInfoPanel(int /*depth*/, int /*so*/) {}
    virtual void RefreshAccountIcon() {}
    virtual void RefreshAccountFrame() {}

    virtual void SetCharInfoBtnGrp() {}
    virtual void SetBtnLevelUp(int /*charIdx*/) {}
    virtual void SetBtnGradeUp(int /*charIdx*/) {}
    virtual void SetRefrashCharBtn(int /*charIdx*/) {}
    virtual void HelperProcess(float /*process*/, float /*CoolTime*/, bool /*isReward*/) {}

    virtual void SetStageInfo(int /*stage*/, bool) {}
    virtual void SetNextStage(bool /*isView*/) {}
    virtual void SetRushStageInfo(int /*stages*/) {}
    virtual void SetRageInfo(int /*count*/, float /*RageGuage*/) {}
    virtual void SetGameBuffData(bool, bool) {}
    virtual void SetLuckyCoinData() {}
    virtual void SetScheduledReturnInfo() {}
    virtual void SetGameSpdData() {}
    virtual void ProcessGameSpdTimer() {}
    // As a touch on the PvP start button.
    virtual void StartNextPvP() {}

    // From the server's answer, or its refusal.
    virtual void LoadRaidPanel(const std::string& /*result*/, const std::string& /*reply*/) {}

    virtual void SetNotify() {}
    virtual void SetCharacterButtonAlarm() {}
    virtual void SetHotDealAlarm() {}
    virtual void SetGoodnightAlarm() {}
    virtual void RefreshAccountAlarm() {}

    virtual bool IsQuestButtonShown() const { return false; }
    virtual void RefreshQuestAlarm() {}
    // The buttons of the daily quests, until all are cleared, and of the web event; the grid closes up.
    virtual void UpdateTopRightIcons() {}
    virtual void SetRightGrid() {}
};

// OPEN_MENU_PANEL. Its part in the back key is BasePanel::ActionAndroidBackButton.
class IOpenMenuPanel {
public:
    virtual ~IOpenMenuPanel() = default;

    virtual bool IsOpen() const { return false; }  // slid open
    virtual void SetClose() {}
    virtual void OnUpdateDisplayFullScreenWindow(bool /*is_show*/) {}
    virtual void InsertReward(int /*idx*/, int /*count*/) {}
    virtual void UpdateNotifiedInfo() {}
    virtual void UpdateNotifiedReborn() {}
    virtual void UpdateNotifiedWeaponGet() {}
    virtual void UpdateUI() {}
};

// MAP_SELECTION_PANEL
class IMapSelectionPanel {
public:
    virtual ~IMapSelectionPanel() = default;
    virtual void StartPanel() = 0;  // shows the maps
};

// Shows what a return has brought.
struct ReturnedOpening {
    static constexpr auto PANEL = Enum::UI_PANEL::RETRUNED_PANEL;
    enum class Type { Normal, SleepMode, AutoEndMode };

    BigInteger karma;
    Type type = Type::AutoEndMode;
};

// GAME_INFO_PANEL
class IGameInfoPanel {
public:
    virtual ~IGameInfoPanel() = default;

    virtual void RefrashIcon() {}  // the list of characters; also while it is closed
    virtual void Refresh(int /*charIdx*/, bool /*isSkill*/) {}
    virtual void RefreshCostume() {}
    virtual void ShowCostumeInfo(int /*costume_idx*/) {}  // what it gives, in place of the hero's numbers
    virtual void UnselectWeapon(int /*weaponIdx*/) {}
    virtual void SelectPetWeapon(int /*weaponIdx*/) {}
    virtual void SetWeaponInfo(int /*weaponIdx*/, bool /*isHoly*/, bool /*isHelper*/) {}
    virtual void EquipWeapon(int /*weaponIdx*/) {}
    virtual void RefrashWeapon(int /*weaponIdx*/, bool /*isForce*/) {}
    virtual void RefreshPetWeapon() {}
    virtual void RefreshWeaponInfo() {}
    virtual void RefreshWeaponTransAlarm() {}

    // Asked of the loaded screen, open or not: Panel().Loaded(GAME_INFO_PANEL).As<IGameInfoPanel>().
    virtual Enum::CHAR_INFO_PANEL_TYPE CurrentPanelType() const { return Enum::CHAR_INFO_PANEL_TYPE::NONE; }
    // The owned neighbour in the list that shows it: -1 at the list's ends, 0 for what is no weapon.
    virtual int GetPrevNextWeaponIdx(int /*nowIdx*/, bool /*isPrev*/) { return 0; }
    virtual void CharInfoUpdateAsset() {}  // the price of the next grade
    virtual void UpdateDustInfo() {}
    virtual void AllPetUnSelectItem() {}
};

// The component of "UI/Still/IntroComic".
class IComicPanel {
public:
    virtual ~IComicPanel() = default;
    virtual void Init(bool isOption) = 0;
};

}  // namespace App::UI
