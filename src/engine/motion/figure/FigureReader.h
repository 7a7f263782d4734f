#pragma once

#include "engine/motion/figure/FigureData.h"

// Reads a figure's file and those it is like. Throws with the file's name on a mistake.
Ref<FigureData> ReadFigure(const ResourceFile& file);
