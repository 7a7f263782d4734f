#pragma once

#include <algorithm>
#include <memory>
#include <string>
#include <string_view>

#include "battle/show/text/SpriteFont.h"
#include "battle/show/text/SpriteTextGeom.h"
#include "engine/draw/Mesh.h"

// A short text of the battle world, a quad for each sign of a bitmap font. Changes are worked out once, late in the
// frame. With inline colours on, "[RRGGBB:text]" and "[RRGGBBAA RRGGBBAA:text]" (top, bottom) colour a part.
class SpriteText : public Mesh {
    COMPONENT(SpriteText, Mesh)

    NESTED_NAMED_ENUM(Anchor, UpperLeft, UpperCenter, UpperRight, MiddleLeft, MiddleCenter, MiddleRight, LowerLeft,
                      LowerCenter, LowerRight);
    NESTED_NAMED_ENUM(Align, Left, Center, Right);

    const std::shared_ptr<const SpriteFont>& Font() const { return font; }
    const std::string& GetText() const { return text; }
    std::string DisplayedText() const { return geom.DisplayedText(); }
    int Capacity() const { return capacity; }  // the most signs drawn
    Anchor Pivot() const { return pivot; }
    Align Alignment() const { return alignment; }
    bool LineWrap() const { return lineWrap; }
    float LineWidth() const { return lineWidth; }
    float Scale() const { return scale; }
    bool Gradient() const { return gradient; }
    bool InlineColor() const { return inlineColor; }
    Color Color1() const { return color1; }
    Color Color2() const { return color2; }  // at the bottom of a gradient
    float Transparency() const { return transparency; }

    void SetFont(std::shared_ptr<const SpriteFont> value);
    void SetText(std::string_view value) { Change(text, value, UpdateGeom); }
    void SetCapacity(int value) { Change(capacity, std::max(value, 0), UpdateBuffer); }
    void SetPivot(Anchor value) { Change(pivot, value, UpdateGeom); }
    void SetAlignment(Align value) { Change(alignment, value, UpdateGeom); }
    void SetLineWrap(bool value) { Change(lineWrap, value, UpdateGeom); }
    void SetLineWidth(float value) { Change(lineWidth, value, UpdateGeom); }
    void SetScale(float value) { Change(scale, std::max(value, 0.0f), UpdateGeom); }
    void SetGradient(bool value) { Change(gradient, value, UpdateColor); }
    void SetInlineColor(bool value) { Change(inlineColor, value, UpdateBuffer); }
    void SetColor1(Color value) { Change(color1, value, UpdateColor); }
    void SetColor2(Color value) { Change(color2, value, UpdateColor); }
    void SetTransparency(float value) { Change(transparency, std::clamp(value, 0.0f, 1.0f), UpdateColor); }

    void Append(std::string_view more);
    void Append(std::string_view more, Color colour);
    void Append(std::string_view more, Color top, Color bottom);

    // Has everything built anew; without a font nothing is drawn.
    virtual void Commit();

    void OnLateFrame() override;

private:
    template <class Field, class Value>
    void Change(Field& field, const Value& value, SpriteTextFlags flags) {
        if (field == value) return;
        field = value;
        geom.SetChanged(flags);
    }

    std::shared_ptr<const SpriteFont> font;
    std::string text = "SpriteText";
    int capacity = 20;
    Anchor pivot = Anchor::MiddleCenter;
    Align alignment = Align::Center;
    bool lineWrap = false;
    float lineWidth = 0;  // in world units
    float scale = 1;
    bool gradient = false;
    bool inlineColor = false;
    Color color1, color2;
    float transparency = 0;
    SpriteTextGeom geom;
};
