#pragma once

#include <span>

namespace Morvent {

// How loud it is at the moment.
struct SoundLevelReader {
  static float GetCurrentOutputLevelDb();
  // The decimal logarithm of the samples' mean power, not 20 times that: 0.1 gives -1, silence minus infinity.
  static float LevelOf(std::span<const float> samples);
};

}  // namespace Morvent
