/*
 * Hooks the click of its own node at the start; each click then creates a further bubble below
 * UIRoot with a fixed text, placed by the clicked node's position and size.
 */
#include "ui/widgets/ClickBtn.h"

#include "engine/content/Template.h"
#include "engine/widgets/Listener.h"
#include "ui/widgets/BubbleTooltip.h"

DESCRIBE(ClickBtn) {
    FIELD(UIRoot);
}

void ClickBtn::SetEvent() {
    Listener::Of(GetNode())->onClick = On(this, &ClickBtn::SetBubble);
}

void ClickBtn::SetBubble(const Ref<Node>& clicked) {
    const Ref<Node> bubble = Instantiate("UI/BubbleTooltip", UIRoot);
    bubble->Get<BubbleTooltip>()->ShowMessage("test", bubble, clicked->LocalPosition(), clicked->size);
}
