#pragma once

#include "source/Game/Inventory/Items/PlayerItem.h"

namespace Quib {

namespace Client {
struct TPlayerCharacterSnapshot;
struct TPlayerCompetitivePlayDefenseLogEntry;
}  // namespace Client
class GIItemDropEntity;

// A character as it was when that battle began.
struct PlayerCharacterSnapshot {
  std::string CharacterItemId;
  int32_t Evolution = 0, Level = 0, Quality = 0, Promotion = 0;

  PlayerCharacterSnapshot() = default;
  explicit PlayerCharacterSnapshot(const Client::TPlayerCharacterSnapshot& record);
  bool operator==(const PlayerCharacterSnapshot&) const = default;
};

// An attack on the player's defence.
class PlayerItemCompetitivePlayDefenseLog : public PlayerItemOf<PlayerItemCompetitivePlayDefenseLog> {
 public:
  int32_t NumberOfStars = 0;
  int32_t AttackerLevel = 0;
  std::string AttackerName, AttackerPlayerId;
  std::string BankId;
  std::vector<std::shared_ptr<GIItemDropEntity>> DefenderRewards;  // to be claimed
  std::vector<PlayerCharacterSnapshot> AttackerCharacters, DefenderCharacters;
  int32_t EarnedTrophies = 0;  // below 0: lost
  int32_t AttackerTrophies = 0;

  explicit PlayerItemCompetitivePlayDefenseLog(const Client::TPlayerCompetitivePlayDefenseLogEntry& record);
};

}  // namespace Quib
