/*
 * Drives the salvage screen, with one tab for copies of a single weapon and one for whole grades.
 * OnTab fills the open page from the user's stock, and each choice of an amount goes through
 * SetSliderValue, whether it comes from the slider, from plus and minus or from the code. The
 * salvage button sends the request of the open tab. The answer is taken into the user's data
 * first, and only then are this panel and the other screens drawn again.
 */
#include "screens/weapons/forge/WeaponMythicGetDustsPanel.h"

#include "engine/base/Text.h"
#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"
#include "engine/widgets/Slider.h"
#include "engine/widgets/Touch.h"
#include "model/rules/Forge.h"
#include "model/rules/Weapons.h"
#include "model/user/User.h"
#include "net/connection/Ask.h"
#include "screens/party/HeroFaces.h"
#include "screens/weapons/forge/WeaponCraftSalvagePanelSalvageByGradeGroup.h"
#include "screens/weapons/list/WeaponItem.h"
#include "screens/weapons/upgrade/WeaponUpPanel.h"
#include "tables/Sounds.h"
#include "tables/Tables.h"
#include "tables/rows/CArms.h"
#include "tables/texts/UIText.h"
#include "ui/helpers/MythicWeaponUtil.h"
#include "ui/panels/Panel.h"
#include "ui/panels/links/StageScreens.h"
#include "ui/widgets/UIButtonSet.h"
#include "ui/widgets/ZYUIPartclePlay.h"

DESCRIBE(WeaponMythicGetDustsPanel) {
    FIELD(salvageNormalGroup, salvageByGradeGroup, tabNormal, tabByGrade, buttonClose, buttonIncrease, buttonDecrease);
    FIELD(signPlus, signMinus);
    FIELD(weaponItemContainer, buttonGetDusts, slider, weaponItem, labelSource, labelMin, labelMax, labelDustsExpected);
    FIELD(labelInven, characterBackground, iconMainDust, iconPage1DustIcon);
    CLICK(buttonClose, ClickCloseBtn);
    CLICK(buttonIncrease, OnClickButtonIncrease);
    CLICK(buttonDecrease, OnClickButtonDecrease);
    CLICK(buttonGetDusts, OnClickButtonGetDusts);
}

namespace {

using App::Net::ObtainMagicDust;
using App::Net::ObtainMagicDustAll;
using Global::Data::User;
using enum App::Enum::UI_TAB_TYPE;

constexpr int SALVAGE_SOUND = 10026;

}  // namespace

void WeaponMythicGetDustsPanel::OnCreate() {
    pages.Bind({tabNormal, tabByGrade},
               {{TAB_CRAFT_SALVAGE_NORMAL, {salvageNormalGroup}},
                {TAB_CRAFT_SALVAGE_BY_GRADE, {salvageByGradeGroup->GetNode()}}},
               On(this, &WeaponMythicGetDustsPanel::OnTab), &TabContainer::Init2);
    slider->onChange.Add(On(this, &WeaponMythicGetDustsPanel::OnChangeSlider));
    // Made once and kept stopped, so that ShowSalvaged can play it after each salvage.
    fx = Make<ZYUIPartclePlay>(weaponItemContainer, "Effects/Common/UI/eff_WpnDetail_Enhance_Sub");
    fx->Stop();
}

void WeaponMythicGetDustsPanel::Init(UI_PANEL id, const Args& arguments) {
    TSBasePanel::Init(id, arguments);
    weaponIndex = data.Get<Opening>(0).weapon;
    // The opening names only the weapon; the hero, and with it the dust, follows from the weapon's
    // row.
    characterIndex = App::Data::OwnerOf(Table::Reader().Arms[weaponIndex]);
    HeroFaces::ShowWhole(*characterBackground, characterIndex);
    for (const Ref<Sprite>& dust : {iconMainDust, iconPage1DustIcon})
        dust->SetSpriteName(MythicWeaponUtil::DustIcon(characterIndex));
    // A tab that was chosen before is opened again; only without one does the panel start with the
    // single weapon.
    pages.Open(pages.Now() == Tabs::Type::Invalid ? TAB_CRAFT_SALVAGE_NORMAL : pages.Now());
}

void WeaponMythicGetDustsPanel::OnTab(Tabs::Type tab) {
    SetInven();
    if (tab == TAB_CRAFT_SALVAGE_BY_GRADE)
        salvageByGradeGroup->Init(characterIndex, On(this, &WeaponMythicGetDustsPanel::SetSalvageButton));
    else
        SetWeapon();
}

void WeaponMythicGetDustsPanel::SetInven() {
    labelInven->SetText(Text::Of(User().GetDustAmount(characterIndex), "n0"));
}

// All copies are chosen at first.
void WeaponMythicGetDustsPanel::SetWeapon() {
    const auto weapon = User().WeaponInven().GetOr(weaponIndex);
    // A weapon that is not in the inventory counts as 0 copies, which leaves the salvage button
    // disabled on this tab. The maximum has to be set before SetSliderValue, which checks against
    // it.
    maxWeaponAmount = weapon ? weapon->Count() : 0;
    labelMin->SetText("0");
    labelMax->SetText(Text::Of(maxWeaponAmount));
    SetSliderValue(maxWeaponAmount);
    weaponItem->Init(characterIndex, weaponIndex);
}

void WeaponMythicGetDustsPanel::SetSliderValue(int value) {
    // A value out of range is dropped, not clamped, so that plus at the maximum and minus at 0
    // change nothing.
    if (value < 0 || value > maxWeaponAmount) return;
    curWeaponAmount = value;
    const int64_t dustOfOne = MythicWeaponUtil::GetArmsGainDustData(weaponIndex).GetValue();
    labelSource->SetText(
        Text::Format(Util::UIText("UI_WEAPON_GRIND_DESC_SINGLE"), Table::Reader().Arms[weaponIndex].Name(), value));
    labelDustsExpected->SetText(Text::Of(value * dustOfOne));
    signMinus->grey = value == 0;
    signPlus->grey = value == maxWeaponAmount;
    SetSalvageButton();

    // The flag is already set if the call came from OnChangeSlider, and the slider then stays
    // where the finger is. Otherwise it is set around SetValue, so that OnChangeSlider ignores a
    // change made here.
    if (isSliderSet) return;
    isSliderSet = true;
    // The slider holds the chosen share: 3 of 4 copies give 0.75. Without copies there is nothing
    // to divide by, and it goes to 0.
    slider->SetValue(maxWeaponAmount > 0 ? static_cast<float>(value) / static_cast<float>(maxWeaponAmount) : 0);
    isSliderSet = false;
}

// The finger leads: the slider does not jump to the copy that it has chosen.
void WeaponMythicGetDustsPanel::OnChangeSlider() {
    if (isSliderSet) return;
    isSliderSet = true;
    // The cast drops the fraction: with 5 copies, a slider at 0.5 gives 2.5 and so chooses 2, and
    // the fifth copy is reached at the far end.
    SetSliderValue(static_cast<int>(slider->Value() * static_cast<float>(maxWeaponAmount)));
    isSliderSet = false;
}

void WeaponMythicGetDustsPanel::SetSalvageButton() {
    // Both tabs share the button, so the open one decides what counts as a choice: a ticked grade
    // or at least one copy.
    const bool isByGrade = pages.Now() == TAB_CRAFT_SALVAGE_BY_GRADE;
    const bool isChosen = isByGrade ? !salvageByGradeGroup->SelectedGrades().empty() : curWeaponAmount > 0;
    buttonGetDusts->SetData(isChosen ? UIButtonSet::ButtonState::Enabled : UIButtonSet::ButtonState::Disabled);
}

void WeaponMythicGetDustsPanel::OnClickButtonGetDusts() {
    // The state set by SetSalvageButton is the guard here, so it has to be renewed with each
    // change of the choice.
    if (buttonGetDusts->GetState() != UIButtonSet::ButtonState::Enabled) return;
    if (pages.Now() == TAB_CRAFT_SALVAGE_BY_GRADE)
        ObtainDustOfGrades(salvageByGradeGroup->SelectedGrades());
    else
        ObtainDust();
}

void WeaponMythicGetDustsPanel::ObtainDust() {
    const auto request = Make<ObtainMagicDust::Req>();
    request->weaponIdx = weaponIndex;
    request->weaponCount = curWeaponAmount;
    request->characterIdx = characterIndex;
    // The answer may come after the panel has gone, so the lambda holds a lease and asks it before
    // use. The user's data and the other screens are updated in either case, which is why
    // RefreshScreens is static.
    const auto take = [self = Lease(this)](const ObtainMagicDust::Ack& ack) {
        App::Data::Take(ack);
        if (self) self->ShowSalvaged();
        RefreshScreens({ack.weapon->Idx()});
    };
    Ask<ObtainMagicDust>(request, take, {.covered = true});
}

void WeaponMythicGetDustsPanel::ObtainDustOfGrades(std::vector<int> grades) {
    const auto request = Make<ObtainMagicDustAll::Req>();
    request->weaponGrades = std::move(grades);
    request->characterIdx = characterIndex;
    const auto take = [self = Lease(this)](const ObtainMagicDustAll::Ack& ack) {
        App::Data::Take(ack);
        if (self) self->ShowSalvaged();
        // Whole grades can touch many weapons, so the ones to refresh are taken from the answer.
        std::vector<int> weapons;
        for (const auto& weapon : ack.weapons) weapons.push_back(weapon->Idx());
        RefreshScreens(weapons);
    };
    Ask<ObtainMagicDustAll>(request, take, {.covered = true});
}

void WeaponMythicGetDustsPanel::ShowSalvaged() {
    fx->Play();
    Table::PlaySound(SALVAGE_SOUND, 0.5f);
    // Fills the open page again from the new stock: the single weapon gets its new count, and
    // grades without copies lose their ticks.
    OnTab(pages.Now());
    Touch::Rest();  // all that is left is chosen now
}

void WeaponMythicGetDustsPanel::RefreshScreens(const std::vector<int>& weapons) {
    App::UI::Panel& panels = Global::UI::Panel();
    for (const int weapon : weapons) panels.RefrashWeapon(weapon);
    // The upgrade and hero screens may not be there; a null from As passes them over.
    if (auto* upgrade = panels.As<WeaponUpPanel>(UI_PANEL::WEAPON_UPGRADE_PANEL)) upgrade->RefreshWeaponAmount();
    if (auto* hero = panels.As<App::UI::IGameInfoPanel>(UI_PANEL::GAME_INFO_PANEL)) hero->UpdateDustInfo();
}
