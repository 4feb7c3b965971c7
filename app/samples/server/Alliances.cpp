// Alliances: their members, and what members may do to each other.

#include "app/samples/server/Alliances.h"

#include <algorithm>

#include "app/samples/server/Catalogue.h"
#include "app/samples/server/Inventory.h"
#include "app/samples/server/RealtimeService.h"
#include "app/samples/server/Residents.h"
#include "engine/core/Text.h"
#include "protocol/alliance_search.h"
#include "protocol/envelope.h"
#include "protocol/event_leaderboards.h"
#include "protocol/game_models.h"
#include "protocol/recipe_requests.h"
#include "protocol/recipe_responses.h"

namespace Quib::Samples {

using namespace Client;
using enum TECustomErrorType;

enum Role : int32_t { Leader = 0, Officer = 1, Member = 2, Coleader = 4 };  // the numbers that the records use
static constexpr Role _ranks[] = {Leader, Coleader, Officer, Member};
static constexpr size_t _maxMembers = 50;

static size_t PlaceOf(int32_t role) { return size_t(std::ranges::find(_ranks, Role(role)) - _ranks); }
static size_t RankOf(const TAlliancePlayer& member) { return PlaceOf(member.Role); }

// ---- Members

static Alliance& Known(Visit& visit, const std::string& allianceId) {
  auto& all = visit.World.Of<Alliances>().ById;
  auto alliance = all.find(allianceId);
  if (alliance == all.end()) Visit::Refuse(ERROR_ALLIANCE_UNAVAILABLE, allianceId);
  return alliance->second;
}
Alliance& AllianceOf(Visit& visit) { return Known(visit, visit.Player().Of<Membership>().AllianceId); }

static TAlliancePlayer& MemberOf(Alliance& alliance, const std::string& playerId) {
  std::vector<TAlliancePlayer>& members = alliance.Facts.Players;
  auto member = std::ranges::find_if(members, [&](const auto& one) { return one.Id == playerId; });
  if (member == members.end()) Visit::Refuse(ERROR_ALLIANCE_PLAYER_NOT_FOUND, playerId);
  return *member;
}
// Refuses the call if the player's rank is lower.
static void RequireRank(Visit& visit, size_t lowest, TECustomErrorType refusal = ERROR_ALLIANCE_INVALID_PERMISSION) {
  if (RankOf(MemberOf(AllianceOf(visit), visit.Player().Id)) > lowest) Visit::Refuse(refusal);
}
void RequireRole(Visit& visit, int32_t lowest, TECustomErrorType refusal) {
  RequireRank(visit, PlaceOf(lowest), refusal);
}

// ---- The public data

static int32_t TrophiesOf(ServerPlayer& player) {
  if (IsResident(player)) return player.Of<Resident>().Trophies;
  for (const TPlayerCurrency& one : player.Of<Inventory>().Items.PlayerCurrencyListResponse->PlayerCurrencyList) {
    if (one.ItemId == "trophies") return one.Quantity;
  }
  return 0;
}
static int32_t TrophiesOf(const Alliance& alliance) {
  int32_t sum = 0;
  for (const TAlliancePlayer& member : alliance.Facts.Players) sum += member.Trophies;
  return sum;
}
// Sorted by trophies, highest first.
static std::vector<const Alliance*> Ranking(Visit& visit) {
  std::vector<const Alliance*> all;
  for (const auto& [id, alliance] : visit.World.Of<Alliances>().ById) all.push_back(&alliance);
  std::ranges::stable_sort(all, std::greater(), [](const Alliance* one) { return TrophiesOf(*one); });
  return all;
}
static int32_t PlaceOf(Visit& visit, const Alliance& alliance) {
  const std::vector<const Alliance*> all = Ranking(visit);
  return int32_t(std::ranges::find(all, &alliance) - all.begin()) + 1;
}

TPlayerAlliance FactsOf(Visit& visit, const Alliance& alliance) {
  TPlayerAlliance facts = alliance.Facts;
  for (TAlliancePlayer& member : facts.Players) {
    if (member.LastLogin <= 0) member.LastLogin = member.LastLogin + visit.Time;
  }
  facts.PlayerTrophiesSum = TrophiesOf(alliance);
  facts.Rank = PlaceOf(visit, alliance);
  facts.AllianceEvents = CratesOf(visit, alliance);
  facts.LastEventType = TEAllianceEventType::CRATE;
  return facts;
}

static void Describe(Visit& visit, ServerPlayer& player, TAlliancePlayer& member) {
  member.Id = player.Id;
  member.Name = player.Name;
  member.Level = player.Level;
  member.Trophies = TrophiesOf(player);
  member.ActiveTitle = player.Title;
  member.LastLogin = visit.Time;
}

void TellAlliance(Visit& visit, TListPlayerModelsResponse& told) {
  ServerPlayer& player = visit.Player();
  const auto& membership = player.Of<Membership>();
  TPlayerAlliance item;
  if (!membership.AllianceId.empty()) {
    Alliance& alliance = Known(visit, membership.AllianceId);
    for (TAlliancePlayer& member : alliance.Facts.Players) {
      if (member.Id == player.Id) Describe(visit, player, member);  // the player may have changed his name
    }
    item = FactsOf(visit, alliance);
  }
  item.Id = "alliance of " + player.Id;
  item.ItemId = "alliance";
  item.Quantity = 1;
  item.ClientData = membership.ClientData;
  item.State = membership.State;
  item.JoinedOn = membership.JoinedOn;
  told.PlayerAllianceListResponse->PlayerAllianceList = {item};
  TellCrate(visit, told);
}
static void TellChange(Visit& visit) { TellAlliance(visit, *visit.Changes.ModifiedPlayerModels); }

static void Enter(Visit& visit, ServerPlayer& player, const std::string& allianceId, Role role) {
  TPlayerAlliance& facts = Known(visit, allianceId).Facts;
  TAlliancePlayer& member = facts.Players.emplace_back();
  Describe(visit, player, member);
  member.Role = role;
  facts.BannedPlayers.erase(player.Id);  // an accepted player is no longer banned
  player.Of<Membership>() = {allianceId, "", TEStateInAlliance::JOINED, visit.Time};
  Notice(visit, allianceId, "alliance_joined", player);
}

static void Leave(Visit& visit, ServerPlayer& player, TEStateInAlliance state) {
  auto& membership = player.Of<Membership>();
  const std::string allianceId = std::exchange(membership.AllianceId, "");
  membership.State = state;
  std::vector<TAlliancePlayer>& members = Known(visit, allianceId).Facts.Players;
  std::erase_if(members, [&](const auto& member) { return member.Id == player.Id; });
  visit.Channel.Dismiss(ChannelOf(allianceId), player.Id);
  if (members.empty()) {
    visit.World.Of<Alliances>().ById.erase(allianceId);
    visit.World.Of<ChatHistories>().ByChannel.erase(ChannelOf(allianceId));  // a later one of this name has the same id
    return;
  }
  std::ranges::min_element(members, {}, RankOf)->Role = Leader;  // an alliance always has a leader
  Notice(visit, allianceId, "alliance_left", player);
}

// ---- The player's alliance

// Returns the short name: NO for "Night Owls", OWL for "Owls".
static std::string TagOf(const std::string& name) {
  std::string tag;
  for (size_t i = 0; i < name.size(); ++i) {
    if (name[i] != ' ' && (i == 0 || name[i - 1] == ' ')) tag += name[i];
  }
  if (tag.size() == 1) tag = Engine::FromUtf16(Engine::ToUtf16(name).substr(0, 3));
  return Engine::ToUpper(tag);
}

static void RequireName(const std::string& name) {
  if (name.find_first_not_of(' ') == std::string::npos) Visit::Refuse(ERROR_ALLIANCE_MISSING_PARAMETER);
}

static void Found(const TCreateAllianceRecipeRequest& asked, Visit& visit) {
  if (visit.Player().Of<Membership>().State == TEStateInAlliance::JOINED) Visit::Refuse(ERROR_ALLIANCE_CANNOT_JOIN);
  RequireName(asked.AllianceName);
  const auto& recipes = visit.World.Of<Catalogue>().Models.CreateAllianceRecipeListResponse->CreateAllianceRecipeList;
  Pay(visit, RecipeFor(recipes, asked.RecipeId, asked.AllianceId).Ingredients);
  auto& all = visit.World.Of<Alliances>().ById;
  std::string id = asked.AllianceName;
  while (all.contains(id)) id += "'";
  TPlayerAlliance& facts = all[id].Facts;
  facts.AllianceId = id;
  facts.Name = asked.AllianceName;
  facts.Label = TagOf(asked.AllianceName);
  facts.Description = asked.AllianceDescription;
  facts.Policy = asked.InviteOnly ? TEAlliancePolicy::INVITE_ONLY : TEAlliancePolicy::OPEN;
  facts.MinimunEntryLevel = asked.MinimumLevel;
  facts.RequiredTrophies = asked.MinimumTrophyCount;
  facts.Source = asked.Source;
  facts.Palette = asked.Palette;
  Enter(visit, visit.Player(), id, Leader);
  ComeAsking(visit, all[id]);
  TellChange(visit);
}
static const Answer _found("/recipe/processCreateAllianceRecipe", &Found);

static void Edit(const TAllianceInfo& asked, Visit& visit) {
  RequireRank(visit, 1);
  RequireName(asked.Name);
  TPlayerAlliance& facts = AllianceOf(visit).Facts;
  facts.Name = asked.Name;
  facts.Description = asked.Description;
  facts.Policy = asked.Policy;
  facts.MinimunEntryLevel = asked.MinimumEntryLevel;
  facts.RequiredTrophies = asked.RequiredTrophies;
  facts.Source = asked.Source;
  facts.Palette = asked.Palette;
  ComeAsking(visit, AllianceOf(visit));
  TellChange(visit);
}
static const Answer _edit("/alliance/update", &Edit);

static void Remember(const TUpdatePlayerItemClientDataRequest& asked, Visit& visit) {
  visit.Player().Of<Membership>().ClientData = asked.ClientData;
  TellChange(visit);
}
static const Answer _remember("/alliance/updateAllianceMetadata", &Remember);

static void LeaveByHimself(Visit& visit) {
  AllianceOf(visit);
  Leave(visit, visit.Player(), TEStateInAlliance::LEFT);
  TellChange(visit);
}
static const Answer _leave("/alliance/leave", &LeaveByHimself);

// ---- Search

static bool HasAsked(const Alliance& alliance, const std::string& playerId) {
  return std::ranges::any_of(alliance.Requests, [&](const auto& one) { return one.PlayerId == playerId; });
}

static bool Contains(const std::string& text, const std::string& part) {
  return Engine::ToLower(text).find(Engine::ToLower(part)) != std::string::npos;
}
static void List(Visit& visit, const std::string& query, TListSearchAlliancesResponse& told) {
  std::vector<TSearchAlliance> found;
  for (const auto& [id, alliance] : visit.World.Of<Alliances>().ById) {
    const TPlayerAlliance& facts = alliance.Facts;
    if (!Contains(facts.Name, query) && !Contains(facts.Label, query)) continue;
    TSearchAlliance& one = found.emplace_back();
    one.Id = id;
    one.Name = facts.Name;
    one.Description = facts.Description;
    one.Policy = facts.Policy;
    one.MinimumEntryLevel = facts.MinimunEntryLevel;
    one.RequiredTrophies = facts.RequiredTrophies;
    one.NumberOfPlayers = int32_t(facts.Players.size());
    one.PlayerTrophiesSum = TrophiesOf(alliance);
    one.Rank = PlaceOf(visit, alliance);
    one.Palette = facts.Palette;
    one.Source = facts.Source;
    one.HasPendingRequest = HasAsked(alliance, visit.Player().Id);
    one.BannedPlayers = facts.BannedPlayers;
  }
  told.SearchedAllianceList = std::move(found);
  told.MaxRecommendedResultsPerPage = 4;
}
static void Search(const TSearchAllianceRequest& asked, TListSearchAlliancesResponse& told, Visit& visit) {
  List(visit, asked.Query, told);
}
static const Answer _search("/alliance/search", &Search);
static void Recommend(TListSearchAlliancesResponse& told, Visit& visit) { List(visit, "", told); }
static const Answer _recommend("/alliance/listRecommended", &Recommend);

static void TellProfile(const TGetAllianceProfileRequest& asked, TGetAllianceProfileResponse& told, Visit& visit) {
  const Alliance& alliance = Known(visit, asked.AllianceId);
  told.SharedAlliance = FactsOf(visit, alliance);
  told.NumberOfPlayers = int32_t(alliance.Facts.Players.size());
  const bool isMember = visit.Player().Of<Membership>().AllianceId == asked.AllianceId;
  told.RequestState = isMember                                ? TEJoinRequestState::MEMBER
                      : HasAsked(alliance, visit.Player().Id) ? TEJoinRequestState::PENDING
                                                              : TEJoinRequestState::CAN_REQUEST;
}
static const Answer _profile("/alliance/getProfile", &TellProfile);

// Refuses players who can't join. To be called before anything changes, so that a refused player stays in the present
// alliance.
static void RequireGuest(ServerPlayer& player, const Alliance& alliance) {
  const TPlayerAlliance& facts = alliance.Facts;
  if (player.Of<Membership>().AllianceId == facts.AllianceId) Visit::Refuse(ERROR_ALLIANCE_CANNOT_JOIN);
  if (facts.Players.size() >= _maxMembers) Visit::Refuse(ERROR_ALLIANCE_IS_FULL);
  if (player.Level < facts.MinimunEntryLevel) Visit::Refuse(ERROR_ALLIANCE_PLAYER_BELOW_MIN_LEVEL);
  if (TrophiesOf(player) < facts.RequiredTrophies) Visit::Refuse(ERROR_ALLIANCE_PLAYER_BELOW_MIN_TROPHY_COUNT);
}

TPlayerAlliance JoinInvited(Visit& visit, const std::string& allianceId) {
  RequireGuest(visit.Player(), Known(visit, allianceId));
  if (visit.Player().Of<Membership>().State == TEStateInAlliance::JOINED) {
    Leave(visit, visit.Player(), TEStateInAlliance::LEFT);
  }
  Enter(visit, visit.Player(), allianceId, Member);
  TellChange(visit);
  return visit.Changes.ModifiedPlayerModels->PlayerAllianceListResponse->PlayerAllianceList.at(0);
}
static TPlayerAlliance JoinOpen(Visit& visit, const std::string& allianceId) {
  const TPlayerAlliance& facts = Known(visit, allianceId).Facts;
  const bool mustAsk = facts.Policy != TEAlliancePolicy::OPEN || facts.BannedPlayers.contains(visit.Player().Id);
  if (mustAsk) Visit::Refuse(ERROR_ALLIANCE_CANNOT_JOIN);
  return JoinInvited(visit, allianceId);
}
static void Join(const TJoinAllianceRequest& asked, TJoinAllianceResponse& told, Visit& visit) {
  if (visit.Player().Of<Membership>().State == TEStateInAlliance::JOINED) Visit::Refuse(ERROR_ALLIANCE_CANNOT_JOIN);
  told.PlayerAlliance = JoinOpen(visit, asked.AllianceId);
}
static const Answer _join("/alliance/join", &Join);
static void Switch(const TSwitchAllianceRequest& asked, TSwitchAllianceResponse& told, Visit& visit) {
  told.PlayerAlliance = JoinOpen(visit, asked.AllianceId);
}
static const Answer _switch("/alliance/switch", &Switch);

// ---- Requests to join

static void AskToJoin(const TAskToJoinRequest& asked, Visit& visit) {
  Alliance& alliance = Known(visit, asked.AllianceId);
  ServerPlayer& player = visit.Player();
  RequireGuest(player, alliance);
  if (HasAsked(alliance, player.Id)) Visit::Refuse(ERROR_ALLIANCE_REQUEST_ALREADY_PROCESSED);
  TJoinRequest& request = alliance.Requests.emplace_back();
  request.PlayerId = player.Id;
  request.PlayerName = player.Name;
  request.PlayerTitle = player.Title;
  request.PlayerLevel = player.Level;
  request.PlayerTrophies = TrophiesOf(player);
  request.Message = asked.Message;
  request.CreatedOn = visit.Time;
}
static const Answer _ask("/alliance/askToJoin", &AskToJoin);

static void ListRequests(TListJoinRequestsResponse& told, Visit& visit) {
  RequireRank(visit, 2);
  told.JoinRequests = AllianceOf(visit).Requests;
  told.TotalRequests = int32_t(told.JoinRequests.size());
}
static const Answer _requests("/alliance/listJoinRequests", &ListRequests);

static ServerPlayer& WhoAsks(Visit& visit, const std::string& playerId) {
  RequireRank(visit, 2);
  if (!HasAsked(AllianceOf(visit), playerId)) Visit::Refuse(ERROR_ALLIANCE_REQUEST_ALREADY_PROCESSED);
  return visit.World.Players.at(playerId);
}
static void EndRequest(Visit& visit, const std::string& playerId) {
  std::erase_if(AllianceOf(visit).Requests, [&](const auto& one) { return one.PlayerId == playerId; });
}
static void Accept(const TAcceptJoinRequest& asked, TAcceptJoinResponse& told, Visit& visit) {
  ServerPlayer& player = WhoAsks(visit, asked.RequesterPlayerId);
  if (player.Of<Membership>().State == TEStateInAlliance::JOINED) {
    EndRequest(visit, player.Id);
    Visit::Refuse(ERROR_ALLIANCE_PLAYER_IN_OTHER_ALLIANCE);
  }
  RequireGuest(player, AllianceOf(visit));
  EndRequest(visit, player.Id);
  Enter(visit, player, visit.Player().Of<Membership>().AllianceId, Member);
  told.NumberOfPlayersInAlliance = int32_t(AllianceOf(visit).Facts.Players.size());
  TellChange(visit);
}
static const Answer _accept("/alliance/acceptJoin", &Accept);
static void Decline(const TDeclineJoinRequest& asked, Visit& visit) {
  EndRequest(visit, WhoAsks(visit, asked.RequesterPlayerId).Id);
}
static const Answer _decline("/alliance/declineJoin", &Decline);

// ---- Ranks

// Moves a member up or down by this many ranks. If another member becomes the leader, the present one becomes a
// co-leader.
static void Move(Visit& visit, const std::string& memberId, int32_t ranks) {
  RequireRank(visit, 2);
  Alliance& alliance = AllianceOf(visit);
  TAlliancePlayer &own = MemberOf(alliance, visit.Player().Id), &member = MemberOf(alliance, memberId);
  const size_t rank = RankOf(member);
  if (RankOf(own) >= rank) Visit::Refuse(ERROR_ALLIANCE_INVALID_PERMISSION);
  member.Role = _ranks[std::clamp(int32_t(rank) + ranks, 0, 3)];
  if (member.Role == Leader) own.Role = Coleader;
  TellChange(visit);
}
static void Promote(const TPromoteMemberRequest& asked, Visit& visit) { Move(visit, asked.PlayerId, -1); }
static const Answer _promote("/alliance/promoteMember", &Promote);
static void Demote(const TDemoteMemberRequest& asked, Visit& visit) { Move(visit, asked.PlayerId, 1); }
static const Answer _demote("/alliance/demoteMember", &Demote);

static void Kick(const TKickMemberAllianceRequest& asked, Visit& visit) {
  RequireRank(visit, 2);
  Alliance& alliance = AllianceOf(visit);
  if (RankOf(MemberOf(alliance, asked.MemberToKickId)) < 3) Visit::Refuse(ERROR_ALLIANCE_INVALID_KICK);
  Leave(visit, visit.World.Players.at(asked.MemberToKickId), TEStateInAlliance::KICKED);
  alliance.Facts.BannedPlayers.insert(asked.MemberToKickId);
  TellChange(visit);
}
static const Answer _kick("/alliance/kick", &Kick);

// ---- All alliances

static void TellLeaderboard(TGetLeaderboardResponse& told, Visit& visit) {
  static constexpr size_t places = 100;
  const std::string& own = visit.Player().Of<Membership>().AllianceId;
  int64_t rank = 0;
  for (const Alliance* alliance : Ranking(visit)) {
    TAllianceLeaderboardEntry entry;
    entry.Identifier = alliance->Facts.AllianceId;
    entry.Label = alliance->Facts.Label;
    entry.Name = alliance->Facts.Name;
    entry.MemberCount = int32_t(alliance->Facts.Players.size());
    entry.TrophyCount = TrophiesOf(*alliance);
    entry.Palette = alliance->Facts.Palette;
    entry.Source = alliance->Facts.Source;
    ++rank;
    if (entry.Identifier == own) {
      told.PlayerAlliance = entry;
      told.PlayerAllianceRank = rank;
    }
    if (told.Entries.size() < places) told.Entries.push_back(std::move(entry));
  }
}
static const Answer _leaderboard("/alliance/getLeaderboard", &TellLeaderboard);

}  // namespace Quib::Samples
