/*
 * Spreads the user's missions over the pins of a world map, where each pin opens a column of
 * cards. SetMissionPoints does the sorting, fills the pins and notes for each state button which
 * pins it tours. Clicks on pins and state buttons meet in Turn, which moves the map and opens one
 * pin while closing the others. OnFrame watches the window's shape and the number of missions
 * whose time is full, and fills the pins again when needed. Until the first SetMissionPoints sets
 * overCount, neither causes a refill.
 */
#include "screens/missions/MissionMap.h"

#include "core/enums/MissionState.h"
#include "engine/base/Log.h"
#include "engine/base/Numbers.h"
#include "engine/base/Text.h"
#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"
#include "engine/widgets/Grid.h"
#include "engine/widgets/Touch.h"
#include "model/user/User.h"
#include "screens/missions/MissionPanelWorldMapContainer.h"
#include "screens/missions/MissionPointItem.h"
#include "tables/Tables.h"
#include "ui/helpers/TallPlace.h"
#include "ui/widgets/Rows.h"

DESCRIBE_RECORD(MissionMap::MissionPoint) {
    FIELD(button, grid, labelNum, glow);
}

DESCRIBE(MissionMap) {
    FIELD(mapPoints, worldMapContainer, mapLying, mapUpright, btnMissionFilter, iconCheckBtnMissionFilter, btnMissionS1,
          btnMissionS2, btnMissionFullProgress, labelNumMissionS1, labelNumMissionS2, labelNumMissionFullProgress);
    CLICK(btnMissionFilter, OnClickButtonMissionFilter);
    CLICK(btnMissionS1, OnClickButtonMissionState1);
    CLICK(btnMissionS2, OnClickButtonMissionState2);
    CLICK(btnMissionFullProgress, OnClickButtonMissionState3);
}

using App::Enum::MissionState;
using Global::Data::User;

namespace {

// The states as User::GetNumOfMission takes them.
constexpr std::pair<int, bool> STATES[] = {
    {+MissionState::UnVailed, false}, {+MissionState::Started, false}, {+MissionState::Started, true}};

// The pins on the map that lies upright in a tall window: far enough from the middle for a card with five faces.
constexpr std::array<Vec2, 8> UPRIGHT = {
    {{-190, -500}, {-190, -730}, {190, -470}, {-280, -20}, {-190, -180}, {190, 440}, {270, 270}, {-270, 770}}};
constexpr float UPRIGHT_SCALE = 1.25f;

constexpr Color UNDER_WAY{0, 0.235294f, 0.784314f, 0.588235f}, TIME_FULL{1, 0.835294f, 0.168627f, 0.588235f};

}  // namespace

void MissionMap::MissionPoint::SetMissions(const std::vector<Ref<SoloMission>>& missions,
                                           const Handler<const SoloMission&>& onTouch) {
    // Pins right of the middle open their cards to the left, the others to the right. The sign of
    // x can change with the window's shape, which is why FitWindow fills the pins again.
    const bool opensLeft = button->LocalPosition().x > 0;  // into the picture
    grid->align.at.x = opensLeft ? 1 : 0;
    const char* card = opensLeft ? "UI/Mission/MissionPointItemR" : "UI/Mission/MissionPointItemL";
    items = Rows<MissionPointItem>(grid->GetNode(), Template::Find(card), missions.size());
    for (size_t i = 0; i < items.size(); ++i) items[i]->Init(missions[i], onTouch);
    button->SetActive(!items.empty());
    labelNum->SetText(Text::Of(items.size()));

    const auto first = std::ranges::find_if(items, &MissionPointItem::IsStarted);
    glow->GetNode()->SetActive(first != items.end());
    if (first == items.end()) return;
    // The first started card alone gives the glow its colour, even if a later one has its time
    // full.
    glow->tint = User().IsFullTimeMission((*first)->Mission().index) ? TIME_FULL : UNDER_WAY;
}

bool MissionMap::MissionPoint::HasState(int state, bool isFull) const {
    // Both parts must match: a started mission whose time is full does not answer to {Started,
    // false}.
    return std::ranges::any_of(items, [&](const auto& item) {
        const SoloMission& mission = item->Mission();
        return mission.state == state && User().IsFullTimeMission(mission.index) == isFull;
    });
}

bool MissionMap::MissionPoint::IsOpen() const {
    return grid->GetNode()->IsActive();
}

void MissionMap::MissionPoint::SetOpen(bool open) const {
    // Without this return, opening an open pin would play its cards' entrance again.
    if (open == IsOpen()) return;
    grid->GetNode()->SetActive(open);
    for (size_t i = 0; open && i < items.size(); ++i) items[i]->PlayShow(static_cast<int>(i));
}

void MissionMap::MissionPoint::ShowStarted(bool show) const {
    for (const auto& item : items)
        if (item->IsStarted()) item->GetNode()->SetActive(show);
    // Hidden cards would otherwise leave gaps in the column.
    grid->Reposition();
}

void MissionMap::OnCreate() {
    for (const MissionPoint& point : mapPoints) BindClick(point.button, On(this, &Self::OnClickButtonMapPoint));
    TallPlace::Give(mapUpright, {}, 1);
    // Bounded by both lengths, so a map with more or fewer pins than the table has places stays
    // within range.
    for (size_t i = 0; i < std::min(mapPoints.size(), UPRIGHT.size()); ++i)
        TallPlace::Give(mapPoints[i].button, UPRIGHT[i], UPRIGHT_SCALE);
}

void MissionMap::FitWindow() {
    const bool isUpright = TallPlace::IsWindowTall();
    if (mapUpright->IsActive() != isUpright) {
        mapUpright->SetActive(isUpright);
        mapLying->SetActive(!isUpright);
        // Before the first fill there are no cards to turn round. The refill also closes an open
        // pin.
        if (overCount) SetMissionPoints();  // their cards may open to the other side
    }
    // On the upright map the pins take their scale from TallPlace, so FitPoints must not overwrite
    // it.
    if (!isUpright) FitPoints();
}

// Pins and cards keep their size on a larger map.
void MissionMap::FitPoints() {
    // The inverse cancels the map's own scale: on a map at 2 the pins are set to 0.5.
    const float scale = 1 / worldMapContainer->GetNode()->LocalScale().x;
    for (const MissionPoint& point : mapPoints)
        if (point.button->LocalScale().x != scale) point.button->SetLocalScale(Vec3::All(scale));
}

// A party's time may be over while the player looks: most likely at that very card.
void MissionMap::OnFrame() {
    FitWindow();
    if (!overCount || *overCount == User().GetNumOfMission(+MissionState::Started, true)) return;
    // Looked up before the refill, which closes all the pins. The iterator stays good because
    // mapPoints itself is not resized, and the same pin is then opened with its new cards.
    const auto open = std::ranges::find_if(mapPoints, &MissionPoint::IsOpen);
    SetMissionPoints();
    if (open != mapPoints.end()) open->SetOpen(true);
}

void MissionMap::SetMissionPoints() {
    // Stored with the fill it belongs to, so OnFrame does not refill again until the number
    // changes once more.
    overCount = User().GetNumOfMission(+MissionState::Started, true);
    std::vector<std::vector<Ref<SoloMission>>> missions(mapPoints.size());
    for (const Ref<SoloMission>& mission : User().Missions()) {
        if (!Table::Reader().Mission.Contains(mission->missionTableIndex)) {
            Log::Warning(Text::Format("mission {0} has no row {1}", mission->index, mission->missionTableIndex));
            continue;
        }
        // World points count from 1. With eight pins, 3 goes to pin 2; 0 wraps round to a huge
        // number and 9 gives 8, both out of range, so they land on pin 0 and the mission still
        // shows. This needs at least one pin.
        const size_t point = static_cast<size_t>(mission->worldPointIndex) - 1;
        missions[point < missions.size() ? point : 0].push_back(mission);
    }
    // Old pin indices go, and each tour starts again from its first pin.
    tours = {};
    for (size_t i = 0; i < mapPoints.size(); ++i) {
        mapPoints[i].SetMissions(missions[i], onMission);
        // This reads the cards that SetMissions has just made, so it has to follow it. A pin with
        // missions in several states joins several tours.
        for (size_t state = 0; state < tours.size(); ++state)
            if (mapPoints[i].HasState(STATES[state].first, STATES[state].second)) tours[state].points.push_back(i);
    }
    CloseAll();

    const Ref<Label> counts[] = {labelNumMissionS1, labelNumMissionS2, labelNumMissionFullProgress};
    for (size_t state = 0; state < tours.size(); ++state)
        counts[state]->SetText(Text::Of(User().GetNumOfMission(STATES[state].first, STATES[state].second), "N0"));
    iconCheckBtnMissionFilter->SetActive(isShowInProgerssMission);
}

void MissionMap::CloseAll() {
    for (const MissionPoint& point : mapPoints) point.SetOpen(false);
}

// The map's number is the fourth character of the pin's name: "abc7" would give 7. Renaming pins
// therefore changes the result, and a number of two digits would be cut to its first. A mission on
// no card gives 0.
int MissionMap::MapOf(int64_t mission) const {
    for (const MissionPoint& point : mapPoints)
        for (const auto& item : point.items)
            if (item->Mission().index == mission) return ParseInt(point.button->Name().substr(3, 1));
    return 0;
}

void MissionMap::OnClickButtonMapPoint(const Ref<Node>& button) {
    Touch::Rest();  // the second click of a double click would close it
    Turn(button);
}

void MissionMap::Turn(const Ref<Node>& button) {
    worldMapContainer->SetTargetPosition(button->LocalPosition());
    // A pin that is already open closes when it is turned to again; the others close in any case.
    for (const MissionPoint& point : mapPoints) point.SetOpen(point.button == button && !point.IsOpen());
}

void MissionMap::GoOn(Tour& tour) {
    if (tour.points.empty()) return;
    // With a single pin each click turns to the same one, so a quick second click would close what
    // the first has opened.
    if (tour.points.size() == 1) Touch::Rest();
    Turn(mapPoints[tour.points[tour.next]].button);
    // The tour wraps round: with three pins, next runs 0, 1, 2 and then 0 again.
    tour.next = (tour.next + 1) % tour.points.size();
}

void MissionMap::OnClickButtonMissionFilter() {
    isShowInProgerssMission = !isShowInProgerssMission;
    iconCheckBtnMissionFilter->SetActive(isShowInProgerssMission);
    for (const MissionPoint& point : mapPoints) point.ShowStarted(isShowInProgerssMission);
}
