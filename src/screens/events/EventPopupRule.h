#pragma once

#include "engine/base/Event.h"

namespace EventUtil {

// Opens the event window by itself, once a login and once a day, for a player who has returned. When it is not due,
// `periodAction` runs in its place; once it has opened in this login, nothing does.
void ShowEventPopupConditionally(const Action& periodAction);

}  // namespace EventUtil
