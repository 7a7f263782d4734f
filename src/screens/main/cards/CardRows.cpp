/*
 * Fits the grid of cards to the window and shifts the main camera by the height that the extra
 * rows take. Each frame compares the screen's units with those of the last fit, so a resized
 * window is fitted again by itself, while a change in the number of cards needs a call to Fit. The
 * row count is settled first, because the side card's height and the camera's target are both
 * worked out from it.
 */
#include "screens/main/cards/CardRows.h"

#include "engine/base/Numbers.h"
#include "engine/base/Time.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Screen.h"
#include "engine/widgets/Grid.h"
#include "engine/widgets/Layout.h"
#include "ui/helpers/TallPlace.h"

DESCRIBE(CardRows) {
    FIELD(charInfoBtnGrp, bottomContainer, sideCard, rageGroup, charPanelBtn);
}

namespace {

constexpr int IN_A_ROW = 3;

}  // namespace

void CardRows::OnCreate() {
    // Later heights are built on these two, so that repeated fits do not add up.
    usualCardHeight = sideCard->size.y;
    usualButtonHeight = rageGroup->size.y;
}

void CardRows::Fit() {
    constexpr float SMALLEST = 0.8f, ROOM_ABOVE = 114;  // for what glows over them
    const Ref<Node> cards = charInfoBtnGrp->GetNode(), view = cards->Parent();
    const int count = static_cast<int>(std::ranges::count_if(cards->Children(), &Node::IsActive));
    fittedFor = Screen::Units();
    const int most = TallPlace::IsWindowTall() ? IN_A_ROW : std::max(count, 1);
    // Rounds up: four cards in a tall window give (4 + 2) / 3 = 2 rows, and the next line then
    // makes them 2 and 2, not 3 and 1.
    rows = std::max(1, (count + most - 1) / most);
    const int inARow = (count + rows - 1) / rows;  // as even as can be
    charInfoBtnGrp->line = inARow;
    charInfoBtnGrp->Reposition();

    const Vec2 cell = charInfoBtnGrp->cell;
    Layout::SetHeight(*view, cell.y * static_cast<float>(rows) + ROOM_ABOVE);
    const float needed = cell.x * static_cast<float>(std::min(count, inARow));
    // The 1 keeps the division defined when no card is active.
    cards->SetLocalScale(Vec3::All(Clamp(view->size.x / std::max(needed, 1.0f), SMALLEST, 1)));
    FitSideCard(std::min(rows, 2));
}

// The card beside them is as high as they are, and so are its two buttons.
void CardRows::FitSideCard(int high) const {
    const float more = charInfoBtnGrp->cell.y * static_cast<float>(high - 1);
    Layout::SetHeight(*sideCard, usualCardHeight + more);
    // The growth is shared: a second row of cells 100 high adds 100 to the card and 50 to each
    // button.
    for (const Ref<Node>& button : {rageGroup, charPanelBtn}) Layout::SetHeight(*button, usualButtonHeight + more / 2);
}

// How much higher than usual the cards stand, in world units.
float CardRows::RoomBelow() const {
    constexpr float FREE_UNITS = 60;  // between the cards and the road
    if (!TallPlace::IsWindowTall()) return 0;
    const float card = charInfoBtnGrp->cell.y, growth = bottomContainer->LocalScale().x;
    const float more = card * growth * static_cast<float>(rows) - card - FREE_UNITS;
    // The screen's width in units spans twice the camera's half width, which turns units into
    // world units.
    return std::max(more, 0.0f) / Screen::Units().x * 2 * camera->HalfWidth();
}

void CardRows::OnFrame() {
    if (fittedFor != Screen::Units()) Fit();
    LowerView();
}

void CardRows::LowerView() {
    constexpr float SPEED = 4;
    const Ref<Camera> now = Camera::Main();
    if (!now) return;
    const bool isNew = camera != now;
    // A new camera's own height has to be noted before it is shifted, and RoomBelow reads its
    // width. It jumps to its place, while a known one glides there at 4 units a second.
    if (isNew) {
        camera = now;
        usualView = now->shift.y;
    }
    const float way = usualView - RoomBelow() - now->shift.y, most = SPEED * Time::Delta();
    now->shift.y += isNew ? way : Clamp(way, -most, most);
}
