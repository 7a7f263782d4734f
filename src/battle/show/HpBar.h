#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/Component.h"

class Picture;
class Sprite;

namespace App::Unit {
class GameUnit;
}

// The health over a unit's head, with a row of its buffs' icons. It stays hidden until there is something to show.
class HpBar : public Component {
    COMPONENT(HpBar, Component)

    // nullptr for a name that has no picture.
    static const Picture* GetIcon(std::string_view name);

    // In a poison mist an icon of poison stays when its buff goes.
    void Init(Lease<App::Unit::GameUnit> shown, bool inPoisonMist);
    void MoveBar(double share);
    void ApplyBuffIcon();
    void ApplyPoisonIcon();
    void DisableHpBar();

    double Percent() const { return percent; }

    Ref<Sprite> hpFront;

private:
    // Shows that icon, unless it is there already; false when it has no picture.
    bool AddIcon(const std::string& name);

    Lease<App::Unit::GameUnit> unit;
    double percent = 1;
    std::vector<Ref<Node>> icons;  // named like their pictures, oldest first
    bool hasPoisonMist = false;
};
