#pragma once

#include "engine/scene/Node.h"
#include "net/operations/Events.h"
#include "screens/events/EventGroup.h"

class Grid;
class Label;
class Progress;
class ScrollView;
class Sprite;

// What was paid while an event runs, on a bar with a mark for each present that it brings.
class WeekPaymentEventGrp : public Component, public EventGroup {
    COMPONENT(WeekPaymentEventGrp, Component)
    using JoinItems = std::vector<Ref<App::Net::EventJoin::Item>>;

    // Hides itself when no such event runs.
    void Init(const JoinItems& items);
    void SetActive(bool isActive) { GetNode()->SetActive(isActive); }
    void SetPosition() override;

private:
    using Events = std::vector<Ref<App::Net::EventItem>>;

    // How far the bar is filled, by the amounts of its marks in rising order. They stand at equal distances.
    static float BarValue(int64_t paid, const Events& marks);

    void ListSetting(Events running);
    void SetGrid();
    void SetTitle();
    void SetProgressBar(int64_t paid);
    void ShowTiers();
    int StateOf(const App::Net::EventItem& event) const;

    Ref<Node> grid;
    Ref<Grid> arrowGrid, spendGoalgrid;
    Ref<Label> labelEventDate, labelPaymentCnt;
    std::vector<Ref<Label>> textList;    // the amounts below the marks, from 0 on
    std::vector<Ref<Sprite>> arrowList;  // the marks
    Ref<Progress> progressBar;
    Ref<ScrollView> mPanel;

    JoinItems eventJoinItems;
    Events saveEvents;  // by amount
    Events events;      // as listed: those under way, the untouched, and then those whose present was sent
};
