#pragma once

#include <map>
#include <memory>
#include <string>
#include <vector>

#include "engine/core/Object.h"

namespace Quib {

namespace Client {
struct TGetAllianceWarOverallScoreResponse;
struct TWarCurrentInvasion;
}  // namespace Client
class PlayerItemAlliance;
class WarAllianceRankingItemInfo;
class WarPlayerRankingItemInfo;

// The ranking of a war's alliances and players.
class WarOverallScoreStateInfo : public Engine::Object {
 public:
  using Alliances = std::map<std::string, std::shared_ptr<PlayerItemAlliance>>;  // by alliance id

  std::vector<std::shared_ptr<WarAllianceRankingItemInfo>> AlliancesRanking;
  std::vector<std::shared_ptr<WarPlayerRankingItemInfo>> PlayersRanking;
  std::map<int32_t, std::vector<Client::TWarCurrentInvasion>> InvasionResults;  // by number, from 1

  // Takes the scores only of those in `alliances`.
  WarOverallScoreStateInfo(const Client::TGetAllianceWarOverallScoreResponse& record, const Alliances& alliances);
  ~WarOverallScoreStateInfo() override;
  bool IsUpdated() const;                     // whether the score is less than a minute old
  int32_t GetPlayerAlliancePosition() const;  // 0: it has no place

 private:
  void CreateAlliancesRanking(const Client::TGetAllianceWarOverallScoreResponse& record, const Alliances& alliances);
  void CreatePlayersRanking(const Client::TGetAllianceWarOverallScoreResponse& record, const Alliances& alliances);

  int64_t _madeAt;  // server time in milliseconds
};

}  // namespace Quib
