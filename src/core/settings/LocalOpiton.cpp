/*
 * Keeps a one-day refusal as the server-local date it was made on, so it lapses by itself at the
 * next midnight there.
 */
#include "core/settings/LocalOpiton.h"

#include "core/time/CUtils.h"

namespace Core {

FIELDS_OF(LocalOpiton, fbShareOnedayDeny, fbShareEveryDeny);

bool LocalOpiton::FBShareOndayDeny() const {
    return fbShareOnedayDeny == Global::Utils().ToLocalTime().DateNumber();
}

void LocalOpiton::SetFBShareOndayDeny(bool deny) {
    fbShareOnedayDeny = deny ? Global::Utils().ToLocalTime().DateNumber() : 0;
}

}  // namespace Core
