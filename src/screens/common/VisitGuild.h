#pragma once

#include <cstdint>

// Asks the server for a guild, and shows it.
void VisitGuild(int64_t gid);
