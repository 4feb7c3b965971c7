#include "source/Features/Missions/Prediction/IdleMissionRewardsFixture.h"

namespace Quib::Prediction {

struct Drop {
  // Follows the character's name in the item's id; none: all characters bring the item that is named like the group.
  const char* Item;
  const char* Group;  // none: the group of the character's pieces
  int32_t Min, Max;
};
static constexpr Drop _drops[] = {{"piece", nullptr, 16, 20},
                                  {nullptr, "currency_gold", 10000, 18000},
                                  {"pacing_common", "pacing_common", 4, 7},
                                  {"pacing_rare", "pacing_rare", 2, 5},
                                  {"pacing_epic", "pacing_epic", 1, 1},
                                  {"generic_common", "generic_common", 3, 6},
                                  {"generic_rare", "generic_rare", 2, 5},
                                  {"regional_common", "common_regional", 5, 8},
                                  {"regional_rare", "rare_regional", 2, 3},
                                  {"regional_epic", "epic_regional", 1, 2},
                                  {"family", "unique_material", 0, 1},
                                  {"special", "material_secret_stuff", 80, 160}};
static constexpr const char* _characters[] = {"chief", "judge", "scout"};

static IdleMissionPossibleReward RewardOf(int32_t character, const Drop& drop, const std::string& pieceGroup) {
  const std::string group = drop.Group ? drop.Group : pieceGroup;
  const std::string item = drop.Item ? std::string(_characters[character]) + "_" + drop.Item : group;
  return {item, group, drop.Min, drop.Max, drop.Min + (drop.Max - drop.Min) * (character + 1) / 3};
}

static IdleMissionConfigAndState MakeMission(int32_t firstSlot, const std::string& pieceGroup, int64_t vaultTime,
                                             int64_t lostTime, const std::map<std::string, int32_t>& granted) {
  IdleMissionConfigAndState mission{.EventDuration = 86400000, .VaultTime = vaultTime};
  for (int32_t character = 0; character < 3; ++character) {
    IdleMissionSlotState& slot = mission.SlotStates.emplace_back();
    slot.SlotIndex = firstSlot + character;
    slot.LostTime = lostTime;
    slot.CharacterPieceMultiplier = character == 0 ? 3 : 1;
    slot.GrantedRewards = granted;
    for (const Drop& drop : _drops) slot.PossibleRewards.push_back(RewardOf(character, drop, pieceGroup));
  }
  return mission;
}

IdleMissionConfigAndState IdleMissionRewardsFixture::GetMockedConfigAndState(bool hasGrantedRewards) {
  std::map<std::string, int32_t> granted;
  if (hasGrantedRewards) {
    granted = {{CharacterPieceGroup, 2}, {"currency_gold", 120}, {"pacing_common", 2},
               {"generic_common", 1},    {"epic_regional", 1},   {"material_secret_stuff", 6}};
  }
  return MakeMission(1, CharacterPieceGroup, 28800000, 0, granted);
}

IdleMissionConfigAndState MissionRewardsMock::GetMockedConfigAndState(bool hasGrantedRewards, int64_t lostSeconds) {
  std::map<std::string, int32_t> granted;
  if (hasGrantedRewards) {
    granted = {{"character_piece", 15}, {"currency_gold", 1200}, {"pacing_common", 2},
               {"generic_common", 1},   {"epic_regional", 1},    {"material_secret_stuff", 23}};
  }
  return MakeMission(0, "character_piece", 86400000, lostSeconds * 1000, granted);
}

}  // namespace Quib::Prediction
