/*
 * Shows one weapon in one of several modes and redraws the whole page whenever something about it
 * changes. Init() stores the mode and callbacks, then ShowWeapon() finds the table row and
 * SetInfo() fills the page; the side arrows, Reload() and a change of hot deal enter at
 * ShowWeapon() too. The button group below calls back into this panel to level up or buy, and the
 * answers end in SetInfo() followed by sound or particles. Answers may arrive late, so their
 * handlers hold a lease on the panel and test it first.
 */
#include "screens/weapons/upgrade/WeaponUpPanel.h"

#include "core/enums/HELPER.h"
#include "core/enums/SHOP_EVENT.h"
#include "engine/base/Text.h"
#include "engine/draw/DrawPanel.h"
#include "engine/draw/Label.h"
#include "engine/draw/Texture.h"
#include "engine/motion/tween/TweenKinds.h"
#include "engine/widgets/Arranger.h"
#include "engine/widgets/ScrollView.h"
#include "model/rules/Weapons.h"
#include "model/user/User.h"
#include "net/connection/RunningEvents.h"
#include "screens/weapons/list/WeaponDeckSlotIconGroup.h"
#include "screens/weapons/upgrade/LargeWeapon.h"
#include "screens/weapons/upgrade/WeaponUpPanelButtonGroup.h"
#include "tables/texts/UIText.h"
#include "ui/helpers/Alarms.h"
#include "ui/helpers/Formats.h"
#include "ui/helpers/MythicWeaponUtil.h"
#include "ui/helpers/ShowOnly.h"
#include "ui/panels/Panel.h"
#include "ui/panels/links/StageScreens.h"
#include "ui/views/Data.h"
#include "ui/views/HotDeal.h"
#include "ui/views/UIApiList.h"
#include "ui/views/UIWeapon.h"
#include "ui/views/WeaponLook.h"
#include "ui/widgets/EffectSound.h"
#include "ui/widgets/ZYUIPartclePlay.h"

DESCRIBE_RECORD(WeaponUpPanel::HotDealInfoGroup) {
    FIELD(go, labelRemains, labelTimeLeft);
}

DESCRIBE(WeaponUpPanel) {
    FIELD(buttonGroup, deckSlotIconGroup, transStatGroup, hotDealInfoGroup, mythicSkillInfoGroup, movingContainer);
    FIELD(buttonsContainer, scrollContainer, buttonClose, buttonPrev, buttonNext, transMarksObj, enhanceMarkObj);
    FIELD(enhanceFxArrowObj, transMarkObj, transFxArrowObj, transMarkObjs, weaponStatGroup, holyStatGroup);
    FIELD(equipDesc, collectionDesc);
    FIELD(treasureStatGroup, battlePetStatsGroup, holyEquipDesc, holyCollectionDesc, treasureCollectionDesc);
    FIELD(battlePetEquipDesc, battlePetWeaponSetDesc, normalBackgroundSet, transBackgroundSet, tableTitle);
    FIELD(titleCenterGrid, iconGrade, iconWeapon, bgFront, bgBack, characterBackground, pictureWeapon, labelName);
    FIELD(labelGrade, labelPower, labelLore, arrowTweens, particleIconPos, particleSubPowerPos, particleSubTrascPos);
    METHOD(OnClickButtonClose);
    CLICK(buttonClose, ClickCloseBtn);
    CLICK(buttonPrev, OnClickPrevBtn);
    CLICK(buttonNext, OnClickNextBtn);
}

using enum App::Enum::UI_PANEL;
using Global::Data::User;

namespace {

// Stopped right after it is made, so that the effect waits for the Play() of a finished action.
Ref<ZYUIPartclePlay> MakeEffect(const Ref<Node>& place, const char* name) {
    const auto effect = Make<ZYUIPartclePlay>(place, Text::Format("Effects/Common/UI/{0}", name));
    effect->Stop();
    return effect;
}

// The mark comes down like a stamp, and until it sits an arrow rises beside it.
void BindStamp(const Ref<Node>& mark, const Ref<Node>& arrow) {
    arrow->SetActive(false);
    // Added once, from OnCreate(), so that repeated stamps do not pile up handlers.
    mark->Get<Tween>()->onFinished.Add(arrow.Get(), [arrow = arrow.Get()] { arrow->SetActive(false); });
}

// Everything restarts from the beginning, so a second level gained during the first stamp gets a
// full one of its own.
void PlayStamp(const Ref<Node>& mark, const Ref<Node>& arrow) {
    mark->Get<Tween>()->Restart();
    arrow->SetActive(true);
    for (const auto& tween : arrow->GetAll<Tween>()) tween->Restart();
}

}  // namespace

void WeaponUpPanel::OnCreate() {
    particlePlayPower = MakeEffect(particleIconPos, "eff_WpnDetail_Enhance");
    particlePlayTrasc = MakeEffect(particleIconPos, "eff_WpnDetail_Transc");
    particlePlayPowerSub = MakeEffect(particleSubPowerPos, "eff_WpnDetail_Enhance_Sub");
    particlePlayTrascSub = MakeEffect(particleSubTrascPos, "eff_WpnDetail_Transc_Sub");
    particlePlayHotDeal = MakeEffect(particleIconPos, "eff_Inven_Item_Open");
    BindStamp(enhanceMarkObj, enhanceFxArrowObj);
    BindStamp(transMarkObj, transFxArrowObj);
}

void WeaponUpPanel::Init(UI_PANEL id, const Args& arguments) {
    TSBasePanel::Init(id, arguments);
    // All fields of the opening are stored before ShowWeapon(), because the page it fills depends
    // on the mode.
    const auto opening = data.Get<Opening>(0);
    wearer = opening.wearer;
    curPanelType = opening.type;
    RefreshAction = opening.onBought;
    CloseAction = opening.onClosed;
    isCompleteWeaponTranscendence = false;
    // A stamp cut short by closing would otherwise leave its arrow standing at the next opening.
    for (const auto& arrow : {enhanceFxArrowObj, transFxArrowObj}) arrow->SetActive(false);
    ShowWeapon(opening.weapon);
}

// A transcendence whose answer got lost may have been done: then the draw no longer offers the weapon.
void WeaponUpPanel::Reload() {
    const auto& draw = User().Transcendence();
    // With a draw of 11, 12 and 13, weapon 12 is still on offer and so not done, while weapon 14
    // counts as done. No draw at all counts as done too.
    isCompleteWeaponTranscendence =
        curPanelType == PanelType::WeaponTranscendence && !(draw && std::ranges::count(draw->items, weaponIdx));
    ShowWeapon(weaponIdx);
}

void WeaponUpPanel::OnClickButtonClose() {
    // The action leaves the member before it runs, so the panel no longer holds it while the
    // callback works or after the close.
    std::exchange(CloseAction, nullptr)();
    EndPanel();
}

// A weapon that the tables lack has nothing to show.
void WeaponUpPanel::ShowWeapon(int idx) {
    weaponIdx = idx;
    weapon = Table::Reader().Arms.Find(idx);
    if (!weapon) return EndPanel();
    SetInfo(false);
}

void WeaponUpPanel::SetInfo(bool isOpen) {
    // These three lookups come first: the button group reads the offer through Item(), the scroll
    // and layout depend on the skill, and the hot deal's count comes from shownDeal.
    shownDeal = User().HotDeal();
    item = Util::GetWeaponBuyInfo(weaponIdx, ShopTypeOfPanel());
    mythicSkill = MythicWeaponUtil::GetMythicSkill(weaponIdx);
    ResetScroll();
    buttonGroup->Init(weaponIdx, static_cast<int>(curPanelType), isCompleteWeaponTranscendence);
    const WeaponLook look(weaponIdx, App::UI::WeaponPlace::UPGRADE);
    SetTitle(look);
    SetLayout();
    deckSlotIconGroup->SetData(weaponIdx);
    SetIcon(look);
    SetDetailInfo(isOpen);
    SetArrows();
    // Done last, when the groups have been switched on or off, since hidden arrows are skipped.
    // Restarting them together keeps them in step.
    for (const auto& arrow : arrowTweens)
        if (arrow->GetNode()->IsActiveInHierarchy()) arrow->Restart();
}

// The fair that runs now may have begun since the last opening.
int WeaponUpPanel::ShopTypeOfPanel() const {
    // With no events loaded, the fair has no shop type and NO_SHOP goes into the search for the
    // offer.
    constexpr int NO_SHOP = -1, COMMON_SHOP = 2;
    if (curPanelType == PanelType::CommonShop) return COMMON_SHOP;
    if (curPanelType != PanelType::EventShop) return Util::SINGLE_WEAPONS;
    const auto& events = Global::Events();
    return events ? events->GetStoreSubTypeEvent(App::Enum::SHOP_EVENT::EVENT_SHOP_OPEN) : NO_SHOP;
}

// Only the skill of a mythic weapon can be longer than the page.
void WeaponUpPanel::ResetScroll() {
    scrollContainer->draggable = static_cast<bool>(mythicSkill);
    // The scroll is stopped before it is put back, or its remaining swing could carry the page
    // away again. Clip offset and position are reset together, as the two make up the scrolled
    // state.
    scrollContainer->Stop();
    scrollContainer->Panel()->SetClipOffset({});
    const Ref<Node>& view = scrollContainer->GetNode();
    view->SetLocalPosition({view->LocalPosition().x, -56, 0});
}

void WeaponUpPanel::SetTitle(const WeaponLook& look) {
    iconGrade->SetSpriteName(look.gradeSprite);
    labelName->SetText(weapon.Name());
    // A grade missing from the view data leaves the label as it was.
    if (const auto* grade = Global::UI::Data().GradeInfo().Find(weapon.RealGrade())) {
        labelGrade->SetKey(grade->text);
        labelGrade->tint = grade->trans;  // as its name's colour, but darker where that is yellow
    }
    titleCenterGrid->Reposition();
    tableTitle->Reposition();
    for (const auto& label : labelLore) LargeWeapon::TellStory(*label, weapon);
}

// Whatever stands below the powers makes them and the buttons move a little.
void WeaponUpPanel::SetLayout() {
    const bool isTranscending = curPanelType == PanelType::WeaponTranscendence;
    const bool isDeal = curPanelType == PanelType::HotDeal;
    const bool isMythic = static_cast<bool>(mythicSkill), hasMore = isTranscending || isDeal || isMythic;
    normalBackgroundSet->SetActive(!hasMore);
    transBackgroundSet->SetActive(hasMore);
    // Sampling puts the tween straight at its end or its start without playing it, so a refresh
    // does not make the containers slide again.
    for (const auto& container : {movingContainer, buttonsContainer})
        container->Get<MoveTween>()->Sample(hasMore ? 1 : 0);

    // While transcending, a mythic weapon keeps the moved layout but its skill stays hidden.
    mythicSkillInfoGroup.SetActive(isMythic && !isTranscending);
    if (mythicSkillInfoGroup.IsActive()) mythicSkillInfoGroup.SetData(mythicSkill);
    hotDealInfoGroup.go->SetActive(isDeal);
    if (!isDeal) return;
    // What is left to buy: a deal of 3 with 1 bought shows x2. This mode needs a deal to be
    // present.
    hotDealInfoGroup.labelRemains->SetText(Text::Format("x{0}", shownDeal->Count() - shownDeal->Buy()));
    // Written at once, so the time is not blank or stale until the next frame.
    SetHotDealTTL();
}

void WeaponUpPanel::SetIcon(const WeaponLook& look) {
    iconWeapon->SetSprite(look.atlas, look.sprite);
    LargeWeapon::ShowPicture(*pictureWeapon, weapon);
    if (look.colours) {
        bgFront->tint = look.colours->inCir;
        bgBack->tint = look.colours->outCir;
    }
    enhanceMarkObj->SetActive(look.owned);
    labelPower->SetText(look.levelText);
    transMarksObj->SetActive(look.step > 0);
    // Marks are indexed from zero, so step 3 picks mark 2. At step 0 the index is -1, but the
    // parent of the marks is hidden by then.
    Util::ShowOnly(transMarkObjs, look.step - 1);

    const bool isPart = weapon.Type() == App::Enum::BATTLE_PET::UNIT_TYPE;
    characterBackground->GetNode()->SetActive(!isPart);
    if (!isPart) characterBackground->SetArt(Text::Format("heroes/{0}/large", App::Data::OwnerOf(weapon)));
}

// The arrows walk the owned weapons of the list on the hero screen.
void WeaponUpPanel::SetArrows() {
    // Both are cleared first, so in other modes, or while the hero screen is not loaded, neither
    // side button appears.
    prevIdx = nextIdx = -1;
    const auto list = Global::UI::Panel().Loaded(GAME_INFO_PANEL);
    if (const auto heroes = list.As<App::UI::IGameInfoPanel>(); heroes && curPanelType == PanelType::WeaponUpgrade) {
        prevIdx = heroes->GetPrevNextWeaponIdx(weaponIdx, true);
        nextIdx = heroes->GetPrevNextWeaponIdx(weaponIdx, false);
    }
    buttonPrev->SetActive(prevIdx > 0);
    buttonNext->SetActive(nextIdx > 0);
}

void WeaponUpPanel::RefreshWeaponAmount() {
    // Redraws the buttons alone: the scroll position and the powers stay, and the shop offer is
    // not looked up again.
    buttonGroup->Init(weaponIdx, static_cast<int>(curPanelType), isCompleteWeaponTranscendence);
}

void WeaponUpPanel::EnhanceWeapon() {
    // The weapon is refreshed elsewhere even if this panel has gone. The stamp needs the same
    // weapon still on show, as the player may have moved on with the arrows before the answer
    // came.
    const auto raised = [screen = Lease(this), idx = weaponIdx] {
        Global::UI::Panel().RefrashWeapon(idx);
        if (screen && screen->weaponIdx == idx) screen->OnEhanceWeapon();
    };
    const bool isPart = weapon.Type() == App::Enum::BATTLE_PET::UNIT_TYPE;
    Global::UI::Data().Weapon()[weaponIdx]->levelUp(weaponIdx, raised, isPart);
}

void WeaponUpPanel::OnEhanceWeapon() {
    // The page is redrawn before the effects, because SetInfo() decides whether the mark is
    // visible and shows the new level under it.
    SetInfo(true);
    EffectSound::Inst()->PlayOneShot("Sound/skill_up");
    particlePlayPower->Play();
    particlePlayPowerSub->Play();
    PlayStamp(enhanceMarkObj, enhanceFxArrowObj);
}

void WeaponUpPanel::OnCompleteWeaponTranscendence() {
    // Set before SetInfo(), which passes it to the buttons so that they do not offer the next step
    // right away.
    isCompleteWeaponTranscendence = true;
    SetInfo(false);
    EffectSound::Inst()->PlayOneShot("Sound/grade_up");
    particlePlayTrasc->Play();
    particlePlayTrascSub->Play();
    PlayStamp(transMarkObj, transFxArrowObj);
}

void WeaponUpPanel::BuyItem() {
    // No offer was found for this weapon, so there is nothing to order.
    if (!item) return;
    App::UI::UIApiList::ShopBuyBox(item.Index(), [screen = Lease(this)](const auto& reply) {
        // An empty reply means no purchase to show, and the page stays as it is.
        if (!reply || !screen) return;
        screen->SetInfo(false);
        screen->RefreshAction();
        screen->particlePlayHotDeal->Play();
    });
}

void WeaponUpPanel::OnCompleteHotDeal() {
    // Reads the deal again, so the remaining count is right before the opener hears of the
    // purchase.
    SetInfo(false);
    RefreshAction();
    particlePlayHotDeal->Play();
}

void WeaponUpPanel::RefreshHotDeal() {
    // Nothing is redrawn here: the frame that finds a different deal in the user data does that,
    // in SetHotDealTTL().
    Global::UI::Data().HotDeal().Renew();
}

void WeaponUpPanel::OnFrame() {
    SetHotDealTTL();
}

void WeaponUpPanel::SetHotDealTTL() {
    // OnFrame() comes here in every mode, so the others leave at once.
    if (curPanelType != PanelType::HotDeal || !IsShown()) return;
    App::UI::HotDeal& offer = Global::UI::Data().HotDeal();
    // Follow() comes before the comparison, as it may bring in the next deal.
    offer.Follow();
    // ShowWeapon() ends up in this method again through SetLayout(), but by then shownDeal holds
    // the new deal, so the inner call goes on to write the time.
    if (const Ref<App::Net::HotDeal>& deal = User().HotDeal(); deal != shownDeal) return ShowWeapon(deal->Weapon());
    const std::string left = Util::ConvertSecToTimeString(offer.SecondsLeft(), Util::HOURS_MINUTES_SECONDS);
    hotDealInfoGroup.labelTimeLeft->SetText("HOT DEAL " + Text::Format(Util::UIText("UI_REMAIN_OBJECT_TEXT"), left));
}
