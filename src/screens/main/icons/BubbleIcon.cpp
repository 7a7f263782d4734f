/*
 * Raises an icon with its bubble, waits in a routine run by the shared CoroutineManager, and
 * lowers both again through CloseBubble, which also serves an early end.
 */
#include "screens/main/icons/BubbleIcon.h"

#include "ui/panels/CoroutineManager.h"
#include "ui/panels/Panel.h"

DESCRIBE(BubbleIcon) {}

namespace {
constexpr int ICON_RISE = 6, BUBBLE_RISE = 5;
constexpr double BUBBLE_SECONDS = 2;
}  // namespace

void BubbleIcon::Explain(const std::string& routineName, const Ref<Node>& icon, const Ref<Node>& bubble) {
    if (isOpen) return;
    name = routineName;
    raisedIcon = icon;
    raisedBubble = bubble;
    runner = Ref(&Global::UI::Panel().CoroutineManager());
    routine = DisplayInfoString();
    runner->Add(name, routine);
}

Routine BubbleIcon::DisplayInfoString() {
    isOpen = true;
    Raise(1);
    co_await Wait::Seconds(BUBBLE_SECONDS);
    CloseBubble();
}

void BubbleIcon::CloseBubble() {
    // The flag is cleared on the way in, so a second call returns here and the depths, which are
    // changed by relative steps, are lowered just once.
    if (!std::exchange(isOpen, false)) return;
    Raise(-1);
    if (runner && routine.IsRunning()) runner->Del(name);
}

void BubbleIcon::Raise(int direction) {
    if (raisedIcon) raisedIcon->depth += direction * ICON_RISE;
    if (!raisedBubble) return;
    raisedBubble->depth += direction * BUBBLE_RISE;
    raisedBubble->SetActive(direction > 0);
}
