/*
 * Builds a pet from its record: the table row gives description and animations, then the record's
 * skills are added.
 */
#include "model/units/Pet.h"

#include "tables/Tables.h"
#include "tables/rows/CPets.h"

namespace App::Data {

Pet::Pet(const Ref<Net::Pet>& record)
    : Unit(record, Enum::UNIT_GENERIC::PET_UNIT, Enum::UNIT_GROUP::PET), pBase(record) {
    Describe(Table::Reader().Pets.Find(Idx()), "pet");
    AddSkillsOfRecord();
}

}  // namespace App::Data
