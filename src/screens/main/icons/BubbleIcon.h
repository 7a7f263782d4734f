#pragma once

#include "engine/scene/Node.h"

class CoroutineManager;

// An icon that explains itself in a bubble for two seconds. Of all icons that share a routine's name, one speaks at a
// time. However the bubble ends, it is hidden and the depths are put back.
class BubbleIcon : public Component {
    COMPONENT(BubbleIcon, Component)

protected:
    // Raises the icon, which may be none, and its bubble above their neighbours.
    void Explain(const std::string& routineName, const Ref<Node>& icon, const Ref<Node>& bubble);
    void CloseBubble();

    void OnDisable() override { CloseBubble(); }

private:
    Routine DisplayInfoString();
    void Raise(int direction);

    Lease<CoroutineManager> runner;
    std::string name;
    Routine routine;
    Lease<Node> raisedIcon, raisedBubble;
    bool isOpen = false;
};
