#pragma once

#include <string>
#include <vector>

#include "engine/base/Event.h"
#include "engine/scene/Component.h"

class Button;
class Label;

// A button that opens and closes a list of choices. Choosing leaves the list open.
class DropDownMenu : public Component {
    COMPONENT(DropDownMenu, Component)

    // One choice.
    struct Item {
        RECORD(Item)
        const std::string& MenuText() const;

        Ref<Node> selected;  // its mark
        Ref<Button> button;
        Ref<Label> label;
    };

    // One text for each item.
    void Init(const std::vector<std::string>& texts, Handler<int> onChoice);
    void Open(bool open);
    void OnClickButtonOpen();
    void OnClickButtonItem(int choice);

    std::vector<Item> items;
    Ref<Node> listContainer;  // its tweens open it
    Ref<Button> buttonOpen;
    Ref<Label> labelSelected;
    int selected = 0;
    bool isOpen = false;

private:
    void OnDestroy() override { callback = nullptr; }
    void ClickItem(const Ref<Node>& clicked);
    void ShowMarks();

    Handler<int> callback;
};
