// The war of four alliances: they enlist, place teams on the nodes of their maps, and attack each other's.

#include "app/samples/server/Wars.h"

#include <algorithm>

#include "app/samples/server/Alliances.h"
#include "app/samples/server/Residents.h"
#include "app/samples/server/WarActions.h"
#include "protocol/war_queries.h"

namespace Quib::Samples {

using namespace Client;
using enum TECustomErrorType;
using Phase = EAllianceWarsPhase;

static constexpr size_t _places = 4;
static constexpr int32_t _residentMoves = 60;  // per invasion

// ---- Alliances led by residents

static bool IsLedByResident(World& world, const Alliance& alliance) {
  return std::ranges::any_of(alliance.Facts.Players, [&](const TAlliancePlayer& member) {
    return member.Role == 0 && world.Players.contains(member.Id) && IsResident(world.Players.at(member.Id));
  });
}
static bool IsPlayed(World& world, const Alliance& alliance) {  // has a player, though perhaps not as its leader
  return std::ranges::any_of(alliance.Facts.Players, [&](const TAlliancePlayer& member) {
    return world.Players.contains(member.Id) && !IsResident(world.Players.at(member.Id));
  });
}

// Gives free places to alliances led by residents, first to those that have players.
static void FillPlaces(World& world, War& war, size_t places = _places) {
  std::vector<const Alliance*> others;
  for (const auto& [id, alliance] : world.Of<Alliances>().ById) {
    if (!TakesPart(war, id) && IsLedByResident(world, alliance)) others.push_back(&alliance);
  }
  std::ranges::stable_partition(others, [&](const Alliance* one) { return IsPlayed(world, *one); });
  for (const Alliance* one : others) {
    if (war.Alliances.size() < places) war.Alliances.push_back(one->Facts.AllianceId);
  }
}
// Returns whether a player can take part: a war never begins for residents alone.
static bool IsWanted(World& world, const War& war) {
  return !war.Alliances.empty() || std::ranges::any_of(world.Of<Alliances>().ById, [&](const auto& entry) {
    return IsLedByResident(world, entry.second) && IsPlayed(world, entry.second);
  });
}

// Gives each resident a node to defend, as long as there are some. If the alliance has players, every third node is
// left to them.
static void PlaceResidents(World& world, War& war, const Alliance& alliance) {
  if (!IsLedByResident(world, alliance)) return;
  std::vector<ServerPlayer*> defenders;
  for (const TAlliancePlayer& member : alliance.Facts.Players) {
    ServerPlayer& player = world.Players.at(member.Id);
    if (IsResident(player)) defenders.push_back(&player);
  }
  const auto garrison = Authored<TWarMapState>("garrison");
  TWarMapState& map = war.Maps[alliance.Facts.AllianceId];
  map.AttackBuffsCoinDonation = garrison.AttackBuffsCoinDonation;
  size_t node = 0, defender = 0;
  for (const auto& [id, teams] : garrison.BattleNodes) {
    if (++node % 3 == 0 && IsPlayed(world, alliance)) continue;
    if (defender == defenders.size()) return;
    ServerPlayer& player = *defenders[defender++];
    map.BattleNodes[id].DefenderId = player.Id;
    map.BattleNodes[id].DefenderTeams = teams.DefenderTeams;
    player.Of<Warrior>().State.AssignedNodes = 1;
    player.Of<Warrior>().State.CoinsDonated = int32_t(player.Level * 5 % 90);
  }
}

// ---- Phases

// Chooses the map for the first alliance's size. All maps are the same island under different names.
static void ChooseMap(World& world, War& war) {
  AllianceWarConfig& config = *war.Offered.AllianceWarConfig;
  const size_t members = FactsIn(world, war.Alliances[0]).Players.size();
  for (const WarMapPreview& preview : config.WarMapPreviews) {
    if (preview.MinEligiblePlayers > int32_t(members)) continue;
    config.WarMap->Id = preview.MapId;
    config.AllianceRankPlayerReward = preview.AllianceRankRewards;
  }
}

static void BeginPreparation(World& world, War& war) {
  std::erase_if(war.Alliances, [&](const auto& id) { return !world.Of<Alliances>().ById.contains(id); });
  FillPlaces(world, war);
  ChooseMap(world, war);
  for (const std::string& alliance : war.Alliances) {
    for (const TWarNode& node : MapOf(war).WarNodesList) {
      war.Maps[alliance].BattleNodes[node.Id].MinimumDefenderRoleId = node.MinimumAllianceRole;
    }
    PlaceResidents(world, war, world.Of<Alliances>().ById[alliance]);
  }
}

// Begins an invasion. A node without a team counts as beaten.
static void BeginInvasion(World& world, War& war) {
  for (auto& [alliance, map] : war.Maps) {
    for (auto& [id, node] : map.BattleNodes) {
      const TWarNode& config = NodeOf(war, id);
      node.AttackerId = "";
      node.NumberOfDefeats =
          DefeatsOf(config) - int32_t(node.DefenderTeams.size()) * config.WarNodeType->AllowedDefeats;
    }
  }
  for (auto& [id, player] : world.Players) player.Of<Warrior>().Invasion = {};
  war.Attacked.clear();
  war.ResidentMoves = 0;
  const int32_t number = int32_t(war.Invasions.size()) / 2 + 1;
  std::vector<std::string> first{war.Alliances[0], EnemyOf(war, war.Alliances[0], number)}, second;
  std::ranges::copy_if(war.Alliances, std::back_inserter(second),
                       [&](const auto& one) { return std::ranges::find(first, one) == first.end(); });
  for (const auto& pair : {second, first}) {
    TWarCurrentInvasion& invasion = war.Invasions.emplace_back();
    invasion.Invasion = number;
    invasion.AllianceA = pair[0];
    invasion.AllianceB = pair[1];
  }
}

static void Restart(War& war, int64_t time) {
  war = War{.Offered = std::move(war.Offered)};
  war.Opened = time;
}

void BeginNextWarPhase(World& world, RealtimeService& channel, int64_t time) {
  War& war = world.Of<War>();
  switch (war.Phase) {
    case Phase::Enlistment:
      war.Phase = Phase::Preparation;
      BeginPreparation(world, war);
      PushWarNews(channel, war, "preparation-started", time, {});
      break;
    case Phase::Preparation:
    case Phase::Invasion1:
    case Phase::Invasion2:
      war.Phase = war.Phase == Phase::Preparation ? Phase::Invasion1 : Phase(int32_t(war.Phase) + 1);
      BeginInvasion(world, war);
      PushWarNews(channel, war, "invasion-started", time, {});
      break;
    case Phase::Invasion3:
      war.Phase = Phase::Celebration;
      PushWarNews(channel, war, "celebration-started", time, {});
      break;
    default:  // begins the next war
      Restart(war, time);
      for (auto& [id, player] : world.Players) player.Of<Warrior>() = {};
  }
  war.PhaseBegan = time;
}

static int64_t LengthOf(const War& war) {  // of the current phase
  const AllianceWarConfig& config = *war.Offered.AllianceWarConfig;
  return war.Phase == Phase::Enlistment    ? config.EnlistmentDuration
         : war.Phase == Phase::Preparation ? config.PreparationDuration
         : war.Phase == Phase::Celebration ? config.ClaimDuration
                                           : config.InvasionDuration;
}

void MoveWar(World& world, RealtimeService& channel, int64_t time) {
  War& war = world.Of<War>();
  if (war.Opened == 0) war.Opened = war.PhaseBegan = time;
  const int64_t lasts = LengthOf(war), since = time - war.PhaseBegan;
  if (since < lasts) {
    while (IsInvasion(war.Phase) && war.ResidentMoves < since * _residentMoves / lasts) {
      MoveResidents(world, channel, time);
    }
  } else if (war.Phase == Phase::Enlistment && !IsWanted(world, war)) {
    war.Opened = war.PhaseBegan = time;
  } else {
    BeginNextWarPhase(world, channel, war.PhaseBegan + lasts);
    MoveWar(world, channel, time);
  }
}

void EnlistOthers(World& world) { FillPlaces(world, world.Of<War>(), _places - 1); }

void HurryWar(World& world, int64_t phase) {
  AllianceWarConfig& config = *world.Of<War>().Offered.AllianceWarConfig;
  config.EnlistmentDuration = phase / 5;
  config.PreparationDuration = config.InvasionDuration = config.ClaimDuration = phase;
}

void BeginWarWithFoxes(World& world, RealtimeService& channel, int64_t time, ServerPlayer& player) {
  auto& membership = player.Of<Membership>();
  if (membership.AllianceId.empty()) {
    membership = {"Owls", "Owls", TEStateInAlliance::JOINED, time};
    TPlayerAlliance& owls = world.Of<Alliances>().ById["Owls"].Facts;
    owls.AllianceId = owls.Name = "Owls";
    owls.Source = "flag_owl";
    owls.Palette = "palette_blue";
    TAlliancePlayer& leader = owls.Players.emplace_back();
    leader.Id = player.Id;
    leader.Name = player.Name;
    leader.Level = player.Level;
  }
  War& war = world.Of<War>();
  Restart(war, time);
  war.Alliances = {membership.AllianceId, membership.AllianceId == "Foxes" ? "Green Star" : "Foxes"};
  BeginNextWarPhase(world, channel, time);
  BeginNextWarPhase(world, channel, time);
}

static int64_t EndOf(const War& war) {
  const AllianceWarConfig& config = *war.Offered.AllianceWarConfig;
  const int64_t preparing = config.PreparationDuration, invading = config.InvasionDuration;
  switch (war.Phase) {
    case Phase::Enlistment:
      return war.Opened + config.EnlistmentDuration + preparing + 3 * invading + config.ClaimDuration;
    case Phase::Preparation:
      return war.PhaseBegan + preparing + 3 * invading + config.ClaimDuration;
    case Phase::Celebration:
      return war.PhaseBegan + config.ClaimDuration;
    default:
      return war.PhaseBegan + (int32_t(Phase::Celebration) - int32_t(war.Phase)) * invading + config.ClaimDuration;
  }
}

static EEligibilityStatus EligibilityOf(ServerCall& call, const TAlliancePlayer& member) {
  static constexpr int64_t week = 7 * 24 * 60 * 60 * 1000;
  if (!call.World.Players.contains(member.Id) || !IsResident(call.World.Players.at(member.Id))) {
    return EEligibilityStatus::ELIGIBLE;  // players may always take part
  }
  if (member.LastLogin < call.Time - week) return EEligibilityStatus::INACTIVITY;
  return member.Level < 5 ? EEligibilityStatus::LEVEL_TOO_LOW : EEligibilityStatus::ELIGIBLE;
}

static void Evaluate(const TEvaluateAllianceWarRequest& request, TEvaluateAllianceWarResponse& response,
                     ServerCall& call) {
  const War& war = WarOf(call);
  const std::string own = OwnAllianceId(call);
  if (own.empty()) return;
  const bool takesPart = TakesPart(war, own);
  const Phase phase = war.Phase == Phase::Enlistment && takesPart   ? Phase::Enlisted
                      : war.Phase == Phase::Enlistment || takesPart ? war.Phase
                                                                    : Phase::OutOfWar;
  AllianceWarEvaluationResult& result = response.EvaluationResult.emplace_back(war.Offered);
  result.StartDate = war.Opened;
  result.IsAllianceEnlisted = takesPart;
  for (const TAlliancePlayer& member : FactsOf(call, OwnAlliance(call)).Players) {
    const EEligibilityStatus status = EligibilityOf(call, member);
    result.PlayerElegibility[member.Id] = status;
    if (status == EEligibilityStatus::ELIGIBLE) result.AptPlayersInAlliance.push_back(member.Id);
  }
  if (!request.SendConfig) result.AllianceWarConfig = Nested<AllianceWarConfig>();
  // The map stays secret during the enlistment.
  if (war.Phase == Phase::Enlistment) result.AllianceWarConfig->WarMap = Nested<TWarMap>();
  result.AllianceWarConfig->CurrentPhase = int32_t(phase);
  result.AllianceWarConfig->CurrentPhaseStartTime = war.PhaseBegan;
  result.AllianceWarConfig->EndDate = EndOf(war);
}
static const Endpoint _evaluate("/alliancewar/evaluate", &Evaluate);

static void Enlist(ServerCall& call) {
  War& war = WarOf(call);
  RequireWarRole(call, Role::Officer);
  const std::string own = OwnAllianceId(call);
  if (TakesPart(war, own)) ServerCall::Refuse(ERROR_ALLIANCE_WAR_ALLIANCE_ALREADY_ENLISTTED);
  if (war.Phase != Phase::Enlistment) ServerCall::Refuse(ERROR_ALLIANCE_WAR_NOT_ENLIST_PHASE);
  war.Alliances.push_back(own);
  PushWarNews(call.Channel, war, "enlist", call.Time, {{"allianceId", own}, {"player", call.Player().Id}});
  if (war.Alliances.size() == _places) BeginNextWarPhase(call.World, call.Channel, call.Time);
}
static const Endpoint _enlist("/alliancewar/enlist", &Enlist);

// ---- Status

static TWarMapState ShownMap(const War& war, const std::string& allianceId, int64_t time) {
  TWarMapState map = war.Maps.at(allianceId);
  for (auto& [id, node] : map.BattleNodes) node.AttackerId = AttackerOf(war, allianceId, id, time);
  return map;
}

static void GetState(TGetAllianceWarStateResponse& response, ServerCall& call) {
  War& war = WarOf(call);
  const std::string own = OwnAllianceId(call);
  if (war.Maps.empty() || !TakesPart(war, own)) return;
  TAllianceWarStateEntry& entry = response.Events.emplace_back();
  entry.Identifier = WarGroupId;
  TWarGroupState& group = *entry.WarGroup;
  group.Identifier = WarGroupId;
  group.CurrentState = int32_t(war.Phase);
  group.PlayerState = call.Player().Of<Warrior>().State;
  group.AlliancesWarMaps[own] = ShownMap(war, own, call.Time);
  for (const std::string& id : war.Alliances) {
    group.Alliances.push_back(FactsOf(call, {FactsIn(call.World, id), {}}));
  }
  for (int32_t number = 1; number <= 3; ++number) {
    TWarInvasion& invasion = group.Invasions.emplace_back();
    invasion.Invasion = number;
    invasion.AllianceA = own;
    invasion.AllianceB = EnemyOf(war, own, number);
  }
  if (!IsInvasion(war.Phase)) return;
  const std::string enemy = EnemyOf(war, own);
  group.AlliancesWarMaps[enemy] = ShownMap(war, enemy, call.Time);
  group.CurrentInvasion = PairOf(war, own);
  group.WarPlayerInvasion = call.Player().Of<Warrior>().Invasion;
}
static const Endpoint _state("/alliancewar/getstate", &GetState);

static void GetPlayerState(TWarPlayerState& response, ServerCall& call) {
  response = call.Player().Of<Warrior>().State;
}
static const Endpoint _playerState("/alliancewar/getplayerstate", &GetPlayerState);

}  // namespace Quib::Samples
