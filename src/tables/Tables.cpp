/*
 * Forwards to the one Manager, so that code which reads rows does not need its header.
 */
#include "tables/Tables.h"

#include "engine/base/Numbers.h"
#include "tables/Manager.h"
#include "tables/rows/CCONST.h"

namespace Table {

const TBL::Reader& Reader() {
    return Manager::Inst().Reader();
}

const GenerateData& GenData() {
    return Manager::Inst().GenData();
}

bool Loaded() {
    return Manager::Inst().State() == App::Enum::TABLE_LOAD::END;
}

float Const(std::string_view name) {
    return Reader().CONST[name].Value();
}

int ConstInt(std::string_view name) {
    return ToInt(Const(name));
}

float ConstOr(std::string_view name, float fallback) {
    // Only a missing name leads to the fallback; before the load has ended, Reader() still throws.
    const auto row = Reader().CONST.Find(name);
    return row ? row.Value() : fallback;
}

}  // namespace Table
