#pragma once

#include "net/operations/Mail.h"
#include "net/operations/Shops.h"

// Replies that several screens ask for, and what they do to the account. Each answers all that was won.
namespace App::Data {

// Accepting this mail also marks it as taken.
Net::RewardList TakeMail(int64_t gid, const Net::InBoxAccept::Ack& accepted);
Net::RewardList TakeBoxes(int boxId, const Net::OpenBox::Ack& opened);

// `index` is the row of the table ChangeableBox that was asked for.
void TakeChangedBoxes(int index, const Net::ChangeBox::Ack& changed);

}  // namespace App::Data
