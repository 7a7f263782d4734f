#pragma once

#include "engine/draw/Sprite.h"

// A large picture that belongs to no atlas: a backdrop, a logo, a page of a story. Set it with SetArt or SetPicture;
// its memory goes a while after it was last drawn, or with Pictures::UnloadUnused.
class Texture : public Sprite {
    COMPONENT(Texture, Sprite)
};
