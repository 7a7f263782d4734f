/*
 * Reads the calling thread's processor time in milliseconds, so time spent waiting does not count.
 */
#include "engine/base/Cost.h"

#include <ctime>

thread_local Cost::Sheet* Cost::sheet = nullptr;

double Cost::Now() {
    timespec now{};
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &now);
    return static_cast<double>(now.tv_sec) * 1e3 + static_cast<double>(now.tv_nsec) * 1e-6;
}
