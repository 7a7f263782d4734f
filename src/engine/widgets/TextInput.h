#pragma once

#include "engine/scene/Node.h"
#include "engine/widgets/Input.h"

class Label;

// A field to type in. It takes keys and input methods while it is the selected node, and shows its hint while empty.
class TextInput : public Component {
    COMPONENT(TextInput, Component)

    const std::string& Value() const { return value; }

    // Cuts to the limit. `onChange` is raised inside this call, and only when the text differs.
    void SetValue(std::string_view to);

    // As if typed, and as if Enter was pressed.
    void Type(const std::string& typed);
    void Submit();

    bool IsSelected() const;
    void SetSelected(bool selected);

    const Ref<Label>& TextLabel() const { return textLabel; }
    const Ref<Label>& HintLabel() const { return hintLabel; }  // none when the text's own label shows the hint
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
    void OnKey(Key key);
    void OnSubmit();
    void OnInput(const std::string& typed) { Type(typed); }
    void OnCompose(const std::string& sofar);
    void Show();

    std::string text = "Text", hint, submit, change;
    std::string value, unfinished, hintWords;
    Ref<Label> textLabel, hintLabel;
    Ref<Node> caret;
    double changedAt = 0;
};
