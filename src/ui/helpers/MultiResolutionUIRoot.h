#pragma once

#include "engine/draw/UIRoot.h"

// The game's UI root. Of the design size 1280 x 720 it fits the width on a screen narrower than 16:9, else the height.
class MultiResolutionUIRoot : public UIRoot {
    COMPONENT(MultiResolutionUIRoot, UIRoot)
};
