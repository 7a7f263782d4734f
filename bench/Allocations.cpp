/*
 * Replaces the program's global operator new and delete with counting wrappers around malloc and
 * free. Each thread keeps its own count, so another thread's allocations don't disturb a
 * measurement; frees are not counted.
 */
#include "bench/Allocations.h"

#include <unistd.h>

#include <cstdlib>
#include <fstream>
#include <new>

namespace {
thread_local int64_t count = 0;
}

int64_t AllocationCount() {
    return count;
}

double ResidentMegabytes() {
    double size = 0, resident = 0;
    // The file counts in pages; the first number is read only to reach the second.
    std::ifstream("/proc/self/statm") >> size >> resident;
    return resident * getpagesize() / 1e6;
}

void* operator new(size_t size) {
    ++count;
    // malloc(0) may return null, which would look like a failure here.
    if (void* memory = std::malloc(size ? size : 1)) return memory;
    throw std::bad_alloc();
}

void operator delete(void* memory) noexcept {
    std::free(memory);
}

void operator delete(void* memory, size_t) noexcept {
    std::free(memory);
}
