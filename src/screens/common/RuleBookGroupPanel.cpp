/*
 * Fits the rule pages into the room of a host screen. Init stores the group and copies the room's
 * edges; ShowRuleBook then opens the group and plays the panel's tweens from the start.
 */
#include "screens/common/RuleBookGroupPanel.h"

#include "engine/motion/tween/TweenKinds.h"
#include "engine/widgets/Arranger.h"

DESCRIBE(RuleBookGroupPanel) {
    FIELD(mainPanel, backgroundWidget);
    METHOD(OpenAniEndEvent);
}

void RuleBookGroupPanel::Init(int id, const Ref<Node>& room) {
    groupID = id;
    Placement& place = backgroundWidget->placement;
    const Placement& edges = room->placement;
    // Both sides are tuples of references, so this copies the four edges into the background's own
    // placement.
    std::tie(place.left, place.right, place.top, place.bottom) =
        std::tie(edges.left, edges.right, edges.top, edges.bottom);
    Layout::Refresh(*backgroundWidget);
}

void RuleBookGroupPanel::ShowRuleBook() {
    ShowGroup(groupID);
    for (const Ref<Tween>& tween : mainPanel->GetAll<Tween>()) tween->Restart();
}

void RuleBookGroupPanel::OpenAniEndEvent() {
    grid->Reposition();
}
