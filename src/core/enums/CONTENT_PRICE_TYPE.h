#pragma once

#include "engine/base/NamedEnum.h"

namespace App::Enum {

// The rows of the ContentPrice table: tickets and other things bought at a rising price.
NAMED_ENUM(CONTENT_PRICE_TYPE, DUNGEON = 1, PVP = 2, TRANS_COUNT = 3, TRANS_REFRESH = 4, GOOD_SLEEP = 5, RAID = 6,
           ATTENDANCE_BOOK = 7, MAP = 8, ATTENDANCE_BOOK_NEW_USER = 9, ATTENDANCE_BOOK_RETURN_USER = 10,
           SOLO_MISSION_RESET_TICKET = 11, MINE = 12, MINE_REVIVAL = 13, CAVE_TICKET = 14);

}  // namespace App::Enum
