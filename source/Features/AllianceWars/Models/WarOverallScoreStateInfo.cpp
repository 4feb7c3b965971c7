#include "source/Features/AllianceWars/Models/WarOverallScoreStateInfo.h"

#include <algorithm>

#include "protocol/war_scores.h"
#include "source/Common/Logging/QuibDebug.h"
#include "source/Features/Alliance/AllianceFacade.h"
#include "source/Features/Alliance/PlayerItemAlliance.h"
#include "source/Features/AllianceWars/WarRankingItems.h"
#include "source/Game/Account/AccountSystem.h"
#include "source/Game/Services/GlobalTimeFacade.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

static constexpr int64_t _maxAge = 60'000;

static int64_t ServerTime() { return The<GlobalTimeFacade>()->ServerTime(); }

WarOverallScoreStateInfo::WarOverallScoreStateInfo(const Client::TGetAllianceWarOverallScoreResponse& record,
                                                   const Alliances& alliances)
    : _madeAt(ServerTime()) {
  for (const auto& [invasion, results] : record.InvasionsResults) InvasionResults[invasion] = results;
  CreateAlliancesRanking(record, alliances);
  CreatePlayersRanking(record, alliances);
}
WarOverallScoreStateInfo::~WarOverallScoreStateInfo() = default;

void WarOverallScoreStateInfo::CreateAlliancesRanking(const Client::TGetAllianceWarOverallScoreResponse& record,
                                                      const Alliances& alliances) {
  for (const auto& [position, id] : record.AllianceRanking) {
    const auto stats = record.AllianceStats.find(id);
    const auto alliance = alliances.find(id);
    if (stats == record.AllianceStats.end() || alliance == alliances.end()) continue;
    auto& row = *AlliancesRanking.emplace_back(std::make_shared<WarAllianceRankingItemInfo>());
    row.AllianceId = id;
    row.AllianceName = alliance->second->Name;
    row.AllianceFlag = alliance->second->AllianceFlagSourceAndPaletteAssetIds();
    row.RankPosition = position;
    row.InvasionsWon = stats->second.InvasionsWon;
    row.BattlesWon = stats->second.BattlesWon;
  }
}

static std::shared_ptr<WarPlayerRankingItemInfo> RowOf(const std::string& id, const Client::TPlayerStatsEntry& stats,
                                                       const PlayerItemAlliance& alliance) {
  auto row = std::make_shared<WarPlayerRankingItemInfo>();
  row->Id = id;
  row->Name = stats.PlayerName;
  row->Level = stats.PlayerLevel;
  row->Score = row->WarCoins = stats.CoinsDonated;
  row->AllianceInfo = {.Id = alliance.AllianceId,
                       .Name = alliance.Name,
                       .FlagAssetIds = alliance.AllianceFlagSourceAndPaletteAssetIds()};
  row->IsCurrentPlayer = id == AccountSystem::Instance().Owner();
  row->BattlesWon = stats.BattlesWon;
  row->SuccessfulDefenses = stats.SuccessfulDefenses;
  row->TotalAttempts = stats.TotalAttempts;
  return row;
}

void WarOverallScoreStateInfo::CreatePlayersRanking(const Client::TGetAllianceWarOverallScoreResponse& record,
                                                    const Alliances& alliances) {
  if (record.PlayerStats.empty()) return;
  for (const auto& [position, id] : record.PlayerRanking) {
    const auto stats = record.PlayerStats.find(id);
    const auto alliance =
        stats == record.PlayerStats.end() ? alliances.end() : alliances.find(stats->second.AllianceId);
    if (alliance == alliances.end()) {
      QuibDebug::LogErrorFormat("WarOverallScoreStateInfo: Error ranking player={0}", id);
      continue;
    }
    PlayersRanking.push_back(RowOf(id, stats->second, *alliance->second));
    PlayersRanking.back()->Position = position;
  }
  if (PlayersRanking.size() == record.PlayerRanking.size()) return;
  QuibDebug::LogErrorFormat("WarOverallScoreStateInfo: showing {0} of {1} player ranking entries",
                            PlayersRanking.size(), record.PlayerRanking.size());
}

bool WarOverallScoreStateInfo::IsUpdated() const { return ServerTime() - _madeAt < _maxAge; }

int32_t WarOverallScoreStateInfo::GetPlayerAlliancePosition() const {
  const std::string own = The<AllianceFacade>()->GetCurrentAllianceId();
  const auto row =
      std::ranges::find_if(AlliancesRanking, [&](const auto& alliance) { return alliance->AllianceId == own; });
  return row == AlliancesRanking.end() ? 0 : (*row)->RankPosition;
}

}  // namespace Quib
