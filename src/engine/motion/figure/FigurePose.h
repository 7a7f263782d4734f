#pragma once

#include <vector>

#include "engine/motion/figure/FigureData.h"

// How a figure stands at one moment. Its lists keep their size, so posing again allocates nothing.
struct FigurePose {
    struct Slot {
        int picture;  // index into FigureData::pictureNames
        float order;
        Color colour;
    };

    std::vector<float> values;     // FigureAnimation::CHANNELS for each bone
    std::vector<Slot> slots;       // as in the figure's data
    std::vector<Affine> sheets;    // for each bone, from its sheet to the canvas; made by Assemble
    std::vector<int> backToFront;  // the slots; made by Assemble
    Color wholeColour;             // what the animation says for every slot; already in their colours

    // Takes values and slots from an animation at a time; without one, from the figure at rest.
    void Sample(const FigureData& figure, const FigureAnimation* animation, double seconds);
    // Keeps `share` of the own values and takes the rest from earlier ones, turning by the short way.
    void MixFrom(const std::vector<float>& earlier, float share);
    void Assemble(const FigureData& figure);
};
