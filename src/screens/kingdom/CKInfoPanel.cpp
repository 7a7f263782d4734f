/*
 * Shows the tower as a wrapping list of floors from the roof down, with a detail view for the
 * chosen one. Init builds the floor list and starts with nothing chosen; once the opening
 * animation ends, the account's own floor is brought into view and selected. Rows are reused while
 * scrolling, so each one takes its floor, selection and drawing order when it is filled. While the
 * panel is open, the lobby's speech bubble shows a hint.
 */
#include "screens/kingdom/CKInfoPanel.h"

#include "engine/base/Dice.h"
#include "engine/base/Text.h"
#include "engine/draw/DrawPanel.h"
#include "engine/widgets/ScrollView.h"
#include "model/user/User.h"
#include "screens/kingdom/CKInfoPanelDetailGroup.h"
#include "screens/kingdom/CKPanel.h"
#include "screens/kingdom/CKTowerItem.h"
#include "tables/Tables.h"
#include "tables/rows/CCapsuleKingdom.h"
#include "ui/panels/Panel.h"
#include "ui/widgets/ZYUIWrapContent.h"

DESCRIBE(CKInfoPanel) {
    FIELD(detailGroup, buttonClose, scrollViewPanel, wrapContent);
    CLICK(buttonClose, ClickCloseBtn);
}

namespace {

constexpr int ROWS = 6;
constexpr int HINTS = 4;
constexpr float GROUND = 32;  // below the first floor: its door is taller than a storey

CKPanel* Lobby() {
    // Null when the lobby is not open, so the callers check it.
    return Global::UI::Panel().As<CKPanel>(App::Enum::UI_PANEL::CK_PANEL);
}

}  // namespace

void CKInfoPanel::OnCreate() {
    const Ref<ScrollView> tower = wrapContent->GetUIScrollView();
    // Wraps the list's own measure, which the capture keeps, and moves the lower edge down: a
    // bottom at -300 becomes -332. Done here rather than in Init, since each further wrap would
    // add the ground again.
    tower->wholeContent = [floors = tower->wholeContent] {
        std::optional<Rect> whole = floors();
        if (whole) whole->min.y -= GROUND;
        return whole;
    };
}

void CKInfoPanel::Init(UI_PANEL id, const Args& arguments) {
    TSBasePanel::Init(id, arguments);
    const int top = Table::ConstInt("Kingdom_FloorMax");
    // The entry above the highest floor is the roof. With a top of 3 and rows for 1 to 5, the list
    // becomes 4, 3, 2, 1.
    floors = {top + 1};
    for (const int stage : Table::Reader().CapsuleKingdom.Keys())
        if (stage <= top) floors.push_back(stage);
    std::ranges::sort(floors, std::greater());

    detailGroup->GetNode()->SetActive(false);
    // 0 is no floor of the list, so no row starts out as selected.
    selected = 0;
    wrapContent->Show<CKTowerItem>(Template::Find("UI/CapsuleKingdom/CKTowerItem"), ROWS,
                                   static_cast<int>(floors.size()), On(this, &Self::OnInitializeItem));
    // The bound is HINTS + 1 so that the last hint can be drawn too.
    if (CKPanel* lobby = Lobby())
        lobby->SetBubble(Text::Format("UI_Capsule_FloorInfo_{0}", Dice::Looks().Below(1, HINTS + 1)));
}

void CKInfoPanel::OpenAniEndEvent() {
    TSBasePanel::OpenAniEndEvent();
    // An account at stage 0 is shown floor 1, and one past the top is shown the top floor.
    const int focus = std::clamp(Global::Data::User().KingdomStage(), 1, Table::ConstInt("Kingdom_FloorMax"));
    const auto place = static_cast<int>(std::ranges::find(floors, focus) - floors.begin());
    // Focuses one entry higher, so that the floor above is in view too. With floors 51 down to 1,
    // focus 50 lies at place 1 and the list goes to 0, the roof.
    wrapContent->SetFocus(std::max(place - 1, 0));
    OnClickItem(focus);
}

void CKInfoPanel::EndPanel() {
    // Gives the lobby its usual words back, but only on the first call, before closing has begun.
    if (CKPanel* lobby = Lobby(); lobby && !IsClosing()) lobby->SetBubble();
    TSBasePanel::EndPanel();
}

void CKInfoPanel::OnInitializeItem(CKTowerItem& item, int index) {
    const int floor = floors[index];
    item.SetData(floor);
    item.SetSelectedObj(selected);
    item.onClick = On(this, &Self::OnClickItem);
    item.GetNode()->SetName(Text::Of(floor));
    // Filling a row may have moved it, so the order of all rows is worked out again.
    SetItemPanels();
}

std::vector<Ref<CKTowerItem>> CKInfoPanel::Items() const {
    return wrapContent->GetNode()->GetAllBelow<CKTowerItem>();
}

void CKInfoPanel::SetItemPanels() {
    auto items = Items();
    // Sorted by height, as the order of the nodes says nothing about their place once rows are
    // reused. The highest row gets index 0.
    std::ranges::sort(items, std::greater(), [](const auto& item) { return item->GetNode()->LocalPosition().y; });
    for (size_t i = 0; i < items.size(); ++i) items[i]->SetPanel(*scrollViewPanel, static_cast<int>(i));
}

void CKInfoPanel::OnClickItem(int stage) {
    selected = stage;
    SetSelected();
    // Made active before SetData, which restarts the opening tweens.
    detailGroup->GetNode()->SetActive(true);
    detailGroup->SetData(stage);
}

void CKInfoPanel::SetSelected() {
    // Covers the rows that exist now; those filled later take the selection in OnInitializeItem.
    for (const auto& item : Items()) item->SetSelectedObj(selected);
}
