#pragma once

#include <cstddef>

// For what is made and dropped all the time: a class that derives from this gets the memory of one that has gone, and
// asks the heap only while their number grows. Main thread only.
struct Recycled {
    static void* operator new(size_t size);
    static void operator delete(void* block, size_t size);
};
