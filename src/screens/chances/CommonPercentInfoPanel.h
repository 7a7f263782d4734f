#pragma once

#include "net/operations/Events.h"
#include "screens/chances/DefaultPercentGrp.h"
#include "tables/Tables.h"
#include "ui/panels/base/TSBasePanel.h"

class AttendPercentGrp;
class Label;
class LuckyCoinPercentGrp;
class ScrollView;
class TableLayout;

// What something can yield and how likely that is, from the design data.
class CommonPercentInfoPanel : public TSBasePanel {
    COMPONENT(CommonPercentInfoPanel, TSBasePanel)
    // Boxes of which one thing is drawn, the player's day of attendance, the lucky coins of the map, and boxes of which
    // one thing after another is.
    NESTED_NAMED_ENUM(RATE_INFO_TYPE, DEFAULT, ATTEND, LUCKY_COIN, SEQUENTIAL_PROBABILITY);
    struct Opening {
        static constexpr UI_PANEL PANEL = UI_PANEL::RATE_INFO_PANEL;
        RATE_INFO_TYPE type = RATE_INFO_TYPE::DEFAULT;
        int product = 0;   // whose box it is: a row of Billing,
        int shopItem = 0;  // or else of ArmsShop
        std::string title;
        Ref<App::Net::EventJoin::Attend> attend;
    };

    void Init(UI_PANEL id, const Args& arguments) override;

private:
    enum Page { BOX_PAGE, ATTEND_PAGE, LUCKY_COIN_PAGE };

    void NavigateTO(Page page);
    void SetFocus();  // back to the top of the list
    const std::vector<TBL::Data::CArmsBox>* BoxRows() const;
    std::vector<BoxEntry> BoxEntries(bool sequential) const;
    void SetBoxList(bool sequential);
    void SetAttendList();
    void SetLuckyCoinList();

    Ref<Node> buttonClose;
    Ref<Label> labelTitle;
    std::vector<Ref<Node>> rateTypeObjectList;  // by Page
    Ref<TableLayout> mainGrid, luckyCoinGrid;
    Ref<ScrollView> mPanel;
    Ref<DefaultPercentGrp> defaultGrp;
    Ref<AttendPercentGrp> attendGrp;
    std::vector<Ref<LuckyCoinPercentGrp>> luckyCoinGrps;

    Opening opening;
};
