#pragma once

#include <set>

#include "source/Features/Alliance/AllianceFlagSourceAndPaletteAssetIds.h"
#include "source/Features/AllianceWars/Models/WarMapStateInfo.h"
#include "source/Features/AllianceWars/Models/WarScore.h"

namespace Quib {

namespace Client {
struct TPlayerAlliance;
struct TWarGroupState;
}  // namespace Client
class AlliancePlayer;
class PlayerItemAlliance;

// The members of an alliance in a war.
class WarGroupAlliance : public Engine::Object {
 public:
  std::string Name;
  std::map<std::string, std::shared_ptr<AlliancePlayer>> AlliancePlayers;  // by id

  explicit WarGroupAlliance(const Client::TPlayerAlliance& record);
  std::shared_ptr<AlliancePlayer> GetPlayer(const std::string& id) const;  // null: no member
};

// The alliance that the player's alliance attacks now.
struct AllianceWarsCurrentInvasion {
  std::string EnemyAllianceId;
  Engine::Owned<WarMapStateInfo> EnemyWarMapState;
  WarMapStateInfo::Wins WinsPerNode;  // only the player's wins
  WarScore PlayerScore, EnemyScore;
};

// The alliances that were matched for a war. Each reload of the war creates a new object; updates change its nodes.
class WarGroupStateInfo : public Engine::Object {
 public:
  using Alliance = std::shared_ptr<PlayerItemAlliance>;

  const std::string Identifier;
  const int64_t ServerTime;                               // server time of this state, in milliseconds
  std::unique_ptr<AllianceWarsCurrentInvasion> Invasion;  // null outside invasions
  Engine::Event<> OnScoreChanged;
  std::map<std::string, Alliance> Alliances;
  std::vector<std::string> EnemyAlliancesByInvasion;                 // at 0 the first invasion's
  std::set<std::string> AlreadyUsedDefenders, AlreadyUsedAttackers;  // ids of the player's characters

  WarGroupStateInfo(const Client::TWarGroupState& record, std::string playerAllianceId, int64_t serverTime);
  void SetConfiguration(const std::shared_ptr<WarMapConfig>& config);
  void FetchBuffContributions(const std::shared_ptr<AllianceBuffCache>& player,
                              const std::shared_ptr<AllianceBuffCache>& enemy);

  // An empty alliance id stands for the player's alliance. Null: the alliance isn't in this invasion.
  Engine::Ref<WarMapStateInfo> GetMapData(const std::string& allianceId) const;
  Engine::Ref<WarNodeStateInfo> GetNodeData(const std::string& allianceId, const std::string& nodeId) const;
  Engine::Ref<WarMapStateInfo> GetPlayerMapData() const { return *_playerMap; }
  Engine::Ref<WarMapStateInfo> GetEnemyMapData() const;
  std::shared_ptr<WarGroupAlliance> GetWarGroupAlliance(const std::string& allianceId) const;
  Alliance GetPlayerItemAlliance(const std::string& allianceId = "") const;
  Alliance GetEnemyItemAlliance() const;
  AllianceFlagSourceAndPaletteAssetIds GetAllianceFlag(const std::string& allianceId) const;

  // ---- Which member looks at which node
  void UpdateDefenderScreenViewer(const std::string& playerId, const std::string& playerName, const std::string& nodeId,
                                  const std::string& allianceId, bool isViewing, int64_t timestamp);
  void ClearAllViewersExceptParamList(const std::vector<std::string>& playerIds);

 private:
  struct Viewer {
    Engine::Ref<WarNodeStateInfo> Node;  // null: the member looks at none
    int64_t ServerTime = 0;              // the time of the member's last message
  };
  void SetInvasion(const Client::TWarGroupState& record, int64_t serverTime);
  void Count(WarMapStateInfo& attacked, WarScore& score);

  const std::string _playerAllianceId;
  Engine::Owned<WarMapStateInfo> _playerMap;
  std::map<std::string, std::shared_ptr<WarGroupAlliance>> _warAlliances;
  std::map<std::string, Viewer> _viewers;  // by player id
};

}  // namespace Quib
