#include "engine/base/Math.h"

#include <algorithm>
#include <cfenv>
#include <limits>

#include "engine/base/Log.h"

namespace engine {

Vector2 Vector2::Normalized() const {
    float length = Length();
    return length > 1e-5f ? *this / length : Vector2();
}

Vector3 Vector3::Normalized() const {
    float length = Length();
    return length > 1e-5f ? *this / length : Vector3();
}

float Dot(Vector2 a, Vector2 b) { return a.x * b.x + a.y * b.y; }
float Dot(const Vector3& a, const Vector3& b) { return a.x * b.x + a.y * b.y + a.z * b.z; }
Vector3 Cross(const Vector3& a, const Vector3& b) { return {a.y * b.z - a.z * b.y, a.z * b.x - a.x * b.z, a.x * b.y - a.y * b.x}; }
float Distance(Vector2 a, Vector2 b) { return (a - b).Length(); }
float Distance(const Vector3& a, const Vector3& b) { return (a - b).Length(); }
Vector2 Lerp(Vector2 a, Vector2 b, float t) { return a + (b - a) * t; }
Vector3 Lerp(const Vector3& a, const Vector3& b, float t) { return a + (b - a) * t; }

float SignedAngle(Vector2 a, Vector2 b) { return std::atan2(a.x * b.y - a.y * b.x, Dot(a, b)) * RADIANS_TO_DEGREES; }

Vector2 Rotated(Vector2 v, float degrees) {
    float sine = std::sin(degrees * DEGREES_TO_RADIANS), cosine = std::cos(degrees * DEGREES_TO_RADIANS);
    return {v.x * cosine - v.y * sine, v.x * sine + v.y * cosine};
}

Vector2 Reflected(Vector2 direction, Vector2 normal) { return direction - normal * (2 * Dot(direction, normal)); }

// --- Quaternion ----------------------------------------------------------------------------------------------------

Quaternion Quaternion::AroundZ(float degrees) {
    float half = degrees * 0.5f * DEGREES_TO_RADIANS;
    return {0, 0, std::sin(half), std::cos(half)};
}

Quaternion Quaternion::AroundAxis(const Vector3& axis, float degrees) {
    float half = degrees * 0.5f * DEGREES_TO_RADIANS;
    Vector3 unit = axis.Normalized() * std::sin(half);
    return {unit.x, unit.y, unit.z, std::cos(half)};
}

Quaternion Quaternion::FromEuler(const Vector3& degrees) {
    return AroundAxis({0, 1, 0}, degrees.y) * AroundAxis({1, 0, 0}, degrees.x) * AroundZ(degrees.z);
}

Vector3 Quaternion::ToEuler() const {
    // The inverse of FromEuler: R = Ry * Rx * Rz.
    float sinX = 2 * (w * x - y * z);
    Vector3 angles;
    if (std::abs(sinX) > 0.999999f) {
        // Looking straight up or down: y and z turn about the same axis, so z takes the whole turn.
        angles.x = std::copysign(90.0f, sinX);
        angles.y = 0;
        angles.z = std::atan2(2 * (w * z - x * y), 1 - 2 * (y * y + z * z)) * RADIANS_TO_DEGREES;
    } else {
        angles.x = std::asin(sinX) * RADIANS_TO_DEGREES;
        angles.y = std::atan2(2 * (w * y + x * z), 1 - 2 * (x * x + y * y)) * RADIANS_TO_DEGREES;
        angles.z = std::atan2(2 * (w * z + x * y), 1 - 2 * (x * x + z * z)) * RADIANS_TO_DEGREES;
    }
    for (float* angle : {&angles.x, &angles.y, &angles.z}) {
        if (*angle < 0) *angle += 360;
        if (*angle >= 360) *angle = 0;
    }
    return angles;
}

Quaternion Quaternion::operator*(const Quaternion& o) const {
    return {w * o.x + x * o.w + y * o.z - z * o.y, w * o.y - x * o.z + y * o.w + z * o.x, w * o.z + x * o.y - y * o.x + z * o.w,
            w * o.w - x * o.x - y * o.y - z * o.z};
}

Vector3 Quaternion::operator*(const Vector3& v) const {
    Vector3 axis(x, y, z);
    Vector3 twice = Cross(axis, v) * 2;
    return v + twice * w + Cross(axis, twice);
}

Quaternion Slerp(const Quaternion& a, const Quaternion& b, float t) {
    float cosine = a.x * b.x + a.y * b.y + a.z * b.z + a.w * b.w;
    float sign = cosine < 0 ? -1.0f : 1.0f;
    cosine *= sign;
    float weightA = 1 - t, weightB = t;
    if (cosine < 0.9999f) {
        float angle = std::acos(cosine), sine = std::sin(angle);
        weightA = std::sin((1 - t) * angle) / sine;
        weightB = std::sin(t * angle) / sine;
    }
    weightB *= sign;
    Quaternion q{a.x * weightA + b.x * weightB, a.y * weightA + b.y * weightB, a.z * weightA + b.z * weightB, a.w * weightA + b.w * weightB};
    float length = std::sqrt(q.x * q.x + q.y * q.y + q.z * q.z + q.w * q.w);
    return {q.x / length, q.y / length, q.z / length, q.w / length};
}

// --- Matrix4 -------------------------------------------------------------------------------------------------------

Matrix4 Matrix4::Compose(const Vector3& position, const Quaternion& rotation, const Vector3& scale) {
    Vector3 x = rotation * Vector3(1, 0, 0) * scale.x;
    Vector3 y = rotation * Vector3(0, 1, 0) * scale.y;
    Vector3 z = rotation * Vector3(0, 0, 1) * scale.z;
    return {{x.x, x.y, x.z, 0, y.x, y.y, y.z, 0, z.x, z.y, z.z, 0, position.x, position.y, position.z, 1}};
}

Matrix4 Matrix4::Orthographic(float left, float right, float bottom, float top, float nearPlane, float farPlane) {
    Matrix4 r;
    r.m[0] = 2 / (right - left);
    r.m[5] = 2 / (top - bottom);
    r.m[10] = -2 / (farPlane - nearPlane);
    r.m[12] = -(right + left) / (right - left);
    r.m[13] = -(top + bottom) / (top - bottom);
    r.m[14] = -(farPlane + nearPlane) / (farPlane - nearPlane);
    return r;
}

Matrix4 Matrix4::Perspective(float fieldOfView, float aspect, float nearPlane, float farPlane) {
    float focal = 1 / std::tan(fieldOfView * 0.5f * DEGREES_TO_RADIANS);
    Matrix4 r;
    r.m[0] = focal / aspect;
    r.m[5] = focal;
    r.m[10] = (farPlane + nearPlane) / (nearPlane - farPlane);
    r.m[11] = -1;
    r.m[14] = 2 * farPlane * nearPlane / (nearPlane - farPlane);
    r.m[15] = 0;
    return r;
}

Matrix4 Matrix4::operator*(const Matrix4& o) const {
    Matrix4 r;
    for (int column = 0; column < 4; ++column)
        for (int row = 0; row < 4; ++row) {
            float sum = 0;
            for (int i = 0; i < 4; ++i) sum += m[i * 4 + row] * o.m[column * 4 + i];
            r.m[column * 4 + row] = sum;
        }
    return r;
}

Vector4 Matrix4::operator*(const Vector4& v) const {
    return {m[0] * v.x + m[4] * v.y + m[8] * v.z + m[12] * v.w, m[1] * v.x + m[5] * v.y + m[9] * v.z + m[13] * v.w,
            m[2] * v.x + m[6] * v.y + m[10] * v.z + m[14] * v.w, m[3] * v.x + m[7] * v.y + m[11] * v.z + m[15] * v.w};
}

Vector3 Matrix4::Point(const Vector3& p) const {
    return {m[0] * p.x + m[4] * p.y + m[8] * p.z + m[12], m[1] * p.x + m[5] * p.y + m[9] * p.z + m[13],
            m[2] * p.x + m[6] * p.y + m[10] * p.z + m[14]};
}

Vector3 Matrix4::Direction(const Vector3& d) const {
    return {m[0] * d.x + m[4] * d.y + m[8] * d.z, m[1] * d.x + m[5] * d.y + m[9] * d.z, m[2] * d.x + m[6] * d.y + m[10] * d.z};
}

Matrix4 Matrix4::Inverse() const {
    // Gauss-Jordan with the identity beside it. A matrix without an inverse (a scale of 0) gives zeros.
    double a[4][8];
    for (int row = 0; row < 4; ++row)
        for (int column = 0; column < 4; ++column) {
            a[row][column] = m[column * 4 + row];
            a[row][column + 4] = row == column;
        }
    for (int pivot = 0; pivot < 4; ++pivot) {
        int best = pivot;
        for (int row = pivot + 1; row < 4; ++row)
            if (std::abs(a[row][pivot]) > std::abs(a[best][pivot])) best = row;
        if (std::abs(a[best][pivot]) < 1e-30) return {{0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0}};
        std::swap(a[pivot], a[best]);
        double scale = 1 / a[pivot][pivot];
        for (double& value : a[pivot]) value *= scale;
        for (int row = 0; row < 4; ++row) {
            if (row == pivot) continue;
            double factor = a[row][pivot];
            for (int column = 0; column < 8; ++column) a[row][column] -= factor * a[pivot][column];
        }
    }
    Matrix4 r;
    for (int row = 0; row < 4; ++row)
        for (int column = 0; column < 4; ++column) r.m[column * 4 + row] = static_cast<float>(a[row][column + 4]);
    return r;
}

// --- Numbers -------------------------------------------------------------------------------------------------------

int RoundToInt(float value) { return ToInt(std::nearbyint(static_cast<double>(value))); }

int ToInt(double value) {
    if (value > -2147483649.0 && value < 2147483648.0) return static_cast<int>(value);
    LogWarning("a number does not fit into an integer: {}", value);
    return 0;
}

int AddInt(int a, int b) {
    int64_t sum = static_cast<int64_t>(a) + b;
    return static_cast<int>(std::clamp<int64_t>(sum, std::numeric_limits<int>::min(), std::numeric_limits<int>::max()));
}

float AddDecimals(float a, float b) { return static_cast<float>(std::round((static_cast<double>(a) + b) * 1e5) / 1e5); }

float SmoothDamp(float value, float goal, float& speed, float time, float seconds) {
    const float w = 2 / std::max(time, 0.0001f);
    const float distance = value - goal;
    const float t = (speed + w * distance) * seconds;
    const float e = std::exp(-w * seconds);
    const float next = (distance + t) * e;
    if (next * distance < 0) {
        speed = 0;
        return goal;
    }
    speed = (speed - w * t) * e;
    return goal + next;
}

bool Approximately(float a, float b) {
    return std::abs(a - b) < std::max(1e-6f * std::max(std::abs(a), std::abs(b)), 8 * std::numeric_limits<float>::denorm_min());
}

}  // namespace engine
