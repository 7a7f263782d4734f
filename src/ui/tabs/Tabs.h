#pragma once

#include "ui/tabs/TabContainer.h"

// The tabs of a screen, which of them is in front, and what is shown on each:
//
//     std::vector<Ref<TabContainer>> tabs;  // fields
//     Tabs pages;
//
//     pages.Bind(tabs, {{TAB_STATUS, {statusGrp}}, {TAB_SKILL, {skillGrp, skillPurse}}}, On(this, &Self::OnTab));
//
//     pages.Open(TAB_STATUS);  // each opening
class Tabs {
public:
    using Type = App::Enum::UI_TAB_TYPE;
    using Look = void (TabContainer::*)(bool is_enabled, bool is_alarm);  // which of the Init methods

    // A node may stand in several rows; on a page that doesn't name it, it is hidden.
    struct Page {
        Type tab;
        std::vector<Ref<Node>> shown;
    };

    Tabs() = default;
    Tabs(const Tabs&) = delete;
    Tabs& operator=(const Tabs&) = delete;

    // Once, in OnCreate. `onTab` hears of each change, with the new tab in front already; and once for each Open.
    void Bind(std::vector<Ref<TabContainer>> buttons, std::vector<Page> pages, Handler<Type> onTab,
              Look look = &TabContainer::Init);

    // Draws all tabs anew, without red dots, and turns to the one.
    void Open(Type first);
    // As a tap on it; nothing when it is in front or locked.
    void Turn(Type to);

    Type Now() const { return now; }
    Ref<TabContainer> At(Type type) const;  // none when the screen has no such tab

private:
    void Show(Type type);

    std::vector<Ref<TabContainer>> buttons;
    std::vector<Page> pages;
    Handler<Type> onTab;
    Look look = nullptr;
    Type now = Type::Invalid;
};
