#pragma once

#include <array>

#include "source/Features/Missions/Prediction/IdleMissionPredictionService.h"

namespace Quib::Prediction {

// A place on the mission, and what its characters have earned there.
struct IdleMissionSlotRewardInfo : IdleMissionSlotState {
  std::string AssignedToon;           // the character's id in the catalogue; "": the place is empty
  int64_t LastAssignedTimestamp = 0;  // when AssignedToon last changed
};

// A player's progress on the mission. The player's actions change it by these rules: in the game at once, on the server
// when the request arrives.
struct IdleMissionProgress {
  static constexpr int32_t MAX_SLOT_COUNT = 6;

  int64_t LastInteractionTimestamp = 0;  // the last claim or change of characters
  int32_t QuickClaimCount = 0;           // in this event
  // Empty if the place has never had a character.
  std::array<std::optional<IdleMissionSlotRewardInfo>, MAX_SLOT_COUNT> Slots;

  IdleMissionConfigAndState In(int64_t eventStartTimestamp, int64_t eventDuration, int64_t vaultTime) const;

  // Returns whether there is something in the vault. If so, a change of characters empties it first.
  bool CanCollect(int64_t time) const;
  void Collect(const GenerateIdleMissionRewardsResult& rewards, int64_t time);                    // empties the vault
  void Assign(const std::vector<std::string>& toons, int64_t time, int64_t eventStartTimestamp);  // by place
};

}  // namespace Quib::Prediction
