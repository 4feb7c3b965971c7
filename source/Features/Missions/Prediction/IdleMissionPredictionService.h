#pragma once

#include <cstdint>
#include <map>
#include <optional>
#include <set>
#include <string>
#include <vector>

namespace Quib::Prediction {

// All times are the server's, in milliseconds.

// How often an item drops in one place while the whole event lasts.
struct IdleMissionPossibleReward {
  std::string ItemId;
  // The key by which granted amounts are counted; without a group that is the item.
  std::optional<std::string> ItemGroupId;
  int32_t Min = 0, Max = 0, Actual = 0;  // amounts are drawn between Min and Actual; nothing reads Max

  const std::string& Key() const { return ItemGroupId ? *ItemGroupId : ItemId; }
  bool operator==(const IdleMissionPossibleReward&) const = default;
};

// A place with a character in it.
struct IdleMissionSlotState {
  int32_t SlotIndex = 0;
  int64_t LostTime = 0;                           // how long the place has earned nothing
  int32_t CharacterPieceMultiplier = 1;           // for the character's own pieces
  std::map<std::string, int32_t> GrantedRewards;  // since the event began, by the rewards' keys
  std::vector<IdleMissionPossibleReward> PossibleRewards;
};

// All that a prediction needs to know of the mission. Amounts are drawn in the order of places and rewards.
struct IdleMissionConfigAndState {
  int64_t EventStartTimestamp = 0, EventDuration = 0;
  int64_t VaultTime = 0;                 // how long the vault takes to fill
  int64_t LastInteractionTimestamp = 0;  // when the vault was last claimed, or characters were changed
  std::vector<IdleMissionSlotState> SlotStates;

  int64_t FullVaultTimestamp() const;
  int64_t GetEffectiveCollectStartTime() const;
};

struct GeneratedReward {
  std::string ItemId;
  int32_t Amount = 0;
  bool operator==(const GeneratedReward&) const = default;
};

// The maps' keys are the places' SlotIndex. A quick claim fills only GeneratedRewards.
struct GenerateIdleMissionRewardsResult {
  std::map<int32_t, std::map<std::string, int32_t>> GrantedRewards;  // since the event began, with those of this claim
  std::map<int32_t, std::vector<GeneratedReward>> GeneratedRewards;  // what the claim brings, in the order of the draws
  std::map<int32_t, int64_t> LostTimePerSlot;
};

// Predicts exactly what the server grants for a claim, since the game shows and adds it before the server has
// responded. So each order, rounding and tie must be the same as on the server. A reward without an id causes an
// ArgumentError.
struct IdleMissionPredictionService {
  static GenerateIdleMissionRewardsResult GenerateIdleMissionRewards(
      const IdleMissionConfigAndState& configAndState, int64_t claimTimestamp, int64_t seed,
      const std::set<std::string>& characterPieceGroupIds, const std::string& fallbackItemId);
  static GenerateIdleMissionRewardsResult GenerateQuickIdleMissionRewards(
      const IdleMissionConfigAndState& configAndState, int64_t claimTimestamp, int64_t seed,
      const std::set<std::string>& characterPieceGroupIds);

  // Returns whether the vault can be emptied, if any character fills it. If so, a change of characters empties it
  // first.
  static bool CanCollect(int64_t lastInteractionTimestamp, int64_t time);
};

struct PredictionVersionUtils {
  // Returns the version of the rules, which is sent to the server with each action of the player.
  static const char* GetVersion() { return "1.1.0.0"; }
};

}  // namespace Quib::Prediction
