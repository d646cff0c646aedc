// Vectors, rotations, matrices, rectangles and the few numeric rules that the whole game shares. Angles are in degrees. A positive angle about z
// turns counter-clockwise on the screen.
#pragma once

#include <cmath>
#include <cstdint>

#include "engine/base/Fields.h"

namespace engine {

inline constexpr float PI = 3.14159265358979f;
inline constexpr float DEGREES_TO_RADIANS = PI / 180.0f;
inline constexpr float RADIANS_TO_DEGREES = 180.0f / PI;

struct Vector2 {
    float x = 0, y = 0;

    Vector2 operator+(Vector2 o) const { return {x + o.x, y + o.y}; }
    Vector2 operator-(Vector2 o) const { return {x - o.x, y - o.y}; }
    Vector2 operator-() const { return {-x, -y}; }
    Vector2 operator*(float f) const { return {x * f, y * f}; }
    Vector2 operator/(float f) const { return {x / f, y / f}; }
    Vector2& operator+=(Vector2 o) { return *this = *this + o; }
    Vector2& operator-=(Vector2 o) { return *this = *this - o; }
    Vector2& operator*=(float f) { return *this = *this * f; }
    bool operator==(const Vector2&) const = default;

    float SquaredLength() const { return x * x + y * y; }
    float Length() const { return std::sqrt(SquaredLength()); }
    /// Returns the vector of length 1 with the same direction; the zero vector if this one isn't longer than 1e-5.
    Vector2 Normalized() const;

    LIST_FIELDS(x, y)
};

struct Vector3 {
    float x = 0, y = 0, z = 0;

    Vector3() = default;
    Vector3(float x, float y, float z = 0) : x(x), y(y), z(z) {}
    Vector3(Vector2 v, float z = 0) : x(v.x), y(v.y), z(z) {}
    Vector2 XY() const { return {x, y}; }

    Vector3 operator+(const Vector3& o) const { return {x + o.x, y + o.y, z + o.z}; }
    Vector3 operator-(const Vector3& o) const { return {x - o.x, y - o.y, z - o.z}; }
    Vector3 operator-() const { return {-x, -y, -z}; }
    Vector3 operator*(float f) const { return {x * f, y * f, z * f}; }
    Vector3 operator/(float f) const { return {x / f, y / f, z / f}; }
    Vector3& operator+=(const Vector3& o) { return *this = *this + o; }
    Vector3& operator-=(const Vector3& o) { return *this = *this - o; }
    Vector3& operator*=(float f) { return *this = *this * f; }
    bool operator==(const Vector3&) const = default;

    float SquaredLength() const { return x * x + y * y + z * z; }
    float Length() const { return std::sqrt(SquaredLength()); }
    Vector3 Normalized() const;

    LIST_FIELDS(x, y, z)
};

struct Vector4 {
    float x = 0, y = 0, z = 0, w = 0;
    bool operator==(const Vector4&) const = default;
    LIST_FIELDS(x, y, z, w)
};

struct Vector2Int {
    int x = 0, y = 0;
    Vector2Int operator+(Vector2Int o) const { return {x + o.x, y + o.y}; }
    Vector2Int operator-(Vector2Int o) const { return {x - o.x, y - o.y}; }
    auto operator<=>(const Vector2Int&) const = default;
    LIST_FIELDS(x, y)
};

float Dot(Vector2 a, Vector2 b);
float Dot(const Vector3& a, const Vector3& b);
Vector3 Cross(const Vector3& a, const Vector3& b);
float Distance(Vector2 a, Vector2 b);
float Distance(const Vector3& a, const Vector3& b);
Vector2 Lerp(Vector2 a, Vector2 b, float t);
Vector3 Lerp(const Vector3& a, const Vector3& b, float t);
/// Returns the angle from a to b in degrees, from -180 to 180; counter-clockwise is positive.
float SignedAngle(Vector2 a, Vector2 b);
Vector2 Rotated(Vector2 v, float degrees);
/// Returns `direction` after it has bounced off a surface. `normal` is perpendicular to the surface and must have the length 1.
Vector2 Reflected(Vector2 direction, Vector2 normal);
inline bool IsNoDirection(Vector2 v) { return v.SquaredLength() < 1e-10f; }

struct Quaternion {
    float x = 0, y = 0, z = 0, w = 1;

    static Quaternion AroundZ(float degrees);
    static Quaternion AroundAxis(const Vector3& axis, float degrees);
    /// Returns the rotation that turns about the fixed axes by these angles: first about z, then about x, then about y.
    static Quaternion FromEuler(const Vector3& degrees);
    /// Returns the angles from which `FromEuler` makes this rotation, each in [0, 360) degrees.
    Vector3 ToEuler() const;
    Quaternion Inverse() const { return {-x, -y, -z, w}; }
    Quaternion operator*(const Quaternion& o) const;
    Vector3 operator*(const Vector3& v) const;
    bool operator==(const Quaternion&) const = default;

    LIST_FIELDS(x, y, z, w)
};
/// Interpolates between two rotations, by the shorter way.
Quaternion Slerp(const Quaternion& a, const Quaternion& b, float t);

/// A 4 x 4 matrix, stored column by column, as the graphics device expects it.
struct Matrix4 {
    float m[16] = {1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1};

    static Matrix4 Compose(const Vector3& position, const Quaternion& rotation, const Vector3& scale);
    static Matrix4 Orthographic(float left, float right, float bottom, float top, float nearPlane, float farPlane);
    /// Returns a perspective projection. `fieldOfView` is the vertical angle in degrees, `aspect` is width / height.
    static Matrix4 Perspective(float fieldOfView, float aspect, float nearPlane, float farPlane);
    Matrix4 operator*(const Matrix4& o) const;
    Vector4 operator*(const Vector4& v) const;
    Vector3 Point(const Vector3& p) const;
    Vector3 Direction(const Vector3& d) const;
    Matrix4 Inverse() const;
    bool operator==(const Matrix4&) const = default;
};

/// A rectangle whose lower left corner is at (x, y).
struct Rect {
    float x = 0, y = 0, width = 0, height = 0;

    float Right() const { return x + width; }
    float Top() const { return y + height; }
    Vector2 Center() const { return {x + width / 2, y + height / 2}; }
    Vector2 Size() const { return {width, height}; }
    bool Contains(Vector2 p) const { return p.x >= x && p.x < Right() && p.y >= y && p.y < Top(); }
    bool Overlaps(const Rect& o) const { return o.x < Right() && x < o.Right() && o.y < Top() && y < o.Top(); }
    bool operator==(const Rect&) const = default;

    LIST_FIELDS(x, y, width, height)
};

/// Rounds to the nearest whole number, and halves to the even one: 2.5 gives 2.
int RoundToInt(float value);
/// Converts to an int and cuts off the decimals. If the value doesn't fit into an int or is NaN, logs a warning and returns 0.
int ToInt(double value);
/// Returns a + b, clamped to the range of an int, so that too many coins never become a negative number.
int AddInt(int a, int b);
/// Returns a + b, rounded to five decimals, so that rounding errors don't add up while values are added and subtracted again.
float AddDecimals(float a, float b);
bool Approximately(float a, float b);
inline float Clamp(float v, float low, float high) { return v < low ? low : v > high ? high : v; }
inline int Clamp(int v, int low, int high) { return v < low ? low : v > high ? high : v; }
inline float Clamp01(float v) { return Clamp(v, 0.0f, 1.0f); }
/// Interpolates from a (`t` = 0) to b (`t` = 1). `t` may also be below 0 or above 1.
inline float Lerp(float a, float b, float t) { return a + (b - a) * t; }
/// Moves a value smoothly towards a goal, and returns the value after `seconds`. Also changes `speed`: pass the same variable in every frame. After
/// three times `time` the value is nearly at the goal, and it never passes the goal. The frame rate doesn't matter.
float SmoothDamp(float value, float goal, float& speed, float time, float seconds);

}  // namespace engine
