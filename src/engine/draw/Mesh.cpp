/*
 * Collects coloured quads as indexed triangles over one shared vertex list and draws them part by
 * part, on a copy so that the texture shift never adds up.
 */
#include "engine/draw/Mesh.h"

DESCRIBE(Mesh) {}

void Mesh::Clear() {
    vertices.clear();
    for (Part& part : parts) part.triangles.clear();
}

void Mesh::AddQuad(size_t part, const Rect& box, const Rect& uv, Color top, Color bottom) {
    if (part >= parts.size()) parts.resize(part + 1);
    // Indices come before the corners are appended: with 4 vertices present the quad gets 4 5 6
    // and 4 6 7.
    for (const int corner : {0, 1, 2, 0, 2, 3})
        parts[part].triangles.push_back(static_cast<int>(vertices.size()) + corner);
    vertices.insert(vertices.end(), {{box.min, uv.min, bottom},
                                     {{box.min.x, box.max.y}, {uv.min.x, uv.max.y}, top},
                                     {box.max, uv.max, top},
                                     {{box.max.x, box.min.y}, {uv.max.x, uv.min.y}, bottom}});
}

void Mesh::Draw(Canvas& canvas) {
    shifted = vertices;
    for (MeshVertex& vertex : shifted) vertex.uv = textureOffset + vertex.uv * textureScale;
    for (const Part& part : parts) canvas.Triangles(part.picture, shifted, part.triangles);
}
