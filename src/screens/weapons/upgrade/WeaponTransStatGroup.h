#pragma once

#include "engine/scene/Node.h"

class Label;

// What one more step of transcendence brings: to the weapon a higher level cap, to the party more for each weapon of
// its grade that has come as far.
struct WeaponTransStatGroup {
    RECORD(WeaponTransStatGroup)

    void SetActive(bool shown) const { go->SetActive(shown); }
    // The weapon is the player's own, before the step or after it.
    void SetData(int weaponIdx, bool isCompleteWeaponTranscendence);

    Ref<Node> go, upgradeNextObj1, upgradeNextObj2;
    Ref<Label> labelTransCollectionEffectTitle, labelTransGradeEffectNow, labelTransGradeEffectNext;
    Ref<Label> labelCollectionEffectNow, labelCollectionEffectNext;
    int currentGrade = 0;  // of a battle pet's part without its 90
};
