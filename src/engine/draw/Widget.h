#pragma once

#include <array>

#include "engine/draw/Renderer.h"

// A renderer that fills the box of its node: the base of sprites and labels. Writing to a hidden one works.
class Widget : public Renderer {
    COMPONENT(Widget, Renderer)

    struct Gradient {
        Color top, bottom;
    };

    Vec2 Size() const;

    // As if the template had written it: what is anchored inside follows.
    void SetSize(Vec2 size);
    void SetWidth(float width);
    void SetHeight(float height);

    Rect WorldBounds() const;

    std::optional<Color> tint2;        // takes the place of the tint at the lower end
    std::optional<Gradient> gradient;  // multiplied with the tint

protected:
    // The colours of its upper and lower end, without the tint's alpha.
    Gradient Ends() const;

    // Whether a side that nobody wrote goes on following the content when the other side is set.
    virtual bool GrowsWithContent() const { return false; }

    // Takes its size anew from its content.
    void Remeasure();

private:
    void SetSide(int axis, float length);
};

// Bottom left, top left, top right, bottom right.
std::array<Vec3, 4> CornersOf(const Rect& box);
