#include "source/Features/Missions/Prediction/IdleMissionPredictionServiceDebug.h"

#include <algorithm>

#include "engine/core/Text.h"
#include "source/Features/Missions/Prediction/IdleMissionRewardsFixture.h"
#include "source/Features/Missions/Prediction/Wrapping.h"

namespace Quib::Prediction {

int32_t IdleMissionPredictionServiceDebug::GenerateSingleReward(const RewardSampleData& sampleData, int32_t seed,
                                                                int32_t rollsCount) {
  GaussianRandom random(seed);
  random.DiscardPreviousRolls(rollsCount);
  return random.NextIntWithinRange(sampleData);
}

std::map<int32_t, int32_t> IdleMissionPredictionServiceDebug::GenerateRewards(const RewardSampleData& sampleData,
                                                                              int32_t seed, int32_t timesToRoll) {
  GaussianRandom random(seed);
  std::map<int32_t, int32_t> counts;
  for (int32_t i = 0; i < timesToRoll; ++i) ++counts[random.NextIntWithinRange(sampleData)];
  return counts;
}

// Unlike the real prediction it multiplies pieces before it subtracts earlier rewards, and ignores that a full vault
// loses time.
IdleMissionPredictionServiceDebug::Amounts IdleMissionPredictionServiceDebug::GenerateIdleMissionRewards(
    const IdleMissionConfigAndState& configAndState, int64_t claimTimestamp, int64_t seed, Amounts& grantedRewards,
    std::vector<std::string>& messages) {
  GaussianRandom random(seed);
  Amounts result;
  grantedRewards.clear();
  const CustomFloat elapsed = Subtract(claimTimestamp, configAndState.EventStartTimestamp);
  messages.push_back(
      Engine::Format("{0}% of event elapsed!", (elapsed * 100 / configAndState.EventDuration).ToString("F2")));

  for (const IdleMissionSlotState& slot : configAndState.SlotStates) {
    const CustomFloat effectiveTime = (elapsed - slot.LostTime) / configAndState.EventDuration;
    messages.push_back(Engine::Format("After discounting {0}ms, effective elapsed event is {1}%", slot.LostTime,
                                      (effectiveTime * 100).ToString("F2")));
    auto& amounts = result[slot.SlotIndex];
    auto& tallies = grantedRewards[slot.SlotIndex];
    for (const IdleMissionPossibleReward& reward : slot.PossibleRewards) {
      const std::string group = reward.ItemGroupId.value_or("");
      int32_t amount =
          random.NextIntWithinRange(RewardSampleData::Create(effectiveTime, reward.Min, reward.Actual, false));
      if (group == IdleMissionRewardsFixture::CharacterPieceGroup) {
        messages.push_back(
            Engine::Format("Applied multiplier of {0} in {1}!", slot.CharacterPieceMultiplier, reward.ItemId));
        amount = Multiply(amount, slot.CharacterPieceMultiplier);
      }
      int32_t before = 0;
      if (const auto granted = slot.GrantedRewards.find(group); granted != slot.GrantedRewards.end()) {
        before = granted->second;
        amount = std::max(0, Subtract(amount, before));
        messages.push_back(Engine::Format("Discarded {0} already granted from {1}!", before, reward.ItemId));
      }
      tallies[group] = Add(before, amount);
      messages.push_back(Engine::Format("Updated granted rewards for item group {0} in slot {1} to {2}", group,
                                        slot.SlotIndex, tallies[group]));
      amounts[reward.ItemId] = amount;
    }
  }
  return result;
}

}  // namespace Quib::Prediction
