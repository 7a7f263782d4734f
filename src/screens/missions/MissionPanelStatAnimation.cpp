/*
 * Shows a number that counts up to its target in a label. Init sets it at once, StartAnimation
 * runs the count, and both write through cur and SetLabel.
 */
#include "screens/missions/MissionPanelStatAnimation.h"

#include "engine/base/Text.h"
#include "engine/draw/Label.h"
#include "engine/motion/tween/Tween.h"
#include "engine/motion/tween/Tweens.h"
#include "engine/scene/Node.h"

DESCRIBE(MissionPanelStatAnimation) {
    FIELD(label);
}

namespace {

constexpr float SECONDS = 0.5f;

}  // namespace

void MissionPanelStatAnimation::Init(float number, std::string format, bool isInteger) {
    count.Kill();
    formatString = std::move(format);
    isShowInteger = isInteger;
    cur = number;
    SetLabel();
}

void MissionPanelStatAnimation::StartAnimation(float target) {
    // A count still running would go on writing cur beside the new one.
    count.Kill();
    if (target == cur) return;
    const auto show = [this](float number) {
        cur = number;
        SetLabel();
    };
    const Action finish(this, [this] {
        if (const auto swell = label->GetNode()->Get<Tween>()) swell->Restart();
    });
    // Counts from 0, not from the number shown: going from 120 to 200 runs through 0 to 200.
    count = Tweens::Value(this, 0, target, SECONDS, show).With(Ease::LINEAR).OnComplete(finish);
}

void MissionPanelStatAnimation::SetLabel() const {
    // Without isShowInteger, up to two decimals appear and trailing zeros are dropped, as in
    // "12.5".
    const std::string number = Text::Of(cur, isShowInteger ? "N0" : "0.##");
    label->SetText(formatString.empty() ? number : Text::Format(formatString, number));
}
