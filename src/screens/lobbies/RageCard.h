#pragma once

#include "engine/scene/Node.h"

class Sprite;
namespace App::UI {
class Unit;
}

// A character on a battle screen with the flames of the party's rage. While there is a full one, a touch lets it out.
class RageCard : public Component {
    COMPONENT(RageCard, Component)

    void Init(const Ref<App::UI::Unit>& shown);
    void UseRageMode();
    bool Shows(int charIdx) const;

protected:
    virtual void ShowUnit() {}
    virtual void SetCharing(bool isAble) { isCharing = isAble; }
    virtual bool IsFighting() const { return true; }

    void SetRageInfo(int count, float RageGuage);
    void Die() { isDead = true; }

    Ref<App::UI::Unit> unit;
    bool isCharing = false;  // there is a flame to use

private:
    void OnFrame() override;

    std::vector<Ref<Sprite>> rageGauge;
    bool isDead = false;
};
