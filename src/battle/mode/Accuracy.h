#pragma once

namespace App {
class BuffList;
}
namespace App::Data {
class Unit;
}

// Hit and dodge as most modes have them: a character adds its stat, anybody else grows from a start level on.
namespace App::Game::Accuracy {

float Hit(const Data::Unit& unit, const BuffList* buffs);
float Hit(float rate, const BuffList* buffs);  // of a unit that has that rate
float Dodge(const Data::Unit& unit, const BuffList* buffs);

}  // namespace App::Game::Accuracy
