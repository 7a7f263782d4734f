#pragma once
#include "core/json/Record.h"

namespace Core {

// The options of one account that stay on this device: whether the player wants to be asked to share.
struct LocalOpiton {
    bool FBShareOndayDeny() const;  // refused for today
    void SetFBShareOndayDeny(bool deny);
    bool FBShareEveryDeny() const { return fbShareEveryDeny; }
    void SetFBShareEveryDeny(bool deny) { fbShareEveryDeny = deny; }

    int fbShareOnedayDeny = 0;  // the server-local date of the refusal as yyyymmdd
    bool fbShareEveryDeny = false;
    HAS_FIELDS;
};

}  // namespace Core
