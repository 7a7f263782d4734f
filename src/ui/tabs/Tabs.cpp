/*
 * Turns the buttons, pages and handler of a screen together. Open and a tap by way of Turn both
 * end in Show. Bind has to come before Open, which calls through `look`, null until then.
 */
#include "ui/tabs/Tabs.h"

#include "ui/helpers/Hierarchy.h"
#include "ui/widgets/ZYUISoundPlay.h"

void Tabs::Bind(std::vector<Ref<TabContainer>> buttonList, std::vector<Page> pageList, Handler<Type> handler,
                Look tabLook) {
    buttons = std::move(buttonList);
    pages = std::move(pageList);
    onTab = std::move(handler);
    look = tabLook;
    for (const Ref<TabContainer>& button : buttons)
        Util::Clicks(button->GetNode()).Add(button.Get(), [this, type = button->type, tab = button.Get()] {
            if (const auto sound = tab->GetNode()->Get<ZYUISoundPlay>()) sound->OnApply();
            Turn(type);
        });
}

void Tabs::Open(Type first) {
    for (const Ref<TabContainer>& button : buttons) std::invoke(look, *button, button->type == first, false);
    Show(first);
}

void Tabs::Turn(Type to) {
    const Ref<TabContainer> button = At(to);
    if (to != now && button && !button->IsLocked()) Show(to);
}

Ref<TabContainer> Tabs::At(Type type) const {
    const auto found = std::ranges::find_if(buttons, [type](const auto& button) { return button->type == type; });
    return found == buttons.end() ? nullptr : *found;
}

void Tabs::Show(Type type) {
    now = type;
    for (const Ref<TabContainer>& button : buttons) button->SetTap(button->type == type);
    const auto page = std::ranges::find(pages, type, &Page::tab);
    // Each node is checked against the new tab's row. With rows A {x, y} and B {y, z}, turning to
    // B hides x and shows y and z.
    for (const Page& other : pages)
        for (const Ref<Node>& node : other.shown)
            node->SetActive(page != pages.end() && std::ranges::count(page->shown, node) > 0);
    onTab(type);
}
