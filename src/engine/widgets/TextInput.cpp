#include "engine/widgets/TextInput.h"

#include "engine/base/Text.h"
#include "engine/base/Time.h"
#include "engine/draw/Canvas.h"
#include "engine/draw/Label.h"
#include "engine/widgets/Binding.h"
#include "engine/widgets/Touch.h"

namespace {
constexpr double BLINK_SECONDS = 1;
constexpr float HINT_ALPHA = 0.5f;

// A stroke where the next letter of the label above it will stand.
class Caret : public Renderer {
public:
    void Draw(Canvas& canvas) override {
        if (const auto label = OwnNode().GetAbove<Label>()) canvas.Fill(label->CaretBox(), label->tint);
    }
};
}  // namespace

DESCRIBE(TextInput) {
    FIELD(text);
    FIELD(hint);
    FIELD(limit);
    FIELD(lines);
    FIELD(submit);
    FIELD(change);
    METHOD(OnSelect);
    METHOD(OnKey);
    METHOD(OnSubmit);
    METHOD(OnInput);
    METHOD(OnCompose);
}

void TextInput::OnCreate() {
    Node& own = OwnNode();
    own.touchable = true;
    onSubmit.Add(Binding::Method<>(*this, submit));
    onChange.Add(Binding::Method<>(*this, change));

    // A screen that binds the labels of a shared field to its own fields has renamed them.
    const Ref<Node> named = Binding::FindPart(own, text);
    textLabel = named ? named->Get<Label>() : own.GetBelow<Label>();
    if (!textLabel) return;
    if (const Ref<Node> node = own.FindChild("hint")) hintLabel = node->Get<Label>();
    if (!hint.empty()) {
        const Ref<Label> shows = hintLabel ? hintLabel : textLabel;
        shows->SetKey(hint);
        hintWords = shows->GetText();
    } else {
        value = textLabel->GetText();
    }
    textLabel->SetPlain(true);
    Show();
}

void TextInput::OnDestroy() {
    onChange.Clear();
    onSubmit.Clear();
    textLabel = hintLabel = nullptr;
    caret = nullptr;
}

void TextInput::SetValue(std::string_view to) {
    std::u32string points = Text::ToCodePoints(to);
    std::erase_if(points, [this](char32_t sign) { return sign == '\n' ? lines == 1 : sign < ' ' || sign == 0x7F; });
    if (limit > 0 && std::ssize(points) > limit) points.resize(limit);

    const std::string before = std::exchange(value, Text::FromCodePoints(points));
    Show();
    if (value != before) onChange();
}

void TextInput::Type(const std::string& typed) {
    unfinished.clear();
    SetValue(value + typed);
}

void TextInput::Submit() {
    onSubmit();
}

bool TextInput::IsSelected() const {
    return Touch::Selected() == &OwnNode();
}

void TextInput::SetSelected(bool selected) {
    if (selected != IsSelected()) Touch::Select(selected ? GetNode() : nullptr);
}

void TextInput::SetHint(const std::string& words) {
    hintWords = words;
    if (hintLabel) hintLabel->SetText(words);
    Show();
}

void TextInput::OnSelect(bool selected) {
    if (caret) std::exchange(caret, nullptr)->Destroy();
    if (selected && textLabel) {
        caret = Node::Create("Caret", textLabel->GetNode());
        caret->Add<Caret>();
    }
    Type(std::string(unfinished));
}

void TextInput::OnKey(Key key) {
    if (key != Key::BACKSPACE || value.empty() || !unfinished.empty()) return;
    const std::u32string points = Text::ToCodePoints(value);
    SetValue(Text::FromCodePoints(points.substr(0, points.size() - 1)));
}

void TextInput::OnSubmit() {
    if (!unfinished.empty()) return;  // this Enter belongs to the input method
    const bool full = lines > 0 && std::ranges::count(value, '\n') + 1 >= lines;
    full ? Submit() : Type("\n");
}

void TextInput::OnCompose(const std::string& sofar) {
    unfinished = sofar;
    Show();
}

void TextInput::OnFrame() {
    if (caret) caret->SetActive(std::fmod(Time::Real() - changedAt, BLINK_SECONDS) < BLINK_SECONDS / 2);
}

void TextInput::Show() {
    changedAt = Time::Real();
    if (!textLabel || !textLabel->GetNode()) return;
    const std::string typed = value + unfinished;
    const bool hints = typed.empty() && !caret;
    const bool hintsItself = hints && !hintLabel && !hintWords.empty();
    textLabel->SetText(hintsItself ? hintWords : typed);
    textLabel->GetNode()->alpha = hintsItself ? HINT_ALPHA : 1;
    if (textLabel->GetNode() != GetNode()) textLabel->GetNode()->SetActive(true);
    if (hintLabel) hintLabel->GetNode()->SetActive(hints);
}
