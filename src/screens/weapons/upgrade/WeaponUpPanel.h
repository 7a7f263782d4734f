#pragma once

#include "core/enums/BATTLE_PET.h"
#include "net/records/HotDeal.h"
#include "net/records/WeaponItem.h"
#include "screens/weapons/MythicSkillInfoGroup.h"
#include "screens/weapons/upgrade/WeaponTransStatGroup.h"
#include "tables/rows/CArms.h"
#include "tables/rows/CArmsShop.h"
#include "ui/panels/base/TSBasePanel.h"
#include "ui/views/WeaponLook.h"

class Arranger;
class ScrollView;
class Texture;
class Tween;
class WeaponDeckSlotIconGroup;
class WeaponUpPanelButtonGroup;
class ZYUIPartclePlay;

// One weapon in full: what it gives, and the way to make it stronger, to transcend it or to buy it.
class WeaponUpPanel : public TSBasePanel {
    COMPONENT(WeaponUpPanel, TSBasePanel)
    NESTED_NAMED_ENUM(PanelType, WeaponUpgrade, WeaponTranscendence, HotDeal, WeaponInfo, EventShop, CommonShop);
    struct Opening {
        static constexpr UI_PANEL PANEL = UI_PANEL::WEAPON_UPGRADE_PANEL;
        int weapon = 0;
        PanelType type = PanelType::WeaponUpgrade;
        int wearer = +App::Enum::BATTLE_PET::CHAR_INDEX_01;  // of a pet's part: whose set it completes
        Action onBought, onClosed;
    };

    void Init(UI_PANEL id, const Args& arguments) override;
    void Reload() override;
    void ClickCloseBtn(const Ref<Node>&) override { OnClickButtonClose(); }
    void OnClickButtonClose();
    void OnClickPrevBtn() { ShowWeapon(prevIdx); }
    void OnClickNextBtn() { ShowWeapon(nextIdx); }

    // The copies have changed.
    void RefreshWeaponAmount();

    // For the buttons below.
    void EnhanceWeapon();
    void BuyItem();
    void OnCompleteWeaponTranscendence();
    void OnCompleteHotDeal();
    void RefreshHotDeal();

    // The time that the hot deal has left, and the next deal once it is over. It runs by itself.
    void SetHotDealTTL();

    int WeaponIdx() const { return weaponIdx; }
    TBL::Data::CArmsShop Item() const { return item; }  // the offer of this weapon; the empty row when there is none

private:
    using StatsList = App::StatsList;
    using WeaponLook = App::UI::WeaponLook;
    struct HotDealInfoGroup {
        RECORD(HotDealInfoGroup)
        Ref<Node> go;
        Ref<Label> labelRemains, labelTimeLeft;
    };

    void OnCreate() override;
    void OnFrame() override;
    void ShowWeapon(int idx);
    void SetInfo(bool isOpen);  // `isOpen`: a level was just gained, and what it has opened flashes
    int ShopTypeOfPanel() const;
    void ResetScroll();
    void SetTitle(const WeaponLook& look);
    void SetLayout();
    void SetIcon(const WeaponLook& look);
    void SetArrows();
    void OnEhanceWeapon();

    // The powers: WeaponUpPanelStats.cpp. Each filler takes one container of four rows.
    void SetDetailInfo(bool isOpen);
    void SetPlainStats(const Ref<App::Net::WeaponItem>& mine, bool isPart, bool isOpen);
    void SetInfo(const Ref<Node>& rows, int level, int grade, const StatsList& stats);
    void SetTransInfo(const Ref<Node>& rows, int level, int grade, const StatsList& stats);
    void SetInfoHotDeal(const Ref<Node>& rows, int level, int grade, const StatsList& stats);
    void SetWeaponInfo(const Ref<Node>& rows, int level, int grade, const StatsList& stats);
    void SetHolyInfo(const Ref<Node>& rows, int level, int grade, const StatsList& stats, bool isOpen);
    void SetHolyTransInfo(const Ref<Node>& rows, int level, int grade, const StatsList& stats, bool isOpen);
    void SetBattlePetWeaponSetStatsInfo(const Ref<Node>& rows, int level, int grade, const StatsList& stats,
                                        bool isOpen);

    Ref<WeaponUpPanelButtonGroup> buttonGroup;
    Ref<WeaponDeckSlotIconGroup> deckSlotIconGroup;
    WeaponTransStatGroup transStatGroup;
    HotDealInfoGroup hotDealInfoGroup;
    MythicSkillInfoGroup mythicSkillInfoGroup;
    Ref<Node> movingContainer, buttonsContainer, buttonClose, buttonPrev, buttonNext;
    Ref<ScrollView> scrollContainer;
    Ref<Node> transMarksObj, enhanceMarkObj, enhanceFxArrowObj, transMarkObj, transFxArrowObj;
    std::vector<Ref<Node>> transMarkObjs;  // for each step
    Ref<Node> weaponStatGroup, holyStatGroup, treasureStatGroup, battlePetStatsGroup;
    Ref<Node> equipDesc, collectionDesc;
    Ref<Node> holyEquipDesc, holyCollectionDesc, treasureCollectionDesc, battlePetEquipDesc, battlePetWeaponSetDesc;
    Ref<Node> normalBackgroundSet, transBackgroundSet;
    Ref<Arranger> tableTitle, titleCenterGrid;
    Ref<Sprite> iconGrade, iconWeapon, bgFront, bgBack, characterBackground;
    Ref<Texture> pictureWeapon;
    Ref<Label> labelName, labelGrade, labelPower;
    std::vector<Ref<Label>> labelLore;
    std::vector<Ref<Tween>> arrowTweens;
    Ref<Node> particleIconPos, particleSubPowerPos, particleSubTrascPos;
    Ref<ZYUIPartclePlay> particlePlayPower, particlePlayTrasc, particlePlayPowerSub, particlePlayTrascSub;
    Ref<ZYUIPartclePlay> particlePlayHotDeal;

    PanelType curPanelType = PanelType::WeaponUpgrade;
    int wearer = 0, weaponIdx = 0;
    int prevIdx = -1, nextIdx = -1;
    TBL::Data::CArms weapon;
    TBL::Data::CArmsShop item;
    TBL::Data::CMythArmsSkill mythicSkill;
    Ref<App::Net::HotDeal> shownDeal;
    bool isCompleteWeaponTranscendence = false;
    Action RefreshAction, CloseAction;
};
