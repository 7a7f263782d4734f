#pragma once

#include <vector>

#include "engine/draw/Canvas.h"
#include "engine/draw/Renderer.h"

// Triangles that code has built, in the space of the node.
class Mesh : public Renderer {
    COMPONENT(Mesh, Renderer)

    // The triangles of one picture, three indices each. Without a picture they are plain colour.
    struct Part {
        const Picture* picture = nullptr;
        std::vector<int> triangles;
    };

    // Keeps the parts with their pictures, and all memory.
    void Clear();

    // `uv` counts from the picture's lower left corner.
    void AddQuad(size_t part, const Rect& box, const Rect& uv, Color top = {}, Color bottom = {});

    void Draw(Canvas& canvas) override;

    std::vector<MeshVertex> vertices;
    std::vector<Part> parts;

private:
    std::vector<MeshVertex> shifted;
};
