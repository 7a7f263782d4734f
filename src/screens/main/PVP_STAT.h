#pragma once

// Where the way into a duel stands.
enum class PVP_STAT { CLEARING_TIME, WATING, SEARCH, CHARGING };
