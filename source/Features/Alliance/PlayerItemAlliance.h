#pragma once

#include <unordered_set>

#include "source/Features/Alliance/AllianceEnumerations.h"
#include "source/Features/Alliance/AllianceFlagSourceAndPaletteAssetIds.h"
#include "source/Game/Catalogue/Models/AssetMap.h"
#include "source/Game/Catalogue/Models/ILocalizableItem.h"
#include "source/Game/Inventory/AllianceMembership.h"
#include "source/Game/Inventory/Items/PlayerItem.h"

namespace Quib {

namespace Client {
struct TAllianceEvent;
struct TPlayerAlliance;
}  // namespace Client
class AlliancePlayer;

struct PlayerScore {
  std::string Id, Name;
  int32_t Level = 0, Score = 0;
};

// An alliance's progress in an event.
struct SharedItemAllianceEvent {
  std::string EventId;  // of the catalogue
  int32_t TotalScore = 0;
  std::vector<PlayerScore> PlayerScores;

  SharedItemAllianceEvent() = default;
  explicit SharedItemAllianceEvent(const Client::TAllianceEvent& record);
};

// An alliance, the player's own or another. Members who stay keep their objects when a newer state arrives.
class PlayerItemAlliance : public PlayerItemOf<PlayerItemAlliance>, public AllianceMembership, public IAssetMapHolder {
 public:
  std::string Name, Tag, Description;
  int64_t JoinedDate = 0;  // server time in milliseconds
  int32_t TrophySum = 0, Rank = 0;
  std::unordered_set<std::string> BannedPlayerIds;
  std::vector<std::shared_ptr<AlliancePlayer>> Players;  // in the order of AlliancePlayerComparer
  std::shared_ptr<AlliancePlayer> Leader;                // one of Players, or null
  std::vector<std::shared_ptr<SharedItemAllianceEvent>> Events;
  std::string LastEventName, LastEventIconPath;
  EAllianceEventType LastEventType = EAllianceEventType::NONE;
  EAlliancePolicy Policy = EAlliancePolicy::UnknownPolicy;
  int32_t MinimumEntryLevel = 0, MinimumTrophyCount = 0;
  std::string FlagSourceId, FlagPaletteId;

  explicit PlayerItemAlliance(const Client::TPlayerAlliance& record);
  void Copy(const PlayerModel& newItem) override;

  std::shared_ptr<AlliancePlayer> GetAlliancePlayer(std::string_view playerId) const;  // null: no member
  std::shared_ptr<SharedItemAllianceEvent> GetEvent(std::string_view eventId) const;   // null: it takes no part
  Quib::AllianceFlagSourceAndPaletteAssetIds AllianceFlagSourceAndPaletteAssetIds() const {
    return {FlagSourceId, FlagPaletteId};
  }
  const std::string& ItemName() const override { return Name; }
  const AssetMap& AssetsMap() const override { return _assetsMap; }

 private:
  void StoreMembers(const Client::TPlayerAlliance& record);

  AssetMap _assetsMap;
};

}  // namespace Quib
