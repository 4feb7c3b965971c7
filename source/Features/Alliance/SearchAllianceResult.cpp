/*
 * Builds the game's view of an alliance from two kinds of server records, or a placeholder if its
 * profile couldn't be loaded. A search record has no details of the leader here, while a full
 * record lists the players, among whom the leader is looked up.
 */
#include "source/Features/Alliance/SearchAllianceResult.h"

#include "protocol/alliance_search.h"
#include "source/Features/Alliance/AllianceConversions.h"
#include "source/Features/Alliance/RoleInAllianceMethods.h"

namespace Quib {

// Label and the leader's fields keep their defaults, so LeaderLevel is -1 and Label is empty.
SearchAllianceResult::SearchAllianceResult(const Client::TSearchAlliance& record)
    : Id(record.Id),
      Name(record.Name),
      Description(record.Description),
      NumberOfPlayers(record.NumberOfPlayers),
      PlayerTrophiesSum(record.PlayerTrophiesSum),
      Rank(record.Rank),
      BannedPlayersIds(record.BannedPlayers.begin(), record.BannedPlayers.end()),
      FlagSourceAssetId(record.Source),
      FlagPaletteAssetId(record.Palette),
      SentJoinRequest(record.HasPendingRequest),
      Policy(AlliancePolicy::ConvertAlliancePolicy(record.Policy)),
      MinimumEntryLevel(record.MinimumEntryLevel),
      MinimumRequiredTrophies(record.RequiredTrophies) {}

// The caller supplies the number of players and whether a request is pending; neither is taken
// from the record.
SearchAllianceResult::SearchAllianceResult(const Client::TPlayerAlliance& record, int32_t numberOfPlayers,
                                           bool sentJoinRequest)
    : Id(record.AllianceId),
      Name(record.Name),
      Description(record.Description),
      Label(record.Label),
      NumberOfPlayers(numberOfPlayers),
      PlayerTrophiesSum(record.PlayerTrophiesSum),
      Rank(record.Rank),
      BannedPlayersIds(record.BannedPlayers.begin(), record.BannedPlayers.end()),
      FlagSourceAssetId(record.Source),
      FlagPaletteAssetId(record.Palette),
      SentJoinRequest(sentJoinRequest),
      Policy(AlliancePolicy::ConvertAlliancePolicy(record.Policy)),
      MinimumEntryLevel(record.MinimunEntryLevel),
      MinimumRequiredTrophies(record.RequiredTrophies) {
  for (const Client::TAlliancePlayer& player : record.Players) {
    // The first player with the leader's role wins. If there is none, the leader's texts stay
    // empty and the level stays -1.
    if (RoleInAllianceMethods::FromTPlayerAllianceRoleIndex(player.Role) != ERoleInAlliance::Leader) continue;
    LeaderId = player.Id;
    LeaderName = player.Name;
    LeaderTitleId = player.ActiveTitle;
    LeaderLevel = player.Level;
    break;
  }
}

// IsNoMore stays false, so a caller that knows the alliance is gone has to set it itself.
SearchAllianceResult SearchAllianceResult::FailedResult(const std::string& allianceId) {
  SearchAllianceResult result;
  result.Id = allianceId;
  result.LeaderLevel = 0;
  result.IsValidResult = false;
  return result;
}

}  // namespace Quib
