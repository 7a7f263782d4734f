#pragma once

#include <string>

#include "tables/store/Version.h"

namespace Table {

// The table files of one language on the device, each kept exactly as it was downloaded: TBL/EN/Arms.12.tbl.
class TableCache {
public:
    // Makes the folder. Throws when that fails or the language is no plain name.
    explicit TableCache(const std::string& language);

    // Sets the item's `local`, and its `buf` if the file there has the item's digest. False when it must be fetched.
    bool Read(const std::string& table, TBL::Version::Item& item) const;
    // Keeps a download at the item's `local` and sets its `buf`. Throws when it cannot be written or decoded.
    void Store(const std::string& table, TBL::Version::Item& item, const std::string& text) const;

    const std::string folder;
};

}  // namespace Table
