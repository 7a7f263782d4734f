#pragma once

#include "engine/scene/Node.h"

class Label;
class Tween;
class WeaponTile;

// The weapon on the front of a drawn card.
class WeaponTransItem : public Component {
    COMPONENT(WeaponTransItem, Component)

    void Init(int weaponIdx);

    // The light behind it: out, and from its beginning.
    void ResetEff();
    void PlayEff();
    // Follows the light that is played next.
    void AddEffFinished(Action callback);

private:
    std::vector<Ref<Tween>> Lights() const;

    Ref<WeaponTile> tile;
    Ref<Label> labelName;
    Ref<Node> effGrp;
    Action eventDel;
};
