#pragma once

#include "engine/core/SubtractiveRandom.h"
#include "source/Features/Missions/Prediction/CustomFloat.h"

namespace Quib::Prediction {

// The draw of one reward: its bounds, and the normal distribution between them.
struct RewardSampleData {
  int32_t Min = 0, Max = 0;
  CustomFloat ExpectedValue, StandardDeviation;

  // `low` to `high` pieces drop in the whole event, of which the share `effectiveTime` is over.
  static RewardSampleData Create(CustomFloat effectiveTime, int32_t low, int32_t high, bool isVaultCollect);
};

// Draws amounts that are normally distributed. Each takes two numbers of the generator, as on the server, so that both
// stay in step.
class GaussianRandom {
 public:
  explicit GaussianRandom(int64_t seed) : _random(int32_t(seed)) {}  // only the seed's low 32 bits count
  CustomFloat SampleFromBoxMullerTransform(CustomFloat expectedValue, CustomFloat standardDeviation);
  int32_t NextIntWithinRange(const RewardSampleData& sampleData);
  // Counts single numbers of the generator, of which an amount takes two.
  void DiscardPreviousRolls(int32_t rollsCount);

 private:
  Engine::SubtractiveRandom _random;
};

}  // namespace Quib::Prediction
