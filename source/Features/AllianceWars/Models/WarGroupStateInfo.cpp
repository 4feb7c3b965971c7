#include "source/Features/AllianceWars/Models/WarGroupStateInfo.h"

#include <algorithm>

#include "protocol/player_gadgets.h"
#include "protocol/war_state.h"
#include "source/Common/Logging/QuibDebug.h"
#include "source/Features/Alliance/AlliancePlayer.h"
#include "source/Features/Alliance/PlayerItemAlliance.h"
#include "source/Features/Gadgets/GadgetService.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

template <class Map>
static auto ValueIn(const Map& map, const std::string& key) {
  const auto found = map.find(key);
  return found == map.end() ? typename Map::mapped_type() : found->second;
}

// ---- Members

WarGroupAlliance::WarGroupAlliance(const Client::TPlayerAlliance& record) : Name(record.Name) {
  for (const Client::TAlliancePlayer& player : record.Players) {
    AlliancePlayers[player.Id] = std::make_shared<AlliancePlayer>(player, 0, 0);
  }
}
std::shared_ptr<AlliancePlayer> WarGroupAlliance::GetPlayer(const std::string& id) const {
  return ValueIn(AlliancePlayers, id);
}

// ---- Reading the server's record

static const Client::TWarMapState& MapOf(const Client::TWarGroupState& record, const std::string& allianceId) {
  const auto found = record.AlliancesWarMaps.find(allianceId);
  return found == record.AlliancesWarMaps.end() ? Client::TWarMapState::None() : found->second;
}

WarGroupStateInfo::WarGroupStateInfo(const Client::TWarGroupState& record, std::string playerAllianceId,
                                     int64_t serverTime)
    : Identifier(record.Identifier),
      ServerTime(serverTime),
      AlreadyUsedDefenders(record.PlayerState->AlreadyUsedDefenders.begin(),
                           record.PlayerState->AlreadyUsedDefenders.end()),
      AlreadyUsedAttackers(record.WarPlayerInvasion->AlreadyUsedAttackers.begin(),
                           record.WarPlayerInvasion->AlreadyUsedAttackers.end()),
      _playerAllianceId(std::move(playerAllianceId)) {
  for (const Client::TPlayerAlliance& alliance : record.Alliances) {
    _warAlliances[alliance.AllianceId] = std::make_shared<WarGroupAlliance>(alliance);
    Alliances[alliance.AllianceId] = std::make_shared<PlayerItemAlliance>(alliance);
  }
  const auto phase = EAllianceWarsPhase(int32_t(record.CurrentState));
  _playerMap =
      Engine::MakeOwned<WarMapStateInfo>(_playerAllianceId, phase, MapOf(record, _playerAllianceId), serverTime);
  if (IsInvasion(phase) && record.CurrentInvasion.IsSet()) SetInvasion(record, serverTime);
  EnemyAlliancesByInvasion.resize(record.Invasions.size());
  for (const Client::TWarInvasion& invasion : record.Invasions) {
    const auto place = size_t(invasion.Invasion - 1);
    if (place < EnemyAlliancesByInvasion.size()) {
      EnemyAlliancesByInvasion[place] = EnemyIn(invasion, _playerAllianceId);
    }
  }
  _playerMap->BlockDefenders();
  const Engine::Ref<GadgetService> gadgets = ServiceLookup();
  if (!gadgets) return;
  using enum Client::TEBlockedReason;
  gadgets->UnblockAllToons(ALLIANCE_WARS_EXHAUSTED_ATTACKERS);  // blocked since an earlier invasion
  if (!Invasion) return;
  gadgets->BlockToons({AlreadyUsedAttackers.begin(), AlreadyUsedAttackers.end()}, ALLIANCE_WARS_EXHAUSTED_ATTACKERS);
}

void WarGroupStateInfo::SetInvasion(const Client::TWarGroupState& record, int64_t serverTime) {
  const AllianceWarsInvasionResult present(record.CurrentInvasion, _playerAllianceId);
  const auto& wins = record.WarPlayerInvasion->VictoriesPerNode;
  Invasion = std::make_unique<AllianceWarsCurrentInvasion>();
  Invasion->EnemyAllianceId = present.EnemyAllianceId;
  Invasion->PlayerScore = present.PlayerScore;
  Invasion->EnemyScore = present.EnemyScore;
  Invasion->WinsPerNode = {wins.begin(), wins.end()};
  Invasion->EnemyWarMapState =
      Engine::MakeOwned<WarMapStateInfo>(present.EnemyAllianceId, _playerMap->Phase,
                                         MapOf(record, present.EnemyAllianceId), serverTime, &Invasion->WinsPerNode);
  Count(*Invasion->EnemyWarMapState, Invasion->PlayerScore);
  Count(*_playerMap, Invasion->EnemyScore);
}

// Updates contain the defeats of nodes but no score, so the score is counted here.
void WarGroupStateInfo::Count(WarMapStateInfo& attacked, WarScore& score) {
  attacked.OnDefeats.Add(Engine::Bind(this, [this, &score](int32_t defeats) {
    score.Wins += defeats;
    OnScoreChanged.Raise();
  }));
}

void WarGroupStateInfo::SetConfiguration(const std::shared_ptr<WarMapConfig>& config) {
  _playerMap->SetConfiguration(config);
  if (Invasion) Invasion->EnemyWarMapState->SetConfiguration(config);
}

void WarGroupStateInfo::FetchBuffContributions(const std::shared_ptr<AllianceBuffCache>& player,
                                               const std::shared_ptr<AllianceBuffCache>& enemy) {
  _playerMap->FetchBuffContributions(player);
  if (Invasion) Invasion->EnemyWarMapState->FetchBuffContributions(enemy);
}

// ---- Looking up

Engine::Ref<WarMapStateInfo> WarGroupStateInfo::GetMapData(const std::string& allianceId) const {
  if (allianceId.empty() || allianceId == _playerAllianceId) return GetPlayerMapData();
  if (Invasion && allianceId == Invasion->EnemyAllianceId) return GetEnemyMapData();
  // The enemies of other invasions have maps, too, but the server doesn't show them.
  if (!Alliances.contains(allianceId))
    QuibDebug::LogError("[WarGroupStateInfo] - War map does not exists: " + allianceId);
  return {};
}
Engine::Ref<WarMapStateInfo> WarGroupStateInfo::GetEnemyMapData() const {
  return Invasion ? Engine::Ref<WarMapStateInfo>(*Invasion->EnemyWarMapState) : nullptr;
}
Engine::Ref<WarNodeStateInfo> WarGroupStateInfo::GetNodeData(const std::string& allianceId,
                                                             const std::string& nodeId) const {
  const auto map = GetMapData(allianceId);
  return map ? map->GetNode(nodeId) : nullptr;
}

std::shared_ptr<WarGroupAlliance> WarGroupStateInfo::GetWarGroupAlliance(const std::string& allianceId) const {
  return ValueIn(_warAlliances, allianceId);
}
WarGroupStateInfo::Alliance WarGroupStateInfo::GetPlayerItemAlliance(const std::string& allianceId) const {
  return ValueIn(Alliances, allianceId.empty() ? _playerAllianceId : allianceId);
}
WarGroupStateInfo::Alliance WarGroupStateInfo::GetEnemyItemAlliance() const {
  return Invasion ? ValueIn(Alliances, Invasion->EnemyAllianceId) : nullptr;
}
AllianceFlagSourceAndPaletteAssetIds WarGroupStateInfo::GetAllianceFlag(const std::string& allianceId) const {
  const Alliance alliance = GetPlayerItemAlliance(allianceId);
  return alliance ? alliance->AllianceFlagSourceAndPaletteAssetIds() : Quib::AllianceFlagSourceAndPaletteAssetIds();
}

// ---- Which member looks at which node

// Frees the node, unless another member looks at it by now.
static void Leave(const Engine::Ref<WarNodeStateInfo>& node, const std::string& playerId, int64_t timestamp) {
  if (node && node->NodeBusyInfo.PlayerId == playerId) node->SetNodeBusyInfo("", "", timestamp);
}

void WarGroupStateInfo::UpdateDefenderScreenViewer(const std::string& playerId, const std::string& playerName,
                                                   const std::string& nodeId, const std::string& allianceId,
                                                   bool isViewing, int64_t timestamp) {
  Viewer& viewer = _viewers[playerId];
  if (timestamp < viewer.ServerTime) return;  // the message is older than one that has arrived already
  viewer.ServerTime = timestamp;
  const auto node = isViewing ? GetNodeData(allianceId, nodeId) : nullptr;
  if (node && node == viewer.Node && node->NodeBusyInfo.PlayerId == playerId) return;
  Leave(std::exchange(viewer.Node, node), playerId, isViewing ? timestamp : 0);
  if (node) node->SetNodeBusyInfo(playerId, playerName, timestamp);
}

void WarGroupStateInfo::ClearAllViewersExceptParamList(const std::vector<std::string>& playerIds) {
  const auto viewers = _viewers;  // a copy, because listeners may change the map
  for (const auto& [playerId, viewer] : viewers) {
    if (std::ranges::find(playerIds, playerId) != playerIds.end()) continue;
    _viewers.erase(playerId);
    Leave(viewer.Node, playerId, 0);
  }
}

}  // namespace Quib
