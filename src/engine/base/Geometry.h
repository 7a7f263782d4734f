#pragma once

#include <cmath>
#include <compare>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

// The value types of places and colours. y is up; angles are degrees, anticlockwise.

inline constexpr float DEGREE = 3.14159265358979f / 180;

struct Vec2 {
    constexpr Vec2() = default;
    constexpr Vec2(float x, float y) : x(x), y(y) {}

    float Length() const { return std::sqrt(x * x + y * y); }
    float& operator[](int axis) { return axis ? y : x; }
    float operator[](int axis) const { return axis ? y : x; }

    constexpr Vec2 operator+(Vec2 o) const { return {x + o.x, y + o.y}; }
    constexpr Vec2 operator-(Vec2 o) const { return {x - o.x, y - o.y}; }
    constexpr Vec2 operator*(Vec2 o) const { return {x * o.x, y * o.y}; }
    constexpr Vec2 operator*(float k) const { return {x * k, y * k}; }
    constexpr Vec2 operator/(float k) const { return {x / k, y / k}; }
    constexpr Vec2 operator-() const { return {-x, -y}; }
    Vec2& operator+=(Vec2 o) { return *this = *this + o; }
    Vec2& operator-=(Vec2 o) { return *this = *this - o; }
    auto operator<=>(const Vec2&) const = default;

    float x = 0, y = 0;
};

struct Vec3 {
    constexpr Vec3() = default;
    constexpr Vec3(float x, float y, float z = 0) : x(x), y(y), z(z) {}
    constexpr Vec3(Vec2 flat, float z = 0) : x(flat.x), y(flat.y), z(z) {}

    static constexpr Vec3 All(float k) { return {k, k, k}; }
    static constexpr Vec3 One() { return All(1); }

    constexpr Vec2 XY() const { return {x, y}; }
    constexpr Vec3 WithX(float value) const { return {value, y, z}; }
    constexpr Vec3 WithY(float value) const { return {x, value, z}; }
    constexpr Vec3 WithZ(float value) const { return {x, y, value}; }
    constexpr float Dot(Vec3 o) const { return x * o.x + y * o.y + z * o.z; }
    float Length() const { return std::sqrt(Dot(*this)); }

    // Of length 1; zero stays zero.
    Vec3 Normalized() const;

    constexpr Vec3 operator+(Vec3 o) const { return {x + o.x, y + o.y, z + o.z}; }
    constexpr Vec3 operator-(Vec3 o) const { return {x - o.x, y - o.y, z - o.z}; }
    constexpr Vec3 operator*(Vec3 o) const { return {x * o.x, y * o.y, z * o.z}; }
    constexpr Vec3 operator*(float k) const { return {x * k, y * k, z * k}; }
    constexpr Vec3 operator/(float k) const { return {x / k, y / k, z / k}; }
    constexpr Vec3 operator-() const { return {-x, -y, -z}; }
    Vec3& operator+=(Vec3 o) { return *this = *this + o; }
    Vec3& operator-=(Vec3 o) { return *this = *this - o; }
    auto operator<=>(const Vec3&) const = default;

    float x = 0, y = 0, z = 0;
};

inline float Distance(Vec3 a, Vec3 b) {
    return (a - b).Length();
}

// At most `step` toward the target, never past it.
Vec3 MoveTowards(Vec3 from, Vec3 target, float step);

// The direction turns evenly and the length goes linearly; t is clamped. Between opposite vectors the arc rises.
Vec3 Slerp(Vec3 from, Vec3 to, float t);

// A cubic curve through p0 and p3; t is not clamped.
Vec3 Bezier(Vec3 p0, Vec3 p1, Vec3 p2, Vec3 p3, float t);

struct Rect {
    static constexpr Rect Around(Vec2 centre, Vec2 size) { return {centre - size / 2, centre + size / 2}; }

    constexpr Vec2 Size() const { return max - min; }
    constexpr Vec2 Centre() const { return (min + max) / 2; }
    constexpr bool IsEmpty() const { return !(max.x > min.x && max.y > min.y); }
    constexpr bool Contains(Vec2 p) const { return p.x >= min.x && p.x <= max.x && p.y >= min.y && p.y <= max.y; }
    Rect Intersection(const Rect& other) const;
    Rect Union(const Rect& other) const;
    bool operator==(const Rect&) const = default;

    Vec2 min, max;
};

// Channels from 0 to 1, alpha not multiplied in. White unless said.
struct Color {
    constexpr Color() = default;
    constexpr Color(float r, float g, float b, float a = 1) : r(r), g(g), b(b), a(a) {}

    static constexpr Color Bytes(int r, int g, int b, int a = 255) {
        return {r / 255.0f, g / 255.0f, b / 255.0f, a / 255.0f};
    }
    static constexpr Color White() { return {}; }
    static constexpr Color Black() { return {0, 0, 0}; }

    // "RRGGBB" or "RRGGBBAA", with or without "#".
    static std::optional<Color> FromHex(std::string_view hex);

    // "RRGGBBAA".
    std::string ToHex() const;

    constexpr Color WithAlpha(float alpha) const { return {r, g, b, alpha}; }
    constexpr Color operator*(Color o) const { return {r * o.r, g * o.g, b * o.b, a * o.a}; }
    constexpr Color operator*(float k) const { return {r * k, g * k, b * k, a * k}; }
    constexpr Color operator+(Color o) const { return {r + o.r, g + o.g, b + o.b, a + o.a}; }
    constexpr Color operator-(Color o) const { return {r - o.r, g - o.g, b - o.b, a - o.a}; }
    bool operator==(const Color&) const = default;

    float r = 1, g = 1, b = 1, a = 1;
};

// A flat transform: a point goes to xAxis * x + yAxis * y + origin. `a * b` applies b first.
struct Affine {
    static constexpr Affine Shift(Vec2 by) { return {{1, 0}, {0, 1}, by}; }
    static constexpr Affine Stretch(Vec2 by) { return {{by.x, 0}, {0, by.y}, {}}; }
    static Affine Rotation(float degrees);

    constexpr Vec2 Direction(Vec2 v) const { return {xAxis.x * v.x + yAxis.x * v.y, xAxis.y * v.x + yAxis.y * v.y}; }
    constexpr Vec2 operator*(Vec2 p) const {
        return {xAxis.x * p.x + yAxis.x * p.y + origin.x, xAxis.y * p.x + yAxis.y * p.y + origin.y};
    }
    constexpr Affine operator*(const Affine& o) const {
        return {Direction(o.xAxis), Direction(o.yAxis), *this * o.origin};
    }

    // The smallest upright box around the transformed one.
    Rect operator*(const Rect& box) const;

    // Of a transform that flattens (zero scale): one that sends everything to zero.
    Affine Inverse() const;

    Vec2 xAxis{1, 0}, yAxis{0, 1}, origin;
};
