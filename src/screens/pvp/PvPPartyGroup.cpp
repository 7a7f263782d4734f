/*
 * Edits the duel team as a draft and sends it to the server on request. PartyEditor changes the
 * draft, SetChanged records that there is something to save, and Save makes the draft the user's
 * team once the server has acknowledged it.
 */
#include "screens/pvp/PvPPartyGroup.h"

#include "model/user/User.h"
#include "net/connection/Ask.h"
#include "net/operations/PvPMatches.h"
#include "screens/party/PartyEditor.h"
#include "tables/Tables.h"
#include "tables/texts/UIText.h"
#include "ui/panels/Panel.h"
#include "ui/panels/links/CommonScreens.h"
#include "ui/views/Data.h"
#include "ui/views/PvP.h"

DESCRIBE(PvPPartyGroup) {
    FIELD(buttonSave, partyNotChangedObj);
    CLICK(buttonSave, ClickDeckSaveBtn);
}

using App::Net::PvPTeamSet;

void PvPPartyGroup::Revert() {
    Global::UI::Data().PvP().ClearTeam();
    SetChanged(false);
}

void PvPPartyGroup::Show() {
    GetNode()->Get<PartyEditor>()->Show(
        {.party = []() -> std::vector<int>& { return Global::UI::Data().PvP().SaveTeam(); },
         .size = std::min(Table::ConstInt("Char_Slot_Dungeon"), Table::ConstInt("PvP_CharCount")),
         .edited = {this, [this] { SetChanged(true); }}});
}

void PvPPartyGroup::SetChanged(bool isChanged) {
    buttonSave->SetActive(isChanged);
    partyNotChangedObj->SetActive(!isChanged);
}

void PvPPartyGroup::AskToSave(Action goOn) {
    // The visible object doubles as the flag: SetChanged shows either it or the save button, so
    // nothing else records unsaved changes.
    if (partyNotChangedObj->IsActive()) return goOn();
    const Action save{this, [this, goOn] { Save(goOn); }};
    Global::UI::Panel().ShowPanel(App::UI::QuestionOpening{.text = "UI_PVP_UNSAVED", .yes = save, .no = goOn});
}

void PvPPartyGroup::Save(Action saved) {
    const auto request = Make<PvPTeamSet::Req>();
    request->team = Global::UI::Data().PvP().SaveTeam();
    // The team is copied as it was sent, so edits made while the answer is under way do not slip
    // into the user's data.
    const auto take = [self = Lease(this), team = request->team, saved = std::move(saved)](const PvPTeamSet::Ack&) {
        Global::Data::User().SetPvPTeam(team);
        Global::UI::Panel().ShowToast(Util::UIText("UI_PVP_029"));
        // The user's team is set even if the group is gone by now; only the buttons and the next
        // step need it.
        if (!self) return;
        self->SetChanged(false);
        if (saved) saved();
    };
    Ask<PvPTeamSet>(request, take, {.covered = true});
}
