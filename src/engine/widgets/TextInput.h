#pragma once

#include "engine/scene/Node.h"
#include "engine/widgets/Input.h"

class Label;

// A field to type in. It takes keys and input methods while it is the selected node, and shows its hint while empty.
// A touch and the arrow keys move its caret; a text that is too long scrolls to keep the caret in view.
class TextInput : public Component {
    COMPONENT(TextInput, Component)

    const std::string& Value() const { return value; }

    // Cuts to the limit and puts the caret at the end. `onChange` is raised inside this call, and only when the text
    // differs.
    void SetValue(std::string_view to);

    // As if typed, and as if Enter was pressed.
    void Type(const std::string& typed);
    void Submit();

    bool IsSelected() const;
    void SetSelected(bool selected);

    void SetHint(const std::string& words);

    int limit = 0;  // in code points; 0: none
    int lines = 1;  // with any other number Enter breaks the line
    Event<> onChange, onSubmit;

private:
    void OnCreate() override;
    void OnFrame() override;
    void OnDisable() override { SetSelected(false); }
    void OnDestroy() override;

    void OnSelect(bool selected);
    void OnPress(bool down);
    void OnKey(Key key);
    void SelectNext();
    void OnSubmit();
    void OnInput(const std::string& typed) { Type(typed); }
    void OnCompose(const std::string& sofar);
    void Replace(int from, int to, std::string_view with);
    bool Takes(char32_t sign, char32_t before) const;
    void MoveCaret(int to);
    void MoveCaretNear(Vec2 inLabel);
    int Length() const;
    void Show();
    void ScrollToCaret(const std::u32string& letters, int before);

    std::string text = "Text", hint, submit, change;
    std::string value, unfinished, hintWords;
    Ref<Label> textLabel, hintLabel;  // no hintLabel where the text's own label shows the hint
    Ref<Node> caret;
    int cursor = 0;    // the code point of the value that the caret stands before
    int scrolled = 0;  // so many code points are out of view at the start
    double changedAt = 0;
};
