#pragma once

#include "engine/widgets/Slider.h"

class ScrollView;

// Shows how far a scroll view has moved and how much of it is seen, and moves it. Without a view, code drives it.
class ScrollBar : public Slider {
    COMPONENT(ScrollBar, Slider)

    ScrollBar() { flow = Flow::DOWN; }

    void SetView(const Ref<ScrollView>& scrollView);

    float barSize = 0.3f;  // the thumb's share of the length

private:
    void OnCreate() override;
    void OnLateFrame() override;
    void PlaceThumb() override;
    void MoveView();

    std::string of;
    Lease<ScrollView> view;
    bool following = false;
};
