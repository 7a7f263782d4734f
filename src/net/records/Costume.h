#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "core/json/Record.h"
#include "net/protocol/StringMap.h"

namespace App::Net {

// An owned costume.
struct Costume : Core::Record {
    int idx = 0;
    int64_t ttl = 0;  // server second at which it expires
    int64_t buyDate = 0;
    HAS_FIELDS;
};

// The owned costumes by id.
struct CostumeMap : StringMap<Ref<Costume>> {
    // Owned and not yet expired.
    bool IsValiate(int idx) const;
    // The time left in its largest unit; empty when not owned or expired.
    std::string GetRemainDay(int idx) const;
    // Stores a new costume, or renews the dates of the owned one.
    void Set(const Ref<Costume>& costume);
    // The owned costumes of one character, in the order they were got.
    std::vector<int> CreateCostumeList(int charIdx) const;
    std::vector<int> GetList(int charIdx) const { return CreateCostumeList(charIdx); }
};

}  // namespace App::Net
