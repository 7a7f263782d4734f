/*
 * Runs the duel widget as a small state machine. Player taps, the server's reply and the timer all
 * end in SetPvPBtnStats, which asks NextState for the state that holds now and switches the three
 * sets and the label to match. The state rests on pvpStat together with User().pvpNext, the
 * opponent found, so code that changes one has to keep the other in mind.
 */
#include "screens/main/groups/MainPanelPVPAssetInfoGroup.h"

#include "core/links/Refusal.h"
#include "engine/base/Text.h"
#include "engine/draw/Label.h"
#include "model/rules/Duels.h"
#include "model/user/User.h"
#include "screens/main/BlackoutPanel.h"
#include "tables/texts/UIText.h"
#include "ui/helpers/Formats.h"
#include "ui/panels/Panel.h"

DESCRIBE(MainPanelPVPAssetInfoGroup) {
    FIELD(normalSet, searchingSet, clearTimeSet, buttonStart, buttonCancel, buttonBuyTicket, label);
    CLICK(buttonStart, OnClickStartPVPButton);
    CLICK(buttonCancel, OnClickPvPCancelButton);
    CLICK(buttonBuyTicket, OnClickPvPTicketBuyButton);
}

using enum PVP_STAT;
using App::Enum::UI_PANEL;
using Global::Data::User;

namespace {

bool HasLeague() {
    return User().PvP() && User().PvP()->league != 0;
}

}  // namespace

// The state must leave SEARCH before the refresh, because NextState holds on to SEARCH for as long
// as pvpNext is set.
void MainPanelPVPAssetInfoGroup::Init() {
    pvpStat = WATING;
    isPvPGetNextData = false;
    SetPvPBtnStats();
}

// The order of the checks is the priority: counting the league beats a search, and a search beats
// the tickets. SEARCH survives while an opponent is still set; once pvpNext is null, the next
// refresh falls back to WATING with a ticket or CHARGING without one.
PVP_STAT MainPanelPVPAssetInfoGroup::NextState() const {
    if (App::Data::AreDuelsCounted()) return CLEARING_TIME;
    if (pvpStat == SEARCH && User().pvpNext) return SEARCH;
    return User().PvPTicket()->Count() > 0 ? WATING : CHARGING;
}

// The next day's league begins as soon as this one is counted.
void MainPanelPVPAssetInfoGroup::SetPvPBtnStats() {
    GetNode()->SetActive(HasLeague());
    if (!HasLeague()) return;
    // The old state is kept to notice the moment when counting begins. Without that comparison the
    // timer would reset the duels at each refresh for as long as the counting lasts.
    const PVP_STAT before = std::exchange(pvpStat, NextState());
    if (pvpStat == CLEARING_TIME && before != CLEARING_TIME) {
        User().pvpNext = nullptr;
        User().ResetPvP();
    }
    normalSet->SetActive(pvpStat == WATING || pvpStat == CHARGING);
    searchingSet->SetActive(pvpStat == SEARCH);
    clearTimeSet->SetActive(pvpStat == CLEARING_TIME);
    DisplayPVPAssetInfo();
}

void MainPanelPVPAssetInfoGroup::SetPvPTimer() {
    if (!User().IsLoaded()) return;
    SetPvPBtnStats();
    const auto& panels = Global::UI::Panel();
    if (panels.IsActivePowerSavingMode())
        panels.BlackoutPanel().As<BlackoutPanel>()->DisplayPVPAssetInfo(pvpStat, User().PvPTicket()->Remain());
}

void MainPanelPVPAssetInfoGroup::DisplayPVPAssetInfo() {
    const int64_t remain = User().PvPTicket()->Remain();
    std::string text = Text::Of(User().PvPTicket()->Count());
    if (pvpStat == WATING || pvpStat == CHARGING) {
        // The text for full tickets needs both a ticket and no time remaining. With 3 tickets and
        // 125 seconds left, the label shows 3 and that time in brackets; during a search or the
        // counting it shows the bare number.
        const bool isFull = pvpStat == WATING && remain < 1;
        text += Text::Format(" ({0})", isFull ? Util::UIText("UI_ETC_067")
                                              : Util::ConvertSecToTimeString(remain, Util::MINUTES_SECONDS));
    }
    label->SetText(text);
}

void MainPanelPVPAssetInfoGroup::OnClickStartPVPButton() {
    if (User().PvPTicket()->Count() < 1) return Core::Refuse(Util::UIText("UI_CAVE_NO_TICKET"));
    ClickPvPStartBtn();
}

void MainPanelPVPAssetInfoGroup::ClickPvPStartBtn() {
    // One request at a time: the flag is set before the server is asked and cleared by the reply,
    // whether it failed or not, so a failed search can be started again.
    const bool isFree = !isPvPGetNextData && !Global::UI::Panel().IsOpen(UI_PANEL::OFFLINE_REWARD_PANEL);
    if (!HasLeague() || !isFree || User().PvPTicket()->Count() < 1) return;
    isPvPGetNextData = true;
    User().PvPGetNext({this, [this](const std::exception* error) {
                           isPvPGetNextData = false;
                           if (error) return;
                           // SEARCH has to be set before the refresh, which keeps it if pvpNext
                           // holds an opponent by now and otherwise goes back to what the tickets
                           // allow.
                           pvpStat = SEARCH;
                           SetPvPBtnStats();
                       }});
}

void MainPanelPVPAssetInfoGroup::OnClickPvPCancelButton() {
    User().pvpNext = nullptr;
    pvpStat = WATING;
    SetPvPBtnStats();
}

void MainPanelPVPAssetInfoGroup::OnClickPvPTicketBuyButton() {
    Global::UI::Panel().ShowPanel(UI_PANEL::PVP_TICKET_BUY_PANEL);
}
