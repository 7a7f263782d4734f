#pragma once

#include <exception>

#include "core/time/LocalTime.h"
#include "engine/content/Template.h"
#include "net/operations/Rankings.h"
#include "ui/panels/base/TSBasePanel.h"
#include "ui/tabs/Tabs.h"

class DropDownMenu;
class Label;
class ZYUIWrapContent;

// Who is how far: yesterday's stages on each map, and this week's ore of players and guilds, in the player's region or
// everywhere. The player's own place always stands below the list.
class RankInfoPanel : public TSBasePanel {
    COMPONENT(RankInfoPanel, TSBasePanel)

    enum TYPE { USER_ORE, GUILD_ORE, USER_STAGE };
    enum ZONE_TYPE { LOCAL_ZONE, GLOBAL_ZONE };
    struct Opening {
        static constexpr UI_PANEL PANEL = UI_PANEL::RANK_PANEL;
        TYPE type = USER_STAGE;
    };

    void Init(UI_PANEL id, const Args& arguments) override;
    void Reload() override;
    void SetZoneList(ZONE_TYPE zone);

private:
    // What the player looks at. An answer that was asked for another view comes too late.
    struct View {
        TYPE type = USER_STAGE;
        int zoneID = 0;
        int mapId = 1;
        bool operator==(const View&) const = default;
    };
    using OnList = Handler<const std::exception*, const Ref<App::Net::AckBase>&>;

    void OnCreate() override;
    void OnFrame() override;

    void PrefetchStages();
    void SetData();
    void SetLabel();
    int GetZoneID() const;
    void OnClickZone(const Ref<Node>& button);
    void OnClickMap(int place);

    template <class List, class Row>
    OnList Receiver();
    template <class Row, class Entry>
    void ShowList(const std::vector<Ref<Entry>>& entries);

    void AskOwnPlace();
    template <class Reply>
    void AskRank(int rankType, void (RankInfoPanel::*show)(const Reply&));
    void SetMyUserOreData(const App::Net::RankDataGet::CandyAck& reply);
    void SetMyGuildOreData(const App::Net::RankDataGet::CandyAck& reply);
    void SetMyMapData(const App::Net::RankDataGet::MapStageAck& reply);
    int RankIn(const App::Net::RankDataGet::CandyAck& reply) const;
    template <class Row>
    Row& ShowOwnRow();
    void ShowNoRank();

    // By TYPE.
    std::vector<Ref<TabContainer>> tabButtonList;
    std::vector<Ref<Node>> tabPanelList, goMyRankList;
    std::vector<Ref<ZYUIWrapContent>> gridList;
    std::vector<Template> rowPrefs;

    // By ZONE_TYPE.
    std::vector<Ref<Node>> goZoneButtonList, goZoneSelectList;

    Ref<Node> goCloseButton, emptyGroup, objMyRankNothingPref;
    Ref<Label> rankDescLabel, rankDetailDescLabel, labelMyRankNothing;
    Ref<DropDownMenu> mapMenu;

    Tabs tabs;
    ZONE_TYPE curZoneType = LOCAL_ZONE;
    View shown;
    LocalTime prefetchedOn;
    int64_t season = 0;
};
