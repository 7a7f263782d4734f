#pragma once

// Tells the returns started by hand from the reserved ones. The server counts both as one, so the device notes the
// reserved ones.
namespace App::Data::ReturnTally {

void NoteReserved();
int ByHand();

}  // namespace App::Data::ReturnTally
