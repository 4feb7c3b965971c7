#include "source/Features/Missions/Prediction/GaussianRandom.h"

#include <cmath>

#include "source/Features/Missions/Prediction/Wrapping.h"

namespace Quib::Prediction {

RewardSampleData RewardSampleData::Create(CustomFloat effectiveTime, int32_t low, int32_t high, bool isVaultCollect) {
  const CustomFloat least = effectiveTime * low;
  RewardSampleData data;
  data.Min = (isVaultCollect ? least.Ceiling() : least).ToInt();
  data.Max = (effectiveTime * high).Ceiling().ToInt();
  data.ExpectedValue = effectiveTime * (float(Add(low, high)) * 0.5f);
  const CustomFloat deviation = (data.Max - data.ExpectedValue) / 3;
  data.StandardDeviation = deviation < CustomFloat::One ? CustomFloat::One : deviation;
  return data;
}

CustomFloat GaussianRandom::SampleFromBoxMullerTransform(CustomFloat expectedValue, CustomFloat standardDeviation) {
  const double first = _random.NextDouble();  // each in its own statement: their order counts
  const double second = _random.NextDouble();
  const double normal = std::sqrt(-2 * std::log(1 - first)) * std::cos((1 - second) * 6.283185307179586);
  return standardDeviation * CustomFloat(normal) + expectedValue;
}

int32_t GaussianRandom::NextIntWithinRange(const RewardSampleData& sampleData) {
  const int32_t drawn = SampleFromBoxMullerTransform(sampleData.ExpectedValue, sampleData.StandardDeviation).ToInt();
  if (drawn < sampleData.Min) return sampleData.Min;  // first, for bounds that are swapped
  return drawn > sampleData.Max ? sampleData.Max : drawn;
}

void GaussianRandom::DiscardPreviousRolls(int32_t rollsCount) {
  for (int32_t i = 0; i < rollsCount; ++i) _random.Next();
}

}  // namespace Quib::Prediction
