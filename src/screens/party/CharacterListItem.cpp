/*
 * Draws a strip's face from the unit view found under `idx`, or the box in its place. A face goes
 * through InitFace, which stores the index and icon before SetData reads them. The box skips
 * SetData and switches off the marks that need a unit. Selection comes last in both, because
 * SelectIcon treats the party mark according to whether it is showing.
 */
#include "screens/party/CharacterListItem.h"

#include "engine/base/Text.h"
#include "engine/draw/DrawPanel.h"
#include "engine/draw/Label.h"
#include "engine/motion/tween/TweenKinds.h"
#include "engine/widgets/Listener.h"
#include "model/user/User.h"
#include "screens/party/HeroFaces.h"
#include "tables/rows/CCharacter.h"
#include "tables/rows/CHelper.h"
#include "ui/helpers/Alarms.h"
#include "ui/panels/Panel.h"
#include "ui/views/Data.h"
#include "ui/views/Unit.h"
#include "ui/widgets/ZYUISoundPlay.h"

DESCRIBE(CharacterListItem) {
    FIELD(sound, mainContainer, selectedGroup, levelBackGroup, partyGroup, alarmGroup, characterIcon,
          characterBackground, boxImage, characterIcon2, levelLabel);
}

namespace {

using enum App::Enum::UI_PANEL;

constexpr Color NOT_OWNED{150 / 255.f, 150 / 255.f, 150 / 255.f, 1};
constexpr int DEPTHS_ABOVE_THE_REST = 5;

// Null when no view has this index, so callers test the result before they read from it.
Ref<App::UI::Unit> ViewOf(int idx) {
    const auto& units = Global::UI::Data().Unit();
    return units.Contains(idx) ? units[idx] : nullptr;
}

Ref<App::UI::Unit> OwnedViewOf(int idx) {
    const auto unit = ViewOf(idx);
    return unit && unit->isHave ? unit : nullptr;
}

}  // namespace

void CharacterListItem::Init() {
    SetPanelsInItem();
    isBox = false;
    idx = 0;
}

void CharacterListItem::Init(const TBL::Data::CCharacter& item) {
    InitFace(item.ID(), Util::GetCharacterIconOnly(item.ID()));
}

void CharacterListItem::Init(const TBL::Data::CHelper& item) {
    InitFace(item.ID(), Util::GetHelperIconOnly(item.ID()));
}

void CharacterListItem::InitFace(int unitIdx, std::string iconName) {
    ShowPicture(false);
    idx = unitIdx;
    icon = std::move(iconName);
    HeroFaces::ShowGround(*characterBackground, icon);
    SetData();
    SetSelectIcon();
}

// SetGrade hides the grade here as long as no unit has the index 999.
void CharacterListItem::InitBox() {
    ShowPicture(true);
    idx = BOX;
    SetEvent();
    alarmGroup->SetActive(false);
    partyGroup->SetActive(false);
    SetGrade();
    SetSelectIcon();
}

void CharacterListItem::ShowPicture(bool box) {
    isBox = box;
    characterIcon->GetNode()->SetActive(!box);
    boxImage->GetNode()->SetActive(box);
    SetPanelsInItem();
}

void CharacterListItem::SetPanelsInItem() {
    // Depths are taken once, before the first selection can raise them. If a later Init read them
    // again from a selected entry, a panel of depth 10 would be noted as 15 and then rise to 20.
    if (!panels.empty()) return;
    for (const auto& panel : GetNode()->GetAllBelow<DrawPanel>()) panels.push_back({panel, panel->Depth()});
}

void CharacterListItem::SetData() {
    SetIcon();
    SetInParty();
    SetGrade();
    SetEvent();
}

void CharacterListItem::SetIcon() {
    const auto unit = ViewOf(idx);
    const bool owned = unit && unit->isHave;
    // An entry without an icon name keeps the sprite it had.
    if (!icon.empty()) HeroFaces::ShowLarge(*characterIcon, icon);
    characterIcon->grey = !owned;
    characterIcon->tint = owned ? Color{1, 1, 1, 1} : NOT_OWNED;
    SetAlarm();
}

// In the shop the dot means a hero who can join.
void CharacterListItem::SetAlarm() {
    const auto unit = ViewOf(idx);
    // While the shop is open, owned units and battle pets get no dot.
    const bool isElsewhere = unit && (unit->isHave || unit->isbattlepet) && Global::UI::Panel().IsOpen(SHOP_PANEL);
    alarmGroup->SetActive(unit && !isElsewhere && Util::CheckUnitAlarm(idx));
}

void CharacterListItem::SetInParty() {
    const auto unit = OwnedViewOf(idx);
    // An owned helper or battle pet is marked even though the user's party list need not contain
    // it. The shop shows no party marks.
    const bool alwaysAlong = unit && (unit->isHelper || unit->isbattlepet);
    partyGroup->SetActive(!Global::UI::Panel().IsOpen(SHOP_PANEL) &&
                          (alwaysAlong || Global::Data::User().PC().Contains(idx)));
}

void CharacterListItem::SetGrade() {
    const auto unit = OwnedViewOf(idx);
    const bool graded = unit && !unit->isbattlepet;
    levelBackGroup->SetActive(graded);
    levelLabel->GetNode()->SetActive(graded);
    if (graded) levelLabel->SetText(Text::Of(unit->Grade()));
}

void CharacterListItem::SetEvent() {
    // Assigned rather than added, so filling an entry again does not make one click count twice.
    Listener::Of(GetNode())->onClick = On(this, &CharacterListItem::SetCharInfo);
}

void CharacterListItem::SetSelectIcon() {
    // The first of these screens that is found decides. If there is none, the entry keeps its
    // present look.
    for (const auto id : {GAME_INFO_PANEL, GUILD_PANEL, SHOP_PANEL})
        if (const auto* screen = Global::UI::Panel().As<CharacterStripScreen>(id))
            return SelectIcon(screen->NowIdx() == idx);
}

void CharacterListItem::SelectIcon(bool isSelect) {
    selectedGroup->SetActive(isSelect);
    mainContainer->Get<MoveTween>()->Play(isSelect);
    // A hidden mark jumps straight to its end position, so it already sits right when SetInParty
    // shows it later.
    if (const auto mark = partyGroup->Get<MoveTween>(); partyGroup->IsActive())
        mark->Play(isSelect);
    else
        mark->Sample(isSelect ? 1 : 0);
    for (const UIPanelInItem& entry : panels)
        entry.panel->SetDepth(entry.initDepth + (isSelect ? DEPTHS_ABOVE_THE_REST : 0));
}

void CharacterListItem::SetCharInfo() {
    // Index 0 is the empty entry, which has nothing to select.
    if (idx == 0) return;
    sound->OnApply();
    if (selectAction) return selectAction(idx);
    if (auto* screen = Global::UI::Panel().As<CharacterStripScreen>(GAME_INFO_PANEL))
        screen->SelectedCharacter(idx, false);
}
