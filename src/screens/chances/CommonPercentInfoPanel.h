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

// What something can yield and how likely that is, from the design data. Arguments, by their first:
//   DEFAULT or SEQUENTIAL_PROBABILITY, an ArmsShop index or a Billing product, the title, whether it is the latter
//   ATTEND, the player's EventJoin::Attend
//   LUCKY_COIN
class CommonPercentInfoPanel : public TSBasePanel {
    COMPONENT(CommonPercentInfoPanel, TSBasePanel)
    NESTED_NAMED_ENUM(RATE_INFO_TYPE, DEFAULT, ATTEND, LUCKY_COIN, SEQUENTIAL_PROBABILITY);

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

    // An opening without them shows those of the last.
    int tableIdx = 0;
    std::string title;
    bool isBillingItem = false;
    Ref<App::Net::EventJoin::Attend> attendInfo;
};
