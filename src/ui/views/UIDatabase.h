#pragma once

#include <vector>

#include "engine/scene/Component.h"

namespace App::UI {

// The colours that screens give to values of the tables; they stand in the template "UI/UIDatadase".
class UIDatabase : public Component {
    COMPONENT(UIDatabase, Component)

    std::vector<Color> holySeasonColor;  // of a holy weapon, by its season from 1
    std::vector<Color> CharEffectColor;
};

}  // namespace App::UI
