#pragma once

#include <optional>
#include <vector>

#include "engine/draw/atlas/Bitmap.h"
#include "engine/draw/atlas/Spot.h"

// The sheets that all triangles take their pixels from. Pictures and glyphs share a few pages, so that a frame needs
// few draw calls; a large picture has a sheet of its own. All of them lie on a few textures of one size, which stay:
// drivers take long to make one. Pixels wait here only until the display has taken them.
class Atlas {
public:
    struct Texture {
        int id = 0;  // never used twice
        int width = 0, height = 0;
        bool stays = false;
    };
    struct Patch {
        int x = 0, y = 0;
        Bitmap bitmap;
    };
    struct Sheet {
        int id = 0;  // never used twice
        int texture = 0;
        PixelArea area;       // of the texture
        int64_t lastUse = 0;  // the frame
        std::vector<Patch> pending;
    };

    // Whether something of that size would get a sheet of its own.
    bool StandsAlone(int width, int height) const;
    // Finds room for an area of a bitmap.
    Spot Add(const Bitmap& bitmap, PixelArea area);
    // The same for one that is cut out already, with a border of a pixel that keeps smooth sampling off its neighbours.
    Spot Add(Bitmap bordered);
    // A large picture is drawn. One that wasn't in the last frame makes room for others when they need it.
    void Use(const Spot& spot);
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
    const std::vector<Texture>& Textures() const { return textures; }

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

    int AddSheet(int width, int height, int64_t lastUse);
    std::optional<PixelArea> FindRoom(const Texture& texture, int width, int height) const;
    bool DropUnused();
    int AddPage();
    Shelf& FindShelf(int width, int height);
    Spot Put(int sheet, int x, int y, Bitmap bordered);

    std::vector<Texture> textures;
    std::vector<Sheet> sheets;
    std::vector<Shelf> shelves;
    std::vector<Page> pages;  // oldest first
    int pageSize = 2048;      // the width of a page, which is half as high
    int lastId = 0;
    int generation = 1;
    Spot white;
};
