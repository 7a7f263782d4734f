#pragma once

#include "engine/draw/Screen.h"
#include "engine/draw/UIRoot.h"
#include "engine/widgets/Input.h"
#include "engine/widgets/Layout.h"
#include "tests/support/EngineTest.h"

// An empty interface, nodes to put in it, and a finger that counts in units from the middle of the screen.
class WidgetTest : public EngineTest {
protected:
    Ref<Node> Box(const std::string& name, Placement placement, const Ref<Node>& parent = nullptr) {
        const Ref<Node> node = Node::Create(name, parent ? parent : root);
        node->placement = std::move(placement);
        Layout::Apply(*node);
        return node;
    }

    static void MoveTo(Vec2 units) {
        Input::MovePointer(Screen::Size() / 2 + units * Screen::PixelsPerUnit());
        Loop::Step();
    }
    static void Press(Vec2 units) {
        MoveTo(units);
        Input::SetButton(0, true);
        Loop::Step();
    }
    static void Release() {
        Input::SetButton(0, false);
        Loop::Step();
    }
    static void Tap(Vec2 units) {
        Press(units);
        Release();
    }

    // In ten frames, leaving the finger down.
    static void Drag(Vec2 from, Vec2 way) {
        Press(from);
        for (int frame = 1; frame <= 10; ++frame) MoveTo(from + way * frame / 10);
    }

    Ref<Node> root = UIRoot::Create();
};
