#pragma once

#include <cstdint>

// How often this thread has asked the heap for memory through `new`.
int64_t AllocationCount();

// What the process holds in memory, libraries included.
double ResidentMegabytes();
