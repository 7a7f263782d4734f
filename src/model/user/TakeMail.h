#pragma once

#include "net/operations/Mail.h"

namespace App::Data {

// Gives the account what accepting this mail brought, and marks the mail as taken. Answers all that it held.
Net::RewardList TakeMail(int64_t gid, const Net::InBoxAccept::Ack& accepted);

}  // namespace App::Data
