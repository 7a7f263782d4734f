#pragma once

#include "engine/base/Geometry.h"
#include "engine/draw/atlas/Bitmap.h"

#include <vector>

// Where something stands on a sheet of the atlas: the corners in shares of the sheet, from its upper left.
struct Spot {
    int sheet = 0;  // 0: nowhere, there is nothing to draw
    Vec2 from, to;
};

// The sheets that all triangles take their pixels from. Pictures and glyphs share a few pages, so that a frame needs
// few draw calls; a large picture has a sheet of its own. Pixels wait here only until the display has taken them.
class Atlas {
public:
    struct Patch {
        int x = 0, y = 0;
        Bitmap bitmap;
    };
    struct Sheet {
        int id = 0;  // never used twice
        int width = 0, height = 0;
        std::vector<Patch> pending;
    };

    // Whether something of that size would get a sheet of its own.
    bool StandsAlone(int width, int height) const;
    // Finds room for an area of a bitmap.
    Spot Add(const Bitmap& bitmap, PixelArea area);
    // Gives up a sheet that holds one large picture.
    void Drop(int sheet);
    // A white texel for plain colours, on the first page.
    Spot White();

    // Whether so many pages were filled that it is better to start afresh.
    bool IsCrowded() const;
    // Forgets everything. Whoever keeps spots compares the generation.
    void Clear(int pageSize);
    int Generation() const { return generation; }
    int PageSize() const { return pageSize; }

    std::vector<Sheet>& Sheets() { return sheets; }

private:
    // A row of a page, filled from the left with things of about its height.
    struct Shelf {
        int sheet = 0;
        int y = 0, height = 0, used = 0;
    };

    int AddSheet(int width, int height);
    Shelf& FindShelf(int width, int height);
    Spot Put(int sheet, int x, int y, Bitmap bordered);

    std::vector<Sheet> sheets;
    std::vector<Shelf> shelves;
    int pageSize = 2048;
    int pages = 0;
    int lastId = 0;
    int generation = 1;
    Spot white;
};
