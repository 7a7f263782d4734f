#pragma once

#include <cstdint>
#include <string>

#include "core/json/Record.h"
#include "core/time/LocalTime.h"
#include "net/records/RewardList.h"

namespace App::Net {

// One mail.
struct InBox : Core::Record {
    enum State { WAITING = 1, TAKEN = 2 };

    int64_t gid = 0;
    int category = 0;  // 15, 16: gifts, 17: notices
    int lang = 0;
    std::string title;
    std::string body;  // a JSON object in system mails
    int state = 0;     // WAITING or TAKEN, of its rewards
    LocalTime date;
    int64_t uid = 0;
    std::string name;  // the sender, or a text key
    RewardList items;
    HAS_FIELDS;
};

}  // namespace App::Net
