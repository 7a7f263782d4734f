/*
 * Fills a vector taken from a shared stack of spares, so that nested walks each have their own,
 * and the destructor puts it back.
 */
#include "battle/units/UnitSnapshot.h"

#include "engine/base/Service.h"

namespace App::Unit {
namespace {
struct SpareLists : std::vector<Game::UnitList> {};
}  // namespace

UnitSnapshot::UnitSnapshot(const Game::UnitList& list) {
    if (SpareLists& spare = Service<SpareLists>(); !spare.empty()) {
        units = std::move(spare.back());
        spare.pop_back();
    }
    // Copy assignment reuses the capacity the spare already has.
    units = list;
}

UnitSnapshot::~UnitSnapshot() {
    units.clear();
    Service<SpareLists>().push_back(std::move(units));
}

}  // namespace App::Unit
