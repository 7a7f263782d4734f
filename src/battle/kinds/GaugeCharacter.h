#pragma once

#include <optional>

#include "battle/kinds/PC.h"
#include "core/json/Record.h"

namespace App::Unit {

struct GaugeParam {
    int _g = 0;
    int _s = 0;
    HAS_FIELDS;

    int Gauge() const { return _g; }
    int Stage() const { return _s; }  // of the last use
};

// A character with a gauge that outlasts stages and restarts, since it is kept in the character's parameter text.
class GaugeCharacter : public PC {
public:
    using CharacterParam = GaugeParam;

    using PC::Init;
    void Init(Ref<App::Data::Unit> data, Ref<Game::GameMode> mode) override;

    int Gauge() { return Param()._g; }
    // Writes the gauge back to the character.
    void UpdateCharacterParmameters();

protected:
    // Read on first use; zeros for a text that cannot be read.
    CharacterParam& Param();
    static CharacterParam Decode(const std::string& text);

    std::optional<CharacterParam> myParam;  // stays with the pooled unit
    Manager::IntRandom gaugeRandom{1, 10000, 1};
};

}  // namespace App::Unit
