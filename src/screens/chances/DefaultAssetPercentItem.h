#pragma once

#include "engine/scene/Node.h"

class Label;

// One thing that a box can hold. Rates are per cent.
struct BoxChance {
    std::string name;
    float rate;
    std::string gainCount;
    float eachGainCount;  // of each amount in the range
};

// "12.50%"
std::string PercentText(float rate);

// Its entry in the list: what, how likely, how many. What is certain shows no chance.
class DefaultAssetPercentItem : public Component {
    COMPONENT(DefaultAssetPercentItem, Component)

    void SetData(const BoxChance& chance);

protected:
    Ref<Label> labelName;

private:
    Ref<Node> objRate, objEachCount;
    Ref<Label> labelAllRate, labelGainCount, labelEachRateCount;
};
