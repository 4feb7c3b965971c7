#include "engine/core/Random.h"

#include <algorithm>
#include <cmath>
#include <cstdlib>
#include <deque>
#include <mutex>
#include <random>

namespace Engine {

namespace {
uint64_t FirstSeed() {
  const char* chosen = std::getenv("RANDOM_SEED");
  return chosen ? std::strtoull(chosen, nullptr, 10) : std::random_device()();
}
struct Generator {
  std::mutex Lock;
  std::mt19937_64 Numbers{FirstSeed()};
  std::deque<double> Scripted;
};
Generator& TheGenerator() {
  static Generator generator;
  return generator;
}
}  // namespace

double Random::Unit() {
  Generator& generator = TheGenerator();
  std::lock_guard lock(generator.Lock);
  if (!generator.Scripted.empty()) {
    double unit = generator.Scripted.front();
    generator.Scripted.pop_front();
    return unit;
  }
  return double(generator.Numbers() >> 11) * 0x1p-53;
}

uint32_t Random::Seed() {
  Generator& generator = TheGenerator();
  std::lock_guard lock(generator.Lock);
  return uint32_t(generator.Numbers() >> 32);
}

float Random::Range(float low, float high) { return float(low + (double(high) - low) * Unit()); }

int32_t Random::Range(int32_t low, int32_t highExcluded) {
  int64_t span = int64_t(highExcluded) - low;
  auto drawn = int64_t(double(span) * Unit());
  // A scripted 1 gives the last value of the span; an empty span gives `low`.
  return int32_t(low + (span > 0 ? std::min(drawn, span - 1) : std::max(drawn, span + (span < 0))));
}

void Random::Script(std::vector<double> units) {
  Generator& generator = TheGenerator();
  std::lock_guard lock(generator.Lock);
  generator.Scripted.assign(units.begin(), units.end());
}

size_t Random::Scripted() {
  Generator& generator = TheGenerator();
  std::lock_guard lock(generator.Lock);
  return generator.Scripted.size();
}

// Returns one corner's contribution to gradient noise on an integer grid.
static float Slope(int64_t x, int64_t y, float dx, float dy) {
  uint64_t mixed = uint64_t(x) * 0x9E3779B97F4A7C15u ^ uint64_t(y) * 0xC2B2AE3D27D4EB4Fu;
  mixed = (mixed ^ mixed >> 29) * 0xBF58476D1CE4E5B9u;
  float angle = float(mixed >> 40) * (6.2831853f / 16777216);
  return std::cos(angle) * dx + std::sin(angle) * dy;
}

float Random::Noise(float x, float y) {
  float left = std::floor(x), bottom = std::floor(y);
  float dx = x - left, dy = y - bottom;
  auto smooth = [](float f) { return f * f * f * (f * (f * 6 - 15) + 10); };
  auto mix = [](float a, float b, float f) { return a + (b - a) * f; };
  auto column = int64_t(left), row = int64_t(bottom);
  float low = mix(Slope(column, row, dx, dy), Slope(column + 1, row, dx - 1, dy), smooth(dx));
  float high = mix(Slope(column, row + 1, dx, dy - 1), Slope(column + 1, row + 1, dx - 1, dy - 1), smooth(dx));
  return std::clamp(0.5f + mix(low, high, smooth(dy)) * 0.70710678f, 0.0f, 1.0f);
}

}  // namespace Engine
