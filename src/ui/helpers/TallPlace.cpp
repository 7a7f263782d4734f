#include "ui/helpers/TallPlace.h"

#include "engine/draw/Screen.h"
#include "engine/draw/Sprite.h"
#include "engine/widgets/Layout.h"

DESCRIBE(TallPlace) {}

namespace {
constexpr float TALL = 1.25f, FULL_HEIGHT = Screen::DESIGN_SIZE.x * 16 / 9;
}

void TallPlace::Give(const Ref<Node>& node, Vec2 at, float scale, std::string_view art) {
    const Ref<TallPlace> place = node->Add<TallPlace>();
    place->at = at;
    place->scale = scale;
    place->usualX = node->placement.x;
    place->usualY = node->placement.y;
    if (const auto sprite = node->Get<Sprite>(); sprite && !art.empty()) {
        place->art = art;
        place->usualArt = sprite->AtlasPath() + "/" + sprite->SpriteName();
    }
    Screen::Resized().Add(On(place, &TallPlace::Fit));
    place->Fit();
}

bool TallPlace::IsWindowTall() {
    return Screen::Units().y > Screen::Units().x * TALL;
}

void TallPlace::Fit() {
    const bool isTall = IsWindowTall();
    const float share = std::min(1.0f, Screen::Units().y / FULL_HEIGHT);
    Node& node = OwnNode();
    node.placement.x = isTall ? at.x * share : usualX;
    node.placement.y = isTall ? at.y * share : usualY;
    node.SetLocalScale(Vec3::All(isTall ? scale * share : 1));
    if (!art.empty()) node.Get<Sprite>()->SetArt(isTall ? art : usualArt);
    Layout::Refresh(node);
}
