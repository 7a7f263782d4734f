#pragma once

#include <vector>

#include "engine/motion/figure/FigureData.h"

class Picture;

// Which picture each slot of a figure shows: the skins that are worn, and what the game has put into slots.
class FigureDress {
public:
    // The figure's own skins, and these on top. Throws, and changes nothing, when one is missing.
    void Wear(const FigureData& figure, const std::vector<std::string>& skins);
    // None takes it out again.
    void Put(int slot, const Picture* picture) { put[slot] = picture; }
    const Picture* PutInto(int slot) const { return put[slot]; }

    // For a slot whose animation asks for the picture of that name; none: the slot is empty.
    const Picture* Shown(const FigureData& figure, int slot, int name) const;

private:
    struct Worn {
        const FigureData::Skin::Entry* entry = nullptr;
        const Picture* picture = nullptr;  // looked up when first shown
    };

    mutable std::vector<Worn> worn;  // for each slot, for each name of a picture
    std::vector<const Picture*> put;
};
