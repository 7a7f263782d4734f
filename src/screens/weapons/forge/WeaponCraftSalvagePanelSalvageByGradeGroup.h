#pragma once

#include <vector>

#include "engine/scene/Node.h"

class GradeTick;
class Label;
class Sprite;

// The page of the salvage screen for whole grades: all copies of the hero's weapons of the ticked ones.
class WeaponCraftSalvagePanelSalvageByGradeGroup : public Component {
    COMPONENT(WeaponCraftSalvagePanelSalvageByGradeGroup, Component)

    // The callback hears of each change of ticks, and once now. Ticks stay as long as the hero does.
    void Init(int hero, Action onSelected);
    // Once weapons have gone.
    void Refresh();

    // In the order of the buttons.
    std::vector<int> SelectedGrades() const;

private:
    void OnClickWeaponButton(const Ref<Node>& button);
    void ShowDusts();

    Ref<Sprite> iconCharacter, iconResult;
    Ref<Label> labelGuide, labelValue;
    std::vector<Ref<GradeTick>> weaponButtons;

    int characterIndex = 0;
    Action onSelected;
};
