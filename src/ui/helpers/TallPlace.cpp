/*
 * Moves a node between its usual placement and one for tall windows, when it is created and at
 * each resize. Give attaches the component and fills in its values; Fit then applies whichever
 * side the window calls for.
 */
#include "ui/helpers/TallPlace.h"

#include "engine/draw/Screen.h"
#include "engine/draw/Sprite.h"
#include "engine/widgets/Layout.h"

DESCRIBE(TallPlace) {
    FIELD(at, scale);
}

namespace {
constexpr float TALL = 1.25f, FULL_HEIGHT = Screen::DESIGN_SIZE.x * 16 / 9;
}

void TallPlace::Give(const Ref<Node>& node, Vec2 at, float scale, std::string_view art) {
    const Ref<TallPlace> place = node->Add<TallPlace>();
    place->at = at;
    place->scale = scale;
    // Both pictures are set only when there is a sprite, so a filled `art` tells Fit that it can
    // use one.
    if (const auto sprite = node->Get<Sprite>(); sprite && !art.empty()) {
        place->art = art;
        place->usualArt = sprite->AtlasPath() + "/" + sprite->SpriteName();
    }
    place->Fit();
}

bool TallPlace::IsWindowTall() {
    return Screen::Units().y > Screen::Units().x * TALL;
}

void TallPlace::OnCreate() {
    // Must be copied before Fit, which clears the edges.
    usual = OwnNode().placement;
    Screen::Resized().Add(On(this, &TallPlace::Fit));
    Fit();
}

void TallPlace::Fit() {
    const bool isTall = IsWindowTall();
    // With a full height of 1280, a window of 960 units gives 0.75; higher ones stay at 1.
    const float share = std::min(1.0f, Screen::Units().y / FULL_HEIGHT);
    Node& node = OwnNode();
    Placement& place = node.placement;
    if (isTall) {
        place.left = place.right = place.top = place.bottom = std::nullopt;
        place.x = at.x * share;
        place.y = at.y * share;
    } else {
        // Only the position goes back; the rest of the placement was never touched.
        std::tie(place.left, place.right, place.top, place.bottom, place.x, place.y) =
            std::tie(usual.left, usual.right, usual.top, usual.bottom, usual.x, usual.y);
    }
    node.SetLocalScale(Vec3::All(isTall ? scale * share : 1));
    if (!art.empty()) node.Get<Sprite>()->SetArt(isTall ? art : usualArt);
    Layout::Refresh(node);
}
