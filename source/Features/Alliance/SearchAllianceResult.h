#pragma once

#include <string>
#include <unordered_set>

#include "source/Features/Alliance/AllianceEnumerations.h"

namespace Quib {

namespace Client {
struct TPlayerAlliance;
struct TSearchAlliance;
}  // namespace Client

// An alliance that the player has found, was invited to or looks at. Results with the same id are equal.
struct SearchAllianceResult {
  std::string Id, Name, Description;
  std::string Label;  // its tag; "": unknown
  int32_t NumberOfPlayers = 0, PlayerTrophiesSum = 0;
  int64_t Rank = 0;
  std::unordered_set<std::string> BannedPlayersIds;
  std::string LeaderId, LeaderName, LeaderTitleId;
  int32_t LeaderLevel = -1;  // -1 if unknown
  std::string FlagSourceAssetId, FlagPaletteAssetId;
  bool SentJoinRequest = false;  // the player has asked to join and waits for the answer
  EAlliancePolicy Policy = EAlliancePolicy::UnknownPolicy;
  int32_t MinimumEntryLevel = 0, MinimumRequiredTrophies = 0;
  bool StartSelected = false;  // selected when the list opens
  bool IsValidResult = true;   // false: the alliance's profile couldn't be loaded
  bool IsNoMore = false;       // the alliance no longer exists

  SearchAllianceResult() = default;
  explicit SearchAllianceResult(const Client::TSearchAlliance& record);
  SearchAllianceResult(const Client::TPlayerAlliance& record, int32_t numberOfPlayers, bool sentJoinRequest);
  static SearchAllianceResult FailedResult(const std::string& allianceId);

  bool operator==(const SearchAllianceResult& other) const { return Id == other.Id; }
};

}  // namespace Quib
