#pragma once

#include "engine/scene/Node.h"
#include "ui/panels/links/MainScreenParts.h"

class Label;
class MoveTween;

// The reminder of the next present on the road. It slides in, stays while the present can be fetched, and leads there.
class StartDashAlarmPanel : public Component, public App::UI::IStartDashAlarmPanel {
    COMPONENT(StartDashAlarmPanel, Component)

    // A new player's first minutes stay clear of it.
    void Init() override;
    void SetStep() override;
    void Show() override;

private:
    void OnCreate() override;
    void Leave();
    void OnArrived();
    void OnClick();

    Ref<Label> labelMsg;
    Ref<MoveTween> slide;
    bool isLeaving = false;
};
