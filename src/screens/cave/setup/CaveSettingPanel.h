#pragma once

#include "net/records/CaveData.h"
#include "net/records/RankingReward.h"
#include "screens/party/PartyCards.h"
#include "screens/party/PartyListSlot.h"
#include "ui/panels/base/TSBasePanel.h"

class PartyList;

// Before a run through the caves: who runs, who has the day off, and what helps. A run that was left waits here to be
// gone on with.
class CaveSettingPanel : public TSBasePanel, public PartyFocusOwner {
    COMPONENT(CaveSettingPanel, TSBasePanel)
    enum class CAVE_STATE { INVALID, TICKET_START, REPLAY };
    enum class CAVE_BAN_TYPE { PHYSICAL = 1, MAGICAL, DISTANCE };
    struct Opening {
        static constexpr UI_PANEL PANEL = UI_PANEL::CAVE_SETTING_PANEL;
        std::vector<int> resting;             // who has the day off
        Ref<App::Net::RankingReward> reward;  // for yesterday's place, if there is one; it is taken at once
    };

    void Init(UI_PANEL id, const Args& arguments) override;
    void Reload() override;
    void UpdateAsset(App::Enum::ASSET type) override;
    void SetFocus(int slotIndex) override;
    // Scrolls the cards: their panel moves there, and what it shows of the screen stays.
    void SetPosition(Vec2 place);

private:
    // The state, as the account tells it.
    void TakeState();
    void SetDeckList();
    void SetData();
    void SetText();
    void SetDisplay();
    void SetBoosters();
    void SetCharList();
    void RefreshItem();

    bool IsSelectItem(int idx) const;
    void AddTeamList(int idx);
    void RemoveTeamList(int idx);
    std::vector<int> TeamIds() const;

    void OnClickSlotInfoBtn(int booster);
    void OnClickBuySlotBtn(int booster);
    void BuySlot(int booster, bool isDiamond);

    void OnClickStart();
    void OnClickStartBtn();
    void AskAnew();
    void OnClickDiaPlusBtn();
    void OnClickTicketPlusBtn();
    void OnClickRuleBookBtn();
    void OnClickRankBtn();

    Ref<PartyList> playList;
    Ref<Grid> partyItemGrid;
    Ref<Node> objLocked, objBuffLocked, objStart, objContinue, objStartDisable, banGrid, banHeading, boosterGrid,
        labelBuffLockedDesc;
    Ref<Node> buttonDiaPlus, buttonTicketPlus, buttonStart, buttonRank, buttonRuleBook, buttonClose;
    Ref<ScrollView> partyScrollPanel;
    Ref<Label> labelCaveTicket, labelBestScore, labelReplayCurrentDistance;

    PartyCards cards;
    CAVE_STATE caveState = CAVE_STATE::TICKET_START;
    int focusedSlotIndex = 0;  // from 1; 0: none
    std::vector<int> banCharList;
    Ref<App::Net::CaveData> cave;  // the run that waits, or the next one
};
