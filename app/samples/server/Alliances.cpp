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

static constexpr size_t _maxMembers = 50;

// The roles by rank, the highest first. Their numbers in the records have a different order.
static constexpr int32_t _roles[] = {Role::Leader, Role::Coleader, Role::Officer, Role::Member};
static size_t RankOf(int32_t role) { return size_t(std::ranges::find(_roles, role) - _roles); }

// ---- Members

static Alliance& RequireAlliance(ServerCall& call, const std::string& allianceId) {
  auto& all = call.World.Of<Alliances>().ById;
  auto alliance = all.find(allianceId);
  if (alliance == all.end()) ServerCall::Refuse(ERROR_ALLIANCE_UNAVAILABLE, allianceId);
  return alliance->second;
}
Alliance& OwnAlliance(ServerCall& call) { return RequireAlliance(call, call.Player().Of<Membership>().AllianceId); }

static TAlliancePlayer& MemberOf(Alliance& alliance, const std::string& playerId) {
  std::vector<TAlliancePlayer>& members = alliance.Facts.Players;
  auto member = std::ranges::find_if(members, [&](const auto& one) { return one.Id == playerId; });
  if (member == members.end()) ServerCall::Refuse(ERROR_ALLIANCE_PLAYER_NOT_FOUND, playerId);
  return *member;
}
void RequireRole(ServerCall& call, int32_t lowest, TECustomErrorType refusal) {
  const TAlliancePlayer& player = MemberOf(OwnAlliance(call), call.Player().Id);
  if (RankOf(player.Role) > RankOf(lowest)) ServerCall::Refuse(refusal);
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
static std::vector<const Alliance*> Ranking(ServerCall& call) {
  std::vector<const Alliance*> all;
  for (const auto& [id, alliance] : call.World.Of<Alliances>().ById) all.push_back(&alliance);
  std::ranges::stable_sort(all, std::greater(), [](const Alliance* one) { return TrophiesOf(*one); });
  return all;
}
static int32_t RankingPlaceOf(ServerCall& call, const Alliance& alliance) {
  const std::vector<const Alliance*> all = Ranking(call);
  return int32_t(std::ranges::find(all, &alliance) - all.begin()) + 1;
}

TPlayerAlliance FactsOf(ServerCall& call, const Alliance& alliance) {
  TPlayerAlliance facts = alliance.Facts;
  for (TAlliancePlayer& member : facts.Players) {
    if (member.LastLogin <= 0) member.LastLogin = member.LastLogin + call.Time;
  }
  facts.PlayerTrophiesSum = TrophiesOf(alliance);
  facts.Rank = RankingPlaceOf(call, alliance);
  facts.AllianceEvents = CratesOf(call, alliance);
  facts.LastEventType = TEAllianceEventType::CRATE;
  return facts;
}

static void Describe(ServerCall& call, ServerPlayer& player, TAlliancePlayer& member) {
  member.Id = player.Id;
  member.Name = player.Name;
  member.Level = player.Level;
  member.Trophies = TrophiesOf(player);
  member.ActiveTitle = player.Title;
  member.LastLogin = call.Time;
}

void FillAlliance(ServerCall& call, TListPlayerModelsResponse& response) {
  ServerPlayer& player = call.Player();
  const auto& membership = player.Of<Membership>();
  TPlayerAlliance item;
  if (!membership.AllianceId.empty()) {
    Alliance& alliance = RequireAlliance(call, membership.AllianceId);
    for (TAlliancePlayer& member : alliance.Facts.Players) {
      if (member.Id == player.Id) Describe(call, player, member);  // the player may have changed their name
    }
    item = FactsOf(call, alliance);
  }
  item.Id = "alliance of " + player.Id;
  item.ItemId = "alliance";
  item.Quantity = 1;
  item.ClientData = membership.ClientData;
  item.State = membership.State;
  item.JoinedOn = membership.JoinedOn;
  response.PlayerAllianceListResponse->PlayerAllianceList = {item};
  FillCrate(call, response);
}
static void ReportChange(ServerCall& call) { FillAlliance(call, *call.Changes.ModifiedPlayerModels); }

static void Enter(ServerCall& call, ServerPlayer& player, const std::string& allianceId, int32_t role) {
  TPlayerAlliance& facts = RequireAlliance(call, allianceId).Facts;
  TAlliancePlayer& member = facts.Players.emplace_back();
  Describe(call, player, member);
  member.Role = role;
  facts.BannedPlayers.erase(player.Id);  // an accepted player is no longer banned
  player.Of<Membership>() = {allianceId, "", TEStateInAlliance::JOINED, call.Time};
  Notice(call, allianceId, "alliance_joined", player);
}

static void Leave(ServerCall& call, ServerPlayer& player, TEStateInAlliance state) {
  auto& membership = player.Of<Membership>();
  const std::string allianceId = std::exchange(membership.AllianceId, "");
  membership.State = state;
  std::vector<TAlliancePlayer>& members = RequireAlliance(call, allianceId).Facts.Players;
  std::erase_if(members, [&](const auto& member) { return member.Id == player.Id; });
  call.Channel.Dismiss(ChannelOf(allianceId), player.Id);
  if (members.empty()) {
    call.World.Of<Alliances>().ById.erase(allianceId);
    call.World.Of<ChatHistories>().ByChannel.erase(ChannelOf(allianceId));  // a later one of this name has the same id
    return;
  }
  const auto rankOf = [](const TAlliancePlayer& member) { return RankOf(member.Role); };
  std::ranges::min_element(members, {}, rankOf)->Role = Role::Leader;  // an alliance always has a leader
  Notice(call, allianceId, "alliance_left", player);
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
  if (name.find_first_not_of(' ') == std::string::npos) ServerCall::Refuse(ERROR_ALLIANCE_MISSING_PARAMETER);
}

static void CreateAlliance(const TCreateAllianceRecipeRequest& request, ServerCall& call) {
  if (call.Player().Of<Membership>().State == TEStateInAlliance::JOINED) ServerCall::Refuse(ERROR_ALLIANCE_CANNOT_JOIN);
  RequireName(request.AllianceName);
  const auto& recipes = call.World.Of<Catalogue>().Models.CreateAllianceRecipeListResponse->CreateAllianceRecipeList;
  Pay(call, RecipeFor(recipes, request.RecipeId, request.AllianceId).Ingredients);
  auto& all = call.World.Of<Alliances>().ById;
  std::string id = request.AllianceName;
  while (all.contains(id)) id += "'";
  TPlayerAlliance& facts = all[id].Facts;
  facts.AllianceId = id;
  facts.Name = request.AllianceName;
  facts.Label = TagOf(request.AllianceName);
  facts.Description = request.AllianceDescription;
  facts.Policy = request.InviteOnly ? TEAlliancePolicy::INVITE_ONLY : TEAlliancePolicy::OPEN;
  facts.MinimunEntryLevel = request.MinimumLevel;
  facts.RequiredTrophies = request.MinimumTrophyCount;
  facts.Source = request.Source;
  facts.Palette = request.Palette;
  Enter(call, call.Player(), id, Role::Leader);
  SendJoinRequests(call, all[id]);
  ReportChange(call);
}
static const Endpoint _create("/recipe/processCreateAllianceRecipe", &CreateAlliance);

static void Edit(const TAllianceInfo& request, ServerCall& call) {
  RequireRole(call, Role::Coleader);
  RequireName(request.Name);
  TPlayerAlliance& facts = OwnAlliance(call).Facts;
  facts.Name = request.Name;
  facts.Description = request.Description;
  facts.Policy = request.Policy;
  facts.MinimunEntryLevel = request.MinimumEntryLevel;
  facts.RequiredTrophies = request.RequiredTrophies;
  facts.Source = request.Source;
  facts.Palette = request.Palette;
  SendJoinRequests(call, OwnAlliance(call));
  ReportChange(call);
}
static const Endpoint _edit("/alliance/update", &Edit);

static void StoreClientData(const TUpdatePlayerItemClientDataRequest& request, ServerCall& call) {
  call.Player().Of<Membership>().ClientData = request.ClientData;
  ReportChange(call);
}
static const Endpoint _storeClientData("/alliance/updateAllianceMetadata", &StoreClientData);

static void LeaveOnRequest(ServerCall& call) {
  OwnAlliance(call);
  Leave(call, call.Player(), TEStateInAlliance::LEFT);
  ReportChange(call);
}
static const Endpoint _leave("/alliance/leave", &LeaveOnRequest);

// ---- Search

static bool HasRequested(const Alliance& alliance, const std::string& playerId) {
  return std::ranges::any_of(alliance.Requests, [&](const auto& one) { return one.PlayerId == playerId; });
}

static bool Contains(const std::string& text, const std::string& part) {
  return Engine::ToLower(text).find(Engine::ToLower(part)) != std::string::npos;
}
static void List(ServerCall& call, const std::string& query, TListSearchAlliancesResponse& response) {
  std::vector<TSearchAlliance> found;
  for (const auto& [id, alliance] : call.World.Of<Alliances>().ById) {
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
    one.Rank = RankingPlaceOf(call, alliance);
    one.Palette = facts.Palette;
    one.Source = facts.Source;
    one.HasPendingRequest = HasRequested(alliance, call.Player().Id);
    one.BannedPlayers = facts.BannedPlayers;
  }
  response.SearchedAllianceList = std::move(found);
  response.MaxRecommendedResultsPerPage = 4;
}
static void Search(const TSearchAllianceRequest& request, TListSearchAlliancesResponse& response, ServerCall& call) {
  List(call, request.Query, response);
}
static const Endpoint _search("/alliance/search", &Search);
static void Recommend(TListSearchAlliancesResponse& response, ServerCall& call) { List(call, "", response); }
static const Endpoint _recommend("/alliance/listRecommended", &Recommend);

static void GetProfile(const TGetAllianceProfileRequest& request, TGetAllianceProfileResponse& response,
                       ServerCall& call) {
  const Alliance& alliance = RequireAlliance(call, request.AllianceId);
  response.SharedAlliance = FactsOf(call, alliance);
  response.NumberOfPlayers = int32_t(alliance.Facts.Players.size());
  const bool isMember = call.Player().Of<Membership>().AllianceId == request.AllianceId;
  response.RequestState = isMember                                   ? TEJoinRequestState::MEMBER
                          : HasRequested(alliance, call.Player().Id) ? TEJoinRequestState::PENDING
                                                                     : TEJoinRequestState::CAN_REQUEST;
}
static const Endpoint _profile("/alliance/getProfile", &GetProfile);

// Refuses players who can't join. To be called before anything changes, so that a refused player stays in the current
// alliance.
static void RequireCanJoin(ServerPlayer& player, const Alliance& alliance) {
  const TPlayerAlliance& facts = alliance.Facts;
  if (player.Of<Membership>().AllianceId == facts.AllianceId) ServerCall::Refuse(ERROR_ALLIANCE_CANNOT_JOIN);
  if (facts.Players.size() >= _maxMembers) ServerCall::Refuse(ERROR_ALLIANCE_IS_FULL);
  if (player.Level < facts.MinimunEntryLevel) ServerCall::Refuse(ERROR_ALLIANCE_PLAYER_BELOW_MIN_LEVEL);
  if (TrophiesOf(player) < facts.RequiredTrophies) ServerCall::Refuse(ERROR_ALLIANCE_PLAYER_BELOW_MIN_TROPHY_COUNT);
}

TPlayerAlliance JoinInvited(ServerCall& call, const std::string& allianceId) {
  RequireCanJoin(call.Player(), RequireAlliance(call, allianceId));
  if (call.Player().Of<Membership>().State == TEStateInAlliance::JOINED) {
    Leave(call, call.Player(), TEStateInAlliance::LEFT);
  }
  Enter(call, call.Player(), allianceId, Role::Member);
  ReportChange(call);
  return call.Changes.ModifiedPlayerModels->PlayerAllianceListResponse->PlayerAllianceList.at(0);
}
static TPlayerAlliance JoinOpen(ServerCall& call, const std::string& allianceId) {
  const TPlayerAlliance& facts = RequireAlliance(call, allianceId).Facts;
  const bool mustRequest = facts.Policy != TEAlliancePolicy::OPEN || facts.BannedPlayers.contains(call.Player().Id);
  if (mustRequest) ServerCall::Refuse(ERROR_ALLIANCE_CANNOT_JOIN);
  return JoinInvited(call, allianceId);
}
static void Join(const TJoinAllianceRequest& request, TJoinAllianceResponse& response, ServerCall& call) {
  if (call.Player().Of<Membership>().State == TEStateInAlliance::JOINED) ServerCall::Refuse(ERROR_ALLIANCE_CANNOT_JOIN);
  response.PlayerAlliance = JoinOpen(call, request.AllianceId);
}
static const Endpoint _join("/alliance/join", &Join);
static void Switch(const TSwitchAllianceRequest& request, TSwitchAllianceResponse& response, ServerCall& call) {
  response.PlayerAlliance = JoinOpen(call, request.AllianceId);
}
static const Endpoint _switch("/alliance/switch", &Switch);

// ---- Requests to join

static void RequestToJoin(const TAskToJoinRequest& requested, ServerCall& call) {
  Alliance& alliance = RequireAlliance(call, requested.AllianceId);
  ServerPlayer& player = call.Player();
  RequireCanJoin(player, alliance);
  if (HasRequested(alliance, player.Id)) ServerCall::Refuse(ERROR_ALLIANCE_REQUEST_ALREADY_PROCESSED);
  TJoinRequest& request = alliance.Requests.emplace_back();
  request.PlayerId = player.Id;
  request.PlayerName = player.Name;
  request.PlayerTitle = player.Title;
  request.PlayerLevel = player.Level;
  request.PlayerTrophies = TrophiesOf(player);
  request.Message = requested.Message;
  request.CreatedOn = call.Time;
}
static const Endpoint _requestToJoin("/alliance/askToJoin", &RequestToJoin);

static void ListRequests(TListJoinRequestsResponse& response, ServerCall& call) {
  RequireRole(call, Role::Officer);
  response.JoinRequests = OwnAlliance(call).Requests;
  response.TotalRequests = int32_t(response.JoinRequests.size());
}
static const Endpoint _requests("/alliance/listJoinRequests", &ListRequests);

static ServerPlayer& RequireApplicant(ServerCall& call, const std::string& playerId) {
  RequireRole(call, Role::Officer);
  if (!HasRequested(OwnAlliance(call), playerId)) ServerCall::Refuse(ERROR_ALLIANCE_REQUEST_ALREADY_PROCESSED);
  return call.World.Players.at(playerId);
}
static void EndRequest(ServerCall& call, const std::string& playerId) {
  std::erase_if(OwnAlliance(call).Requests, [&](const auto& one) { return one.PlayerId == playerId; });
}
static void Accept(const TAcceptJoinRequest& request, TAcceptJoinResponse& response, ServerCall& call) {
  ServerPlayer& player = RequireApplicant(call, request.RequesterPlayerId);
  if (player.Of<Membership>().State == TEStateInAlliance::JOINED) {
    EndRequest(call, player.Id);
    ServerCall::Refuse(ERROR_ALLIANCE_PLAYER_IN_OTHER_ALLIANCE);
  }
  RequireCanJoin(player, OwnAlliance(call));
  EndRequest(call, player.Id);
  Enter(call, player, call.Player().Of<Membership>().AllianceId, Role::Member);
  response.NumberOfPlayersInAlliance = int32_t(OwnAlliance(call).Facts.Players.size());
  ReportChange(call);
}
static const Endpoint _accept("/alliance/acceptJoin", &Accept);
static void Decline(const TDeclineJoinRequest& request, ServerCall& call) {
  EndRequest(call, RequireApplicant(call, request.RequesterPlayerId).Id);
}
static const Endpoint _decline("/alliance/declineJoin", &Decline);

// ---- Ranks

// Changes a member's rank; a negative number promotes. If the member becomes the leader, the current leader becomes a
// co-leader.
static void ChangeRank(ServerCall& call, const std::string& memberId, int32_t ranks) {
  RequireRole(call, Role::Officer);
  Alliance& alliance = OwnAlliance(call);
  TAlliancePlayer &own = MemberOf(alliance, call.Player().Id), &member = MemberOf(alliance, memberId);
  const size_t rank = RankOf(member.Role);
  if (RankOf(own.Role) >= rank) ServerCall::Refuse(ERROR_ALLIANCE_INVALID_PERMISSION);
  member.Role = _roles[std::clamp(int32_t(rank) + ranks, 0, 3)];
  if (member.Role == Role::Leader) own.Role = Role::Coleader;
  ReportChange(call);
}
static void Promote(const TPromoteMemberRequest& request, ServerCall& call) { ChangeRank(call, request.PlayerId, -1); }
static const Endpoint _promote("/alliance/promoteMember", &Promote);
static void Demote(const TDemoteMemberRequest& request, ServerCall& call) { ChangeRank(call, request.PlayerId, 1); }
static const Endpoint _demote("/alliance/demoteMember", &Demote);

static void Kick(const TKickMemberAllianceRequest& request, ServerCall& call) {
  RequireRole(call, Role::Officer);
  Alliance& alliance = OwnAlliance(call);
  if (MemberOf(alliance, request.MemberToKickId).Role != Role::Member) ServerCall::Refuse(ERROR_ALLIANCE_INVALID_KICK);
  Leave(call, call.World.Players.at(request.MemberToKickId), TEStateInAlliance::KICKED);
  alliance.Facts.BannedPlayers.insert(request.MemberToKickId);
  ReportChange(call);
}
static const Endpoint _kick("/alliance/kick", &Kick);

// ---- All alliances

static void GetLeaderboard(TGetLeaderboardResponse& response, ServerCall& call) {
  static constexpr size_t places = 100;
  const std::string& own = call.Player().Of<Membership>().AllianceId;
  int64_t rank = 0;
  for (const Alliance* alliance : Ranking(call)) {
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
      response.PlayerAlliance = entry;
      response.PlayerAllianceRank = rank;
    }
    if (response.Entries.size() < places) response.Entries.push_back(std::move(entry));
  }
}
static const Endpoint _leaderboard("/alliance/getLeaderboard", &GetLeaderboard);

}  // namespace Quib::Samples
