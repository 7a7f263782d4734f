#pragma once

#include "engine/scene/Node.h"

class Button;
class Label;

// One language of the options. A tap asks before it changes anything.
class OptionLanguageItem : public Component {
    COMPONENT(OptionLanguageItem, Component)

    void SetData(const std::string& code, const std::string& name, Handler<const std::string&> onChosen);
    void SelectData(bool isSelect);
    const std::string& Index() const { return index; }

private:
    void OnClickButton();
    void OnClickYes() { callBack(index); }

    Ref<Node> button, goCheck;
    Ref<Label> label;
    std::string index;  // the language's code
    Handler<const std::string&> callBack;
};
