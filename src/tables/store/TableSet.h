#pragma once

#include <string>

#include "tables/store/Version.h"

namespace Table {

// The build leaves the table sets of content/tables beside the programs, laid out as a content server serves them:
// cdn/live/bin/EN/Version.1.bin, cdn/live/bin/EN/Arms.1.bin, and so on for every language.
inline constexpr char BUILT_BRANCH[] = "live";
inline constexpr char BUILT_TABLE_VERSION[] = "1";

// The folder "cdn" beside the running program.
std::string BuiltContentRoot();

// "{root}/{branch}/bin/{language}", of a server's address or a folder.
std::string TableFolder(const std::string& root, const std::string& branch, const std::string& language);

// A file of a set or of its sources; these lie outside the persistent folder. Throws when it cannot be read.
std::string ReadWholeFile(const std::string& path);

// Decodes and verifies a whole set straight from its folder, without HTTP and cache. TBL::Reader and Manager::Use
// take the result; copies of it share the buffers.
TBL::Version ReadTableSet(const std::string& folder, const std::string& tableVersion = BUILT_TABLE_VERSION);
TBL::Version ReadBuiltTableSet(const std::string& language = "EN");

}  // namespace Table
