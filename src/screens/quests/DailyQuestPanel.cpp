/*
 * Lists the day's quests, sorts them by state and claims their rewards. executeData builds
 * everything anew: SetList fills board in table order, and MoveByState derives quests, the order
 * on screen. A claim goes through SendClaim, whose answer books the reward, stamps the row in
 * place and opens the reward screen. When that closes, SetItemComplete moves the row down. Quests
 * can change between these steps, so both check the board against the user's data first.
 */
#include "screens/quests/DailyQuestPanel.h"

#include "engine/base/Text.h"
#include "engine/draw/Label.h"
#include "engine/widgets/ScrollView.h"
#include "engine/widgets/Spring.h"
#include "model/rules/Purchases.h"
#include "model/user/Notifier.h"
#include "model/user/User.h"
#include "net/connection/Ask.h"
#include "net/operations/Progress.h"
#include "screens/common/WatchVideo.h"
#include "screens/quests/DailyQuestItem.h"
#include "tables/Tables.h"
#include "tables/rows/CDailyQuest.h"
#include "tables/rows/CDailyQuestBoard.h"
#include "tables/texts/UIText.h"
#include "ui/panels/Panel.h"
#include "ui/panels/links/RewardScreens.h"
#include "ui/panels/links/StageScreens.h"
#include "ui/tabs/TabContainer.h"
#include "ui/widgets/Rows.h"

DESCRIBE(DailyQuestPanel) {
    FIELD(tabDailyQuest, buttonClose, goComplete, grid, labelBubble, labelRemainQuest, mPanel, questPref);
    CLICK(buttonClose, ClickCloseBtn);
}

namespace {

using App::Net::DailyQuestReward;
using Global::Data::User;
using State = DailyQuestItem::ITEM_STATE;

constexpr Vec3 TOP_OF_THE_LIST = {0, -165, 0};
constexpr float SCROLL_STRENGTH = 8;

void RefreshMainScreen() {
    if (auto* main = Global::UI::Panel().As<App::UI::IMainPanel>(App::Enum::UI_PANEL::MAIN_PANEL)) {
        main->RefreshQuestAlarm();
        main->UpdateTopRightIcons();
    }
}

// Midnight may have brought other quests.
bool AreOfToday(const std::vector<int>& quests) {
    return std::ranges::all_of(quests, [](int quest) { return User().DailyQuest().Contains(quest); });
}

void MoveToEnd(std::vector<int>& list, int quest) {
    std::erase(list, quest);
    list.push_back(quest);
}

}  // namespace

void DailyQuestPanel::OnCreate() {
    tabDailyQuest->Init2(true, false);
}

void DailyQuestPanel::Init(UI_PANEL id, const Args& arguments) {
    TSBasePanel::Init(id, arguments);
    executeData();
}

// SetList must come first, since the rows and labels are made from its lists.
void DailyQuestPanel::executeData() {
    SetList();
    ShowRows();
    SetLabel();
    SetFocus();
    RefreshMainScreen();
}

// The server names the quests, and the board that holds just these gives their order.
void DailyQuestPanel::SetList() {
    board.clear();
    quests.clear();
    std::string key;
    // The IDs are joined without a separator in the order the user's data yields them: 3, 12 and
    // 45 make "31245". The table's keys must be built the same way.
    for (const auto& [quest, progress] : User().DailyQuest()) key += Text::Of(quest);
    const auto* boards = Table::GenData().DailyQuestBoard.Find(key);
    if (!boards) {
        EndPanel();
        return Global::UI::Panel().ShowError("Not Exist DailyQuestBoard Table Key\nKey Name : " + key);
    }
    // IDs that the quest table does not know are left out.
    for (const int quest : boards->front().QuestList())
        if (Table::Reader().DailyQuest.Contains(quest)) board.push_back(quest);
    MoveByState();
}

// Quests to claim come first, done ones last.
void DailyQuestPanel::MoveByState() {
    // Starting from board makes the result independent of earlier moves, and lets the loop change
    // quests while it walks the other list.
    quests = board;
    for (const int quest : board) {
        const State state = DailyQuestItem::StateOf(quest);
        if (state == State::REWARD_RECEIVE) {
            std::erase(quests, quest);
            // Each claimable quest goes to the very front, so the last one found leads. With 1
            // done and 2 and 4 claimable, 1 2 3 4 becomes 4 2 3 1.
            quests.insert(quests.begin(), quest);
        } else if (state == State::REWARD_COMPLETE) {
            MoveToEnd(quests, quest);
        }
    }
}

void DailyQuestPanel::ShowRows(int justClaimed) {
    const auto rows = Rows<DailyQuestItem>(grid, questPref, quests.size());
    for (size_t i = 0; i < rows.size(); ++i) rows[i]->SetData(quests[i], quests[i] == justClaimed);
}

void DailyQuestPanel::SetLabel() {
    // StateOf serves as the projection, so IDs are counted by their state at this moment.
    const auto count = [this](State state) { return std::ranges::count(quests, state, &DailyQuestItem::StateOf); };
    const auto left = std::ssize(quests) - count(State::REWARD_COMPLETE);
    labelRemainQuest->SetText(Text::Format("{0} {1}", Util::UIText("UI_DailyQuest_Remain"), left));
    // A waiting reward decides the bubble first; the text for a finished day needs every quest
    // claimed, not just fulfilled.
    labelBubble->SetKey(count(State::REWARD_RECEIVE) > 0 ? "UI_DailyQuest_Comment_31"
                        : left == 0                      ? "UI_DailyQuest_Comment_51"
                                                         : "UI_DailyQuest_Comment_11");
    goComplete->SetActive(left == 0);
    mPanel->SetEnabled(left > 0);
}

void DailyQuestPanel::SetFocus() {
    Spring::Begin(mPanel->GetNode(), TOP_OF_THE_LIST, SCROLL_STRENGTH);
}

void DailyQuestPanel::Claim(int quest) {
    SendClaim(quest, Lease(this), true);
}

void DailyQuestPanel::ClaimForVideo(int quest) {
    // The lease lets the claim go out even if the panel was closed during the video.
    WatchVideo(App::Enum::ADS_ZONE::DAILY_QUEST, [quest, self = Lease(this)] { SendClaim(quest, self, false); });
}

// Static, because the panel may be gone by the time the request is sent or answered. What concerns
// the user's data happens in any case; what concerns the panel asks the lease.
void DailyQuestPanel::SendClaim(int quest, const Lease<DailyQuestPanel>& screen, bool covered) {
    const auto request = Make<DailyQuestReward::Req>();
    request->idx = quest;
    const auto take = [quest, screen](const DailyQuestReward::Ack& ack) {
        App::Data::Take(ack);
        RefreshMainScreen();
        if (screen) screen->ShowClaimed(quest);
        // The reward screen can outlast this panel, so the lease is asked once more on closing.
        const Action onClosed = [quest, screen] {
            if (screen) screen->SetItemComplete(quest);
        };
        Global::UI::Panel().ShowPanel(App::UI::RewardsOpening{.rewards = {ack.rewardList}, .onClose = onClosed});
    };
    // A direct claim covers the screen while it waits; one after a video shows the busy sign
    // instead.
    Ask<DailyQuestReward>(request, take, {.covered = covered, .busySign = !covered});
}

void DailyQuestPanel::ShowClaimed(int quest) {
    // The order stays as it is, so the stamp appears where the player clicked. If a quest has gone
    // from the user's data, its progress could not be read, and the whole list is rebuilt.
    AreOfToday(board) ? ShowRows(quest) : executeData();
}

void DailyQuestPanel::SetItemComplete(int quest) {
    if (!AreOfToday(board)) return executeData();
    // The list may have been rebuilt while the reward screen was open, and the claimed quest may
    // no longer be in it.
    if (!std::ranges::count(quests, quest)) return;
    MoveToEnd(quests, quest);
    // MoveByState begins again from board, so the place at the end given above lasts just when the
    // notifier answers false.
    if (Global::Notifier().DailyQuestNotify()) {
        MoveByState();
        SetFocus();
    }
    ShowRows();
    SetLabel();
}
