#pragma once

#include "core/enums/GAME_MODE.h"
#include "screens/main/cards/BaseCharItem.h"

// A character's card, with the parts that only some modes show: the price on the road, the rage skill in duels, raids
// and the kingdom, and the gauge of the two characters that have one.
class PCItem : public BaseCharItem {
    COMPONENT(PCItem, BaseCharItem)

    void Init(int charIdx) override;
    void SetMode(App::Enum::GAME_MODE mode);
    // Reads the gauge and its maximum from the running battle.
    void SetSkillGauge();
    void SetSkillGauge(int charge);
    void SetAlive();
    void SetDead();
    const Ref<Node>& RageInfoGroup() const { return infoRageGrp; }

    Ref<Node> infoGoldGrp, infoBgGrp, infoProgressGrp, infoRageGrp, skillProgressGrp;
    Ref<Sprite> skillProgressBar;
    float maxGauge = 0;

private:
    Ref<Tween> DeadTween() const;
};
