#pragma once

#include "net/operations/Mail.h"
#include "net/operations/Shops.h"

// Replies that several screens ask for, and what they do to the account. Each answers all that was won.
namespace App::Data {

// Mails are also marked as taken: the one that was asked for, and all that the reply names.
Net::RewardList TakeMail(int64_t gid, const Net::InBoxAccept::Ack& accepted);
Net::RewardList TakeMails(const Net::InBoxAccept::Ack& accepted);
Net::RewardList TakeBoxes(int boxId, const Net::OpenBox::Ack& opened);

// `index` is the row of the table ChangeableBox that was asked for.
void TakeChangedBoxes(int index, const Net::ChangeBox::Ack& changed);

}  // namespace App::Data
