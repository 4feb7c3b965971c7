#pragma once

#include "source/Features/Missions/Prediction/GaussianRandom.h"
#include "source/Features/Missions/Prediction/IdleMissionPredictionService.h"

namespace Quib::Prediction {

// For trying the draws out. The explained prediction follows rules of its own and grants nothing.
struct IdleMissionPredictionServiceDebug {
  using Amounts = std::map<int32_t, std::map<std::string, int32_t>>;  // by the places' SlotIndex and by name

  static int32_t GenerateSingleReward(const RewardSampleData& sampleData, int32_t seed, int32_t rollsCount);
  // How often each value comes.
  static std::map<int32_t, int32_t> GenerateRewards(const RewardSampleData& sampleData, int32_t seed,
                                                    int32_t timesToRoll);
  // What a claim brings, by item, and what it makes of the tallies, by group. `messages` tell each step.
  static Amounts GenerateIdleMissionRewards(const IdleMissionConfigAndState& configAndState, int64_t claimTimestamp,
                                            int64_t seed, Amounts& grantedRewards, std::vector<std::string>& messages);
};

}  // namespace Quib::Prediction
