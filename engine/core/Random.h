#pragma once

#include <cstddef>
#include <cstdint>
#include <vector>

namespace Engine {

// Thread-safe. With RANDOM_SEED=7 in the environment, every run draws the same numbers.
struct Random {
  static double Unit();                       // [0, 1)
  static float Range(float low, float high);  // includes both ends
  static int32_t Range(int32_t low, int32_t highExcluded);
  static uint32_t Seed();  // seed for a separate generator
  // Sets the results of the next draws, each given as a Unit; after them the generator continues.
  static void Script(std::vector<double> units);
  static std::size_t Scripted();         // how many of them are left
  static float Noise(float x, float y);  // smooth, 0 to 1
};

}  // namespace Engine
