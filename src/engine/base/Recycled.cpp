/*
 * Keeps freed blocks in lists by size and hands them out again before asking the heap. Sizes are
 * rounded up to whole grains on both ways, so a block for 40 bytes is made with 64 and later
 * serves anything from 33 to 64. Sizes above LARGEST go straight to the heap.
 */
#include "engine/base/Recycled.h"

#include <array>
#include <vector>

#include "engine/base/Service.h"

namespace {

constexpr size_t GRAIN = 32;

// The address checker must see each block go, or it would miss a use afterwards.
#ifdef __SANITIZE_ADDRESS__
constexpr size_t LARGEST = 0;
#else
constexpr size_t LARGEST = 2048;
#endif

size_t Grains(size_t size) {
    return (size + GRAIN - 1) / GRAIN;
}

struct SpareBlocks {
    ~SpareBlocks() {
        for (const std::vector<void*>& blocks : bySize)
            for (void* block : blocks) ::operator delete(block);
    }

    // Place n holds blocks of n * GRAIN bytes.
    std::array<std::vector<void*>, LARGEST / GRAIN + 1> bySize;
};

}  // namespace

void* Recycled::operator new(size_t size) {
    if (size > LARGEST) return ::operator new(size);
    std::vector<void*>& blocks = Service<SpareBlocks>().bySize[Grains(size)];
    if (blocks.empty()) return ::operator new(Grains(size) * GRAIN);
    void* block = blocks.back();
    blocks.pop_back();
    return block;
}

// The size must be the one given to new, so deleting through a base class needs a virtual
// destructor.
void Recycled::operator delete(void* block, size_t size) {
    SpareBlocks* spare = size > LARGEST ? nullptr : ServiceIfMade<SpareBlocks>();
    if (spare)
        spare->bySize[Grains(size)].push_back(block);
    else
        ::operator delete(block);
}
