#pragma once

#include <array>
#include <memory>
#include <span>
#include <vector>

#include "engine/draw/atlas/Atlas.h"
#include "engine/draw/atlas/Batches.h"

struct SDL_Renderer;
struct SDL_Texture;

// Hands batches to an SDL renderer: keeps the atlas's textures, and makes the blurred backdrop.
class Painter {
public:
    explicit Painter(SDL_Renderer* renderer);

    // Onto the renderer's own output. `blurInterval`: seconds for which the backdrop is kept.
    void Paint(const Batches& batches, Color ground, float blurInterval);

    // Into a picture.
    Bitmap Capture(const Batches& batches, Color ground);

    // Takes over what is new in the atlas, as each frame does first of all.
    void Upload();

    // Makes the next of the textures that the atlas will need. False when all stand, or nothing was drawn yet.
    bool MakeTextureAhead();

private:
    struct Texture {
        struct Release {
            void operator()(SDL_Texture* texture) const;
        };

        std::unique_ptr<SDL_Texture, Release> handle;
        int id = 0;  // of the atlas's texture
        int width = 0, height = 0;
    };

    void PaintOnto(SDL_Texture* target, const Batches& batches, Color ground, float blurInterval);
    const Texture* Find(int id) const;
    SDL_Texture* Ready(int id);
    void MakeBackdrop(const Batches& batches, std::span<const Batches::Batch> below, Color ground);
    void Draw(const Batches& batches, std::span<const Batches::Batch> runs, Color ground);
    SDL_Texture* Sized(Texture& texture, int access, int width, int height);

    SDL_Renderer* renderer;
    bool onProcessor = false;             // without a graphics driver
    std::vector<Batches::Vertex> pieces;  // then: of the triangles of one run
    std::vector<Texture> textures;
    std::vector<Pixel> unpacked;    // one for all pictures: fresh memory costs more than the unpacking
    std::array<Texture, 3> halves;  // the screen at a half, a quarter and an eighth
    Texture picture;
    std::optional<double> blurredAt;
};
