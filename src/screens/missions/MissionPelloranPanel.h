#pragma once

#include "ui/panels/base/TSBasePanel.h"

class FadeTween;
class Figure;
class UISkeletonCharactersManager;

// The night post, a goose with a basket, takes a party along. It ends by itself.
class MissionPelloranPanel : public TSBasePanel {
    COMPONENT(MissionPelloranPanel, TSBasePanel)
    struct Opening {
        static constexpr UI_PANEL PANEL = UI_PANEL::MISSION_PELLORAN_PANEL;
        int64_t mission = 0;
    };

    void Init(UI_PANEL id, const Args& arguments) override;

private:
    void OnCreate() override;
    Ref<Figure> LoadLayer(const char* path, const Ref<Node>& parent) const;
    void MakeSeats();
    void SeatParty(const std::vector<int>& party);
    void OnAnimEvent(const std::string& name);
    void Leave();

    Ref<UISkeletonCharactersManager> animManager;
    Ref<Node> panelBack, panelFront, buttonClose, background;
    Vec3 initPosition;
    float timeScale = 1;

    // Before and behind the party.
    Ref<Figure> pelloranBack, pelloranFront;
    Ref<Node> seats;  // between the two, moving with her
};
