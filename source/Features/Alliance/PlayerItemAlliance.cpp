#include "source/Features/Alliance/PlayerItemAlliance.h"

#include "protocol/player_models.h"
#include "source/Features/Alliance/AllianceConversions.h"
#include "source/Features/Alliance/AlliancePlayer.h"
#include "source/Game/Inventory/Items/RefreshList.h"
#include "source/Game/Inventory/PlayerList.h"

namespace Quib {

using namespace Client;

static const PlayerList::Entry _alliances =
    PlayerList::From<&TListPlayerModelsResponse::PlayerAllianceListResponse,
                     &TListPlayerAllianceResponse::PlayerAllianceList, PlayerItemAlliance>();

static EAllianceEventType ToEventType(TEAllianceEventType type) {
  return type == TEAllianceEventType::CRATE         ? EAllianceEventType::ALLIANCE_CRATE
         : type == TEAllianceEventType::LEADERBOARD ? EAllianceEventType::LEADERBOARD
                                                    : EAllianceEventType::NONE;
}

SharedItemAllianceEvent::SharedItemAllianceEvent(const TAllianceEvent& record)
    : EventId(record.LiveOpsEventIdentifier) {
  for (const TPlayerScore& score : record.PlayersScore) {
    TotalScore += score.Score;
    PlayerScores.push_back({score.Id, score.Name, score.Level, score.Score});
  }
}

PlayerItemAlliance::PlayerItemAlliance(const TPlayerAlliance& record)
    : PlayerItemOf(record.Id, record.ItemId, EPlayerItemType::Alliance, record.Quantity, record.ClientData),
      AllianceMembership{record.AllianceId, AllianceState::ConvertAllianceState(record.State)},
      Name(record.Name),
      Tag(record.Label),
      Description(record.Description),
      JoinedDate(record.JoinedOn),
      TrophySum(record.PlayerTrophiesSum),
      Rank(int32_t(record.Rank)),
      BannedPlayerIds(record.BannedPlayers.begin(), record.BannedPlayers.end()),
      LastEventName(record.LastEventName),
      LastEventIconPath(record.LastEventIcon),
      LastEventType(ToEventType(record.LastEventType)),
      Policy(AlliancePolicy::ConvertAlliancePolicy(record.Policy)),
      MinimumEntryLevel(record.MinimunEntryLevel),
      MinimumTrophyCount(record.RequiredTrophies),
      FlagSourceId(record.Source),
      FlagPaletteId(record.Palette),
      _assetsMap(record.AssetsMap) {
  for (const TAllianceEvent& event : record.AllianceEvents) {
    Events.push_back(std::make_shared<SharedItemAllianceEvent>(event));
  }
  StoreMembers(record);
}

// Members rank by their score in the first event; those who took no part come last.
void PlayerItemAlliance::StoreMembers(const TPlayerAlliance& record) {
  std::unordered_map<std::string_view, int32_t> scores;
  if (!Events.empty()) {
    for (const PlayerScore& score : Events[0]->PlayerScores) scores.emplace(score.Id, score.Score);
  }
  std::vector<const TAlliancePlayer*> members;
  for (const TAlliancePlayer& member : record.Players) {
    const bool isKnown = std::ranges::find(members, member.Id, &TAlliancePlayer::Id) != members.end();
    if (!isKnown) members.push_back(&member);
  }
  std::ranges::stable_sort(members, std::greater(), [&](const TAlliancePlayer* member) {
    auto score = scores.find(member->Id);
    return score == scores.end() ? INT64_MIN : int64_t(score->second);
  });

  for (const TAlliancePlayer* member : members) {
    auto score = scores.find(member->Id);
    Players.push_back(
        std::make_shared<AlliancePlayer>(*member, int32_t(Players.size()), score == scores.end() ? 0 : score->second));
    if (Players.back()->Role() == ERoleInAlliance::Leader) Leader = Players.back();
  }
  std::ranges::stable_sort(Players, AlliancePlayerComparer());
}

void PlayerItemAlliance::Copy(const PlayerModel& newItem) {
  auto newer = dynamic_cast<const PlayerItemAlliance*>(&newItem);
  if (!newer || newer == this) return;
  auto players = std::move(Players);
  PlayerItemOf::Copy(newItem);
  RefreshList(players, newer->Players, [](const AlliancePlayer& a, const AlliancePlayer& b) { return a.Id == b.Id; });
  Players = std::move(players);
  if (Leader) Leader = GetAlliancePlayer(Leader->Id);
}

std::shared_ptr<AlliancePlayer> PlayerItemAlliance::GetAlliancePlayer(std::string_view playerId) const {
  auto player = std::ranges::find(Players, playerId, &AlliancePlayer::Id);
  return player == Players.end() ? nullptr : *player;
}

std::shared_ptr<SharedItemAllianceEvent> PlayerItemAlliance::GetEvent(std::string_view eventId) const {
  auto event = std::ranges::find(Events, eventId, &SharedItemAllianceEvent::EventId);
  return event == Events.end() ? nullptr : *event;
}

}  // namespace Quib
