#pragma once

#include <span>

namespace Morvent {

// Measures the current sound level.
struct SoundLevelReader {
  static float GetCurrentOutputLevelDb();
  // Returns the decimal logarithm of the samples' root mean square, not a value in decibels: 0.1 gives -1, silence
  // gives minus infinity.
  static float LevelOf(std::span<const float> samples);
};

}  // namespace Morvent
