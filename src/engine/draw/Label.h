#pragma once

#include <string>
#include <string_view>

#include "engine/draw/Widget.h"
#include "engine/draw/text/TextLayout.h"
#include "engine/scene/Anchor.h"

struct TextStyle;

// Text in a style of look.xml. "[RRGGBB]" and "[RRGGBBAA]" open a colour and "[-]" closes it; any other bracket is
// text. Its size is right at once after the text was set, hidden or not.
class Label : public Widget {
    COMPONENT(Label, Widget)

    NESTED_NAMED_ENUM(Overflow, SHRINK, CUT);
    NESTED_NAMED_ENUM(FontStyle, NORMAL, BOLD, ITALIC, BOLD_ITALIC);

    // What templates write as "button".
    struct Style {
        const TextStyle* found = nullptr;
    };

    // Labels that still show the text of their key ask Texts for it again.
    static void TakeTextsAnew();

    Label();

    const std::string& GetText() const;
    void SetText(std::string_view value);

    // Shows the text of a key, now and when the texts change.
    void SetKey(std::string_view value);
    const std::string& Key() const { return key; }

    // Tags off, for what players typed.
    bool IsPlain() const { return plain; }
    void SetPlain(bool on);

    // Font, size, colour and outline at once. Throws when there is no such style.
    void SetStyle(std::string_view name);

    // By resource path; "" or a missing one: the style's.
    void SetFont(std::string_view path);
    int FontSize() const;
    void SetFontSize(int value);

    // 0: any number.
    int MaxLines() const { return lines.value_or(wrap > 0 ? 0 : 1); }
    void SetMaxLines(int count);

    // The label grows with its text up to this width, then breaks lines; 0: no such limit.
    void SetWrapWidth(float width);
    void SetOverflow(Overflow value);

    // The text as it is drawn: its size, its lines, its letters without tags.
    Vec2 TextSize() const { return Fitted().Size(); }
    int LineCount() const { return static_cast<int>(Fitted().Lines().size()); }
    int LetterCount() const { return Fitted().LetterCount(); }
    std::string PrintedText() const;

    // The box of a caret before that letter, in the space of the node; none when that place was cut off.
    std::optional<Rect> CaretBox(int letter) const;

    void OnCreate() override;
    std::optional<Vec2> NaturalSize(Vec2 settled) const override;
    void Draw(Canvas& canvas) override;

    Anchor align;
    FontStyle fontStyle = FontStyle::NORMAL;
    std::optional<int> visibleLetters;  // only the first so many are drawn, each in its final place
    bool isNotChange = false;           // whoever gives labels the font of the language leaves this one alone

private:
    bool GrowsWithContent() const override { return true; }
    const TextStyle& UsedStyle() const;
    void Show(std::string_view value);
    void Refit();
    TextLayout& Fitted() const;
    Vec2 TextCorner() const;

    std::string key, font;
    mutable std::string text;  // of a key: looked up on first need
    Style style;
    std::optional<int> px, lines;
    float wrap = 0;
    Overflow over = Overflow::SHRINK;
    bool plain = false;

    mutable TextLayout layout;
    mutable Vec2 room;  // the sides that layout has settled
    mutable bool fitted = false;
};

void ParseValue(std::string_view text, Label::Style& style);
