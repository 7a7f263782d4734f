#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <vector>

#include "engine/base/Geometry.h"
#include "engine/draw/atlas/Spot.h"
#include "engine/draw/atlas/Workshop.h"

class Atlas;
struct ResourceFile;
struct Slice;

// The forms in which a picture can be drawn: as it is, as a white shape for fills, or in the colours of ash.
enum class Twin : uint8_t { NONE, WHITE, GREY };

// One piece of art. Get it from Pictures; it stays at its address until the engine stops. It costs nothing until it is
// drawn, and then goes onto the atlas in the size in which the screen shows it.
class Picture {
public:
    // The picture on the atlas at one scale, without its empty border.
    struct Cut {
        Spot spot;
        Rect bounds;      // what the spot covers, in the picture's own units, y down
        float scale = 0;  // pixels to a unit
        Twin twin = Twin::NONE;
        bool alone = false;
        int64_t lastUse = 0;
        std::shared_ptr<Workshop::Order> sharp;  // of a blurred sketch: what will take its place
    };

    // How sharp it is wanted, in pixels to a unit.
    struct Wish {
        float scale = 0;
        bool exact = false;  // otherwise a cut that exists and is sharp enough will do
        float spare = 1;     // a new cut is made so many times larger
    };

    // `dye` exchanges colours: "FFF3D6>5C55C4 ...".
    Picture(const ResourceFile& file, std::string dye);
    Picture(std::string name, std::string svg);
    Picture(const Picture&) = delete;

    // "icons/icon_lock", and its last part.
    const std::string& Path() const { return path; }
    std::string_view Name() const;

    // Its natural size, in its own units.
    Vec2 Size() const { return size; }

    // Where it is cut if it is stretchable.
    const Slice* Slices() const { return slices; }

    // The SVG text of one of its forms.
    std::string Source(Twin twin = Twin::NONE) const;

    const Cut& CutFor(Wish wish, Twin twin) const;

    // What stands in for a backdrop until that is drawn. It is kept: a map shows ten of them in one frame.
    const Workshop::Work& Sketch(Twin twin = Twin::NONE) const;

    // Has another thread draw it in its natural size, if that is large, and keeps that packed.
    void DrawAhead() const;

    // Forgets the cuts on sheets of their own that were last drawn before that frame.
    void DropLargeCuts(int64_t unusedSince) const;

private:
    Cut Rasterise(float scale, Twin twin) const;
    Workshop::Job JobAt(float pixelsPerUnit, Twin twin) const;
    void Mount(Cut& cut, Workshop::Work work) const;

    const ResourceFile* file = nullptr;
    std::string path, dye, svg;
    Vec2 size;
    const Slice* slices = nullptr;
    Atlas& atlas;
    mutable std::vector<Cut> cuts;
    mutable std::map<Twin, Workshop::Work> sketches;
    mutable std::shared_ptr<Workshop::Order> ahead;
    mutable int generation = 0;  // of the atlas that the cuts stand on
};
