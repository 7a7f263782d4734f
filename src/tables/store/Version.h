#pragma once

#include <memory>
#include <string>

#include "core/json/Record.h"
#include "engine/base/OrderedMap.h"

namespace TBL {

class Buffer;

struct VersionItem {
    int version = 0;
    std::string md1;                    // whatever the builder of the set wants to remember; the client does not use it
    std::string md2;                    // MD5 of the table file's text
    std::string local;                  // path of the cache file
    std::shared_ptr<const Buffer> buf;  // stays empty for a table that this client does not know

    HAS_FIELDS;
};

// The tables of one set by name, in the order of its version file.
class Version : public OrderedMap<std::string, VersionItem> {
public:
    using Item = VersionItem;
};

}  // namespace TBL
