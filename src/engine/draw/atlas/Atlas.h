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
    // The same for one that is cut out already, with a border of a pixel that keeps smooth sampling off its neighbours.
    Spot Add(Bitmap bordered);
    // Gives up a sheet that holds one large picture.
    void Drop(int sheet);
    // A white texel for plain colours, on the first page.
    Spot White();

    // When all pages are full the oldest one leaves: what is still drawn from it moves to the new one in the seconds
    // that it stays.
    bool IsLeaving(const Spot& spot) const;
    bool Holds(const Spot& spot) const;
    // Once a frame; drops the pages whose time is up.
    void Tidy();
    // Forgets everything. Whoever keeps spots looks, when the generation changes, which of them it still holds.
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

    struct Page {
        int sheet = 0;
        int64_t leavesAt = 0;  // 0: it stays
    };

    int AddSheet(int width, int height);
    int AddPage();
    Shelf& FindShelf(int width, int height);
    Spot Put(int sheet, int x, int y, Bitmap bordered);

    std::vector<Sheet> sheets;
    std::vector<Shelf> shelves;
    std::vector<Page> pages;  // oldest first
    int pageSize = 2048;
    int lastId = 0;
    int generation = 1;
    Spot white;
};
