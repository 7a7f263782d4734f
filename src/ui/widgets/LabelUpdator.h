#pragma once

#include "core/numbers/BigInteger.h"
#include "engine/motion/tween/TweenHandle.h"
#include "engine/scene/Component.h"

class Label;

// Lets a label count from one number to the next: plain digits, or for amounts given as text the short form.
class LabelUpdator : public Component {
    COMPONENT(LabelUpdator, Component)

    enum class UnitType { Int, BigInt };

    // Where the next count begins. The label is written by the first count.
    void Init(int init_value);
    void Init(const std::string& init_value);

    // Counts on from what is shown. The number takes the place of "{0}" in the format, if there is one.
    void SetData(int dest_value, std::string format_text = {});
    void SetData(const std::string& dest_value, std::string format_text = {});

    void DisplayString();
    void SetDestValue();  // shows the end at once

    Ref<Label> label;  // of its own node, when the template names none
    float playTime = 1;

private:
    void OnDisable() override;
    void Begin(UnitType unit, const BigInteger& value);
    void CountTo(const BigInteger& value, std::string format);

    UnitType unitType = UnitType::Int;
    std::string str;
    BigInteger curValue, destValue;
    TweenHandle count;
};
