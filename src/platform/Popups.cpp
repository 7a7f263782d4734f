/*
 * Shows message popups one after another through a single queue, and opens or ends the busy panel.
 * Show and ShowChoice hand a popup to the Queue, which opens it at once when it can and otherwise
 * looks again at the end of each frame. When the panel has closed, the action that is still owed
 * runs before the next popup opens.
 */
#include "platform/Popups.h"

#include <deque>

#include "core/links/Panels.h"
#include "core/links/Popups.h"
#include "engine/scene/Loop.h"
#include "tables/texts/UIText.h"

namespace Platform::Popups {
namespace {

using App::Enum::UI_PANEL;

class Queue {
public:
    struct Popup {
        POPUP_STATE state;
        std::string text;
        Action action;
        std::string otherText;
        Action other;
    };

    Queue() {
        Loop::At(Loop::Phase::FRAME_END).Add(&subscriber, [this] { Step(); });
    }

    void Add(Popup popup) {
        waiting.push_back(std::move(popup));
        if (!owed) Step();
    }

private:
    // One call does one thing at most: it runs the owed action or opens the next popup. An open
    // panel holds up both.
    void Step() {
        Core::Panels& panels = Core::Panels::Inst();
        if ((!owed && waiting.empty()) || panels.IsOpen(UI_PANEL::POPUP_PANEL)) return;
        // owed is emptied first, so an action that calls Show does not find the queue blocked by
        // itself.
        if (owed) return std::exchange(owed, nullptr)();

        const Popup popup = std::move(waiting.front());
        waiting.pop_front();
        Action once, other;
        if (popup.action) {
            // Both buttons share this one action. Whichever is pressed first empties it, so the
            // later call through owed cannot run it a second time, nor after the other button was
            // chosen.
            const auto action = std::make_shared<Action>(popup.action);
            once = [action] { std::exchange(*action, nullptr)(); };
            if (popup.other)
                other = [action, other = popup.other] {
                    *action = nullptr;
                    other();
                };
        }
        panels.Show(Core::MessageOpening{
            .state = popup.state, .text = popup.text, .action = once, .otherText = popup.otherText, .other = other});
        if (panels.IsOpen(UI_PANEL::POPUP_PANEL)) owed = once;
    }

    std::deque<Popup> waiting;
    Action owed;  // when the open popup has gone; it does nothing if the button has run it
    Object subscriber;
};

}  // namespace

void Show(POPUP_STATE state, std::string text, Action action) {
    Service<Queue>().Add({state, std::move(text), std::move(action), {}, {}});
}

void ShowChoice(std::string text, Action action, std::string otherText, Action other) {
    Service<Queue>().Add(
        {POPUP_STATE::NORMAL, std::move(text), std::move(action), std::move(otherText), std::move(other)});
}

void ShowRetry(Action retry) {
    Show(POPUP_STATE::ERROR, Util::UIText("UI_ETC_205"), std::move(retry));
}

void ShowQuit(POPUP_STATE state, std::string text) {
    EndBusy();
    Show(state, std::move(text), [] { Loop::Quit(); });
}

void BeginBusy() {
    Core::Panels::Inst().Show(UI_PANEL::CONNECTING_PANEL);
}

void EndBusy() {
    Core::Panels::Inst().End(UI_PANEL::CONNECTING_PANEL);
}

}  // namespace Platform::Popups
