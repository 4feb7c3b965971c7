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

  explicit WarGroupAlliance(const Client::TPlayerAlliance& /*record*/) { Engine::NotBuilt("WarGroupAlliance"); }
  std::shared_ptr<AlliancePlayer> GetPlayer(const std::string& /*id*/) const {  // none: no member
    Engine::NotBuilt("WarGroupAlliance::GetPlayer");
  }
};

// Whom the player's alliance attacks now.
struct AllianceWarsCurrentInvasion {
  std::string EnemyAllianceId;
  std::unique_ptr<WarMapStateInfo> EnemyWarMapState;
  std::map<std::string, int32_t> WinsPerNode;  // the player's own
  WarScore PlayerScore, EnemyScore;
};

// The alliances that were matched for a war. A newer state is a new object; between them the news change the nodes.
class WarGroupStateInfo : public Engine::Object {
 public:
  using Alliance = std::shared_ptr<PlayerItemAlliance>;

  const std::string Identifier;
  std::unique_ptr<AllianceWarsCurrentInvasion> Invasion;  // none outside invasions
  std::map<std::string, Alliance> Alliances;
  std::vector<std::string> EnemyAlliancesByInvasion;                 // the first at 0
  std::set<std::string> AlreadyUsedDefenders, AlreadyUsedAttackers;  // the player's characters

  WarGroupStateInfo(const Client::TWarGroupState& /*record*/, int64_t /*serverTime*/) {
    Engine::NotBuilt("WarGroupStateInfo");
  }
  void SetConfiguration(const std::shared_ptr<WarMapConfig>& /*config*/) {
    Engine::NotBuilt("WarGroupStateInfo::SetConfiguration");
  }
  void FetchBuffContributions(std::shared_ptr<AllianceBuffCache> /*player*/,
                              std::shared_ptr<AllianceBuffCache> /*enemy*/) {
    Engine::NotBuilt("WarGroupStateInfo::FetchBuffContributions");
  }

  // An empty id is the player's alliance. None: it isn't in this invasion.
  Engine::Ref<WarMapStateInfo> GetMapData(const std::string& /*allianceId*/) const {
    Engine::NotBuilt("WarGroupStateInfo::GetMapData");
  }
  Engine::Ref<WarNodeStateInfo> GetNodeData(const std::string& /*allianceId*/, const std::string& /*nodeId*/) const {
    Engine::NotBuilt("WarGroupStateInfo::GetNodeData");
  }
  Engine::Ref<WarMapStateInfo> GetPlayerMapData() const { return GetMapData(""); }
  Engine::Ref<WarMapStateInfo> GetEnemyMapData() const { Engine::NotBuilt("WarGroupStateInfo::GetEnemyMapData"); }
  std::shared_ptr<WarGroupAlliance> GetWarGroupAlliance(const std::string& /*allianceId*/) const {
    Engine::NotBuilt("WarGroupStateInfo::GetWarGroupAlliance");
  }
  Alliance GetPlayerItemAlliance(const std::string& /*allianceId*/ = "") const {
    Engine::NotBuilt("WarGroupStateInfo::GetPlayerItemAlliance");
  }
  Alliance GetEnemyItemAlliance() const { Engine::NotBuilt("WarGroupStateInfo::GetEnemyItemAlliance"); }
  AllianceFlagSourceAndPaletteAssetIds GetAllianceFlag(const std::string& /*allianceId*/) const {
    Engine::NotBuilt("WarGroupStateInfo::GetAllianceFlag");
  }

  // ---- Which member looks at which node
  void UpdateDefenderScreenViewer(const std::string& /*playerId*/, const std::string& /*playerName*/,
                                  const std::string& /*nodeId*/, const std::string& /*allianceId*/, bool /*isViewing*/,
                                  int64_t /*timestamp*/) {
    Engine::NotBuilt("WarGroupStateInfo::UpdateDefenderScreenViewer");
  }
  void ClearAllViewersExceptParamList(const std::vector<std::string>& /*playerIds*/) {
    Engine::NotBuilt("WarGroupStateInfo::ClearAllViewersExceptParamList");
  }
};

}  // namespace Quib
