/*
 * Fills the side panel's part for members and wires its buttons, most of them straight to
 * functions that need nothing from this component. GuildChatingPanel calls Init whenever it sets
 * its data for a member, and UpdateNotifiedInfo again at intervals, lighting its own mark by the
 * result.
 */
#include "screens/guild/chat/GuildChatingPanelMemberGroup.h"

#include "core/enums/MissionState.h"
#include "engine/draw/Label.h"
#include "model/rules/Raids.h"
#include "model/social/GuildTreasury.h"
#include "model/user/User.h"
#include "screens/guild/GuildEntry.h"
#include "screens/guild/GuildInfoGrp.h"
#include "screens/guild/GuildPanel.h"
#include "screens/guild/chat/GuildTalk.h"
#include "ui/helpers/Hierarchy.h"
#include "ui/panels/Panel.h"

DESCRIBE(GuildChatingPanelMemberGroup) {
    FIELD(talk, buttonGuildInfo, buttonMission, buttonRaid, buttonMsg, buttonCandyInfo);
    FIELD(notifiedDonationObj, raidNotifiedObj, missionNotifiedObj, candies);
    CLICK(buttonMsg, ClickMsgBtn);
}

using enum App::Enum::UI_PANEL;
using Global::Data::User;

void GuildChatingPanelMemberGroup::OnCreate() {
    Util::Clicks(buttonGuildInfo).Add(EnterGuild);
    Util::Clicks(buttonRaid).Add(EnterRaid);
    Util::Clicks(buttonMission).Add(EnterMissions);
    Util::Clicks(buttonCandyInfo).Add(GuildInfoGrp::OpenSeasonRewards);
}

void GuildChatingPanelMemberGroup::Init() {
    SetCandyInfo();
    // The rank is read here only, so a promotion shows with the next Init.
    buttonMsg->SetActive(App::Data::IsOfficer());
    UpdateNotifiedInfo();
}

void GuildChatingPanelMemberGroup::SetCandyInfo() {
    GuildInfoGrp::ShowOwnOre(candies);
}

void GuildChatingPanelMemberGroup::SetRaidNotified() {
    raidNotifiedObj->SetActive(App::Data::IsRaidDue());
}

bool GuildChatingPanelMemberGroup::UpdateNotifiedInfo() {
    const bool hasMission = User().GetNumOfMission(+App::Enum::MissionState::Started, true) > 0;
    const bool hasGift = GuildPanel::IsDonationDue();
    missionNotifiedObj->SetActive(hasMission);
    notifiedDonationObj->SetActive(hasGift);
    SetRaidNotified();
    // The raid has its dot but no part in the answer: a raid that is due does not by itself light
    // the mark of the side panel.
    return hasMission || hasGift;
}

void GuildChatingPanelMemberGroup::ClickMsgBtn() {
    Global::UI::Panel().ShowPanel(GUILD_MSG_PANEL);
}
