/*
 * Declares the popup that lists the party of one ranking line, which the caller hands over in an
 * Opening.
 */
#pragma once

#include "net/records/CaveRanking.h"
#include "ui/panels/base/TSBasePanel.h"

class Label;

// With whom somebody ran through the cave.
class CaveRankPartyDetailPanel : public TSBasePanel {
    COMPONENT(CaveRankPartyDetailPanel, TSBasePanel)
    struct Opening {
        static constexpr UI_PANEL PANEL = UI_PANEL::CAVE_RANK_PARTY_DETAIL_PANEL;
        // Its context holds the nick and the party to show.
        Ref<App::Net::CaveRanking> line;
    };

    void Init(UI_PANEL id, const Args& arguments) override;

private:
    Ref<Node> buttonClose, grid;
    Ref<Label> labelTitle;
};
