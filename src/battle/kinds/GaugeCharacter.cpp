/*
 * Keeps a small gauge record for a character: it is decoded from the character's parameter text
 * once, lives in memory behind Param, and is encoded back only by UpdateCharacterParmameters.
 */
#include "battle/kinds/GaugeCharacter.h"

#include "core/json/NJson.h"
#include "model/units/PC.h"

namespace App::Unit {

FIELDS_OF(GaugeCharacter::CharacterParam, _g, _s);

void GaugeCharacter::Init(Ref<App::Data::Unit> data, Ref<Game::GameMode> mode) {
    PC::Init(std::move(data), std::move(mode));
    Param();
}

GaugeCharacter::CharacterParam& GaugeCharacter::Param() {
    if (!myParam) {
        const auto character = unit.As<App::Data::PC>();
        myParam = character ? Decode(character->Param()) : CharacterParam();
    }
    return *myParam;
}

GaugeCharacter::CharacterParam GaugeCharacter::Decode(const std::string& text) {
    return text.empty() ? CharacterParam() : NJson::Decode<CharacterParam>(text).value_or(CharacterParam());
}

// Changes made through Param do not reach the text until this runs; a unit whose data is no
// App::Data::PC writes nothing.
void GaugeCharacter::UpdateCharacterParmameters() {
    if (const auto character = unit.As<App::Data::PC>()) character->SetParam(NJson::Encode(Param()));
}

}  // namespace App::Unit
