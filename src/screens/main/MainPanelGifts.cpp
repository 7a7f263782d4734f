#include "engine/base/Text.h"
#include "engine/draw/Label.h"
#include "model/user/User.h"
#include "net/protocol/Result.h"
#include "screens/mail/MailClaim.h"
#include "screens/mail/MailEntry.h"
#include "screens/main/MainPanel.h"

using App::Net::InBox;

void MainPanel::SetGiftButton() {
    const auto left = std::ranges::count_if(Global::Data::User().IngiftList,
                                            [](const auto& gift) { return gift->state != InBox::TAKEN; });
    giftBtn->SetActive(left > 0);
    labelCount->SetText(Text::Of(left, "n0"));
}

void MainPanel::GiftBtnClick() {
    std::vector<Ref<InBox>> gifts;
    std::ranges::copy_if(Global::Data::User().IngiftList, std::back_inserter(gifts),
                         [](const auto& gift) { return gift->state == InBox::WAITING; });
    MailClaim::Begin(gifts, On(this, &MainPanel::EndGifts), {App::Enum::REWARD_TYPE::CHARACTER});
}

// After a refusal the list is fetched anew, since a gift that the server no longer has would bar the way to those
// behind it; after a lost answer the account comes first.
void MainPanel::EndGifts(const std::string& result) {
    SetGiftButton();
    areGiftsUnsure = result == App::Net::Result::EXPIRED;
    if (!areGiftsUnsure && result != App::Net::Result::SUCCESS) ListGifts();
}

void MainPanel::ListGifts() {
    RefreshMails(On(this, &MainPanel::SetGiftButton));
}
