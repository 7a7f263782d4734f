/*
 * Checks what labels print, how they break, shrink and cut their text, and how large it comes out.
 * Most of this is read straight from the label, without drawing. The tests of colours and widths
 * capture the screen and examine its pixels, since they compare the measured text with what is
 * really drawn. Labels are written in one style with a limit on lines, where 0 leaves the number
 * open.
 */
#include "engine/content/Texts.h"
#include "engine/draw/Fonts.h"
#include "tests/engine/draw/DrawTest.h"

namespace {

class LabelTest : public DrawTest {
protected:
    // A side of 0 is open.
    Ref<Label> Write(std::string_view text, Vec2 size = {}, int lines = 1) {
        const Ref<Node> node = Node::Create("label", root);
        node->placement.size = size;
        const Ref<Label> label = node->Add<Label>();
        label->SetStyle("body");
        label->SetMaxLines(lines);
        label->SetText(text);
        return label;
    }

    // Counts exact matches, so the blended pixels on the edges of letters are left out.
    int Count(Color colour) const {
        const auto byte = [](float channel) { return static_cast<uint8_t>(channel * 255); };
        return static_cast<int>(
            std::ranges::count(seen.pixels, Pixel{byte(colour.r), byte(colour.g), byte(colour.b), 255}));
    }
};

TEST_F(LabelTest, OnlyColourTagsAreTags) {
    // A tag is six or eight hex digits, or the minus that closes one, and a minus with nothing
    // open vanishes too. Five digits, a # or other words stay as text. A typed backslash and n
    // becomes a line break.
    const std::pair<const char*, const char*> cases[] = {
        {"[-][FFC145]gold[-] [FFC14580]faint[-][-]", "gold faint"},
        {"[Epic] [] [{0}] [FFC14] [#FFC14] [GGGGGG] [", "[Epic] [] [{0}] [FFC14] [#FFC14] [GGGGGG] ["},
        {"one\\ntwo\r\nthree", "one\ntwo\nthree"},
        {"broken \xE3\x81 bytes\xFF", "broken \uFFFD bytes\uFFFD"},
    };
    for (const auto& [text, printed] : cases) EXPECT_EQ(Write(text, {}, 0)->PrintedText(), printed);

    const Ref<Label> typed = Write("[FF0000]me[-]\\n");
    typed->SetPlain(true);
    EXPECT_EQ(typed->PrintedText(), "[FF0000]me[-]\\n");
}

TEST_F(LabelTest, LinesBreakAtBlanksAndBetweenClusters) {
    // Blanks at a break are dropped, and the Japanese full stop takes a letter along rather than
    // begin a line. At width 5 nothing fits, so each line holds one Thai cluster with its marks. A
    // word wider than the line is parted.
    const std::tuple<const char*, float, const char*> cases[] = {
        {"heroes carry  the light", 130, "heroes carry\nthe light"},
        {"빛을 나르는 영웅들", 110, "빛을 나르는\n영웅들"},
        {"英雄は光を運ぶ。", 138, "英雄は光を運\nぶ。"},
        {"น้ำแข็งที่", 5, "น้ำ\nแข็\nง\nที่"},
        {"a WWWWWW", 62, "a\nWWW\nWWW"},
        {"the light x 74", 100, "the light\nx 74"},
    };
    for (const auto& [text, width, printed] : cases) {
        const Ref<Label> label = Write(text, {}, 0);
        label->SetWrapWidth(width);
        EXPECT_EQ(label->PrintedText(), printed);
        EXPECT_EQ(label->Size().y, 25 * label->LineCount());
    }
}

TEST_F(LabelTest, TooLongATextShrinksAndThenIsCut) {
    const float whole = Write("Lantern Vale")->Size().x;
    // With 85 percent of the width the letters get smaller and the words stay whole; half a unit
    // is left for rounding.
    const Ref<Label> shrunk = Write("Lantern Vale", {whole * 0.85f, 0});
    EXPECT_EQ(shrunk->PrintedText(), "Lantern Vale");
    EXPECT_LE(shrunk->TextSize().x, whole * 0.85f + 0.5f);

    const float word = Write("Lanternvale")->Size().x;
    EXPECT_EQ(Write("Lanternvale", {word * 0.85f, 0}, 2)->PrintedText(), "Lanternvale") << "it is parted last of all";

    shrunk->SetOverflow(Label::Overflow::CUT);
    EXPECT_EQ(shrunk->PrintedText(), "Lantern…");
    EXPECT_EQ(shrunk->Size().y, 25);

    const Ref<Label> cut = Write("one two three four five six seven eight", {70, 0}, 2);
    EXPECT_EQ(cut->PrintedText(), "one two\nthree f…");
    // Lines are 1.25 times the letter size, so the letters went from 20 down to 15 before the text
    // was cut.
    EXPECT_EQ(cut->Size().y, 2 * 15 * 1.25f);
}

TEST_F(LabelTest, AHiddenLabelHasItsSizeAtOnceAndKeysFollowTheTexts) {
    const Ref<Label> label = Write("");
    // The size must be right although a hidden label is not drawn.
    label->GetNode()->SetActive(false);
    label->SetKey("UI_OK");
    const float before = label->Size().x;
    Texts::SetSource([](const std::string& key) { return "the text of " + key; });
    EXPECT_EQ(label->GetText(), "the text of UI_OK");
    EXPECT_GT(label->Size().x, before + 50);

    // Text set by hand replaces the key, so the next change of source passes it by.
    label->SetText("mine");
    Texts::SetSource([](const std::string&) { return "other"; });
    EXPECT_EQ(label->GetText(), "mine");
}

TEST_F(LabelTest, EveryScriptHasAFontAndTakesColourTags) {
    // Looks up a font for each sign starting from "head", so the signs it lacks must be found in
    // another font.
    for (const char32_t sign : std::u32string_view(U"a한かカ漢简繁ไ▲▼…₩฿"))
        EXPECT_TRUE(Fonts::For(sign, *Fonts::Find("head")).Has(sign)) << static_cast<int>(sign);

    const Ref<Label> label = Write("[FF0000]한글[00FF00]ไทย[-][-][0000FF]漢字");
    // Large letters have enough fully covered pixels for the exact count.
    label->SetFontSize(40);
    Look();
    for (const Color colour : {RED, GREEN, BLUE}) EXPECT_GT(Count(colour), 100) << colour.ToHex();

    // Tags are not letters: two Korean and three Thai signs make the five, and the blue ones stay
    // hidden.
    label->visibleLetters = 5;
    Look();
    EXPECT_GT(Count(GREEN), 100);
    EXPECT_EQ(Count(BLUE), 0);
}

TEST_F(LabelTest, WordsKeepTheirMeasureOnEveryScreen) {
    const Ref<Label> label = Write("Lantern Vale, a warm millionfold illumination");
    label->tint = GREEN;
    for (const int px : {18, 22, 26, 30}) {
        label->SetFontSize(px);
        // With 1280 by 720 as the base, these screens scale by 0.75 and 1.25, so letters fall on
        // uneven pixel sizes.
        for (const Vec2 screen : {Vec2{960, 720}, Vec2{1600, 900}}) {
            Screen::SetSize(screen.x, screen.y);
            Look();
            int widest = 0;
            for (int y = 0; y < seen.height; ++y)
                for (int x = seen.width / 2; x < seen.width; ++x)
                    if (seen.At(x, y).g > 128 && seen.At(x, y).r < 128) widest = std::max(widest, x - seen.width / 2);
            // The label is centred, so half its measured width should reach the rightmost green
            // pixel, within one pixel beyond and 7 percent short.
            const float measured = label->TextSize().x / 2 * Screen::PixelsPerUnit();
            EXPECT_LE(widest, measured + 1) << px << " on " << screen.x;
            EXPECT_GE(widest, measured * 0.93f) << px << " on " << screen.x;
        }
    }
}

TEST_F(LabelTest, TheCaretFollowsTypedBlanks) {
    const Ref<Label> label = Write("ab", {200, 40});
    label->align.at.x = 0;
    const float afterLetters = label->CaretBox(label->LetterCount())->min.x;
    // Aligned left in a box 200 wide, the text starts at -100, and the caret stands at its end.
    EXPECT_NEAR(afterLetters, -100 + label->TextSize().x, 1);
    label->SetText("ab  ");
    // Blanks at the end must count for the caret, or it would stand still while they are typed.
    EXPECT_GT(label->CaretBox(label->LetterCount())->min.x, afterLetters + 8);
}

}  // namespace
