#include "net/operations/Raids.h"

#include "core/time/CUtils.h"

namespace App::Net {

int RaidBossInfo::Ack::RaidOpenNum() const {
    return Global::Utils().IsToday(openDate) ? openNum : 0;
}

}  // namespace App::Net
