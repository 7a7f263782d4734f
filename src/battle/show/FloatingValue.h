#pragma once

#include <memory>
#include <optional>
#include <string_view>

#include "battle/show/FloatingValueList.h"
#include "engine/motion/Curve.h"

class Label;
class SpriteText;

// A number or word that floats away from a unit, fades, and goes back to its pool. It takes a place where no other one
// hangs, so that the blows of a crowd can be read.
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
    // The same word hangs over or under a neighbour already.
    static bool IsSaidNear(std::string_view word, float x);

    void OnCreate() override;
    void OnAnimate() override;

    Ref<SpriteText> spriteText;  // without one, and beyond ASCII, it shows a plain label

private:
    // Stepped here and not by tweens: dozens begin in a second, and none of them should allocate.
    struct Motion {
        float time;
        Vec3 from;  // as drawn: it stays where the blow fell, also when its unit goes on
        float travel;
        Ease moveEase;
        Vec3 fromScale, toScale;
        float scaleRatio;
        Ease scaleEase;
        float fadeRatio;
        Ease fadeEase;
        float elapsed = 0;
    };

    void Write(std::string_view value, Color color, float size);
    void FindFreePlace(float travel, float scale);
    Vec2 TextSize() const;
    Label& PlainLabel();
    void Finish();

    Vec3 textPlace;  // as written
    Rect rest;       // where the words come to rest, as drawn
    Lease<Label> pText;
    std::weak_ptr<FloatingValueList> pList;
    std::optional<Motion> motion;
};
