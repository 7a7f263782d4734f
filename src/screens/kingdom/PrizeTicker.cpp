/*
 * Moves equal copies of a floor's prize line to the left in an endless strip. Show fills the lines
 * before it measures them, since their width sets the spacing, and OnFrame shifts each and sends
 * it to the rear once it has left.
 */
#include "screens/kingdom/PrizeTicker.h"

#include "engine/base/Time.h"
#include "screens/kingdom/CKDisplayItem.h"
#include "ui/widgets/Rows.h"

DESCRIBE(PrizeTicker) {
    FIELD(displayPref, displayTrans);
}

namespace {

constexpr int LINES = 3;  // the strip is full while the first of them leaves it
constexpr float FIRST_X = -390, GAP = 100;
constexpr float SPEED = 72;  // units a second

}  // namespace

void PrizeTicker::Show(const TBL::Data::CCapsuleKingdom& floor) {
    displayList = Rows<CKDisplayItem>(displayTrans, displayPref, LINES);
    for (const auto& line : displayList) line->Initialized(floor);
    const float way = displayList.front()->Width() + GAP;
    for (size_t i = 0; i < displayList.size(); ++i)
        displayList[i]->GetNode()->SetLocalPosition({FIRST_X + way * static_cast<float>(i), 0, 0});
}

void PrizeTicker::OnFrame() {
    if (displayList.empty() || !displayTrans->IsActiveInHierarchy()) return;
    const float way = displayList.front()->Width() + GAP;
    for (const auto& line : displayList) {
        const Ref<Node> node = line->GetNode();
        float x = node->LocalPosition().x - SPEED * Time::Delta();
        // With a width of 500, way is 600: a line that reaches -990 jumps by 1800 to 810, just
        // behind the one at 210. Adding to x keeps any overshoot, so the gaps stay even.
        if (x <= FIRST_X - way) x += LINES * way;
        node->SetLocalPosition({x, 0, 0});
    }
}
