#pragma once

#include "engine/scene/Node.h"

class Label;
class MoveTween;
class Sprite;
namespace App::UI {
class Unit;
}

// A fighter in a dungeon. The face rises when there is a charge of rage, and a touch spends it on this character.
class DgCharItem : public Component {
    COMPONENT(DgCharItem, Component)

    void Init(const Ref<App::UI::Unit>& shown);
    void SetData();
    void SetRageInfo(int count, float rage);
    void SetCharing(bool isAble);
    void UseRageMode();
    void DeadPc();
    void DeadPc(int charIdx);  // nothing when it shows another one

private:
    void OnCreate() override;
    void OnFrame() override;

    Ref<MoveTween> faceGrp;
    Ref<Label> labelGrade;
    Ref<Sprite> icon;
    std::vector<Ref<Sprite>> rageGauge;
    Ref<App::UI::Unit> unit;
    bool isCharing = false;
    bool isDead = false;
};
