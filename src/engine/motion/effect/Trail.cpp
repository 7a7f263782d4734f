/*
 * Draws a fading ribbon behind a moving node. OnLateFrame marks the node's place in the world and
 * drops marks that are too old; Draw takes those left into the node's space and builds a strip of
 * triangles.
 */
#include "engine/motion/effect/Trail.h"

#include "engine/base/Time.h"
#include "engine/motion/Curve.h"
#include "engine/scene/Node.h"

DESCRIBE(Trail) {
    FIELD(time, startWidth, endWidth, endTint);
}

void Trail::OnLateFrame() {
    Vec2 place = OwnNode().WorldTransform().origin;
    if (marks.empty() || marks.back().place != place) marks.push_back({place, Time::Game()});
    std::erase_if(marks, [this](const Mark& mark) { return Time::Game() - mark.time >= time; });
}

void Trail::Draw(Canvas& canvas) {
    if (marks.size() < 2 || time <= 0) return;
    Affine toNode = OwnNode().WorldTransform().Inverse();
    vertices.clear();
    indices.clear();
    for (int i = 0, last = int(marks.size()) - 1; i <= last; i++) {
        float age = std::min(float(Time::Game() - marks[i].time) / time, 1.f);
        // The first and last marks lack a neighbour on one side, so their direction comes from a
        // single step.
        Vec2 along = toNode.Direction(marks[std::min(i + 1, last)].place - marks[std::max(i - 1, 0)].place);
        Vec2 aside = Vec3(-along.y, along.x).Normalized().XY() * (Between(startWidth, endWidth, age) / 2);
        Color colour = Between(Color(), endTint, age);
        vertices.push_back({toNode * marks[i].place + aside, {}, colour});
        vertices.push_back({toNode * marks[i].place - aside, {}, colour});
        // Two triangles join a mark to the one before: for i = 1, v is 2 and the corners are 0 1 2
        // and 1 3 2.
        if (int v = 2 * i; i > 0) indices.insert(indices.end(), {v - 2, v - 1, v, v - 1, v + 1, v});
    }
    canvas.Triangles(nullptr, vertices, indices);
}
