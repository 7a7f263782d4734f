/*
 * Arithmetic on vectors, boxes, colours and flat transforms, taking and returning plain values
 * with no state between calls. Input without a direction or an area gets an answer of its own, so
 * nothing is divided by zero.
 */
#include "engine/base/Geometry.h"

#include <charconv>

#include "engine/base/Numbers.h"
#include "engine/base/Text.h"

namespace {
constexpr float TINY = 1e-5f;
}

Vec3 Vec3::Normalized() const {
    const float length = Length();
    return length > TINY ? *this / length : Vec3();
}

Vec3 MoveTowards(Vec3 from, Vec3 target, float step) {
    const float distance = Distance(from, target);
    // The test for zero matters when step is negative, which otherwise moves away from the target.
    return distance <= step || distance == 0 ? target : from + (target - from) / distance * step;
}

Vec3 Slerp(Vec3 from, Vec3 to, float t) {
    t = Clamp01(t);
    const Vec3 start = from.Normalized();
    const Vec3 end = to.Normalized();
    const float cosine = Clamp(start.Dot(end), -1, 1);
    // Without two distinct directions there is no plane to turn in, so these go straight.
    if (start == Vec3() || end == Vec3() || cosine > 1 - TINY) return Lerp(from, to, t);

    // The part of end at right angles to start. From (1, 0) to (0, 3) at t = 0.5 this is (0, 1),
    // the angle is 45 degrees and the length 2.
    Vec3 across = end - start * cosine;
    if (cosine < TINY - 1) {
        // Opposite vectors leave nothing across, so up stands in, or x when start is itself
        // vertical.
        const Vec3 up = std::abs(start.y) < 1 - TINY ? Vec3(0, 1) : Vec3(1, 0);
        across = up - start * start.Dot(up);
    }
    const float angle = std::acos(cosine) * t;
    return (start * std::cos(angle) + across.Normalized() * std::sin(angle)) * Lerp(from.Length(), to.Length(), t);
}

Vec3 Bezier(Vec3 p0, Vec3 p1, Vec3 p2, Vec3 p3, float t) {
    const float u = 1 - t;
    return p0 * (u * u * u) + p1 * (3 * u * u * t) + p2 * (3 * u * t * t) + p3 * (t * t * t);
}

Rect Rect::Intersection(const Rect& other) const {
    // Boxes that lie apart give a min beyond max, which IsEmpty reports: 0 to 1 with 2 to 3 gives
    // 2 to 1.
    return {{std::max(min.x, other.min.x), std::max(min.y, other.min.y)},
            {std::min(max.x, other.max.x), std::min(max.y, other.max.y)}};
}

Rect Rect::Union(const Rect& other) const {
    return {{std::min(min.x, other.min.x), std::min(min.y, other.min.y)},
            {std::max(max.x, other.max.x), std::max(max.y, other.max.y)}};
}

std::optional<Color> Color::FromHex(std::string_view hex) {
    if (hex.starts_with('#')) hex.remove_prefix(1);
    if (hex.size() != 6 && hex.size() != 8) return std::nullopt;
    uint32_t bits = 0;
    const char* end = hex.data() + hex.size();
    if (std::from_chars(hex.data(), end, bits, 16).ptr != end) return std::nullopt;
    // Six digits mean opaque: 336699 becomes 336699FF.
    if (hex.size() == 6) bits = bits << 8 | 0xFF;
    return Bytes(bits >> 24, bits >> 16 & 0xFF, bits >> 8 & 0xFF, bits & 0xFF);
}

std::string Color::ToHex() const {
    const auto byte = [](float channel) { return RoundToInt(Clamp01(channel) * 255); };
    return Text::Format("{0:X2}{1:X2}{2:X2}{3:X2}", byte(r), byte(g), byte(b), byte(a));
}

Affine Affine::Rotation(float degrees) {
    const float cosine = std::cos(degrees * DEGREE);
    const float sine = std::sin(degrees * DEGREE);
    return {{cosine, sine}, {-sine, cosine}, {}};
}

Rect Affine::operator*(const Rect& box) const {
    const Vec2 size = box.Size();
    // Absolute values keep the two axes from cancelling out: 4 by 2 turned by 90 degrees gives 2
    // by 4.
    return Rect::Around(*this * box.Centre(), {std::abs(xAxis.x) * size.x + std::abs(yAxis.x) * size.y,
                                               std::abs(xAxis.y) * size.x + std::abs(yAxis.y) * size.y});
}

Affine Affine::Inverse() const {
    const float area = xAxis.x * yAxis.y - yAxis.x * xAxis.y;
    if (!std::isnormal(area)) return Stretch({});
    Affine inverse{Vec2(yAxis.y, -xAxis.y) / area, Vec2(-yAxis.x, xAxis.x) / area, {}};
    // Needs the inverted axes first: scale 2 with shift 6 gives scale 0.5 with shift -3.
    inverse.origin = -inverse.Direction(origin);
    return inverse;
}
