#include "engine/motion/figure/FigureShadow.h"

#include "engine/draw/Canvas.h"

namespace {

constexpr int CORNERS = 24;

struct Disc {
    Disc() {
        for (int i = 0; i < CORNERS; i++) rim[i] = Affine::Rotation(360.f * float(i) / CORNERS).xAxis;
        for (int i = 1; i + 1 < CORNERS; i++) fan.insert(fan.end(), {0, i, i + 1});
    }

    std::array<Vec2, CORNERS> rim;
    std::vector<int> fan;
};

}  // namespace

DESCRIBE(FigureShadow) {
    FIELD(tint);
    FIELD(radius);
}

void FigureShadow::Draw(Canvas& canvas, const Affine& place, float strength) const {
    static const Disc DISC;
    std::array<MeshVertex, CORNERS> vertices;
    for (int i = 0; i < CORNERS; i++)
        vertices[i] = {place * (DISC.rim[i] * radius), {}, tint.WithAlpha(tint.a * strength)};
    canvas.Triangles(nullptr, vertices, DISC.fan);
}
