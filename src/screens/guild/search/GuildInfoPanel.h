/*
 * Declares the panel for one guild; Init has to run first, since the other methods that draw or
 * join read the guild it stores.
 */
#pragma once

#include "net/operations/Guilds.h"
#include "ui/panels/base/TSBasePanel.h"
#include "ui/panels/links/GuildOpenings.h"

class GuildSummaryItem;
class Label;
class Sprite;
class ZYUIWrapContent;

// Another guild: its flag, its words, its people, and the way in.
class GuildInfoPanel : public TSBasePanel {
    COMPONENT(GuildInfoPanel, TSBasePanel)
    using Opening = App::UI::GuildInfoOpening;

    void Init(UI_PANEL id, const Args& arguments) override;
    void Reload() override;

private:
    void SetList();
    void SetData();
    void SetJoinBtn();
    void ClickJoinBtn();

    Ref<ZYUIWrapContent> GOItemGrid;
    // SetJoinBtn shows either the join button or its cover; between a click and the answer both
    // may be hidden.
    Ref<Node> GOGulidJoinBtn, GOGuildJoinBtnCover, GOCloseBtn;
    Ref<Sprite> SPFlagBG, SPFlagPattern, SPFlagMark;
    Ref<Label> LBNGuildName, LBLockType, LBLevelType, LBCapacity, LBMaxStage, LBGuildJoinBtnCover, LBGuildDesc,
        labelZone;
    // Comes from the opening.
    Ref<App::Net::Guild> item;
};
