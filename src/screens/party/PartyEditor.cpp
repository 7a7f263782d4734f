/*
 * Edits a party in place: a touch on a card or on a slot of the row changes the caller's own list
 * through terms.party(), after which OnEdited redraws the row and tells the caller. No copy of the
 * party is kept here, so the cards and the row ask IsSelectItem for the state of the moment.
 */
#include "screens/party/PartyEditor.h"

#include "core/links/Refusal.h"
#include "engine/widgets/Grid.h"
#include "engine/widgets/ScrollView.h"
#include "screens/party/CharacterPartyListItem.h"
#include "screens/party/PartyList.h"
#include "tables/texts/UIText.h"

DESCRIBE(PartyEditor) {
    FIELD(teamList, scrollView, characterPartyItemGrid, scrollGroup);
}

void PartyEditor::Show(Terms wanted) {
    terms = std::move(wanted);
    // Cards are made one a frame, so this runs long after Show has returned and reads terms as
    // they are by then.
    const auto setUp = [this](CharacterPartyListItem& card, int hero, const DrawPanel& layer) {
        card.isSelectItem = AskSelection();
        card.AddPartyList = On(this, &Self::AddTeamList);
        card.RemovePartyList = On(this, &Self::RemoveTeamList);
        card.Init(hero, layer, terms.mapId);
    };
    cards.Deal(*this, {characterPartyItemGrid, scrollView, scrollGroup}, setUp);
    teamList->Init(terms.party(), false, AskSelection(), On(this, &Self::RemoveTeamListFromTeams), 0, false);
}

void PartyEditor::Clear() {
    teamList->SetEmptyList();
}

bool PartyEditor::IsSelectItem(int idx) const {
    return std::ranges::count(terms.party(), idx) > 0;
}

std::function<bool(int)> PartyEditor::AskSelection() {
    // The callback holds a lease, so once the editor is gone it answers false instead of reaching
    // into it.
    return [self = Lease(this)](int idx) { return self && self->IsSelectItem(idx); };
}

void PartyEditor::AddTeamList(int idx) {
    std::vector<int>& party = terms.party();
    if (std::ssize(party) >= terms.size) return Core::Refuse(Util::UIText("UI_Character_023"));
    party.push_back(idx);
    OnEdited();
}

// The last member stays.
void PartyEditor::RemoveTeamList(int idx) {
    std::vector<int>& party = terms.party();
    if (party.size() == 1) return Core::Refuse(Util::UIText("UI_POPUP_MEMBER_LACK_TEXT"));
    std::erase(party, idx);
    OnEdited();
}

void PartyEditor::OnEdited() {
    teamList->Refresh(terms.party(), false, false);
    terms.edited();
}

// A removal through the row leaves the cards unaware, so those made by now are told to read their
// state again.
void PartyEditor::RemoveTeamListFromTeams(int idx) {
    RemoveTeamList(idx);
    for (const auto& card : cards.All()) card->SetData();
}
