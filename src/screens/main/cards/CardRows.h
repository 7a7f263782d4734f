#pragma once

#include "engine/base/Geometry.h"
#include "engine/scene/Component.h"

class Camera;
class Grid;

// Keeps all of the party's cards on the screen. A full party's are a little smaller; in a tall window they stand in
// rows of three, and the road moves up to make room.
class CardRows : public Component {
    COMPONENT(CardRows, Component)

    // After cards have come or gone.
    void Fit();

private:
    void OnCreate() override;
    void OnFrame() override;
    void FitSideCard(int rows) const;
    void LowerView();
    float RoomBelow() const;

    Ref<Grid> charInfoBtnGrp;
    Ref<Node> bottomContainer, sideCard, rageGroup, charPanelBtn;

    float usualCardHeight = 0, usualButtonHeight = 0;
    int rows = 1;
    Vec2 fittedFor;
    Lease<Camera> camera;
    float usualView = 0;  // how high it looks
};
