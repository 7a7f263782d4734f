#pragma once

#include "engine/scene/Node.h"

// Lets the label of its node appear letter by letter; anew whenever it is enabled or the text changes.
class Typewriter : public Component {
    COMPONENT(Typewriter, Component)

    void ResetToBeginning();
    void Finish();
    bool IsTyping() const { return typing; }

    float speed = 20;  // letters a second
    Event<> onFinished;

private:
    void OnEnable() override { ResetToBeginning(); }
    void OnLateFrame() override;
    void OnDisable() override;
    void OnDestroy() override { onFinished.Clear(); }

    std::string text;
    float letters = 0;
    bool typing = false;
};
