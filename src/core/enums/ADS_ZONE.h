#pragma once
#include "engine/base/NamedEnum.h"

namespace App::Enum {

// What a rewarded video is watched for.
NAMED_ENUM(ADS_ZONE, ATTEND, NIGHTMARE_REWARD, BUFFSHOP_2X, BUFFSHOP_GOLD, BUFFSHOP_LEVELUP, MOVIE_DIA, MOVIE_STONE,
           MOVIE_NIGHTMARE_TICKET, MOVIE_WATER, MOVIE_RAID_COIN, MOVIE_10EXP, MINEDEFENSE_ITEM, DAILY_QUEST,
           CAVE_LUCKYCOIN, CAVE_SETTING);

}  // namespace App::Enum
