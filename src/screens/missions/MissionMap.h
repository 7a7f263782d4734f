#pragma once

#include <array>
#include <optional>

#include "engine/scene/Node.h"
#include "net/records/SoloMission.h"

class Grid;
class Label;
class MissionPanelWorldMapContainer;
class MissionPointItem;
class Sprite;

// The player's missions on the map: a pin for each place, which opens the cards of its missions, and buttons that lead
// from one place to the next.
class MissionMap : public Component {
    COMPONENT(MissionMap, Component)
    using SoloMission = App::Net::SoloMission;

    // Draws all missions anew, with every pin closed.
    void SetMissionPoints();
    void CloseAll();
    // The map on whose part of the world the mission lies; 0 for an unknown one.
    int MapOf(int64_t mission) const;

    Handler<const SoloMission&> onMission;  // a card was touched

private:
    struct MissionPoint {
        RECORD(MissionPoint)
        void SetMissions(const std::vector<Ref<SoloMission>>& missions, const Handler<const SoloMission&>& onTouch);
        bool HasState(int state, bool isFull) const;
        bool IsOpen() const;
        void SetOpen(bool open) const;
        void ShowStarted(bool show) const;

        Ref<Node> button;  // its name holds the number of the point and of the map: "P4M2"
        Ref<Grid> grid;
        Ref<Label> labelNum;
        Ref<Sprite> glow;
        std::vector<Ref<MissionPointItem>> items;
    };
    // The places with a mission in one state, one after another.
    struct Tour {
        std::vector<size_t> points;
        size_t next = 0;
    };

    void OnCreate() override;
    void OnFrame() override;
    void FitWindow();
    void FitPoints();
    void OnClickButtonMapPoint(const Ref<Node>& button);
    void Turn(const Ref<Node>& button);  // opens what lies there, or closes it
    void OnClickButtonMissionFilter();
    void GoOn(Tour& tour);
    void OnClickButtonMissionState1() { GoOn(tours[0]); }
    void OnClickButtonMissionState2() { GoOn(tours[1]); }
    void OnClickButtonMissionState3() { GoOn(tours[2]); }

    std::vector<MissionPoint> mapPoints;
    Ref<MissionPanelWorldMapContainer> worldMapContainer;
    Ref<Node> mapLying, mapUpright;
    Ref<Node> btnMissionFilter, iconCheckBtnMissionFilter, btnMissionS1, btnMissionS2, btnMissionFullProgress;
    Ref<Label> labelNumMissionS1, labelNumMissionS2, labelNumMissionFullProgress;

    std::array<Tour, 3> tours;
    std::optional<int> overCount;  // missions whose time is full, as drawn
    bool isShowInProgerssMission = true;
};
