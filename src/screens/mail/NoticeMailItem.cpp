/*
 * Shows one mail with its title and body just as the server sent them, and claims its rewards
 * without the help of the mail panel. Init keeps the record and draws it; a granted claim changes
 * that same record and draws it again.
 */
#include "screens/mail/NoticeMailItem.h"

#include "core/time/CUtils.h"
#include "engine/base/Text.h"
#include "engine/draw/Label.h"
#include "net/connection/Ask.h"
#include "screens/mail/Letter.h"
#include "screens/mail/MailClaim.h"
#include "tables/texts/UIText.h"

DESCRIBE(NoticeMailItem) {
    FIELD(labelTitle, labelContents, labelTime, labelSenderName, buttonSetReady, buttonSetReceived, buttonSetEmpty,
          buttonClaimReward);
    CLICK(buttonClaimReward, OnClickButtonClaimReward);
}

using App::Net::InBox;
using App::Net::InBoxAccept;

namespace {

// The server puts a mark before the sender's name: "GM_Oz".
std::string SenderOf(const InBox& mail) {
    const std::vector<std::string> parts = Text::Split(mail.name, '_');
    // A name without an underscore is shown whole.
    return parts.size() > 1 ? parts[1] : mail.name;
}

}  // namespace

void NoticeMailItem::Init(const Ref<InBox>& mail) {
    box = mail;
    SetData();
}

void NoticeMailItem::SetData() {
    labelTime->SetText(Letter::AgeOf(*box, Global::Utils().ToLocalTime()));
    labelTitle->SetText(box->title);
    labelContents->SetText(box->body);
    labelSenderName->SetText(Text::Format("{0} {1}", Util::UIText("UI_ETC_126"), SenderOf(*box)));

    const bool hasRewards = !box->items.empty(), isWaiting = box->state == InBox::WAITING;
    // Exactly one of the three sets is visible: empty without rewards, received once they are
    // taken, ready while they wait.
    buttonSetEmpty->SetActive(!hasRewards);
    buttonSetReceived->SetActive(hasRewards && !isWaiting);
    buttonSetReady->SetActive(hasRewards && isWaiting);
}

void NoticeMailItem::OnClickButtonClaimReward() {
    // The callback holds the mail itself, so the rewards are booked even if this row has gone or
    // shows another mail by then. The row is held by a lease and redrawn only if it still exists.
    const auto take = [mail = box, self = Lease(this)](const InBoxAccept::Ack& ack) {
        MailClaim::ShowTaken(*mail, ack);
        if (self) self->SetData();
    };
    App::Net::Ask<InBoxAccept>(Make<InBoxAccept::Req>(box->gid), take, {.covered = true});
}
