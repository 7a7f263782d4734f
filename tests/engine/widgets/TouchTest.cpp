/*
 * Sends pointer, key and text input through the whole path, from Input over Loop::Step to
 * listeners, buttons, sliders and text fields, and compares what they report. Handlers append
 * words to a string, so one comparison covers both which events came and their order. Pauses
 * matter: a tap shortly after another is judged by what the first one hit, so tests that mean a
 * fresh tap let time pass first.
 */
#include "engine/widgets/Touch.h"

#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/Listener.h"
#include "engine/widgets/Slider.h"
#include "engine/widgets/TextInput.h"
#include "engine/widgets/Typewriter.h"
#include "tests/engine/widgets/WidgetTest.h"

namespace {
class TouchTest : public WidgetTest {
protected:
    // Both handlers write to the same string, each word with a space after it, so a full tap reads
    // "down up click ".
    TouchTest() {
        const Ref<Listener> listener = Listener::Of(node);
        listener->onPress = [this](const Ref<Node>&, bool down) { heard += down ? "down " : "up "; };
        listener->onClick = [this](const Ref<Node>&) { heard += "click "; };
    }

    Ref<Node> node = Box("Target", {.size = Vec2(200, 80)});
    std::string heard;
};

TEST_F(TouchTest, TheReleaseAlwaysArrivesButOnlyAnUndisturbedOneClicks) {
    // The cases share one node and run in this order. "covered" has to stay last, because its Busy
    // box is not taken away again and would catch the presses of any case after it.
    const struct {
        const char* what;
        std::function<void()> meanwhile;
        const char* expected;
    } cases[] = {
        {"held long", [] { Loop::Run(2); }, "down up click "},
        {"trembled",
         [] {
             MoveTo({4, 4});
         },
         "down up click "},
        {"left the box",
         [] {
             MoveTo({400, 0});
         },
         "down up "},
        {"lost the focus", [] { Loop::SetFocus(false); }, "down up "},
        {"hidden", [this] { node->SetActive(false); }, "down up "},
        {"recycled", [this] { node->EndLives(); }, "down up "},
        {"recycled with what it stands in", [this] { node->Parent()->EndLives(); }, "down up "},
        {"covered", [this] { Box("Busy", {})->touchable = true; }, "down up "},
    };
    for (const auto& [what, meanwhile, expected] : cases) {
        heard.clear();
        // Undoes the case that hid the node; an inactive one would not hear the next press.
        node->SetActive(true);
        Press({});
        meanwhile();
        Release();
        EXPECT_EQ(heard, expected) << what;
        EXPECT_TRUE(Input::WentUp()) << what;
    }
}

TEST_F(TouchTest, OnlyTheFrontBoxHearsWhileTheSceneSeesThePointer) {
    const Ref<Node> front = Box("Front", {.size = Vec2(50, 50)});
    // Even a disabled button takes the touch from the box behind it, while Input still tells the
    // scene that the pointer went down.
    front->Add<Button>()->SetEnabled(false);
    Press({});
    EXPECT_TRUE(Input::WentDown());
    Release();
    EXPECT_EQ(heard, "");
    const Vec2 before = Input::Pointer();
    MoveTo({3, 5});
    EXPECT_EQ(Input::Pointer() - before, Vec2(3, 5));

    front->touchable = false;
    // Without this pause the tap would count as the second of two quick ones and be held to what
    // the first one hit, which was the front box.
    Loop::Run(0.5);
    Tap({});
    EXPECT_EQ(heard, "down up click ");
}

TEST_F(TouchTest, TheSecondOfTwoQuickTapsReachesOnlyWhatTheFirstOneDid) {
    const Ref<Node> popup = Box("Popup", {});
    Listener::Of(popup)->onClick = [this](const Ref<Node>&) { heard += "popup "; };
    // A second tap is quick after a pause of 0.45 seconds but not after 0.55, and near at a
    // distance of 40 units but not at 80. If it is both, it acts only on what the first tap hit.
    // Otherwise it is swallowed, yet still counts as taken, so that the scene behind a closing
    // window does not get it either.
    const struct {
        const char* what;
        bool popupAtFirst, popupThen;
        float pause;
        Vec2 second;
        const char* expected;
        bool taken;
    } cases[] = {
        {"the same button", false, false, 0.1f, {5, 0}, "down up click down up click ", true},
        {"a popup opened", false, true, 0.1f, {40, 0}, "down up click ", true},
        {"a popup opened before a slow double click", false, true, 0.45f, {5, 0}, "down up click ", true},
        {"the finger went elsewhere", false, true, 0.1f, {80, 0}, "down up click popup ", true},
        {"it was there to read", false, true, 0.55f, {5, 0}, "down up click popup ", true},
        {"a window closed over a button", true, false, 0.1f, {5, 0}, "popup ", true},
        {"a window closed over the scene", true, false, 0.1f, {300, 0}, "popup ", true},
        {"the scene", false, false, 0.1f, {300, 0}, "", false},
    };
    for (const auto& [what, popupAtFirst, popupThen, pause, second, expected, taken] : cases) {
        // Long enough that the last tap of one case does not count as the first of the next.
        Loop::Run(1);
        heard.clear();
        popup->SetActive(popupAtFirst);
        // The first tap goes to the middle, on the target, unless the case is about the scene;
        // then both taps fall at x 300, outside the target.
        Tap(second.x > 200 ? second : Vec2());
        popup->SetActive(popupThen);
        Loop::Run(pause);
        Tap(second);
        EXPECT_EQ(heard, expected) << what;
        EXPECT_EQ(Touch::IsTaken(), taken) << what;
    }
}

TEST_F(TouchTest, AButtonThatHasPaidRestsWhereverItIsTapped) {
    const Ref<Node> other = Box("Other", {.size = Vec2(80, 80), .x = 300});
    Listener::Of(other)->onClick = [this](const Ref<Node>&) { heard += "other "; };
    Tap({});
    Press({60, 0});
    // Called while the finger is down: the release still brings "up" but no click.
    Touch::Rest();
    Release();
    // This is 120 units from the press before, too far for the rule about quick taps, so it is the
    // rest that silences it. The other box is not resting and clicks.
    Tap({-60, 0});
    Tap({300, 0});
    EXPECT_EQ(heard, "down up click down up other ");
    Loop::Run(0.5);
    Tap({});
    EXPECT_EQ(heard, "down up click down up other down up click ");
}

TEST_F(TouchTest, AHandlerMayFailOrDestroyItsNode) {
    const Ref<Button> button = node->Add<Button>();
    button->onClick.Add([] { throw GameError("no gold"); });
    // Runs although the handler before it threw; that error is collected and read with TakeErrors.
    // The second tap then finds no node, so "click " is heard once.
    button->onClick.Add([](const Ref<Node>& clicked) { clicked->Destroy(); });
    Tap({});
    Tap({});
    EXPECT_FALSE(node);
    EXPECT_EQ(heard, "down up click ");
    EXPECT_EQ(TakeErrors().size(), 1u);
}

TEST_F(TouchTest, DoubleClickHoverTooltipAndDrop) {
    const Ref<Listener> bin = Listener::Of(Box("Bin", {.size = Vec2(80, 80), .x = 300}));
    std::string told;
    bin->onDoubleClick = [&](const Ref<Node>&) { told += "double "; };
    bin->onHover = [&](const Ref<Node>&, bool over) { told += over ? "in " : "out "; };
    bin->onTooltip = [&](const Ref<Node>&, bool show) { told += show ? "tip " : "untip "; };
    bin->onDragOver = [&](const Ref<Node>&) { told += "over "; };
    bin->onDrop = [&](const Ref<Node>&, const Ref<Node>& dropped) { told += dropped->Name(); };
    // Resting over the bin gives "in" and then "tip", the first tap takes the tooltip away and the
    // second makes the double click. The drag begins on the target, hence "out". Its last two
    // frames, at x 270 and 300, are both over the bin, but "over" comes once.
    MoveTo({300, 0});
    Loop::Run(1.1);
    Tap({300, 0});
    Tap({300, 0});
    Drag({}, {300, 0});
    Release();
    EXPECT_EQ(told, "in tip untip double out over Target");
}

TEST_F(TouchTest, AButtonShowsItsStateAlsoWhenSwitchedWhileHidden) {
    const Ref<Sprite> sprite = node->Add<Sprite>();
    sprite->SetArt("ui/btn_gold");
    const Ref<Node> word = Box("Word", {.size = Vec2(10, 10), .y = 3}, node);
    const Ref<Button> button = node->Add<Button>();
    Press({});
    EXPECT_NE(sprite->ShownPicture(), sprite->GetPicture());
    // A pressed button shows another picture and moves what stands on it 4 units down, from 3 to
    // -1. Hiding it must undo both at once, without a step.
    EXPECT_EQ(word->LocalPosition().y, -1);

    node->SetActive(false);
    EXPECT_EQ(sprite->ShownPicture(), sprite->GetPicture());
    EXPECT_EQ(word->LocalPosition().y, 3);
    // Switched while inactive, the button changes its picture right away instead of waiting to be
    // shown.
    button->SetEnabled(false);
    EXPECT_NE(sprite->ShownPicture(), sprite->GetPicture());
}

TEST_F(TouchTest, ABarFillsItsFrontAndWhatLiesOnIt) {
    const Ref<Sprite> front = Box("Front", {.size = Vec2(100, 20)}, node)->Add<Sprite>();
    const Ref<Sprite> sheen = Box("Sheen", {.size = Vec2(100, 20)}, front->GetNode())->Add<Sprite>();
    // Nobody hands the sprites to the slider: it finds them below its node and fills the front as
    // well as the sheen that lies on it.
    node->Add<Slider>()->SetValue(0.4f);
    EXPECT_EQ(front->Fill(), 0.4f);
    EXPECT_EQ(sheen->Fill(), 0.4f);
}

TEST_F(TouchTest, ASliderTellsInsideItsSetterAndOnlyOfChanges) {
    Box("Thumb", {.size = Vec2(40, 40)}, node);
    const Ref<Slider> slider = node->Add<Slider>();
    std::vector<float> told;
    slider->onChange.Add([&] {
        told.push_back(slider->Value());
        // Setting the value from inside its own handler must not call the handler again. It does
        // not, since the value stays the same.
        slider->SetValue(slider->Value());
    });
    // The repeated 0.5 and NAN tell nothing, and 7 is held to 1, which leaves two reports.
    for (float value : {0.5f, 0.5f, NAN, 7.0f}) slider->SetValue(value);
    EXPECT_EQ(told, (std::vector{0.5f, 1.0f}));

    Press({95, 0});  // the thumb, off its middle, does not jump
    EXPECT_EQ(slider->Value(), 1);
    // The thumb's middle travels 200 - 40 = 160 units, from -80 to 80. It was taken at 95, 15 off
    // its middle, so the pointer at 55 puts it at 40 and the value at (40 + 80) / 160 = 0.75. The
    // height of the pointer does not matter.
    MoveTo({55, 300});
    EXPECT_NEAR(slider->Value(), 0.75, 0.001);
    EXPECT_NEAR(slider->Thumb()->LocalPosition().x, 40, 0.1);
}

TEST_F(TouchTest, AFieldComposesCountsCodePointsAndKeepsItsHintOutOfItsValue) {
    const Ref<Label> label = Box("Text", {}, node)->Add<Label>();
    const Ref<TextInput> field = node->Add<TextInput>();
    field->limit = 3;
    field->SetHint("Name");
    field->onSubmit.Add([&] { heard = "sent " + field->Value(); });
    Input::Type("not selected");
    Loop::Step();
    EXPECT_EQ(label->GetText(), "Name");
    EXPECT_EQ(field->Value(), "");

    Tap({});
    Input::Type("등");
    // Text still being composed shows in the label but is not yet part of the value.
    Input::Compose("부");
    Loop::Step();
    EXPECT_EQ(label->GetText(), "등부");
    EXPECT_EQ(field->Value(), "등");

    // The typed text replaces what was being composed. The limit of 3 lets in one code point after
    // 등불, and Backspace removes it again before Enter submits.
    Input::Type("불\n골짜기");
    Input::SetKey(Key::BACKSPACE, true);
    Input::SetKey(Key::ENTER, true);
    Loop::Step();
    EXPECT_EQ(heard, "sent 등불");
    Tap({500, 0});
    EXPECT_FALSE(field->IsSelected());
}

TEST_F(TouchTest, AFieldEditsAtItsCaretAndScrollsToKeepItInView) {
    const Ref<Label> label = Box("Text", {.size = Vec2(160, 50)}, node)->Add<Label>();
    label->align.at = {0, 1};
    label->SetOverflow(Label::Overflow::CUT);
    Layout::Apply(*node);
    const Ref<TextInput> field = node->Add<TextInput>();
    // Keys and text take effect in the order in which they came in, all within one step, so the
    // keys place the caret for the text typed after them.
    const auto edit = [](std::vector<Key> keys, const std::string& typed) {
        for (const Key key : keys) Input::SetKey(key, true);
        Input::Type(typed);
        Loop::Step();
    };

    field->limit = 6;
    field->SetValue("등불ab");
    Tap({-95, 0});
    // The tap at the left edge puts the caret before 등. Right passes it, Delete removes 불 and x
    // goes in, giving 등xab. The next edit deletes a, and the limit of 6 leaves room for 123 out of
    // 12345.
    edit({Key::RIGHT, Key::DELETE}, "x");
    edit({Key::END, Key::LEFT, Key::BACKSPACE}, "12345");
    EXPECT_EQ(field->Value(), "등x123b");

    field->limit = 0;
    // A limit of 0 means none. The caret stands at the end after SetValue, so the cut label shows
    // the end of the text until Home brings back its beginning.
    field->SetValue("a lantern that is far too long for its field");
    EXPECT_TRUE(label->PrintedText().ends_with("its field")) << label->PrintedText();
    edit({Key::HOME}, "");
    EXPECT_TRUE(label->PrintedText().starts_with("a lantern")) << label->PrintedText();

    field->lines = 0;
    label->SetMaxLines(0);
    field->SetValue("111\n222\n333\n444");
    // The label has room for two lines and shows those at the caret, which is at the end.
    EXPECT_EQ(label->PrintedText(), "333\n444");
    edit({Key::UP}, "!");
    // Up from the fourth place of "333!" lands at the end of the shorter "222".
    edit({Key::UP}, "?");
    EXPECT_EQ(field->Value(), "111\n222?\n333!\n444");
    field->SetSelected(false);
    EXPECT_TRUE(label->PrintedText().starts_with("111"));
}

TEST_F(TouchTest, AFieldTakesOnlyWhatCanBeSeen) {
    Box("Text", {}, node)->Add<Label>();
    const Ref<TextInput> field = node->Add<TextInput>();
    const std::pair<const char*, const char*> cases[] = {
        {"\u3164\u3164", ""},  // a letter without a shape
        {"\u200B\u200D\u00AD\u2060\u202E", ""},
        {"\u0301\u0301", ""},  // accents on nothing
        {"e\u0301 \u0301a", "e\u0301 a"},
        {"\u0E19\u0E49\u0E33", "\u0E19\u0E49\u0E33"},  // Thai sets its tones above the letter
        {"등불 Ember\u3000\u00A0é", "등불 Ember\u3000\u00A0é"},
    };
    for (const auto& [typed, kept] : cases) {
        field->SetValue(typed);
        EXPECT_EQ(field->Value(), kept);
    }

    field->SetValue("ae\u0301");
    Tap({});
    Input::SetKey(Key::HOME, true);
    // The caret is now between a and e. Delete has to remove two code points, or the accent would
    // move over to the a.
    Input::SetKey(Key::RIGHT, true);
    Input::SetKey(Key::DELETE, true);
    Loop::Step();
    EXPECT_EQ(field->Value(), "a") << "an accent goes with its letter";
}

TEST_F(TouchTest, ATypewriterCountsLettersNotTagsAndBeginsAnew) {
    const Ref<Label> label = node->Add<Label>();
    const Ref<Typewriter> typewriter = node->Add<Typewriter>();
    label->SetText("[FFC145]lantern[-]");
    // Three letters in 0.17 seconds is a pace at which the seven of "lantern" are done by 0.37.
    // With the tags there are 18 characters, which would take more than twice as long.
    Loop::Run(0.17);
    EXPECT_EQ(label->visibleLetters, 3);
    Loop::Run(0.2);
    EXPECT_FALSE(typewriter->IsTyping() || label->visibleLetters);
    typewriter->ResetToBeginning();
    EXPECT_EQ(label->visibleLetters, 0);
}
}  // namespace
