/*
 * Draws one row of the mail box from a mail record: the words come from Letter, the pictures and
 * buttons from the mail's category, items and state. Init stores the record and the time, and
 * SetData can then draw the row again at any moment, as after a claim. Claims are handed to the
 * mail panel, and the call to a raid leads out of the mail box to the main panel.
 */
#include "screens/mail/PostItem.h"

#include "engine/base/Text.h"
#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"
#include "net/connection/Ask.h"
#include "net/operations/Raids.h"
#include "screens/mail/Letter.h"
#include "screens/mail/MailClaim.h"
#include "screens/mail/RewardPanel.h"
#include "screens/rewards/RewardInfoItem.h"
#include "ui/panels/Panel.h"
#include "ui/panels/links/StageScreens.h"

DESCRIBE(PostItem) {
    FIELD(rewardGroup, first, sprIcon, sprOpenIcon, sprCharIcon, sprCharOpenIcon, LBTime, LBTitle, LBContents, LBSender,
          labelItems, GOPresentNone, GOPresent, GOGotPresent, GORaid, GOClaimBtn, GORaidBtn);
    CLICK(GOClaimBtn, ClickGetRewardBtn);
    CLICK(GORaidBtn, ClickGoRaid);
}

using App::Enum::UI_PANEL;
using App::Net::InBox;
using App::Net::RaidBossInfo;

void PostItem::Init(const Ref<InBox>& mail, LocalTime time) {
    box = mail;
    // Kept so that a later redraw counts the age from the same moment.
    now = time;
    SetData();
}

void PostItem::SetData() {
    SetText();
    SetRewardInfo();
}

void PostItem::SetText() {
    // Worked out once, since the label shows it and a parcel's contents name it as well.
    const std::string age = Letter::AgeOf(*box, now);
    const Letter letter(*box, age);
    LBTime->SetText(age);
    for (const Ref<Label>& label : {LBTitle, LBContents}) label->SetPlain(letter.isByHand);
    LBTitle->SetText(letter.title);
    LBContents->SetText(letter.contents);
    LBSender->SetText(letter.sender);
    // A parcel's title names what is in it.
    std::vector<std::string> things;
    // The list stays empty for a parcel, and the label with it.
    if (letter.box.empty())
        for (const auto& item : box->items) things.push_back(RewardInfoItem::NameAndCount(*item));
    labelItems->SetText(Text::Join(things, ", "));

    // A portrait mail hides the present's two icons and shows the two character icons instead;
    // other mails do the reverse.
    const bool hasPortrait = box->category == Letter::PORTRAIT;
    for (const Ref<Sprite>& icon : {sprIcon, sprOpenIcon}) {
        icon->GetNode()->SetActive(!hasPortrait);
        if (letter.box.empty())
            icon->SetSprite("Atlas/Common/Common Icon", "icon_reward_01");
        else
            icon->SetSprite("Atlas/Common/Shop Icon", letter.box);
    }
    for (const Ref<Sprite>& portrait : {sprCharIcon, sprCharOpenIcon}) {
        portrait->GetNode()->SetActive(hasPortrait);
        if (hasPortrait) portrait->SetSprite("Atlas/Common/Common Character", "9901");
    }
    // The stamp needs an ordinary letter with at least one item. That also protects the next line,
    // where front() on an empty list would be undefined.
    first->GetNode()->SetActive(!hasPortrait && letter.box.empty() && !box->items.empty());
    if (first->GetNode()->IsActive()) Guard("the stamp of a letter", [&] { first->SetIcon(*box->items.front()); });
}

void PostItem::SetRewardInfo() {
    const bool hasRewards = !box->items.empty(), isWaiting = box->state == InBox::WAITING;
    // Rewards go before the call: a raid mail that holds some shows the claim button, and the way
    // to the raid appears only on one without.
    const bool callsToRaid = !hasRewards && box->category == Letter::RAID_OPENED;
    rewardGroup->SetActive(hasRewards || callsToRaid);
    GOPresent->SetActive(hasRewards && isWaiting);
    GOGotPresent->SetActive(hasRewards && !isWaiting);
    GORaid->SetActive(callsToRaid);
    // Together the four conditions leave exactly one group visible: waiting, taken, raid or
    // nothing.
    GOPresentNone->SetActive(!hasRewards && !callsToRaid);
}

void PostItem::ClickGetRewardBtn() {
    // The panel runs the claim, because it has both lists to redraw afterwards. Without an open
    // panel the click does nothing.
    if (auto* mails = Global::UI::Panel().As<RewardPanel>(UI_PANEL::REWARD_PANEL)) mails->GetSingleReward(box->gid);
}

void PostItem::ClickGoRaid() {
    // Takes nothing from this row along, as closing the mail box may remove the row. The result
    // isn't looked at here: the mail box closes either way, and the main panel gets both result
    // and reply.
    const auto answered = [](const std::string& result, const std::string& reply, const auto&) {
        Global::UI::Panel().End(UI_PANEL::REWARD_PANEL);
        if (auto* main = Global::UI::Panel().As<App::UI::IMainPanel>(UI_PANEL::MAIN_PANEL))
            main->LoadRaidPanel(result, reply);
    };
    App::Net::AskRaw(Make<RaidBossInfo::Req>(), answered, {.covered = true, .mayGetLost = true});
}

void PostItem::InboxReq(const App::Net::InBoxAccept::Ack& ack) {
    MailClaim::ShowTaken(*box, ack);
    // ShowTaken has marked the mail as taken, so this swaps the claim button for the taken state.
    SetData();
}
