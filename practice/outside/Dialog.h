#pragma once

#include <string>
#include <vector>

#include "engine/base/Event.h"
#include "engine/scene/Node.h"

// What the stand-ins show above the game.
namespace Practice::Dialog {

struct Choice {
    std::string name;  // of its button's node
    std::string label;
    Action chosen;
};

// A window with a button for each choice; any of them closes it. All its texts may be text keys.
Ref<Node> Ask(const std::string& title, const std::string& text, const std::vector<Choice>& choices);
// A full screen with a close button.
Ref<Node> PlayVideo(Action closed);
// A slip at the top that takes no touches.
Ref<Node> Notify(const std::string& title, const std::string& text);

void SetText(const Ref<Node>& dialog, const std::string& text);
void Close(const Lease<Node>& dialog);  // harmless when it has gone

}  // namespace Practice::Dialog
