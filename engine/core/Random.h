#pragma once

#include <cstddef>
#include <cstdint>
#include <vector>

namespace Engine {

// locked, so any thread; with RANDOM_SEED=7 in the environment each run draws the same
struct Random {
  static double Unit();                       // [0, 1)
  static float Range(float low, float high);  // both ends possible
  static int32_t Range(int32_t low, int32_t highExcluded);
  static uint32_t Seed();  // for a generator of one's own
  // The next draws of any kind, each as a Unit; then the generator goes on.
  static void Script(std::vector<double> units);
  static std::size_t Scripted();         // how many of them are left
  static float Noise(float x, float y);  // smooth, 0 to 1
};

}  // namespace Engine
