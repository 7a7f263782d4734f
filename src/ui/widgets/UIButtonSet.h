#pragma once

#include <string>
#include <vector>

#include "engine/scene/Component.h"

class Grid;
class Label;
class Sprite;
class TableLayout;

// A button with a prepared look for each state, a price, a second text and the icon of a currency. All are optional.
class UIButtonSet : public Component {
    COMPONENT(UIButtonSet, Component)

    enum class ButtonState { Invalid, Enabled, Disabled, Special };

    // One look.
    struct ItemSet {
        RECORD(ItemSet)
        bool IsActive() const;

        Ref<Node> go;
        Ref<Label> labelCost, labelExtra;
        std::vector<Ref<Grid>> grids;
        std::vector<Ref<TableLayout>> tables;
    };

    // An empty text hides its label; an empty icon name leaves the icon.
    void SetData(ButtonState target_state, const std::string& cost_str = {}, const std::string& extra_str = {},
                 const std::string& icon_name = {});
    ButtonState GetState() const { return state; }

    ItemSet disabledSet, enabledSet, specialSet;
    Ref<Sprite> iconCurreny;
    Ref<Label> labelCost, labelExtra;
    std::vector<Ref<Grid>> grids;
    std::vector<Ref<TableLayout>> tables;

private:
    ButtonState state = ButtonState::Invalid;
};
