/*
 * Gives Sprite a second component type and adds no behaviour.
 */
#include "engine/draw/Texture.h"

DESCRIBE(Texture) {}
