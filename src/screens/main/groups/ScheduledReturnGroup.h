#pragma once

#include "engine/scene/Node.h"

class Label;
class Sprite;
class UIButtonSet;

// The note on the main screen of a return that is planned: the stages until then, and whether dragon food is to carry
// the party back up afterwards.
struct ScheduledReturnGroup : Object {
    RECORD(ScheduledReturnGroup)

    void Update();
    void SetUseDragonInfo();
    void OnClickButtonUseDragon();
    void SetActive(bool shown) const { go->SetActive(shown); }

    Ref<Node> go, bonusObj;
    Ref<Label> labelText;
    Ref<Node> buttonUseDragon;
    Ref<UIButtonSet> buttonSetUseDragon;
    Ref<Sprite> iconCheckUseDragon;
    int dragonFood = 0;  // the ASSET when it is chosen
};
