#pragma once

#include "engine/core/SubtractiveRandom.h"
#include "source/Features/Missions/Prediction/CustomFloat.h"

namespace Quib::Prediction {

// The draw of one reward: its bounds, and the normal distribution between them.
struct RewardSampleData {
  int32_t Min = 0, Max = 0;
  CustomFloat ExpectedValue, StandardDeviation;

  // `low` to `high` drop in the whole event, of which the share `effectiveTime` is over.
  static RewardSampleData Create(CustomFloat effectiveTime, int32_t low, int32_t high, bool isVaultCollect);
};

// Amounts that are spread normally. Each takes two draws of the generator, so the server stays in step.
class GaussianRandom {
 public:
  explicit GaussianRandom(int64_t seed) : _random(int32_t(seed)) {}  // its low 32 bits
  CustomFloat SampleFromBoxMullerTransform(CustomFloat expectedValue, CustomFloat standardDeviation);
  int32_t NextIntWithinRange(const RewardSampleData& sampleData);
  void DiscardPreviousRolls(int32_t rollsCount);  // single draws

 private:
  Engine::SubtractiveRandom _random;
};

}  // namespace Quib::Prediction
