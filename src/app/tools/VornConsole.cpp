/*
 * Gathers log messages through a listener while the component is enabled and draws them into a
 * window that is made when it is first opened. Key presses and new messages only change fields;
 * OnFrame then brings the window into line with them. The stale flag joins the two sides: whatever
 * changes the shown lines sets it, and the next frame with an open window redraws once.
 */
#include "app/tools/VornConsole.h"

#include "engine/content/Template.h"
#include "engine/draw/Label.h"
#include "engine/draw/Screen.h"
#include "engine/widgets/Layout.h"
#include "engine/widgets/Listener.h"
#include "engine/widgets/TextInput.h"
#include "engine/widgets/Touch.h"
#include "ui/helpers/Hierarchy.h"
#include "ui/panels/Panel.h"

DESCRIBE(VornConsole) {
    FIELD(toggleKey);
}

namespace {

constexpr size_t MOST_LINES = 200;

Color ColourOf(LogType type) {
    if (type == LogType::Error || type == LogType::Exception) return Color::Bytes(255, 80, 80);
    return type == LogType::Warning ? Color::Bytes(255, 235, 4) : Color::Bytes(255, 255, 255);
}

}  // namespace

void VornConsole::OnEnable() {
    ::Log::Listeners().Add(On(this, &VornConsole::HandleLog));
}

void VornConsole::OnDisable() {
    ::Log::Listeners().Remove(On(this, &VornConsole::HandleLog));
}

void VornConsole::HandleLog(const std::string& message, const std::string& stackTrace, LogType type) {
    logs.push_back({message, stackTrace, type});
    stale = true;
}

void VornConsole::OnFrame() {
    const Ref<Node> selected = Touch::Selected();
    const bool isTyping = selected && selected->Get<TextInput>();  // then the keys are the field's
    if (!isTyping && Input::WentDown(toggleKey)) SetButton();
    if (!isTyping && Input::WentDown(Key::C)) Clear();
    // Set anew each frame, so it is true only in the frame in which the key closed the console.
    // TakesBackKey then still claims that key press.
    isClosing = show && Input::WentDown(Key::ESCAPE);
    if (isClosing) show = false;

    if (show && !window) MakeWindow();
    if (window) window->SetActive(show);
    // The flag is cleared only while the window is open; messages that come while it is closed are
    // drawn at the next opening.
    if (show && std::exchange(stale, false)) Redraw();
}

void VornConsole::Clear() {
    logs.clear();
    stale = true;
}

void VornConsole::ToggleCollapse() {
    collapse = !collapse;
    stale = true;
}

void VornConsole::MakeWindow() {
    window = Instantiate("UI/Common/Console", Global::UI::Panel().UIRoot());
    const Ref<Node> frame = window->FindBelow("Window");
    Listener::Of(frame->FindBelow("TitleBar"))->onDrag = [frame = Lease(frame)](const Ref<Node>&, Vec2 pixels) {
        // The drag comes in pixels, while the position is in the UI's units.
        frame->SetLocalPosition(frame->LocalPosition() + Vec3(pixels / Screen::PixelsPerUnit()));
    };

    const auto bind = [&](std::string_view name, Action click, std::string tooltip) {
        const Ref<Node> button = frame->FindBelow(name);
        const Lease hint(frame->FindBelow("Tooltip")->Get<Label>());
        Util::Clicks(button).Add(std::move(click));
        Listener::Of(button)->onTooltip = [=](const Ref<Node>&, bool on) { hint->SetText(on ? tooltip : ""); };
    };
    bind("Clear", On(this, &VornConsole::Clear), "Clear the contents of the console.");
    bind("Collapse", On(this, &VornConsole::ToggleCollapse), "Hide repeated messages.");
}

void VornConsole::Redraw() {
    std::vector<const Log*> shown;  // the newest first
    // Only neighbours are compared: with collapse on, A A B A shows as A B A. The limit counts the
    // lines that are left, not those that were skipped. The pointers hold only as long as logs
    // does not grow.
    for (size_t i = logs.size(); i-- > 0 && shown.size() < MOST_LINES;)
        if (!collapse || i == 0 || logs[i].message != logs[i - 1].message) shown.push_back(&logs[i]);

    const Ref<Node> list = window->FindBelow("Lines"), pattern = window->FindBelow("Pattern");
    while (list->ChildCount() < std::ssize(shown)) Instantiate(pattern, list)->SetName("Line");
    // Lines are made as needed and never removed. Taking from the back puts the oldest shown
    // message first and the newest last; lines left over are hidden.
    for (const Ref<Node>& line : list->Children()) {
        line->SetActive(!shown.empty());
        if (shown.empty()) continue;
        const Ref<Label> label = line->Get<Label>();
        label->SetText(shown.back()->message);
        label->tint = ColourOf(shown.back()->type);
        shown.pop_back();
    }
    window->FindBelow("Tick")->SetActive(collapse);
}
