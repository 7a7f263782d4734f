/*
 * Checks how SpriteText turns a string into quads: placing by pivot and scale, colour markup,
 * alpha and line wrapping. A small made-up font with round measures lets each expected coordinate
 * be worked out by hand. Show() sets the text and steps the loop once before vertices are read,
 * four to a quad, while the wrapping test calls the parser directly with the same font.
 */
#include "battle/show/text/SpriteText.h"

#include "battle/show/text/SpriteTextParser.h"
#include "engine/base/Text.h"
#include "tests/support/EngineTest.h"

namespace {

// Digits, "a" and the space, each 10 wide and 20 high; "12" stand 2 closer. One pixel is one unit.
std::shared_ptr<const SpriteFont> BlockFont() {
    FontData data;
    data.Common.LineHeight = 20;
    for (const char32_t sign : std::u32string_view(U"0123456789a "))
        data.Chars.push_back({{}, sign, 0, 0, 10, 20, 0, 0, 10, 0, 0, {}});
    data.Kernings.push_back({{}, U'1', U'2', -2});
    return std::make_shared<SpriteFont>(data, std::vector<const Picture*>{nullptr}, 1);
}

class SpriteTextTest : public EngineTest {
protected:
    SpriteTextTest() { text->SetFont(BlockFont()); }

    void Show(std::string_view value) {
        text->SetText(value);
        Loop::Step();
    }
    Rect Bounds() const {
        // The box starts from a real vertex and not from the origin, which would otherwise be
        // counted in. With no vertices, at() throws.
        Rect box{text->vertices.at(0).at, text->vertices.at(0).at};
        for (const MeshVertex& vertex : text->vertices) box = box.Union({vertex.at, vertex.at});
        return box;
    }
    // The corners are lower left, upper left, upper right, lower right.
    const MeshVertex& Corner(int quad, int corner) const { return text->vertices.at(4 * quad + corner); }

    Ref<SpriteText> text = Node::Create("Text")->Add<SpriteText>();
};

TEST_F(SpriteTextTest, PlacesItsBlockByPivotScaleKerningAndCapacity) {
    using enum SpriteText::Anchor;
    // "12" is 10 - 2 + 10 = 18 wide by its kerning. With a capacity of 3, "34567" shows three
    // signs, 30 wide. Line breaks do not use up capacity, or the "4" on the third line would be
    // lost, and the unknown "?" takes no width.
    const std::tuple<const char*, SpriteText::Anchor, float, Rect> cases[] = {
        {"34", MiddleCenter, 1, {{-10, -10}, {10, 10}}}, {"34", LowerRight, 2, {{-40, 0}, {0, 40}}},
        {"12", UpperLeft, 1, {{0, -20}, {18, 0}}},       {"34567", UpperLeft, 1, {{0, -20}, {30, 0}}},
        {"3\n\n4", LowerLeft, 1, {{0, 0}, {10, 60}}},    {"3?4", UpperLeft, 1, {{0, -20}, {20, 0}}}};
    text->SetCapacity(3);
    for (const auto& [value, pivot, scale, box] : cases) {
        text->SetPivot(pivot);
        text->SetScale(scale);
        Show(value);
        EXPECT_EQ(Bounds(), box) << value;
    }
}

TEST_F(SpriteTextTest, UnknownSignsAndTrailingSpacesShiftNeitherLaterLinesNorColours) {
    text->SetInlineColor(true);
    text->SetPivot(SpriteText::Anchor::UpperLeft);
    Show("3?   \n[ff0000:4]56");
    // Lines are centred in the block: the widest is 30 and "3" is 10, so it starts at (30 - 10) /
    // 2 = 10. Counting the trailing spaces would move it.
    EXPECT_EQ(Corner(0, 0).at.x, 10);
    EXPECT_EQ(Corner(1, 0).at.x, 0);
    EXPECT_EQ(Corner(1, 1).colour, Color(1, 0, 0));
    EXPECT_EQ(Corner(2, 1).colour, Color::White());
}

TEST_F(SpriteTextTest, ReadsOnlyWellFormedMarkup) {
    text->SetInlineColor(true);
    for (const char* plain : {"[zz:7]", "[7]", "[ff0000:7", "[ff0000 ff0000 ff0000:7]", "[#ff0000:7]", "[:7]"}) {
        Show(plain);
        EXPECT_EQ(text->DisplayedText(), plain);
    }
    text->SetText("");
    text->Append("7", Color::Bytes(255, 0, 0, 128), {0, 0, 1});
    text->SetTransparency(0.5f);
    Loop::Step();
    EXPECT_EQ(text->GetText(), "[FF000080 0000FF:7]");
    // The first colour goes to the upper corners and the second to the lower ones. Transparency
    // multiplies the alpha, so 128 becomes 64.
    EXPECT_EQ(Corner(0, 1).colour, Color(1, 0, 0, 64 / 255.0f));
    EXPECT_EQ(Corner(0, 0).colour, Color(0, 0, 1, 0.5f));
}

TEST_F(SpriteTextTest, WrapsAtSpacesAndSplitsWhatIsTooLong) {
    const auto wrap = [&](std::u32string_view paragraph) {
        std::string joined;
        for (const auto line : SpriteTextParser::ParseText(*text->Font(), 50, paragraph))
            joined += Text::FromCodePoints(line) + "|";
        return joined;
    };
    // A line of 50 holds five signs. The space after "56" would be the sixth, yet it stays on its
    // line.
    EXPECT_EQ(wrap(U"34 56 78"), "34 56 |78|");
    EXPECT_EQ(wrap(U"34 567890"), "34 |56789|0|");
    EXPECT_EQ(wrap(U"3456789 0000"), "34567|89 00|00|");
    // Five signs a line would make 100 lines, so the 41 expected here pins a limit on the number
    // of pieces.
    EXPECT_EQ(std::ranges::count(wrap(std::u32string(500, U'a')), '|'), 41);
}

}  // namespace
