#include "engine/base/Text.h"
#include "engine/draw/Label.h"
#include "model/user/Takings.h"
#include "model/user/User.h"
#include "net/connection/Ask.h"
#include "screens/main/MainPanel.h"
#include "screens/rewards/RewardTotals.h"
#include "ui/panels/Panel.h"

using App::Net::InBox;
using App::Net::InBoxAccept;
using App::Net::InBoxList;
using App::Net::RewardList;

void MainPanel::SetGiftButton() {
    const auto left = std::ranges::count_if(Global::Data::User().IngiftList,
                                            [](const auto& gift) { return gift->state != InBox::TAKEN; });
    giftBtn->SetActive(left > 0);
    labelCount->SetText(Text::Of(left, "n0"));
}

void MainPanel::GiftBtnClick() {
    curInboxes.clear();
    totalRewards.clear();
    for (const Ref<InBox>& gift : Global::Data::User().IngiftList)
        if (gift->state == InBox::WAITING) curInboxes.push_back(gift->gid);
    if (!curInboxes.empty()) GetInboxReward();
}

// One after another. One that is refused ends it; the rest waits for the next tap. Then the list is fetched anew, since
// a gift that the server no longer has would bar the way to those behind it.
void MainPanel::GetInboxReward() {
    if (curInboxes.empty()) {
        const std::vector<RewardList> won = {RewardTotals::InOrder(RewardTotals::Sum(totalRewards))};
        return Global::UI::Panel().ShowPanel(UI_PANEL::REWARD_INFO_PANEL, {-1, won});
    }
    const int64_t gift = curInboxes.front();
    curInboxes.pop_front();
    const auto take = [gift, self = Lease(this)](const InBoxAccept::Ack& ack) {
        const RewardList won = App::Data::TakeMail(gift, ack);
        if (!self) return;
        self->totalRewards.insert(self->totalRewards.end(), won.begin(), won.end());
        self->SetGiftButton();
        self->GetInboxReward();
    };
    const auto refused = [self = Lease(this)](const std::string& result) {
        App::Net::ShowRefusal(result);
        if (!self) return;
        // After a lost answer the account comes first.
        self->areGiftsUnsure = result == App::Net::Result::EXPIRED;
        if (!self->areGiftsUnsure) self->ListGifts();
    };
    Ask<InBoxAccept>(Make<InBoxAccept::Req>(gift), take, refused, {.covered = true});
}

void MainPanel::ListGifts() {
    const auto take = [self = Lease(this)](const InBoxList::Ack& ack) {
        Global::Data::User().SetInBox(Ref(&ack));
        if (self) self->SetGiftButton();
    };
    Ask<InBoxList>(Make<InBoxList::Req>(), take, App::Net::SILENTLY, {.reads = true});
}
