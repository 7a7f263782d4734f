#pragma once

#include "engine/base/NamedEnum.h"

namespace App::Enum {

// The red dots that can be asked to look again.
NAMED_ENUM(UI_NOTIFY, DUNGOUN_TICKET, ACHIEVEMENT, INBOX, EVENT);

}  // namespace App::Enum
