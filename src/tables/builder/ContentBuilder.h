#pragma once

#include <string>
#include <unordered_map>

#include "core/codec/Aes128.h"
#include "tables/builder/TableSources.h"
#include "tables/store/Version.h"

namespace Table {

// Turns readable sources into the files that a content server serves, a folder for each language. A table whose
// sources did not change keeps its file and its version; one that changed gets the next version.
class ContentBuilder {
public:
    ContentBuilder(std::string sourceFolder, std::string contentRoot);

    // Returns how many table files it wrote. Throws at the first table that a client would refuse.
    int Build();

private:
    int BuildLanguage(const std::string& language);
    TBL::Version EarlierSet(const std::string& versionFile) const;
    const std::string& FileText(const TBL::Schema& schema, const TableSources& sources, const std::string& digest);

    std::string sourceFolder;
    std::string contentRoot;
    Core::Aes128Info key;
    std::unordered_map<std::string, std::string> textsByDigest;  // most tables are the same in every language
};

}  // namespace Table
