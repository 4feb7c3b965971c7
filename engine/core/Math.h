#pragma once

#include <cmath>
#include <optional>
#include <string>

namespace Engine {

// x right, y up, z away from the viewer; angles in degrees
struct Vector2 {
  float X = 0, Y = 0;
};
struct Vector3 {
  float X = 0, Y = 0, Z = 0;
  float Length() const;
  Vector3 Normalized() const;
};  // zero at length <= 1e-5
struct Vector4 {
  float X = 0, Y = 0, Z = 0, W = 0;
};
struct Color {
  float R = 1, G = 1, B = 1, A = 1;
};
struct Rect {
  float X = 0, Y = 0, Width = 0, Height = 0;
  bool Contains(Vector2 point) const;
};
struct Quaternion {
  float X = 0, Y = 0, Z = 0, W = 1;
  static Quaternion FromAngles(Vector3 degrees);  // turned about z, then x, then y
  Vector3 Angles() const;                         // each in [0, 360)
  static Quaternion Looking(Vector3 forward, Vector3 up = {0, 1, 0});
  static Quaternion About(Vector3 axis, float degrees);
};
struct Matrix4 {
  float M[16];
  static Matrix4 Placed(Vector3 at, Quaternion turn, Vector3 scale);
  Vector3 Point(Vector3 p) const;
  Matrix4 Inverse() const;
};
struct Ray {
  Vector3 Origin, Direction;
};
struct Plane {
  Vector3 Normal;
  float Distance = 0;
  static Plane Through(Vector3 a, Vector3 b, Vector3 c);
  std::optional<float> Hit(const Ray& ray) const;
};
template <class T>
T Lerp(T a, T b, float f);  // f clamped to 0..1; LerpFree is not
template <class T>
T LerpFree(T a, T b, float f);
Quaternion Slerp(Quaternion a, Quaternion b, float f);
Vector3 MoveTowards(Vector3 from, Vector3 to, float step);  // stops on the target; negative moves away
float SmoothDamp(float from, float to, float& velocity, float time, float delta,
                 float maxSpeed = INFINITY);  // Vector3 too
bool IsNear(float a, float b);                // |a-b| < max(1e-6 * max(|a|,|b|), 8 * smallest positive float)
int32_t RoundEven(double value);
struct NameId {  // CRC-32 of the name; constants may be class-wide
  int32_t Hash = 0;
  constexpr NameId(int32_t hash) : Hash(hash) {}
  NameId(const char* name);
  NameId(const std::string& name);
};

}  // namespace Engine
