/*
 * Gives drawing tests a fresh interface root, helpers that put coloured boxes on it, and a probe
 * for single pixels. A test builds nodes with Box, fills them with Show or Paint, calls Look, and
 * then asks Is about the colours. Is reads the bitmap that Look stored, so a change to the scene
 * needs another Look before it counts.
 */
#pragma once

#include "engine/draw/Camera.h"
#include "engine/draw/Display.h"
#include "engine/draw/DrawList.h"
#include "engine/draw/DrawPanel.h"
#include "engine/draw/Label.h"
#include "engine/draw/Pictures.h"
#include "engine/draw/Screen.h"
#include "engine/draw/Sprite.h"
#include "engine/draw/UIRoot.h"
#include "tests/support/EngineTest.h"

// An empty interface to put things on, and a way to look at it.
class DrawTest : public EngineTest {
protected:
    static constexpr Color RED{1, 0, 0}, GREEN{0, 1, 0}, BLUE{0, 0, 1};

    // Left half red, right half blue.
    static const Picture& Halves() {
        return Pictures::FromSvg("halves", R"(<svg width="100" height="100"><path d="M0 0H50V100H0Z" fill="#FF0000"/>)"
                                           R"(<path d="M50 0H100V100H50Z" fill="#0000FF"/></svg>)");
    }

    static Ref<Node> Box(const Ref<Node>& parent, Vec2 size, Vec3 at = {}, std::string name = "box") {
        const Ref<Node> node = Node::Create(std::move(name), parent);
        node->size = size;
        node->SetLocalPosition(at);
        return node;
    }

    static Ref<Sprite> Show(const Ref<Node>& node, const Picture& picture) {
        // The size is read before the sprite is added and set again last, so the picture is
        // stretched to the box whatever size it brings.
        const Vec2 size = node->size;
        const Ref<Sprite> sprite = node->Add<Sprite>();
        sprite->SetPicture(&picture);
        sprite->SetSize(size);
        return sprite;
    }

    static Ref<Sprite> Paint(const Ref<Node>& node, Color colour) {
        // A white picture takes on the tint exactly, so one picture serves for all colours.
        const Ref<Sprite> sprite = Show(
            node,
            Pictures::FromSvg("white", R"(<svg width="8" height="8"><path d="M0 0H8V8H0Z" fill="#FFFFFF"/></svg>)"));
        sprite->tint = colour;
        return sprite;
    }

    void Look() { seen = Display::Capture(); }

    // Whether the last look saw that colour at a place in units from the middle of the screen.
    testing::AssertionResult Is(Vec2 place, Color wanted, float within = 0.04f) const {
        // Bitmap rows run downwards, hence the minus. On 1280 by 720 with one pixel a unit, {0,
        // 80} is column 640, row 280.
        const Vec2 at = Screen::Size() / 2 + Vec2(place.x, -place.y) * Screen::PixelsPerUnit();
        const Pixel pixel = seen.At(static_cast<int>(at.x), static_cast<int>(at.y));
        const Color found = Color::Bytes(pixel.r, pixel.g, pixel.b), off = found - wanted;
        // The channel that is furthest off decides; alpha is not compared.
        if (std::max({std::abs(off.r), std::abs(off.g), std::abs(off.b)}) <= within) return testing::AssertionSuccess();
        return testing::AssertionFailure() << found.ToHex() << " in place of " << wanted.ToHex();
    }

    // Made along with the fixture, so the root exists before the test body runs.
    Ref<Node> root = UIRoot::Create();
    Bitmap seen;
};
