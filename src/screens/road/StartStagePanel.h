#pragma once

#include "ui/panels/base/BasePanel.h"

class DrawPanel;
class Figure;
class Label;
class TrackEntry;
class ZYUIPartclePlay;

// The banner on entering a map: the house flies over the road while the stage's number runs up.
class StartStagePanel : public BasePanel {
    COMPONENT(StartStagePanel, BasePanel)
    struct Opening {
        static constexpr UI_PANEL PANEL = UI_PANEL::STARTSTAGE_PANEL;
        int stage = 0;
        Action onLanded;
    };

    void Init(UI_PANEL id, const Args& arguments) override;

private:
    void MakeEffects();
    Routine CountUp();
    void OnAnimComplete(const Ref<TrackEntry>& track);
    void OnAnimEvent(const Ref<TrackEntry>& track, const std::string& event);
    void Land();

    Ref<Node> fxPivot;
    Ref<DrawPanel> pivotPanel;
    Ref<Label> labelJump, labelJumpStage;
    Ref<ZYUIPartclePlay> fxWarp;
    Ref<Figure> anim;
    Opening flight;
};
