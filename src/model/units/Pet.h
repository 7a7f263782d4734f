#pragma once

#include "model/units/Unit.h"
#include "net/records/Pet.h"

namespace App::Data {

// A pet that follows a character.
class Pet : public Unit {
public:
    explicit Pet(const Ref<Net::Pet>& record);

    int64_t PetId() const { return pBase->petId; }
    void SetPetId(int64_t id) { pBase->petId = id; }

    Ref<Net::Pet> pBase;
};

}  // namespace App::Data
