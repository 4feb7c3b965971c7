#include "source/Features/Missions/Prediction/IdleMissionPredictionService.h"

#include <algorithm>

#include "engine/core/Error.h"
#include "engine/core/Text.h"
#include "source/Features/Missions/Prediction/GaussianRandom.h"
#include "source/Features/Missions/Prediction/Wrapping.h"

namespace Quib::Prediction {

using Groups = std::set<std::string>;

int64_t IdleMissionConfigAndState::FullVaultTimestamp() const { return Add(LastInteractionTimestamp, VaultTime); }

int64_t IdleMissionConfigAndState::GetEffectiveCollectStartTime() const {
  return std::min(LastInteractionTimestamp, EventStartTimestamp);
}

bool IdleMissionPredictionService::CanCollect(int64_t lastInteractionTimestamp, int64_t time) {
  constexpr int64_t interval = 180;  // seconds, of which the last need only have begun
  return Subtract(time, lastInteractionTimestamp) > (interval - 1) * 1000;
}

// ---- What both claims share

static CustomFloat ShareOfEvent(CustomFloat elapsed, const IdleMissionConfigAndState& mission) {
  return CustomFloat::Min(elapsed / mission.EventDuration, CustomFloat::One);
}

struct Draw {
  int32_t Drawn = 0;   // never below the lower bound
  int32_t Amount = 0;  // never above the upper bound, even if the bounds are swapped
};
static Draw DrawAmount(const IdleMissionPossibleReward& reward, CustomFloat effectiveTime, bool isVaultCollect,
                       GaussianRandom& random) {
  const auto sample = RewardSampleData::Create(effectiveTime, reward.Min, reward.Actual, isVaultCollect);
  const int32_t drawn = std::max(sample.Min, random.NextIntWithinRange(sample));
  return {drawn, std::min(sample.Max, drawn)};
}

// An item that comes again replaces the earlier amount and keeps its place in the list.
static void Grant(const IdleMissionPossibleReward& reward, int32_t amount, const IdleMissionSlotState& slot,
                  const Groups& characterPieceGroupIds, std::vector<GeneratedReward>& generated) {
  const bool isPiece = reward.ItemGroupId && characterPieceGroupIds.contains(*reward.ItemGroupId);
  const int32_t granted = Multiply(amount, isPiece ? slot.CharacterPieceMultiplier : 1);
  const auto existing = std::ranges::find(generated, reward.ItemId, &GeneratedReward::ItemId);
  if (existing == generated.end()) {
    generated.push_back({reward.ItemId, granted});
  } else {
    existing->Amount = granted;
  }
}

static void RequireName(const std::string& name, const char* message, const IdleMissionSlotState& slot) {
  if (name.empty()) throw Engine::ArgumentError(Engine::Format(message, slot.SlotIndex));
}

// ---- The vault

// Returns `result`, but at least 1 for the fallback item.
static int32_t CheckAndApplyResultFallback(int32_t result, const std::string& key, const std::string& fallbackItemId) {
  return result < 1 && key == fallbackItemId ? 1 : result;
}

GenerateIdleMissionRewardsResult IdleMissionPredictionService::GenerateIdleMissionRewards(
    const IdleMissionConfigAndState& configAndState, int64_t claimTimestamp, int64_t seed,
    const Groups& characterPieceGroupIds, const std::string& fallbackItemId) {
  GaussianRandom random(seed);
  GenerateIdleMissionRewardsResult result;
  const CustomFloat elapsed = Subtract(claimTimestamp, configAndState.GetEffectiveCollectStartTime());
  const int64_t timeWithFullVault = std::max<int64_t>(0, Subtract(claimTimestamp, configAndState.FullVaultTimestamp()));

  for (const IdleMissionSlotState& slot : configAndState.SlotStates) {
    const int64_t lostTime = Add(slot.LostTime, timeWithFullVault);
    const CustomFloat effectiveTime = ShareOfEvent(elapsed - lostTime, configAndState);
    std::map<std::string, int32_t> granted;
    std::vector<GeneratedReward> generated;

    for (const IdleMissionPossibleReward& reward : slot.PossibleRewards) {
      const std::string& key = reward.Key();
      auto [drawn, amount] = DrawAmount(reward, effectiveTime, false, random);
      if (const auto before = slot.GrantedRewards.find(key); before != slot.GrantedRewards.end()) {
        amount = CheckAndApplyResultFallback(std::max(0, Subtract(drawn, before->second)), key, fallbackItemId);
        granted[key] = Add(amount, before->second);
      } else {
        RequireName(key, "Possible rewards item and item groups ids are null or empty for slot: {0}", slot);
        // On the first claim the guaranteed fallback item is counted, but not given: the server does the same.
        granted[key] = CheckAndApplyResultFallback(amount, key, fallbackItemId);
      }
      Grant(reward, amount, slot, characterPieceGroupIds, generated);
    }
    result.GrantedRewards[slot.SlotIndex] = std::move(granted);
    result.GeneratedRewards[slot.SlotIndex] = std::move(generated);
    result.LostTimePerSlot[slot.SlotIndex] = lostTime;
  }
  return result;
}

// ---- The quick claim: it sells a fixed span of time, so neither lost time nor earlier rewards count

static bool IsMultiple(int64_t time, int64_t period) {
  return period == 0 ? time == 0 : period == -1 || time % period == 0;
}

GenerateIdleMissionRewardsResult IdleMissionPredictionService::GenerateQuickIdleMissionRewards(
    const IdleMissionConfigAndState& configAndState, int64_t claimTimestamp, int64_t seed,
    const Groups& characterPieceGroupIds) {
  GaussianRandom random(seed);
  GenerateIdleMissionRewardsResult result;
  const int64_t elapsed = Subtract(claimTimestamp, configAndState.EventStartTimestamp);
  const bool isVaultCollect = IsMultiple(elapsed, configAndState.VaultTime);
  const CustomFloat effectiveTime = ShareOfEvent(elapsed, configAndState);

  for (const IdleMissionSlotState& slot : configAndState.SlotStates) {
    std::vector<GeneratedReward> generated;
    for (const IdleMissionPossibleReward& reward : slot.PossibleRewards) {
      RequireName(reward.ItemId, "Possible rewards item id is null or empty for slot: {0}", slot);
      const Draw draw = DrawAmount(reward, effectiveTime, isVaultCollect, random);
      Grant(reward, draw.Amount, slot, characterPieceGroupIds, generated);
    }
    result.GeneratedRewards[slot.SlotIndex] = std::move(generated);
  }
  return result;
}

}  // namespace Quib::Prediction
