#include "framework/Sound/Unused/SoundLevelReader.h"

#include <array>
#include <cmath>

#include "engine/audio/Audio.h"

namespace Morvent {

float SoundLevelReader::GetCurrentOutputLevelDb() {
  std::array<float, 64> buffer;
  Engine::AudioListener::ReadOutput(buffer);
  return LevelOf(buffer);
}

float SoundLevelReader::LevelOf(std::span<const float> samples) {
  float sum = 0;
  for (float sample : samples) sum += sample * sample;
  return std::log10(std::sqrt(sum / float(samples.size())));
}

}  // namespace Morvent
