#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/draw/Picture.h"

// Finds pictures. None is an answer, not an error; asking again gives the same picture.
namespace Pictures {

// By resource path: "icons/icon_lock".
const Picture* Find(std::string_view path);

// The sprite of that name if the atlas holds it.
const Picture* FindInAtlas(std::string_view atlas, std::string_view sprite);

// The picture of a file that Resources found. `dye` exchanges colours: "FFF3D6>5C55C4 ...".
const Picture* Of(const ResourceFile* file, std::string_view dye = {});

// A picture that code has drawn. The first text given under a name holds.
const Picture& FromSvg(const std::string& name, std::string svg);

// Frees the large pictures that were not drawn in the last frame.
void UnloadUnused();

// After each drawn frame: once the screen has its size, all places and story pictures are drawn for it on another
// thread and kept packed, so that none has to be waited for.
void DrawAhead();

// Before each drawn frame: frees the large pictures that were not drawn for a while, and starts the atlas afresh when
// the screen has another size. True when it did.
bool Tidy();

}  // namespace Pictures
