#pragma once

#include <string_view>

#include "tables/GenerateData.h"
#include "tables/Reader.h"

// The everyday door to the design data. All of it throws NullError until the load has reached END.
//
//   #include "tables/Tables.h"
//   #include "tables/rows/CArms.h"  // one header for each table whose columns are read
//
//   int grade = Table::Reader().Arms[id].Grade();
//   for (auto skill : Table::GenData().Active[heroId]) ...
//   int last = Table::ConstInt("Stage_Max");
namespace Table {

const TBL::Reader& Reader();
const GenerateData& GenData();
bool Loaded();

// A tuning constant of the table CONST; throws for an unknown name.
float Const(std::string_view name);
// The same, cut to a whole number.
int ConstInt(std::string_view name);
// For the few constants that a table set may lack.
float ConstOr(std::string_view name, float fallback);

}  // namespace Table
