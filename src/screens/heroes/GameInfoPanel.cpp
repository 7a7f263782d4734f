/*
 * Runs the hero screen from two values, the unit being looked at and the open page. Requests to
 * change the unit go through Show, which swaps an unsuitable page for a fitting one and opens its
 * tab; a page tab that the player presses comes in at OnTab directly. OnTab records the page and
 * then redraws purses, tabs, left page and right page. Several of these steps ask whether a node
 * is active, so the tab must have switched its nodes before they run. A repeating tick and the
 * wallet's changes renew parts of the picture in between.
 */
#include "screens/heroes/GameInfoPanel.h"

#include "core/enums/BATTLE_PET.h"
#include "core/enums/SHOP_EVENT.h"
#include "core/enums/SHOP_PANEL_TYPE.h"
#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"
#include "model/rules/WeaponUtil.h"
#include "model/user/User.h"
#include "net/connection/RunningEvents.h"
#include "net/records/EventMap.h"
#include "screens/heroes/CharIcon.h"
#include "screens/heroes/CharInfo.h"
#include "screens/heroes/HeroPages.h"
#include "screens/heroes/costumes/CostumeOffer.h"
#include "screens/weapons/collection/ColletionPanel.h"
#include "screens/weapons/forge/WeaponMythicPanel.h"
#include "screens/weapons/list/WeaponInfo.h"
#include "screens/weapons/list/WeaponList.h"
#include "tables/Tables.h"
#include "tables/texts/UIText.h"
#include "ui/helpers/Alarms.h"
#include "ui/helpers/Icons.h"
#include "ui/helpers/Sales.h"
#include "ui/panels/Panel.h"
#include "ui/views/Data.h"
#include "ui/views/Unit.h"
#include "ui/widgets/AssetLabel.h"

DESCRIBE(GameInfoPanel) {
    FIELD(charIcon, charInfo, weaponInfo, skillList, statusInfoList, costumList, petStatsinfoList, petWeaponList);
    FIELD(weaponList, TabGrp, petTabGrp, tabButtonList, battlepettabButtonList, petPageButtonList);
    FIELD(KarmaCostGrp, StoneCostGrp, DiaCostGrp, PvpCoinCostGrp, RaidCoinCostGrp, medalCostGrp, pureKarmaCostGrp);
    FIELD(dustCostGrp, redTransGrp, blueTransGrp, holyStoneGrp, cavePieceGrp, caveStoneGrp, EventCointCostGrp);
    FIELD(eventIcon, iconDust, labelDust, buttonClose, buttonDiaPlus, weaponButtonGrid, buttonSaveWP, buttonTrans);
    FIELD(buttonCollect, buttonMythic, transAlarmGrp);
    CLICK(buttonClose, ClickCloseBtn);
    CLICK(buttonDiaPlus, ClickDiaPlus);
    CLICK(buttonSaveWP, ClickSaveWP);
    CLICK(buttonTrans, ClickTrans);
    CLICK(buttonCollect, ClickCollect);
    CLICK(buttonMythic, ClickMythic);
    // Listed here because CallRepeating in Init asks for it by this name; the two must stay the
    // same.
    METHOD(FollowClock);
}

using enum App::Enum::UI_TAB_TYPE;
using App::Enum::ASSET;
using App::Enum::BATTLE_PET;
using App::Enum::UI_TAB_TYPE;
using Global::Data::User;

namespace {

using Global::UI::ViewOf;
using Page = GameInfoPanel::Page;

// Read in both directions: Show goes from page to tab, OnTab from tab to page. Neither lookup
// checks for a miss, so a new page or tab needs its row here. NONE and PET have no row and must be
// turned into another page first.
constexpr std::pair<Page, UI_TAB_TYPE> TABS[] = {{Page::CHAR, TAB_SKILL},
                                                 {Page::WEAPON, TAB_WEAPON},
                                                 {Page::PRECIOUS, TAB_PRECIOUS},
                                                 {Page::STAT, TAB_STATUS},
                                                 {Page::COSTUME, TAB_COSTUME},
                                                 {Page::BATTLE_PET_WEAPON, TAB_BATTLEPET_WEAPON},
                                                 {Page::BATTLE_PET_STAT, TAB_BATTLEPET_STATUS}};

constexpr std::pair<BATTLE_PET, UI_TAB_TYPE> PET_TABS[] = {{BATTLE_PET::CHAR_INDEX_01, TAB_BATTLEPET_SELECT1},
                                                           {BATTLE_PET::CHAR_INDEX_02, TAB_BATTLEPET_SELECT2},
                                                           {BATTLE_PET::CHAR_INDEX_03, TAB_BATTLEPET_SELECT3}};

// PET is not counted, since Init replaces it with the weapon page of the first pet before anybody
// asks.
bool IsPetPage(Page page) {
    return page == Page::BATTLE_PET_WEAPON || page == Page::BATTLE_PET_STAT;
}

// The helper has none.
bool HasHolyWeapons(const App::UI::Unit& unit) {
    return !WeaponList::WeaponsOf(unit.idx, true, unit.isHelper).empty();
}

// Whether the unit is there, and whether it may be hired: both change while the party goes on behind the window.
std::pair<bool, bool> StandingOf(int unit) {
    return {ViewOf(unit)->isHave, Util::MayHire(unit)};
}

// The page that a unit can show in place of the wanted one.
Page Fitting(Page wanted, const App::UI::Unit& unit) {
    // A pet only has its two pages, and while it is not owned only the stats. An owned pet asked
    // for COSTUME gives BATTLE_PET_WEAPON.
    if (unit.isbattlepet) {
        if (!unit.isHave) return Page::BATTLE_PET_STAT;
        return IsPetPage(wanted) ? wanted : Page::BATTLE_PET_WEAPON;
    }
    // An owned unit without holy weapons falls back to its ordinary ones. One that is not owned
    // passes this line and gets CHAR from the next test, as it would for WEAPON.
    if (wanted == Page::PRECIOUS && unit.isHave && !HasHolyWeapons(unit)) return Page::WEAPON;
    const bool isWeaponPage = wanted == Page::WEAPON || wanted == Page::PRECIOUS;
    if (isWeaponPage) return unit.isHave ? wanted : Page::CHAR;
    // Whatever is left becomes CHAR, also NONE and the pet pages when a hero is chosen after a
    // pet. Every result of this function therefore has a row in TABS.
    return wanted == Page::STAT || wanted == Page::COSTUME ? wanted : Page::CHAR;
}

}  // namespace

void GameInfoPanel::OnCreate() {
    // The pet tabs switch no nodes of their own, hence the empty map; they only report the choice
    // to OnPetTab.
    pets.Bind(battlepettabButtonList, {}, On(this, &GameInfoPanel::OnPetTab), &TabContainer::Init3);
    for (const auto& tab : petPageButtonList) tab->Init3(false, false);

    // Hero tabs and pet page buttons share one Tabs, so going from a hero to a pet is an ordinary
    // change of tab.
    std::vector<Ref<TabContainer>> tabs = tabButtonList;
    tabs.insert(tabs.end(), petPageButtonList.begin(), petPageButtonList.end());
    const Ref<Node> hero = charInfo->GetNode(), weapon = weaponInfo->GetNode(), weapons = weaponList->GetNode();
    // Each entry holds either the hero's node or the weapon card's, never both. ShowLeftPage and
    // ShowHero rely on this when they look at charInfo's node to learn which of the two is in
    // front. Purses listed here are the most that a page can show; ShowPurses takes some away
    // again.
    pages.Bind(
        tabs,
        {{TAB_SKILL, {TabGrp, hero, skillList->GetNode(), KarmaCostGrp, redTransGrp, blueTransGrp}},
         {TAB_WEAPON,
          {TabGrp, weapon, weapons, weaponButtonGrid, StoneCostGrp, PvpCoinCostGrp, pureKarmaCostGrp, dustCostGrp,
           medalCostGrp}},
         {TAB_PRECIOUS, {TabGrp, weapon, weapons, weaponButtonGrid, StoneCostGrp, RaidCoinCostGrp, holyStoneGrp}},
         {TAB_STATUS, {TabGrp, hero, statusInfoList->GetNode(), KarmaCostGrp}},
         {TAB_COSTUME, {TabGrp, hero, costumList->GetNode(), EventCointCostGrp->GetNode()}},
         {TAB_BATTLEPET_WEAPON,
          {petTabGrp, weapon, petWeaponList->GetNode(), weaponButtonGrid, PvpCoinCostGrp, cavePieceGrp, caveStoneGrp}},
         {TAB_BATTLEPET_STATUS, {petTabGrp, hero, petStatsinfoList->GetNode()}}},
        On(this, &GameInfoPanel::OnTab));
}

// Each opening follows its button. A button that wants a hero finds the last one, or the first where that was a pet; or
// somebody who has no weapons yet, when those are wanted or the main screen's dot means them.
void GameInfoPanel::Init(UI_PANEL id, const Args& arguments) {
    TSBasePanel::Init(id, arguments);
    CallRepeating("FollowClock", 1, 1);
    const Page wanted = data.Get<Opening>(0, {}).page;
    // PET names no page of its own, so it is settled here, before Fitting could turn it into
    // something else.
    if (wanted == Page::PET) return Show(Page::BATTLE_PET_WEAPON, +BATTLE_PET::CHAR_INDEX_01);

    // nowIdx still holds the unit of the last opening. A pet is kept only if one of the pet pages
    // is wanted.
    const bool isPet = nowIdx >= BATTLE_PET::CHAR_INDEX_01 && !IsPetPage(wanted);
    const bool wantsWeapons = wanted == Page::WEAPON || wanted == Page::PRECIOUS || Util::CheckWeaponTransAlarm();
    // The test for a positive index comes before ViewOf, so that no view is asked for with index 0
    // on the first opening.
    const bool isStranger = wantsWeapons && nowIdx > 0 && !ViewOf(nowIdx)->isHave;
    if (nowIdx == 0 || isPet || isStranger) nowIdx = Table::ConstInt("Init_Character_ID");
    Show(wanted, nowIdx);
}

// The unit and its standing must be set before the tab is opened, because OnTab and all that it
// calls read nowIdx. The page may differ from the one asked for: WEAPON for a hero who is not
// owned opens TAB_SKILL.
void GameInfoPanel::Show(Page page, int unit) {
    nowIdx = unit;
    shownStanding = StandingOf(unit);
    pages.Open(std::ranges::find(TABS, Fitting(page, *ViewOf(unit)), &std::pair<Page, UI_TAB_TYPE>::first)->second);
}

// The page is recorded first, as the steps below depend on it. ShowPurses has to follow the
// switching of the nodes, or the groups it hides would come back.
void GameInfoPanel::OnTab(UI_TAB_TYPE tab) {
    curPanelType = std::ranges::find(TABS, tab, &std::pair<Page, UI_TAB_TYPE>::second)->first;
    ShowPurses();
    ShowTabs();
    ShowLeftPage();
    charIcon->SelectIcon(nowIdx);
    // During the opening the main panel is not active yet; OpenAniEndEvent fills the right page
    // then.
    if (mainPanel->IsActive()) ShowRightPage();
}

// The opening hides the pages until the frame stands; only then the lists are filled.
void GameInfoPanel::OpenAniEndEvent() {
    TSBasePanel::OpenAniEndEvent();
    ShowRightPage();
}

void GameInfoPanel::OnPetTab(UI_TAB_TYPE tab) {
    const auto pet = std::ranges::find(PET_TABS, tab, &std::pair<BATTLE_PET, UI_TAB_TYPE>::second)->first;
    SelectedCharacter(+pet, false);
}

// The comparison also ends a circle: ShowTabs opens the tab of the shown pet, and if that reports
// back through OnPetTab, the index is already nowIdx and nothing is drawn again. With isForce the
// same unit is drawn anew.
void GameInfoPanel::SelectedCharacter(int idx, bool isForce) {
    if (isForce || idx != nowIdx) Show(curPanelType, idx);
}

bool GameInfoPanel::IsHelper() const {
    return ViewOf(nowIdx)->isHelper;
}

// Only one of the two cards is filled: the weapon card when the hero's node is hidden, otherwise
// the hero, since ShowHero returns at once while that node is hidden.
void GameInfoPanel::ShowLeftPage() {
    if (!charInfo->GetNode()->IsActive())
        weaponInfo->Init(nowIdx, WeaponOnCard(), curPanelType == Page::PRECIOUS, IsHelper());
    ShowHero();
}

void GameInfoPanel::ShowHero() {
    const auto unit = ViewOf(nowIdx);
    // A unit may come without a Base; it then counts as wearing no costume. The costume is passed
    // on only on its own page, and the other pages get NO_COSTUME.
    const int costume = unit->Base() ? unit->Base()->Costume() : 0;
    if (!charInfo->GetNode()->IsActive()) return;
    const bool isDressed = curPanelType == Page::COSTUME && costume > 0;
    charInfo->Init(curPanelType, nowIdx, isDressed ? costume : CharInfo::NO_COSTUME);
}

// What the unit wears, on the page for it; or the first that it could. The helper wears nothing, but has treasures. Of
// a battle pet the last part that is not bare.
int GameInfoPanel::WeaponOnCard() const {
    const auto unit = ViewOf(nowIdx);
    if (unit->isbattlepet) {
        // The first part is taken whatever it is, and later ones replace it only if they are not
        // default. Default, real, default gives the real one; two defaults give the first; no
        // parts give 0.
        int shown = 0;
        for (const auto& [part, weapon] : unit->Bpbase()->Weapon())
            if (shown == 0 || !WeaponUtil::IsDefaultBattlePetWeapon(weapon)) shown = weapon;
        return shown;
    }
    const bool isHoly = curPanelType == Page::PRECIOUS;
    if (!isHoly && !unit->isHelper) return unit->Base()->Weapon();
    // A worn holy weapon wins. With none worn, or for the helper, the list is searched for an
    // owned weapon starting from 0, and max turns a negative answer into 0.
    if (const int worn = isHoly ? unit->Base()->HolyWeapon() : 0; worn != 0) return worn;
    return std::max(WeaponList::OwnedNeighbour(WeaponList::WeaponsOf(nowIdx, isHoly, unit->isHelper), 0, false), 0);
}

// Null for both weapon pages and for NONE and PET, so callers must know the page before they use
// the result.
Ref<HeroPage> GameInfoPanel::RightPage() const {
    switch (curPanelType) {
        case Page::CHAR: return skillList;
        case Page::STAT: return statusInfoList;
        case Page::COSTUME: return costumList;
        case Page::BATTLE_PET_STAT: return petStatsinfoList;
        case Page::BATTLE_PET_WEAPON: return petWeaponList;
        default: return nullptr;
    }
}

void GameInfoPanel::ShowRightPage() {
    // The weapon list is not a HeroPage and needs more arguments. Leaving here also keeps the null
    // of RightPage from being used below.
    if (IsWeaponPage()) return weaponList->Init(nowIdx, curPanelType == Page::PRECIOUS, IsHelper());
    RightPage()->Init(nowIdx);
    if (curPanelType == Page::BATTLE_PET_WEAPON) petWeaponList->RefreshSettingButton();
}

// The pages say which purses count; these go by the unit, too.
void GameInfoPanel::ShowPurses() {
    if (IsHelper())
        for (const auto& purse : {redTransGrp, blueTransGrp, pureKarmaCostGrp, dustCostGrp}) purse->SetActive(false);
    else
        medalCostGrp->SetActive(false);
    if (User().PartyLv() < Table::ConstInt("Transcendence_Need_Lv")) holyStoneGrp->SetActive(false);

    const auto& events = Global::Events();
    // Without event data, or with no coin for the open shop, the value is negative and the coin
    // purse goes. Otherwise it is the number of the asset to show.
    const int coin = events ? events->GetStoreOptTypeEvent(App::Enum::SHOP_EVENT::EVENT_SHOP_OPEN) : -1;
    if (coin < 0) {
        EventCointCostGrp->GetNode()->SetActive(false);
    } else {
        EventCointCostGrp->SetAsset(static_cast<ASSET>(coin));
        eventIcon->SetSpriteName(Util::GetAssetTypeIconName(static_cast<ASSET>(coin)));
    }
    // Comes last, because it does nothing when the dust purse has been hidden above.
    UpdateDustInfo();
}

// A press on a tab does not pass through Fitting, so this is where unsuitable pages are kept out
// of reach: weapon tabs are hidden for a hero who is not owned, and the pet's weapon tab is
// locked.
void GameInfoPanel::ShowTabs() {
    const auto unit = ViewOf(nowIdx);
    pages.At(TAB_WEAPON)->GetNode()->SetActive(unit->isHave);
    pages.At(TAB_PRECIOUS)->GetNode()->SetActive(unit->isHave && HasHolyWeapons(*unit));
    pages.At(TAB_WEAPON)->SetIcon(unit->isHelper);
    pages.At(TAB_BATTLEPET_WEAPON)->SetLocked(!unit->isHave, Util::UIText("UI_TAB_BATTLEPET_WEAPON"));

    for (const auto& [pet, tab] : PET_TABS)
        if (pet == nowIdx) pets.Open(tab);
    // These are the icon numbers, so their order matters. Ownership is asked first: with pet 2
    // shown and only pet 1 owned, the three icons are ANOTHER, NOT_OWNED, NOT_OWNED.
    enum { CHOSEN, ANOTHER, NOT_OWNED };
    for (const auto& [pet, tab] : PET_TABS)
        pets.At(tab)->SetIcon(!ViewOf(+pet)->isHave ? NOT_OWNED : pet == nowIdx ? CHOSEN : ANOTHER);
    ShowWeaponButtons();
    RefreshWeaponTransAlarm();
}

void GameInfoPanel::ShowWeaponButtons() {
    // The pet's weapon page shares the button grid but is not a weapon page in this sense, so both
    // buttons are hidden there.
    for (const auto& button : {buttonCollect, buttonMythic}) button->SetActive(IsWeaponPage());
}

// The dots lead all the way: from the main screen to "Transcend", and from a face to its page.
void GameInfoPanel::SetSkillTabNotified() {
    charIcon->SetAlarms();
    const auto unit = ViewOf(nowIdx);
    if (unit->isbattlepet) {
        const bool isAlarmed = Util::CheckWemblissWeaponUpgradableAlarm(nowIdx);
        pages.At(TAB_BATTLEPET_WEAPON)->SetAlarm(isAlarmed && unit->isHave);
        // For a pet that is not owned the parts are locked: another one has them.
        for (const auto& [pet, tab] : PET_TABS)
            pets.At(tab)->SetAlarm(isAlarmed && !unit->isHave && ViewOf(+pet)->isHave);
        // The tabs below belong to heroes and stay as they were while a pet is shown.
        return;
    }
    pages.At(TAB_SKILL)->SetAlarm(Util::CheckSkillEnabledAlarm(nowIdx));
    pages.At(TAB_WEAPON)->SetAlarm(Util::CheckWeaponUpgradableAlarm(nowIdx) || Util::CheckWeaponTransAlarm());
    pages.At(TAB_PRECIOUS)->SetAlarm(Util::CheckHolyWeaponUpgradableAlarm(nowIdx));
}

void GameInfoPanel::SetCostumeTabNotified() {
    pages.At(TAB_COSTUME)->SetAlarm(Costumes::IsAnyPayable(nowIdx));
}

// A rage ends, or a hero joins, while the player looks on.
void GameInfoPanel::FollowClock() {
    if (!IsShown()) return;
    // Show stores the new standing, so one change causes one redraw and not one at every tick.
    if (shownStanding != StandingOf(nowIdx)) Show(curPanelType, nowIdx);
    if (charInfo->GetNode()->IsActive()) charInfo->SetStatsInfo();
}

// The purses follow the wallet by themselves.
void GameInfoPanel::UpdateAsset(ASSET type) {
    TSBasePanel::UpdateAsset(type);
    using enum ASSET;
    const bool isForSkills = type == KARMA || type == RED_TRANSSEAL || type == BLUE_TRANSSEAL;
    // The range test needs the event coins to stand side by side in the enum.
    const bool isForCostumes =
        type == DIAMOND || type == PVP_COIN || type == KARMA_PIECE || (type >= EVENT_COIN_1 && type <= EVENT_COIN_11);
    // RightPage cannot be null here, as both pages named in the test have one.
    if ((curPanelType == Page::CHAR && isForSkills) || (curPanelType == Page::COSTUME && isForCostumes))
        RightPage()->UpdateAsset();
    if (isForCostumes) SetCostumeTabNotified();
    if (isForSkills && charInfo->GetNode()->IsActive()) charInfo->UpdateAsset();
    if (type == STONE || type == CAVE_STONE) weaponInfo->UpdateAsset();
    // Diamonds and both stones count as well, because this call sets the weapon dots along with
    // those for skills.
    if (isForSkills || type == DIAMOND || type == STONE || type == CAVE_STONE) SetSkillTabNotified();
}

// With resetList the faces, tabs and hero are renewed whoever changed; without it, only a change
// to the shown unit matters. The right page is filled again only for that unit, and only where
// skills or stats are listed.
void GameInfoPanel::UpdateCharInfo(int charIdx, bool resetList) {
    if (resetList)
        RefrashIcon();
    else if (charIdx == nowIdx)
        ShowHero();
    const bool tellsOfSkills = curPanelType == Page::CHAR || curPanelType == Page::STAT;
    if (resetList && charIdx == nowIdx && tellsOfSkills) ShowRightPage();
}

void GameInfoPanel::ClickDiaPlus() {
    Global::UI::Panel().GoToShop(App::Enum::SHOP_PANEL_TYPE::CASH);
}

void GameInfoPanel::ClickSaveWP() {
    Global::UI::Panel().ShowPanel(UI_PANEL::WEAPON_SAVE_PANEL);
}

void GameInfoPanel::ClickTrans() {
    Global::UI::Panel().ShowPanel(UI_PANEL::WEAPONTRANS_PANEL);
}

// Passes the shown unit along, unlike the two buttons above, so that panel can open for the same
// hero.
void GameInfoPanel::ClickCollect() {
    Global::UI::Panel().ShowPanel(ColletionPanel::Opening{nowIdx});
}

void GameInfoPanel::ClickMythic() {
    Global::UI::Panel().ShowPanel(WeaponMythicPanel::Opening{nowIdx});
}
