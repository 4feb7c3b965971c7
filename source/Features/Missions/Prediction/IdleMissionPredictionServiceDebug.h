#pragma once

#include "source/Features/Missions/Prediction/GaussianRandom.h"
#include "source/Features/Missions/Prediction/IdleMissionPredictionService.h"

namespace Quib::Prediction {

// For trying the draws out. The prediction with messages follows slightly different rules, and grants nothing.
struct IdleMissionPredictionServiceDebug {
  using Amounts = std::map<int32_t, std::map<std::string, int32_t>>;  // by the places' SlotIndex, then by name

  static int32_t GenerateSingleReward(const RewardSampleData& sampleData, int32_t seed, int32_t rollsCount);
  // How often each amount comes, by amount.
  static std::map<int32_t, int32_t> GenerateRewards(const RewardSampleData& sampleData, int32_t seed,
                                                    int32_t timesToRoll);
  // What a claim brings, by item. `grantedRewards` gets the totals by group, `messages` explains each step.
  static Amounts GenerateIdleMissionRewards(const IdleMissionConfigAndState& configAndState, int64_t claimTimestamp,
                                            int64_t seed, Amounts& grantedRewards, std::vector<std::string>& messages);
};

}  // namespace Quib::Prediction
