#pragma once

#include <string>
#include <vector>

#include "engine/base/OrderedMap.h"
#include "tables/store/Schema.h"

namespace Table {

// The readable sources of the tables in one language:
//   Name.json              the rows, with English texts
//   texts/Name.KO.json     the whole table in another language
//   texts/Tables.KO.json   single texts in another language: {table: {row key: {column: text}}}
// What a language does not have stays English.
class TableSources {
public:
    TableSources(std::string folder, std::string language);

    // The codes of the table Language.
    static std::vector<std::string> Languages(const std::string& folder);

    // Changes whenever Rows does, and is much cheaper.
    std::string Digest(const TBL::Schema& schema) const;
    // {"Rows":[...]}. Throws when a translation names a row that does not exist.
    std::string Rows(const TBL::Schema& schema) const;

private:
    std::string ReadTable(const TBL::Schema& schema) const;

    std::string folder;
    std::string language;
    OrderedMap<std::string, std::string> translations;  // JSON by table
};

}  // namespace Table
