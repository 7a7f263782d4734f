/*
 * Builds the root node of an interface and fits its size, scale and layout to the screen, at
 * creation and after each resize.
 */
#include "engine/draw/UIRoot.h"

#include "engine/draw/Camera.h"
#include "engine/draw/DrawPanel.h"
#include "engine/draw/Screen.h"
#include "engine/scene/Node.h"
#include "engine/widgets/Layout.h"

DESCRIBE(UIRoot) {}

Ref<Node> UIRoot::Create() {
    const Ref<Node> root = Node::Create("UI Root");
    root->SetLayer("UI");
    root->Add<DrawPanel>();
    root->Add<UIRoot>();
    ParseValue("UI, UI MainPanel", Node::Create("Camera", root)->Add<Camera>()->layers);
    return root;
}

void UIRoot::OnCreate() {
    Screen::Resized().Add(On(this, &UIRoot::Fit));
    Fit();
}

void UIRoot::Fit() {
    Node& node = OwnNode();
    node.placement.size = node.size = Screen::Units();
    // A box 720 units high becomes 2 high, whatever the screen.
    node.SetLocalScale(Vec3::All(2 / node.size.y));
    Layout::Apply(node);
}
