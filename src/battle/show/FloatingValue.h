#pragma once

#include <memory>
#include <optional>
#include <string_view>

#include "battle/show/FloatingValueList.h"
#include "engine/motion/Curve.h"

class Label;
class SpriteText;

// A number or word that floats away from a unit, fades, and goes back to its pool.
class FloatingValue : public Component {
    COMPONENT(FloatingValue, Component)

    enum class DIRECT { NONE, UP, DOWN };

    // Shows `value` at the world point `pos` and enters itself in the list. It travels `endY` in `time` seconds,
    // reaches `scaleValue` at `scaleRatio` of that time and begins to fade at `fadeRatio`; a ratio outside (0, 1)
    // leaves that out. With NONE it goes back to its pool at once.
    void DisplayValue(std::string_view value, Color color, Vec3 pos, const std::shared_ptr<FloatingValueList>& list,
                      float size, float time, float endY, DIRECT dir, Ease moveEase, float scaleValue, float scaleRatio,
                      Ease scaleEase, float fadeRatio, Ease fadeEase);

    // Ends it now, if it is displaying.
    void Disable();
    bool IsDisplaying() const { return motion.has_value(); }

    void OnCreate() override;
    void OnAnimate() override;

    Ref<SpriteText> spriteText;  // without one, and beyond ASCII, it shows a plain label
    float scatter = 0;           // a sprite text below it steps this far aside while its unit shows others

private:
    // Stepped here and not by tweens: dozens begin in a second, and none of them should allocate.
    struct Motion {
        float time, fromY, toY;
        Ease moveEase;
        Vec3 fromScale, toScale;
        float scaleRatio;
        Ease scaleEase;
        float fadeRatio;
        Ease fadeEase;
        float elapsed = 0;
    };

    void Write(std::string_view value, Color color, float size);
    void StepAside(int turn, bool falls);
    Label& PlainLabel();
    void Finish();

    Vec3 textPlace;  // as written
    Lease<Label> pText;
    std::weak_ptr<FloatingValueList> pList;
    std::optional<Motion> motion;
};
