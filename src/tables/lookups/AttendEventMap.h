#pragma once

#include "tables/lookups/Lookups.h"
#include "tables/rows/CCapsuleAttend.h"

namespace Table::Ganerate {

// The rewards of each day of each attendance group, under keys like "3_5".
class AttendEventMap : public Lookup<std::string, std::vector<TBL::Data::CCapsuleAttend>> {
public:
    explicit AttendEventMap(const TBL::CapsuleAttend& table);

    // Null when that day has no rewards.
    const std::vector<TBL::Data::CCapsuleAttend>* GetList(int group, int day) const;
};

}  // namespace Table::Ganerate
