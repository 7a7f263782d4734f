#pragma once

namespace App {
class BuffList;
}
namespace App::Data {
class Unit;
}

namespace App::Game {

// How fast a character carries the party through a cave, in world units a second.
class CaveSpeed {
public:
    CaveSpeed();

    // The speed of a character that walks so fast in battle; `buffs` may be null.
    float Of(const Data::Unit& unit, float moveSpeed, const BuffList* buffs) const;
    // Outside of a run, and never above the limit.
    float Of(const Data::Unit& unit) const;

    const float limit;

private:
    const float logBase, least, boots;
};

}  // namespace App::Game
