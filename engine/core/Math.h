#pragma once

#include <cmath>
#include <compare>
#include <cstdint>
#include <functional>
#include <optional>
#include <string>

namespace Engine {

struct Any;

// x right, y up, z away from the viewer; angles in degrees
struct Vector2 {
  float X = 0, Y = 0;
  float Length() const;
  Vector2 Normalized() const;
  bool operator==(const Vector2&) const = default;
};
struct Vector3 {
  float X = 0, Y = 0, Z = 0;
  float Length() const;
  Vector3 Normalized() const;  // zero at length <= 1e-5
  bool operator==(const Vector3&) const = default;
};
struct Vector4 {
  float X = 0, Y = 0, Z = 0, W = 0;
  bool operator==(const Vector4&) const = default;
};
struct Color {
  float R = 1, G = 1, B = 1, A = 1;
  bool operator==(const Color&) const = default;
};

constexpr Vector2 operator+(Vector2 a, Vector2 b) { return {a.X + b.X, a.Y + b.Y}; }
constexpr Vector2 operator-(Vector2 a, Vector2 b) { return {a.X - b.X, a.Y - b.Y}; }
constexpr Vector2 operator*(Vector2 a, float f) { return {a.X * f, a.Y * f}; }
constexpr Vector3 operator+(Vector3 a, Vector3 b) { return {a.X + b.X, a.Y + b.Y, a.Z + b.Z}; }
constexpr Vector3 operator-(Vector3 a, Vector3 b) { return {a.X - b.X, a.Y - b.Y, a.Z - b.Z}; }
constexpr Vector3 operator*(Vector3 a, float f) { return {a.X * f, a.Y * f, a.Z * f}; }
constexpr Vector4 operator+(Vector4 a, Vector4 b) { return {a.X + b.X, a.Y + b.Y, a.Z + b.Z, a.W + b.W}; }
constexpr Vector4 operator-(Vector4 a, Vector4 b) { return {a.X - b.X, a.Y - b.Y, a.Z - b.Z, a.W - b.W}; }
constexpr Vector4 operator*(Vector4 a, float f) { return {a.X * f, a.Y * f, a.Z * f, a.W * f}; }
constexpr Color operator+(Color a, Color b) { return {a.R + b.R, a.G + b.G, a.B + b.B, a.A + b.A}; }
constexpr Color operator-(Color a, Color b) { return {a.R - b.R, a.G - b.G, a.B - b.B, a.A - b.A}; }
constexpr Color operator*(Color a, float f) { return {a.R * f, a.G * f, a.B * f, a.A * f}; }
constexpr Color operator*(Color a, Color b) { return {a.R * b.R, a.G * b.G, a.B * b.B, a.A * b.A}; }

template <class V>
concept IsVector = std::same_as<V, Vector2> || std::same_as<V, Vector3> || std::same_as<V, Vector4>;
template <IsVector V>
constexpr V operator-(V a) {
  return a * -1.0f;
}
template <IsVector V>
constexpr V operator*(float f, V a) {
  return a * f;
}
template <IsVector V>
constexpr V operator/(V a, float f) {
  return a * (1 / f);
}
template <IsVector V>
constexpr V& operator+=(V& a, V b) {
  return a = a + b;
}
template <IsVector V>
constexpr V& operator-=(V& a, V b) {
  return a = a - b;
}
template <IsVector V>
constexpr V& operator*=(V& a, float f) {
  return a = a * f;
}
template <IsVector V>
constexpr V& operator/=(V& a, float f) {
  return a = a / f;
}
constexpr float Dot(Vector2 a, Vector2 b) { return a.X * b.X + a.Y * b.Y; }
constexpr float Dot(Vector3 a, Vector3 b) { return a.X * b.X + a.Y * b.Y + a.Z * b.Z; }
constexpr Vector3 Cross(Vector3 a, Vector3 b) {
  return {a.Y * b.Z - a.Z * b.Y, a.Z * b.X - a.X * b.Z, a.X * b.Y - a.Y * b.X};
}

struct Rect {
  float X = 0, Y = 0, Width = 0, Height = 0;
  bool Contains(Vector2 point) const;  // the upper and the right edge are outside
  bool operator==(const Rect&) const = default;
};
struct Quaternion {
  float X = 0, Y = 0, Z = 0, W = 1;
  static Quaternion FromAngles(Vector3 degrees);  // turned about z, then x, then y
  Vector3 Angles() const;                         // each in [0, 360)
  static Quaternion FromDirection(Vector3 forward, Vector3 up = {0, 1, 0});
  static Quaternion FromAxisAngle(Vector3 axis, float degrees);
  Quaternion Inverse() const;
  bool operator==(const Quaternion&) const = default;
};
Quaternion operator*(Quaternion a, Quaternion b);  // applies b first
Vector3 operator*(Quaternion turn, Vector3 v);
struct Matrix4 {
  float M[16] = {1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1};  // column-major
  static Matrix4 Placed(Vector3 at, Quaternion turn, Vector3 scale);
  Vector3 Point(Vector3 p) const;
  Matrix4 Inverse() const;  // a matrix that can't be inverted gives one that maps every point to the origin
  bool operator==(const Matrix4&) const = default;
};
Matrix4 operator*(const Matrix4& a, const Matrix4& b);  // b first
struct Ray {
  Vector3 Origin, Direction;
  Vector3 At(float distance) const { return Origin + Direction * distance; }
  bool operator==(const Ray&) const = default;
};
struct Plane {
  Vector3 Normal;
  float Distance = 0;  // signed distance from the plane to the origin, along the normal
  static Plane Through(Vector3 a, Vector3 b, Vector3 c);
  std::optional<float> Hit(const Ray& ray) const;  // distance along the ray
  bool operator==(const Plane&) const = default;
};

template <class T>
T LerpUnclamped(T a, T b, float f) {
  return T(a + (b - a) * f);
}
template <class T>
T Lerp(T a, T b, float f) {  // clamps f to 0..1, unlike LerpUnclamped
  return f <= 0 ? a : f >= 1 ? b : LerpUnclamped(a, b, f);
}
Quaternion Slerp(Quaternion a, Quaternion b, float f);
Vector3 MoveTowards(Vector3 from, Vector3 to, float step);  // never overshoots the target; a negative step moves away
float MoveTowards(float from, float to, float step);
float SmoothDamp(float from, float to, float& velocity, float time, float delta, float maxSpeed = INFINITY);
Vector3 SmoothDamp(Vector3 from, Vector3 to, Vector3& velocity, float time, float delta, float maxSpeed = INFINITY);
bool IsNear(float a, float b);  // |a-b| < max(1e-6 * max(|a|,|b|), 8 * smallest positive float)
int32_t RoundEven(double value);

uint32_t Crc32(const void* data, size_t size, uint32_t before = 0);

struct NameId {  // CRC-32 of the name; may be a static constant
  int32_t Hash = 0;
  constexpr NameId() = default;
  constexpr NameId(int32_t hash) : Hash(hash) {}
  NameId(const char* name);
  NameId(const std::string& name);
  auto operator<=>(const NameId&) const = default;
};

// In authored data, vectors are lists, colours are texts or lists, rotations are three angles or four numbers.
bool ReadData(const Any& data, Vector2& target);
bool ReadData(const Any& data, Vector3& target);
bool ReadData(const Any& data, Vector4& target);
bool ReadData(const Any& data, Color& target);
bool ReadData(const Any& data, Rect& target);
bool ReadData(const Any& data, Quaternion& target);
Any WriteData(const Vector2& value);
Any WriteData(const Vector3& value);
Any WriteData(const Vector4& value);
Any WriteData(const Color& value);
Any WriteData(const Rect& value);
Any WriteData(const Quaternion& value);

}  // namespace Engine

template <>
struct std::hash<Engine::NameId> {
  size_t operator()(Engine::NameId id) const noexcept { return size_t(uint32_t(id.Hash)); }
};
