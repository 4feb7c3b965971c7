#include "engine/core/Math.h"

#include <algorithm>
#include <array>
#include <cstring>
#include <limits>
#include <numbers>

#include "engine/core/Any.h"
#include "engine/core/AuthoredFile.h"
#include "engine/core/Describe.h"
#include "engine/core/Text.h"

namespace Engine {

static constexpr double _degree = std::numbers::pi / 180;

float Vector2::Length() const { return std::sqrt(Dot(*this, *this)); }
float Vector3::Length() const { return std::sqrt(Dot(*this, *this)); }

template <class V>
static V Normal(V vector) {
  float length = vector.Length();
  return length > 1e-5f ? vector / length : V();
}
Vector2 Vector2::Normalized() const { return Normal(*this); }
Vector3 Vector3::Normalized() const { return Normal(*this); }

bool Rect::Contains(Vector2 point) const {
  return point.X >= X && point.X < X + Width && point.Y >= Y && point.Y < Y + Height;
}

// ---- Rotations

Quaternion operator*(Quaternion a, Quaternion b) {
  return {a.W * b.X + a.X * b.W + a.Y * b.Z - a.Z * b.Y, a.W * b.Y + a.Y * b.W + a.Z * b.X - a.X * b.Z,
          a.W * b.Z + a.Z * b.W + a.X * b.Y - a.Y * b.X, a.W * b.W - a.X * b.X - a.Y * b.Y - a.Z * b.Z};
}

Vector3 operator*(Quaternion turn, Vector3 v) {
  Vector3 axis{turn.X, turn.Y, turn.Z};
  Vector3 across = Cross(axis, v) * 2;
  return v + across * turn.W + Cross(axis, across);
}

static float Dot(Quaternion a, Quaternion b) { return a.X * b.X + a.Y * b.Y + a.Z * b.Z + a.W * b.W; }
static Quaternion Scaled(Quaternion q, float f) { return {q.X * f, q.Y * f, q.Z * f, q.W * f}; }

Quaternion Quaternion::Inverse() const {
  float square = Dot(*this, *this);
  return square > 0 ? Scaled({-X, -Y, -Z, W}, 1 / square) : Quaternion();
}

Quaternion Quaternion::FromAxisAngle(Vector3 axis, float degrees) {
  axis = axis.Normalized();
  if (axis == Vector3()) return {};
  double half = degrees * _degree / 2;
  float sine = float(std::sin(half));
  return {axis.X * sine, axis.Y * sine, axis.Z * sine, float(std::cos(half))};
}

Quaternion Quaternion::FromAngles(Vector3 degrees) {
  return FromAxisAngle({0, 1, 0}, degrees.Y) * FromAxisAngle({1, 0, 0}, degrees.X) *
         FromAxisAngle({0, 0, 1}, degrees.Z);
}

static float PositiveDegrees(double radians) {
  float degrees = float(radians / _degree);
  if (degrees < -1e-3f) degrees += 360;  // a rounding error below zero gives 0, not almost 360
  return degrees >= 0 && degrees < 360 ? degrees : 0;
}

Vector3 Quaternion::Angles() const {
  double x = X, y = Y, z = Z, w = W;
  double square = x * x + y * y + z * z + w * w;
  if (square == 0) return {};
  double sine = 2 * (w * x - y * z) / square;  // of the rotation about x
  if (std::abs(sine) > 0.999999) {             // straight up or down: y and z turn about the same axis
    double turn = std::atan2(2 * (w * y - x * z), w * w + x * x - y * y - z * z);
    return {PositiveDegrees(std::asin(std::clamp(sine, -1.0, 1.0))), PositiveDegrees(turn), 0};
  }
  return {PositiveDegrees(std::asin(sine)),
          PositiveDegrees(std::atan2(2 * (x * z + w * y), w * w - x * x - y * y + z * z)),
          PositiveDegrees(std::atan2(2 * (x * y + w * z), w * w - x * x + y * y - z * z))};
}

Quaternion Quaternion::FromDirection(Vector3 forward, Vector3 up) {
  Vector3 z = forward.Normalized();
  if (z == Vector3()) return {};
  Vector3 x = Cross(up, z).Normalized();
  if (x == Vector3()) x = Cross(std::abs(z.Y) < 0.9f ? Vector3{0, 1, 0} : Vector3{0, 0, -1}, z).Normalized();
  Vector3 y = Cross(z, x);
  // Starts with a large component, to avoid dividing by nearly zero.
  float trace = x.X + y.Y + z.Z;
  Quaternion turn;
  if (trace > 0) {
    turn = {y.Z - z.Y, z.X - x.Z, x.Y - y.X, 1 + trace};
  } else if (x.X >= y.Y && x.X >= z.Z) {
    turn = {1 + x.X - y.Y - z.Z, x.Y + y.X, z.X + x.Z, y.Z - z.Y};
  } else if (y.Y >= z.Z) {
    turn = {x.Y + y.X, 1 + y.Y - x.X - z.Z, y.Z + z.Y, z.X - x.Z};
  } else {
    turn = {z.X + x.Z, y.Z + z.Y, 1 + z.Z - x.X - y.Y, x.Y - y.X};
  }
  return Scaled(turn, 1 / std::sqrt(Dot(turn, turn)));
}

Quaternion Slerp(Quaternion a, Quaternion b, float f) {
  f = std::clamp(f, 0.0f, 1.0f);
  float cosine = Dot(a, b);
  if (cosine < 0) b = Scaled(b, -1), cosine = -cosine;  // takes the shorter way round
  float before = 1 - f;
  float after = f;
  if (cosine < 0.9995f) {
    float angle = std::acos(cosine);
    before = std::sin(before * angle) / std::sin(angle);
    after = std::sin(after * angle) / std::sin(angle);
  }
  Quaternion mixed{a.X * before + b.X * after, a.Y * before + b.Y * after, a.Z * before + b.Z * after,
                   a.W * before + b.W * after};
  float length = std::sqrt(Dot(mixed, mixed));
  return length > 0 ? Scaled(mixed, 1 / length) : Quaternion();
}

// ---- Matrices and planes

Matrix4 Matrix4::Placed(Vector3 at, Quaternion turn, Vector3 scale) {
  Vector3 x = turn * Vector3{scale.X, 0, 0};
  Vector3 y = turn * Vector3{0, scale.Y, 0};
  Vector3 z = turn * Vector3{0, 0, scale.Z};
  return {{x.X, x.Y, x.Z, 0, y.X, y.Y, y.Z, 0, z.X, z.Y, z.Z, 0, at.X, at.Y, at.Z, 1}};
}

Vector3 Matrix4::Point(Vector3 p) const {
  return {M[0] * p.X + M[4] * p.Y + M[8] * p.Z + M[12], M[1] * p.X + M[5] * p.Y + M[9] * p.Z + M[13],
          M[2] * p.X + M[6] * p.Y + M[10] * p.Z + M[14]};
}

Matrix4 operator*(const Matrix4& a, const Matrix4& b) {
  Matrix4 product;
  for (int column = 0; column < 4; ++column) {
    for (int row = 0; row < 4; ++row) {
      float sum = 0;
      for (int i = 0; i < 4; ++i) sum += a.M[i * 4 + row] * b.M[column * 4 + i];
      product.M[column * 4 + row] = sum;
    }
  }
  return product;
}

Matrix4 Matrix4::Inverse() const {
  double left[4][4];
  double right[4][4] = {{1, 0, 0, 0}, {0, 1, 0, 0}, {0, 0, 1, 0}, {0, 0, 0, 1}};
  for (int row = 0; row < 4; ++row) {
    for (int column = 0; column < 4; ++column) left[row][column] = M[column * 4 + row];
  }
  for (int step = 0; step < 4; ++step) {
    int best = step;
    for (int row = step + 1; row < 4; ++row) {
      if (std::abs(left[row][step]) > std::abs(left[best][step])) best = row;
    }
    if (left[best][step] == 0) return {{0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 1}};
    std::swap(left[best], left[step]);
    std::swap(right[best], right[step]);
    double factor = 1 / left[step][step];
    for (int column = 0; column < 4; ++column) left[step][column] *= factor, right[step][column] *= factor;
    for (int row = 0; row < 4; ++row) {
      double share = left[row][step];
      if (row == step || share == 0) continue;
      for (int column = 0; column < 4; ++column) {
        left[row][column] -= share * left[step][column];
        right[row][column] -= share * right[step][column];
      }
    }
  }
  Matrix4 inverse;
  for (int row = 0; row < 4; ++row) {
    for (int column = 0; column < 4; ++column) inverse.M[column * 4 + row] = float(right[row][column]);
  }
  return inverse;
}

Plane Plane::Through(Vector3 a, Vector3 b, Vector3 c) {
  Vector3 normal = Cross(b - a, c - a).Normalized();
  return {normal, -Dot(normal, a)};
}

std::optional<float> Plane::Hit(const Ray& ray) const {
  float approach = Dot(Normal, ray.Direction);
  if (std::abs(approach) < 1e-9f) return std::nullopt;
  float distance = -(Dot(Normal, ray.Origin) + Distance) / approach;
  return distance >= 0 ? std::optional(distance) : std::nullopt;
}

// ---- Movement

static float LengthOf(float value) { return std::abs(value); }
static float LengthOf(Vector3 value) { return value.Length(); }

template <class T>
static T Moved(T from, T to, float step) {
  T way = to - from;
  float distance = LengthOf(way);
  if (distance == 0 || (step >= 0 && distance <= step)) return to;
  return from + way * (step / distance);
}
Vector3 MoveTowards(Vector3 from, Vector3 to, float step) { return Moved(from, to, step); }
float MoveTowards(float from, float to, float step) { return Moved(from, to, step); }

static float Along(float a, float b) { return a * b; }
static float Along(Vector3 a, Vector3 b) { return Dot(a, b); }

// A critically damped spring. The exponential is approximated by a short series that suits any frame length.
template <class T>
static T Damped(T from, T to, T& velocity, float time, float delta, float maxSpeed) {
  if (delta <= 0) return from;
  float pull = 2 / std::max(time, 1e-4f);
  float x = pull * delta;
  float decay = 1 / (1 + x + 0.48f * x * x + 0.235f * x * x * x);
  T change = from - to;
  float most = maxSpeed * std::max(time, 1e-4f);
  if (float length = LengthOf(change); length > most) change = change * (most / length);
  T target = from - change;
  T step = (velocity + change * pull) * delta;
  velocity = (velocity - step * pull) * decay;
  T now = target + (change + step) * decay;
  if (Along(to - from, now - to) > 0 || from == to) {  // doesn't overshoot the target
    velocity = T();
    return to;
  }
  return now;
}
float SmoothDamp(float from, float to, float& velocity, float time, float delta, float maxSpeed) {
  return Damped(from, to, velocity, time, delta, maxSpeed);
}
Vector3 SmoothDamp(Vector3 from, Vector3 to, Vector3& velocity, float time, float delta, float maxSpeed) {
  return Damped(from, to, velocity, time, delta, maxSpeed);
}

bool IsNear(float a, float b) {
  return std::abs(a - b) <
         std::max(1e-6f * std::max(std::abs(a), std::abs(b)), 8 * std::numeric_limits<float>::denorm_min());
}

int32_t RoundEven(double value) {
  if (std::isnan(value)) return 0;
  return int32_t(std::clamp(std::nearbyint(value), double(INT32_MIN), double(INT32_MAX)));
}

// ---- Names

// Computed by the compiler, since static NameIds are built before main begins. Table n holds the CRC of a byte followed
// by n zero bytes, so that sixteen bytes are processed at once.
static constexpr auto _crcTables = [] {
  std::array<std::array<uint32_t, 256>, 16> tables{};
  for (uint32_t i = 0; i < 256; ++i) {
    uint32_t value = i;
    for (int bit = 0; bit < 8; ++bit) value = value & 1 ? 0xEDB88320u ^ (value >> 1) : value >> 1;
    tables[0][i] = value;
  }
  for (size_t n = 1; n < tables.size(); ++n) {
    for (size_t i = 0; i < 256; ++i) {
      uint32_t before = tables[n - 1][i];
      tables[n][i] = tables[0][before & 0xFF] ^ (before >> 8);
    }
  }
  return tables;
}();

uint32_t Crc32(const void* data, size_t size, uint32_t before) {
  uint32_t crc = ~before;
  const auto* byte = static_cast<const uint8_t*>(data);
  for (; size >= 16; byte += 16, size -= 16) {
    uint64_t words[2];
    std::memcpy(words, byte, 16);  // all supported devices are little-endian
    words[0] ^= crc;
    crc = 0;
    for (size_t n = 0; n < 8; ++n) {
      crc ^= _crcTables[15 - n][(words[0] >> (8 * n)) & 0xFF] ^ _crcTables[7 - n][(words[1] >> (8 * n)) & 0xFF];
    }
  }
  for (; size > 0; ++byte, --size) crc = _crcTables[0][(crc ^ *byte) & 0xFF] ^ (crc >> 8);
  return ~crc;
}

static int32_t NameHash(std::string_view name) { return int32_t(Crc32(name.data(), name.size())); }
NameId::NameId(const char* name) : Hash(NameHash(name ? name : "")) {}
NameId::NameId(const std::string& name) : Hash(NameHash(name)) {}

// ---- Authored data

template <size_t N>
static bool ReadNumbers(const Any& data, float* const (&parts)[N], size_t least = N) {
  if (!data.Table() || data.Table()->Is != AnyKind::Category::List || data.Count() < least || data.Count() > N)
    return false;
  double numbers[N];
  for (size_t i = 0; i < data.Count(); ++i) {
    if (!ReadNumber(data[i], numbers[i])) return false;
  }
  for (size_t i = 0; i < data.Count(); ++i) *parts[i] = float(numbers[i]);
  return true;
}
static Any NumberList(std::initializer_list<float> numbers) { return ValueList(numbers.begin(), numbers.end()); }

bool ReadData(const Any& data, Vector2& target) { return ReadNumbers(data, {&target.X, &target.Y}); }
bool ReadData(const Any& data, Vector3& target) { return ReadNumbers(data, {&target.X, &target.Y, &target.Z}, 2); }
bool ReadData(const Any& data, Vector4& target) {
  return ReadNumbers(data, {&target.X, &target.Y, &target.Z, &target.W});
}
bool ReadData(const Any& data, Rect& target) {
  return ReadNumbers(data, {&target.X, &target.Y, &target.Width, &target.Height});
}
bool ReadData(const Any& data, Color& target) {
  if (const std::string* text = data.As<std::string>()) {
    auto color = AuthoredFile::Reader ? AuthoredFile::Reader->FindColor(*text) : std::nullopt;
    if (!color) color = ParseColor(*text);
    if (color) target = *color;
    return color.has_value();
  }
  Color color;
  if (!ReadNumbers(data, {&color.R, &color.G, &color.B, &color.A}, 3)) return false;
  target = color;
  return true;
}
bool ReadData(const Any& data, Quaternion& target) {
  Vector3 angles;
  if (ReadNumbers(data, {&angles.X, &angles.Y, &angles.Z})) {
    target = Quaternion::FromAngles(angles);
    return true;
  }
  return ReadNumbers(data, {&target.X, &target.Y, &target.Z, &target.W});
}
Any WriteData(const Vector2& value) { return NumberList({value.X, value.Y}); }
Any WriteData(const Vector3& value) { return NumberList({value.X, value.Y, value.Z}); }
Any WriteData(const Vector4& value) { return NumberList({value.X, value.Y, value.Z, value.W}); }
Any WriteData(const Color& value) { return NumberList({value.R, value.G, value.B, value.A}); }
Any WriteData(const Rect& value) { return NumberList({value.X, value.Y, value.Width, value.Height}); }
Any WriteData(const Quaternion& value) { return NumberList({value.X, value.Y, value.Z, value.W}); }

}  // namespace Engine
