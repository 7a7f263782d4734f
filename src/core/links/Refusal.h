#pragma once

#include <string>

namespace Core {

// The dull knock of whatever can't be done.
void PlayRefusal();

// A toast that says why not, with that sound.
void Refuse(const std::string& why);

}  // namespace Core
