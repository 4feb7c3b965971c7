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

// How the alliances of a war and their players are ranked.
class WarOverallScoreStateInfo : public Engine::Object {
 public:
  using Alliances = std::map<std::string, std::shared_ptr<PlayerItemAlliance>>;  // by id

  std::vector<std::shared_ptr<WarAllianceRankingItemInfo>> AlliancesRanking;
  std::vector<std::shared_ptr<WarPlayerRankingItemInfo>> PlayersRanking;
  std::map<int32_t, std::vector<Client::TWarCurrentInvasion>> InvasionResults;  // the first invasion at 1

  // The scores of the alliances that are known.
  WarOverallScoreStateInfo(const Client::TGetAllianceWarOverallScoreResponse& record, const Alliances& alliances);
  ~WarOverallScoreStateInfo() override;
  bool IsUpdated() const;                     // the score is not a minute old
  int32_t GetPlayerAlliancePosition() const;  // 0: it isn't ranked

 private:
  void CreateAlliancesRanking(const Client::TGetAllianceWarOverallScoreResponse& record, const Alliances& alliances);
  void CreatePlayersRanking(const Client::TGetAllianceWarOverallScoreResponse& record, const Alliances& alliances);

  int64_t _madeAt;  // server time in milliseconds
};

}  // namespace Quib
