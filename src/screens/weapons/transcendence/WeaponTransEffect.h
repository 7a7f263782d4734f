#pragma once

#include "engine/scene/Node.h"

class Label;
class Progress;

// What the transcended weapons give together, a row for each grade.
class WeaponTransEffect : public Component {
    COMPONENT(WeaponTransEffect, Component)

    struct Item {
        RECORD(Item)
        void SetData(int grade);

        Ref<Label> labelEffectTitle, labelEffect;
        // For each step.
        std::vector<Ref<Label>> labelsTransGrade, labelsTransCount;
        std::vector<Ref<Progress>> progressBars;
    };

    void Init();

private:
    std::vector<Item> infoItems;
};
