/*
 * Runs a tween over the share from 0 to 1 and writes the number in between into a label at each
 * step. Init sets the start and the kind of number, and SetData starts a count from the value
 * reached so far, even in the middle of another.
 */
#include "ui/widgets/LabelUpdator.h"

#include "engine/base/Text.h"
#include "engine/draw/Label.h"
#include "engine/motion/tween/Tweens.h"
#include "engine/scene/Node.h"

DESCRIBE(LabelUpdator) {
    OPTIONAL_FIELD(label);
    FIELD(playTime);
}

void LabelUpdator::Init(int init_value) {
    Begin(UnitType::Int, init_value);
}

void LabelUpdator::Init(const std::string& init_value) {
    Begin(UnitType::BigInt, init_value);
}

void LabelUpdator::Begin(UnitType unit, const BigInteger& value) {
    if (!label) label = GetNode()->Get<Label>();
    unitType = unit;
    curValue = destValue = value;
}

void LabelUpdator::SetData(int dest_value, std::string format_text) {
    CountTo(dest_value, std::move(format_text));
}

void LabelUpdator::SetData(const std::string& dest_value, std::string format_text) {
    CountTo(dest_value, std::move(format_text));
}

void LabelUpdator::CountTo(const BigInteger& value, std::string format) {
    constexpr int STEPS = 10'000;
    count.Kill();
    str = std::move(format);
    destValue = value;
    const auto show = [this, from = curValue](float share) {
        // BigInteger is reckoned in whole ten-thousandths, multiplied before dividing so that
        // small differences survive. From 100 to 200, a share of 0.25 gives 100 + 100 * 2500 /
        // 10000 = 125.
        curValue = from + (destValue - from) * static_cast<int>(share * STEPS) / STEPS;
        DisplayString();
    };
    count =
        Tweens::Value(this, 0, 1, playTime, show).With(Ease::LINEAR).OnComplete(On(this, &LabelUpdator::SetDestValue));
}

void LabelUpdator::DisplayString() {
    const std::string number = unitType == UnitType::Int ? curValue.ToNet() : curValue.ToDisplay(false);
    label->SetText(str.empty() ? number : Text::Format(str, number));
}

void LabelUpdator::SetDestValue() {
    count.Kill();
    curValue = destValue;
    DisplayString();
}

// The count ends here without writing the label; the next one sets out from the destination.
void LabelUpdator::OnDisable() {
    count.Kill();
    curValue = destValue;
}
