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
  std::optional<std::string> ItemGroupId;  // what is counted as granted: the group, or the item if it has none
  int32_t Min = 0, Max = 0, Actual = 0;    // between Min and Actual are drawn; nothing reads Max

  const std::string& Key() const { return ItemGroupId ? *ItemGroupId : ItemId; }
  bool operator==(const IdleMissionPossibleReward&) const = default;
};

// A place with a character.
struct IdleMissionSlotState {
  int32_t SlotIndex = 0;
  int64_t LostTime = 0;                           // in which it has earned nothing
  int32_t CharacterPieceMultiplier = 1;           // for the character's own pieces
  std::map<std::string, int32_t> GrantedRewards;  // in this event, by the rewards' keys
  std::vector<IdleMissionPossibleReward> PossibleRewards;
};

// All that a prediction knows of the mission. The order of places and rewards is that of the draws.
struct IdleMissionConfigAndState {
  int64_t EventStartTimestamp = 0, EventDuration = 0;
  int64_t VaultTime = 0;                 // until the vault is full
  int64_t LastInteractionTimestamp = 0;  // the last claim, or change of characters
  std::vector<IdleMissionSlotState> SlotStates;

  int64_t FullVaultTimestamp() const;
  int64_t GetEffectiveCollectStartTime() const;
};

struct GeneratedReward {
  std::string ItemId;
  int32_t Amount = 0;
  bool operator==(const GeneratedReward&) const = default;
};

// By the places' SlotIndex. A quick claim has nothing but GeneratedRewards.
struct GenerateIdleMissionRewardsResult {
  std::map<int32_t, std::map<std::string, int32_t>> GrantedRewards;  // in this event, with those of this claim
  std::map<int32_t, std::vector<GeneratedReward>> GeneratedRewards;  // what the claim brings, in the order of the draws
  std::map<int32_t, int64_t> LostTimePerSlot;
};

// Foresees what the server grants for a claim, to the last piece: the game shows and books it before the server has
// answered. So each order, rounding and tie is agreed with the server. A reward without a name is an ArgumentError.
struct IdleMissionPredictionService {
  static GenerateIdleMissionRewardsResult GenerateIdleMissionRewards(
      const IdleMissionConfigAndState& configAndState, int64_t claimTimestamp, int64_t seed,
      const std::set<std::string>& characterPieceGroupIds, const std::string& fallbackItemId);
  static GenerateIdleMissionRewardsResult GenerateQuickIdleMissionRewards(
      const IdleMissionConfigAndState& configAndState, int64_t claimTimestamp, int64_t seed,
      const std::set<std::string>& characterPieceGroupIds);

  // Whether a vault that somebody fills can be emptied. If it can, a change of characters empties it first.
  static bool CanCollect(int64_t lastInteractionTimestamp, int64_t time);
};

struct PredictionVersionUtils {
  static const char* GetVersion() { return "1.1.0.0"; }  // by which the server knows these rules
};

}  // namespace Quib::Prediction
