#pragma once

#include <string>
#include <string_view>

class Figure;
class Picture;

// The hands of a figure.
namespace App::Unit::WeaponSlots {

// Puts the sheet's picture of that name into the main hand and its twin, the name and "s", into the other.
// Answers the first; without one both hands are empty.
const Picture* Arm(Figure& figure, std::string_view sheet, const std::string& name);
void Disarm(Figure& figure);

}  // namespace App::Unit::WeaponSlots
