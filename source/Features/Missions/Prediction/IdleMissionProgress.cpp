#include "source/Features/Missions/Prediction/IdleMissionProgress.h"

#include <algorithm>

#include "source/Features/Missions/Prediction/Wrapping.h"

namespace Quib::Prediction {

// Only places with a character take part.
IdleMissionConfigAndState IdleMissionProgress::In(int64_t eventStartTimestamp, int64_t eventDuration,
                                                  int64_t vaultTime) const {
  IdleMissionConfigAndState mission{eventStartTimestamp, eventDuration, vaultTime, LastInteractionTimestamp, {}};
  for (size_t i = 0; i < Slots.size(); ++i) {
    if (!Slots[i] || Slots[i]->AssignedToon.empty()) continue;
    mission.SlotStates.push_back(*Slots[i]);
    mission.SlotStates.back().SlotIndex = int32_t(i);
  }
  return mission;
}

bool IdleMissionProgress::CanCollect(int64_t time) const {
  return std::ranges::any_of(Slots, [](const auto& slot) { return slot && !slot->AssignedToon.empty(); }) &&
         IdleMissionPredictionService::CanCollect(LastInteractionTimestamp, time);
}

void IdleMissionProgress::Collect(const GenerateIdleMissionRewardsResult& rewards, int64_t time) {
  LastInteractionTimestamp = time;
  for (const auto& [slotIndex, granted] : rewards.GrantedRewards) {
    IdleMissionSlotRewardInfo& slot = *Slots.at(size_t(slotIndex));
    slot.GrantedRewards = granted;
    slot.LostTime = rewards.LostTimePerSlot.at(slotIndex);
  }
}

// While a place is empty it loses time. That time is added up when the next character comes.
void IdleMissionProgress::Assign(const std::vector<std::string>& toons, int64_t time, int64_t eventStartTimestamp) {
  LastInteractionTimestamp = time;
  for (size_t i = 0; i < Slots.size(); ++i) {
    const std::string toon = i < toons.size() ? toons[i] : "";
    auto& slot = Slots[i];
    if (toon == (slot ? slot->AssignedToon : "")) continue;
    if (!slot) slot.emplace().LastAssignedTimestamp = eventStartTimestamp;
    if (slot->AssignedToon.empty()) slot->LostTime = Add(slot->LostTime, Subtract(time, slot->LastAssignedTimestamp));
    slot->AssignedToon = toon;
    slot->LastAssignedTimestamp = time;
  }
}

}  // namespace Quib::Prediction
