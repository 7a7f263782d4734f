#pragma once

#include <initializer_list>
#include <map>
#include <string>
#include <vector>

#include "core/json/Record.h"
#include "engine/base/Numbers.h"
#include "engine/base/Text.h"
#include "tests/support/TestTables.h"

// The tables of tests/cases: calculations of the game, worked out by a second program. They rest on the rows of
// tables.json, for the game's own balance moves on.
namespace Cases {

struct Case : std::map<std::string, std::string, std::less<>> {
    const std::string& operator[](std::string_view column) const { return find(column)->second; }
    int Int(std::string_view column) const { return ParseInt((*this)[column]); }
};

std::string ReadFile(const std::string& name);

// A missing file throws.
std::vector<Case> Read(const std::string& name);

// The game's tables, with those that are named as the cases know them: tables.json has only the rows that they rest on.
// `replacements` is a cell: {"Buff": [{...}, ...]} replaces that whole table. So is `consts`: {"Stage_Max": 500}
// differs from the known constants.
void UseTables(std::initializer_list<std::string_view> names, const std::string& replacements = {},
               const std::string& consts = {});

}  // namespace Cases
