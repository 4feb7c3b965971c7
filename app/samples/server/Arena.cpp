// The arena's tournaments. Each player has their own pool, but all pools have the same rivals.

#include "app/samples/server/Arena.h"

#include <filesystem>

#include "app/samples/server/ArenaRecords.h"
#include "app/samples/server/Battles.h"
#include "app/samples/server/EventEnds.h"
#include "app/samples/server/Inventory.h"
#include "app/samples/server/Leaderboards.h"
#include "app/samples/server/Profiles.h"
#include "app/samples/server/RealtimeService.h"
#include "app/samples/server/RewardInfos.h"
#include "app/samples/server/Teams.h"
#include "engine/core/Json.h"
#include "engine/files/Crypto.h"
#include "engine/files/Files.h"
#include "protocol/arena_leaderboards.h"
#include "protocol/arena_states.h"

namespace Quib::Samples {

using namespace Client;
using enum TECustomErrorType;
using PoolState = TEArenaEventState;

// Shared by all players of the world. The endpoints convert dates and free entries only in copies,
// so Offered keeps its relative dates.
struct Tournaments {  // their dates are relative to `Opened`
  TEvaluateArenaTournamentResponse Offered = Authored<TEvaluateArenaTournamentResponse>("arena");
  std::vector<TTournamentPlayerInfo> Rivals = Authored<TArenaLeaderboard>("rivals").CompetitorsInfo;
  // 0 means that the arena hasn't opened; the first MoveArena sets it.
  int64_t Opened = 0;
};
// One player's round of a tournament. Join creates it with the player alone, Fill adds the rivals
// and all battles, and MoveArena erases it when the time to claim is over. The Id is new for each
// round, so channels and running battles of an earlier round don't match a later one.
struct Pool {
  std::string Id = Engine::Uuid();
  PoolState State = PoolState::WAITING;
  int64_t Since = 0;  // when the player joined the pool, or when its battles began
  std::vector<TTournamentPlayerInfo> Players;
  std::vector<TArenaBattle> Battles;  // including those that can still be fought, which have no valid score
  std::vector<std::string> UsedAttackers;
  std::set<std::string> Milestones;  // the reached ones
  int32_t Version = 1;
  bool WasAttacked = false, IsClaimed = false;
  int64_t BattleSince = 0;  // the start of the player's last battle
};
static std::string ChannelOf(const Pool& pool) { return "private-arena-pool-" + pool.Id; }

struct Pools {  // per player
  std::map<std::string, Pool> ByTournament;
  // Outlives the pools: it keeps used free entries used and stops PoolsOf from joining the first
  // tournament again.
  std::map<std::string, int32_t> Entries;  // how often the player has joined each tournament
};

// Nothing is returned after Refuse, so this relies on Refuse not returning. The same holds for
// Competitor.
static const ArenaEvaluateResult& Find(World& world, const std::string& tournamentId) {
  for (const ArenaEvaluateResult& offer : world.Of<Tournaments>().Offered.ArenaEventResults) {
    if (offer.EventId == tournamentId) return offer;
  }
  ServerCall::Refuse(ERROR_ARENA_TOURNAMENT, tournamentId);
}

// ---- Changes over time

static TTournamentPlayerInfo& Competitor(Pool& pool, const std::string& playerId) {
  for (TTournamentPlayerInfo& player : pool.Players) {
    if (player.CompetitorInfo->PlayerId == playerId) return player;
  }
  ServerCall::Refuse(ERROR_ARENA_INVALID_PLAYER_STATE, playerId);
}

// Turns an unfought battle into a finished one. ValidScore keeps the battle from being chosen
// again, and the points are added to the attacker's total, so this must be called once per battle.
// The defender's score doesn't change.
static void Score(Pool& pool, TArenaBattle& battle, int32_t score, int64_t time) {
  battle.AttackerScore = score;
  battle.ValidScore = true;
  battle.Timestamp = time;
  TPlayerCompetitorInfo& attacker = *Competitor(pool, battle.AttackerId).CompetitorInfo;
  attacker.PlayerScore = attacker.PlayerScore + score;
  attacker.FinishedBattles = attacker.FinishedBattles + 1;
  ++pool.Version;
}

// Copies the rival's facts into the world's profile, so that it agrees with the pool. As all pools
// share the rivals, each Fill writes the same facts again.
static void Introduce(const TTournamentPlayerInfo& rival, World& world) {
  const TPlayerCompetitorInfo& facts = *rival.CompetitorInfo;
  TPlayerProfile& profile = ListedProfile(world, facts.PlayerId);
  profile.Name = facts.PlayerName;
  profile.Title = facts.PlayerTitle;
  profile.Level = facts.PlayerLevel;
  profile.Alliance->Id = profile.Alliance->Name = facts.AllianceId;
  profile.Alliance->Source = facts.AllianceSource;
  profile.Alliance->Palette = facts.AlliancePalette;
  FillDefenders(profile, rival.Defenders);
}

static void Fill(World& world, const TArenaTournamentLiveOpsEvent& event, Pool& pool) {
  for (const TTournamentPlayerInfo& rival : world.Of<Tournaments>().Rivals) {
    pool.Players.push_back(rival);
    Introduce(rival, world);
  }
  // Every ordered pair gets AllowedBattles entries. Four players with 2 allowed battles make 4 * 3
  // * 2 = 24, of which 6 are the player's own attacks. Battles between two rivals are listed too,
  // but get no score from AttackPlayer or Finish.
  for (const TTournamentPlayerInfo& attacker : pool.Players) {
    for (const TTournamentPlayerInfo& defender : pool.Players) {
      for (int32_t i = 0; &attacker != &defender && i < event.AllowedBattles; ++i) {
        TArenaBattle& battle = pool.Battles.emplace_back();
        battle.EventId = event.Id;
        battle.AttackerId = attacker.CompetitorInfo->PlayerId;
        battle.DefenderId = defender.CompetitorInfo->PlayerId;
      }
    }
  }
  ++pool.Version;
}

static void SendState(RealtimeService& channel, const Pool& pool) {
  // Indexed by the state's number, so the order must match PoolState.
  static constexpr const char* names[] = {"WAITING", "BATTLES_READY", "COMPLETED"};
  channel.Push(ChannelOf(pool), "arena-state-update-event",
               Engine::Json::Write(Engine::ValueMap{{"arenaEventState", names[size_t(pool.State)]},
                                                    {"totalPlayers", pool.Players.size()}}));
}

// Sends scores and defenders, but not the battles, which /arena/getLeaderboard includes. Callers
// change the scores first, so that one push covers all their changes.
static void SendLeaderboard(RealtimeService& channel, const Pool& pool) {
  Engine::ValueList players;
  for (const TTournamentPlayerInfo& player : pool.Players) {
    const TPlayerCompetitorInfo& info = *player.CompetitorInfo;
    Engine::ValueList defenders;
    for (const TCharacterInfo& defender : player.Defenders) {
      defenders.push_back(Engine::ValueMap{{"identifier", std::string(defender.CharacterId)},
                                           {"level", int32_t(defender.Level)},
                                           {"quality", int32_t(defender.Quality)},
                                           {"evolution", int32_t(defender.Evolution)},
                                           {"promotion", int32_t(defender.Promotion)}});
    }
    players.push_back(
        Engine::ValueMap{{"competitorInfo", Engine::ValueMap{{"playerId", std::string(info.PlayerId)},
                                                             {"playerName", std::string(info.PlayerName)},
                                                             {"playerLevel", int32_t(info.PlayerLevel)},
                                                             {"playerScore", int64_t(info.PlayerScore)},
                                                             {"finishedBattles", int32_t(info.FinishedBattles)}}},
                         {"defenders", defenders}});
  }
  channel.Push(ChannelOf(pool), "arena-leaderboard-update-event",
               Engine::Json::Write(Engine::ValueMap{{"version", pool.Version}, {"playerInfoList", players}}));
}

// Lets each rival fight once against the player.
static void AttackPlayer(World& world, RealtimeService& channel, Pool& pool, const std::string& playerId,
                         int64_t time) {
  // The flag makes Move run this once per pool.
  pool.WasAttacked = true;
  std::set<std::string> attackers;
  for (TArenaBattle& battle : pool.Battles) {
    // insert is reached only if the player is the defender, and its second is false for a rival
    // already seen. With 2 allowed battles, each rival's first battle is scored and the second
    // stays unfought.
    if (battle.DefenderId != playerId || !attackers.insert(battle.AttackerId).second) continue;
    Score(pool, battle, 30, time);
    battle.BattleHistoryUrl = Keep(world, {.Attackers = TeamOf(Competitor(pool, battle.AttackerId).Defenders),
                                           .Defenders = TeamOf(Competitor(pool, playerId).Defenders),
                                           .Stars = 1,
                                           .Score = 30,
                                           .Scoring = {{"knock_out", 30}}});
    channel.Push("private-player-" + playerId, "arena-player-defended-event",
                 Engine::Json::Write(
                     Engine::ValueMap{{"battleId", Engine::Uuid()}, {"tournamentId", std::string(battle.EventId)}}));
  }
  SendLeaderboard(channel, pool);
}

// Takes a pool from WAITING to BATTLES_READY to COMPLETED. There is no timer for each pool: a
// change happens at the first call after its time has come, so since can be far beyond the limit.
static void Move(World& world, RealtimeService& channel, const std::string& playerId, const std::string& tournamentId,
                 Pool& pool, int64_t time) {
  const TArenaTournamentLiveOpsEvent& event = *Find(world, tournamentId).ArenaEvent;
  const int64_t since = time - pool.Since;
  if (pool.State == PoolState::WAITING && since >= 60'000) {
    Fill(world, event, pool);
    pool.State = PoolState::BATTLES_READY;
    // From here on, time counts from the battles' start as this call saw it. A pool joined at
    // 100'000 and next moved at 170'000 gets 170'000, so a late call doesn't shorten the battles.
    pool.Since = time;
    return SendState(channel, pool);
  }
  if (pool.State != PoolState::BATTLES_READY) return;
  // With a duration of 600'000, the rivals attack at 300'000. If the next call comes only after
  // 600'000, the attack and the end both happen in it, and the attack comes first, so the final
  // ranking includes it.
  if (!pool.WasAttacked && since >= event.ParticipationDuration / 2) AttackPlayer(world, channel, pool, playerId, time);
  if (since < event.ParticipationDuration) return;
  pool.State = PoolState::COMPLETED;
  SendState(channel, pool);
}

bool FollowsPool(ServerPlayer& player, const std::string& channel) {
  return std::ranges::any_of(player.Of<Pools>().ByTournament,
                             [&](const auto& entry) { return ChannelOf(entry.second) == channel; });
}

void MoveArena(World& world, RealtimeService& channel, int64_t time) {
  auto& opened = world.Of<Tournaments>().Opened;
  if (opened == 0) opened = time;
  for (auto& [playerId, player] : world.Players) {
    auto& pools = player.Of<Pools>().ByTournament;
    // Pools move before they are erased. A waiting pool that becomes ready here gets a new Since;
    // otherwise one with Since 0 would look long over and vanish before its battles.
    for (auto& [tournamentId, pool] : pools) Move(world, channel, playerId, tournamentId, pool, time);
    std::erase_if(pools, [&](const auto& entry) {  // a pool that is over makes room for the next one
      const TArenaTournamentLiveOpsEvent& event = *Find(world, entry.first).ArenaEvent;
      return time - entry.second.Since >= event.ParticipationDuration + event.ClaimRewardsTimeout;
    });
  }
}

static const EventEnds _ends([](ServerCall& call, int64_t by) {
  // Ensures that Opened is set; with 0, the subtraction below would give the whole clock time
  // instead of the time since the opening.
  MoveArena(call.World, call.Channel, call.Time);
  auto& tournaments = call.World.Of<Tournaments>();
  for (ArenaEvaluateResult& offer : tournaments.Offered.ArenaEventResults) {
    EventEnds::Move(*offer.ArenaEvent, call.Time - tournaments.Opened, by);
  }
});

static void Join(ServerCall& call, const std::string& tournamentId, const std::vector<std::string>& defenders);

// Returns the player's pools. A new player joins the first tournament at once, so that its battles can be fought
// without waiting.
static std::map<std::string, Pool>& PoolsOf(ServerCall& call) {
  Pools& own = call.Player().Of<Pools>();
  const auto& characters = call.Player().Of<Inventory>().Items.PlayerCharacterListResponse->PlayerCharacterList;
  // Tests the entries rather than the pools, so that a player whose first pool has been erased
  // isn't joined again. Without characters there would be no defender to join with.
  if (own.Entries.empty() && !characters.empty()) {
    Join(call, "arena_harbour", {characters.back().ItemId});
    // At 0 the wait of 60'000 is long over, so MoveArena below fills the pool in this same call.
    // It has to run after this line.
    own.ByTournament["arena_harbour"].Since = 0;
  }
  MoveArena(call.World, call.Channel, call.Time);
  return call.Player().Of<Pools>().ByTournament;
}
static Pool& PoolOf(ServerCall& call, const std::string& tournamentId) {
  const auto pool = PoolsOf(call).find(tournamentId);
  // The second PoolsOf runs at the same call.Time, so it erases nothing that the first one kept,
  // and the iterator stays valid.
  if (pool == PoolsOf(call).end()) ServerCall::Refuse(ERROR_ARENA_INVALID_POOL_STATE, tournamentId);
  return pool->second;
}

// ---- Joining

static void Join(ServerCall& call, const std::string& tournamentId, const std::vector<std::string>& defenders) {
  // Built completely before it is stored: if an id is refused, neither the pool nor the entry
  // count changes. The player is the first competitor, and the defenders are copied with their
  // present levels, so later upgrades don't reach the pool.
  Pool pool;
  pool.Since = call.Time;
  TTournamentPlayerInfo& player = pool.Players.emplace_back();
  player.CompetitorInfo->PlayerId = call.Player().Id;
  player.CompetitorInfo->PlayerName = call.Player().Name;
  player.CompetitorInfo->PlayerTitle = call.Player().Title;
  player.CompetitorInfo->PlayerLevel = call.Player().Level;
  std::vector<TBattleCharacter> team;
  for (const std::string& id : defenders) AddFighter(call, id, team);
  for (const TBattleCharacter& fighter : team) {
    TCharacterInfo& defender = player.Defenders.emplace_back();
    defender.CharacterId = fighter.Identifier;
    defender.Level = fighter.Level;
    defender.Quality = fighter.Quality;
    defender.Evolution = fighter.Evolution;
    defender.Promotion = fighter.Promotion;
    defender.BoostMap = fighter.BoostMap;
  }
  // Replaces a pool of the same tournament, so callers check first that there is none.
  call.Player().Of<Pools>().ByTournament[tournamentId] = std::move(pool);
  ++call.Player().Of<Pools>().Entries[tournamentId];
}

static int32_t FreeEntries(ServerCall& call, const ArenaEvaluateResult& offer) {
  // RemainingFreeSubscriptions must still be the authored number here. 3 authored and 1 entry
  // leave 2; with more entries than free ones the difference is negative and becomes 0. The
  // automatic first entry counts too.
  return std::max(0, offer.RemainingFreeSubscriptions - call.Player().Of<Pools>().Entries[offer.EventId]);
}

// Each date belongs to the state that it begins. With dates 0, 100 and 150, time 99 is STARTED,
// 100 is CLAIM and 150 is ENDED. Time and dates must share one origin: Subscribe compares relative
// ones, Evaluate absolute ones.
static TELiveOpsEventState StateAt(const TArenaTournamentLiveOpsEvent& event, int64_t time) {
  if (time < event.StartDate) return TELiveOpsEventState::PREVIEW;
  if (time < event.ClaimDate) return TELiveOpsEventState::STARTED;
  return time < event.EndDate ? TELiveOpsEventState::CLAIM : TELiveOpsEventState::ENDED;
}

static void Subscribe(const TSubscribeToArenaTournamentRequest& request, ServerCall& call) {
  const ArenaEvaluateResult& offer = Find(call.World, request.EventId);
  // PoolsOf also opens the arena, so it has to precede the use of Opened. It drops a pool that is
  // over, which lets the player join the same tournament again.
  if (PoolsOf(call).contains(request.EventId)) ServerCall::Refuse(ERROR_ARENA_ALREADY_SUBSCRIBED);
  const int64_t time = call.Time - call.World.Of<Tournaments>().Opened;
  if (StateAt(*offer.ArenaEvent, time) != TELiveOpsEventState::STARTED || request.Defenders.empty()) {
    ServerCall::Refuse(ERROR_ARENA_TOURNAMENT, request.EventId);
  }
  const auto& costs = offer.ArenaEvent->SubscriptionCost;
  // The first tier, in the order of costs, that the player can pay in full; it needn't be the
  // cheapest.
  const auto affordable = std::ranges::find_if(
      costs, [&](const auto& tier) { return AmountOf(call, tier.second.ItemId) >= tier.second.Quantity; });
  // Determined before Join, which adds an entry and could use up the last free one.
  const bool isFree = FreeEntries(call, offer) > 0;
  if (!isFree && affordable == costs.end()) ServerCall::Refuse(ERROR_ARENA_NOT_ENOUGH_RESOURCES);
  Join(call, request.EventId, request.Defenders);
  if (!isFree) Take(call, affordable->second.ItemId, affordable->second.Quantity);
  auto& teams = call.Player().Of<UsedTeams>();
  teams.ByMode.Arena->DefensePerEvent[request.EventId].CharacterIds = request.Defenders;
  teams.UpdatedAt = call.Time;
}
static const Endpoint _subscribe("/arena/subscribe", &Subscribe);

// ---- Status

// Converts the authored dates, which are relative to the arena's opening.
static void SetDates(World& world, TArenaTournamentLiveOpsEvent& event) {
  const int64_t opened = world.Of<Tournaments>().Opened;
  // Adds to the dates in place, so it must run once per copy and never on Offered.
  for (auto* date : {&event.StartDate, &event.ClaimDate, &event.EndDate}) *date = *date + opened;
}

static void Evaluate(const TEvaluateArenaTournamentRequest& request, TEvaluateArenaTournamentResponse& response,
                     ServerCall& call) {
  const auto& pools = PoolsOf(call);
  response = call.World.Of<Tournaments>().Offered;
  for (ArenaEvaluateResult& offer : response.ArenaEventResults) {
    TArenaTournamentLiveOpsEvent& event = *offer.ArenaEvent;
    SetDates(call.World, event);
    const auto pool = pools.find(offer.EventId);
    offer.State = StateAt(event, call.Time);
    offer.RemainingFreeSubscriptions = FreeEntries(call, offer);
    offer.Claimed = pool != pools.end() && pool->second.IsClaimed;
    if (pool != pools.end()) {
      offer.AchievedMilestones = std::vector(pool->second.Milestones.begin(), pool->second.Milestones.end());
    }
    // Comes last because event refers to this config, and the steps above need its dates.
    if (!request.SendConfig) offer.ArenaEvent = Nested<TArenaTournamentLiveOpsEvent>();
  }
  std::erase_if(static_cast<std::vector<ArenaEvaluateResult>&>(response.ArenaEventResults),
                [](const ArenaEvaluateResult& offer) { return offer.State == TELiveOpsEventState::ENDED; });
}
static const Endpoint _evaluate("/arena/evaluate", &Evaluate);

static void GetConfigs(const TGetArenaConfigRequest& request, TGetArenaConfigResponse& response, ServerCall& call) {
  for (const std::string& id : request.RequestedEvents) {
    SetDates(call.World, response.EventConfigs.emplace_back(*Find(call.World, id).ArenaEvent));
  }
}
static const Endpoint _configs("/arena/getConfig", &GetConfigs);

// Called if the game reports that no battle is running. A battle that has exceeded its time then counts as lost.
static void EndBattle(ServerCall& call, const std::string& tournamentId, const Pool& pool) {
  const auto& open = call.Player().Of<Battles>().Open;
  const int64_t allowed = Find(call.World, tournamentId).ArenaEvent->DisplayTimer;
  // BattleSince is set when the battle begins. With an allowed time of 90'000, a call 80'000 after
  // it leaves the battle open.
  if (!open || !open->ResumeData || call.Time - pool.BattleSince < allowed) return;
  const auto& data = open->ResumeData->Data;
  const auto tournament = data.find("tournamentId");
  // The open battle can belong to another tournament, and then it is left alone.
  if (tournament != data.end() && tournament->second == tournamentId) CountAsLost(call);
}

// Maps a place to the change in masks. Claim looks its place up with at, which throws for a
// missing key, so a pool whose event rewards masks can't have more than four players.
static const std::unordered_map<int32_t, int32_t> _masksOfPlaces{{1, 10}, {2, 5}, {3, 0}, {4, -5}};

static void GetStates(const TGetArenaTournamentStatesRequest& request, TGetArenaTournamentStatesResponse& response,
                      ServerCall& call) {
  for (const auto& [id, mayEndBattle] : request.EventsRequestedMap) {
    const auto pool = PoolsOf(call).find(id);
    if (pool == PoolsOf(call).end()) continue;
    // Runs before the copies below, so that they show what ending the battle changes.
    if (mayEndBattle) EndBattle(call, id, pool->second);
    TArenaEventStatus& status = response.AvailableEvents.emplace_back();
    status.EventId = id;
    status.EventState = pool->second.State;
    status.PoolId = pool->second.Id;
    status.SprintStartTimestamp = pool->second.Since;
    status.ArenaFinishedBattles = pool->second.Battles;
    status.UsedAttackers = pool->second.UsedAttackers;
    status.PossibleMaskDeltaPerPosition = _masksOfPlaces;
    for (const auto& player : pool->second.Players) status.PlayersInEvent.push_back(player.CompetitorInfo->PlayerId);
  }
}
static const Endpoint _states("/arena/getStates", &GetStates);

static TArenaLeaderboard LeaderboardOf(const std::string& tournamentId, const Pool& pool) {
  TArenaLeaderboard leaderboard;
  leaderboard.TournamentId = tournamentId;
  leaderboard.Version = pool.Version;
  leaderboard.CompetitorsInfo = pool.Players;
  leaderboard.ArenaFinishedBattles = pool.Battles;
  return leaderboard;
}

static void GetLeaderboards(const TGetArenaLeaderboardRequest& request, TGetArenaLeaderboardResponse& response,
                            ServerCall& call) {
  for (const std::string& id : request.EventIds) {
    const auto pool = PoolsOf(call).find(id);
    if (pool != PoolsOf(call).end()) response.ArenaLeaderboards.push_back(LeaderboardOf(id, pool->second));
  }
}
static const Endpoint _leaderboards("/arena/getLeaderboard", &GetLeaderboards);

// ---- Battles

static void Reward(ServerCall& call, const TArenaTournamentLiveOpsEvent& event, Pool& pool,
                   TFinishArenaBattleResponse& response) {
  const int64_t score = Competitor(pool, call.Player().Id).CompetitorInfo->PlayerScore;
  for (const TArenaTournamentMilestone& milestone : event.Milestones) {
    // insert runs only if the score suffices, and its second is false for a milestone reached
    // before. With milestones at 50 and 100, a rise from 40 to 120 gives both rewards at once, and
    // the next battle gives neither.
    if (score < milestone.Score || !pool.Milestones.insert(milestone.Identifier).second) continue;
    response.MilestoneResults[milestone.Identifier] = GiveReward(call, milestone.RewardHashIdentifier);
  }
}

// Runs when a battle from Start ends. The record arrives with both teams and gets its score here.
// The battle is scored before Reward and SendLeaderboard, because both read the new total.
static void Finish(const std::string& poolId, const std::string& rivalId, ArenaRecord record,
                   const TBattleResult& result, TFinishArenaBattleResponse& response, ServerCall& call) {
  auto& pools = PoolsOf(call);
  // Searches by pool id, since the tournament can have a new pool by now, in which this battle
  // doesn't count.
  const auto found = std::ranges::find_if(pools, [&](const auto& entry) { return entry.second.Id == poolId; });
  if (found == pools.end()) return;  // the pool ended during the battle
  Pool& pool = found->second;
  const TArenaTournamentLiveOpsEvent& event = *Find(call.World, found->first).ArenaEvent;
  const bool isForfeit = result.FinishFlow == TBattleFinishFlow::FORFEIT;
  if (!isForfeit) record.Scoring = {result.LeftScoring.begin(), result.LeftScoring.end()};
  // Rules with 30 and 15 points add 45. A forfeit has no scoring and adds nothing, but it still
  // uses up the battle below.
  for (const auto& [rule, points] : record.Scoring) record.Score += points;
  // -1 marks a forfeit after the time was up; an earlier one keeps the result's stars.
  record.Stars = isForfeit && call.Time - pool.BattleSince >= event.DisplayTimer ? -1 : int32_t(result.Stars);
  const auto battle = std::ranges::find_if(pool.Battles, [&](const TArenaBattle& one) {
    return !one.ValidScore && one.AttackerId == call.Player().Id && one.DefenderId == rivalId;
  });
  if (battle != pool.Battles.end()) {
    Score(pool, *battle, record.Score, call.Time);
    battle->BattleHistoryUrl = Keep(call.World, record);
  }
  response.ScoreDelta = record.Score;
  response.FinishedBattles = pool.Battles;
  Reward(call, event, pool, response);
  SendLeaderboard(call.Channel, pool);
}

static void Start(const TStartArenaBattleRequest& request, TBattleParameters& response, ServerCall& call) {
  const TArenaTournamentLiveOpsEvent& event = *Find(call.World, request.EventId).ArenaEvent;
  Pool& pool = PoolOf(call, request.EventId);
  if (pool.State != PoolState::BATTLES_READY) ServerCall::Refuse(ERROR_ARENA_INVALID_POOL_STATE);
  const bool canFight = std::ranges::any_of(pool.Battles, [&](const TArenaBattle& one) {
    return !one.ValidScore && one.AttackerId == call.Player().Id && one.DefenderId == request.TargetId;
  });
  if (!canFight || request.Attackers.empty()) ServerCall::Refuse(ERROR_ARENA_INVALID_PLAYER_STATE);
  OpenBattle battle;
  battle.Call = pool.Id;  // in the tournament's next pool this is a different battle
  battle.Mode = Battle::EVadovGameMode::Arena;
  battle.RegionId = event.RegionId;
  battle.Parameters.ScoringRules = event.ScoringRules;
  if (!event.Totem->InjectedSkill.empty()) {
    battle.Parameters.AttackerInjectedSkills.emplace_back().InjectedSkill = event.Totem->InjectedSkill;
  }
  for (const std::string& id : request.Attackers) AddFighter(call, id, battle.Parameters.Attackers);
  // Defenders come from the pool, as authored for the rivals, and not from the rival's profile.
  for (const TCharacterInfo& defender : Competitor(pool, request.TargetId).Defenders) {
    AddFighter(call, defender, battle.Parameters.Defenders);
  }
  battle.ResumeData = {TEBattleType::ARENA, {{"tournamentId", request.EventId}}};
  const ArenaRecord record{.Attackers = TeamOf(battle.Parameters.Attackers),
                           .Defenders = TeamOf(battle.Parameters.Defenders)};
  // Keeps ids instead of a reference to the pool, which MoveArena can erase during the battle.
  battle.Finish = [id = pool.Id, rival = std::string(request.TargetId), record](
                      const TBattleResult& result, TBattleResume& resume, ServerCall& end) {
    Finish(id, rival, record, result, *resume.BattleData->FinishArenaBattleResponse, end);
  };
  // Captures by reference, so Begin has to run it before Start returns.
  response = Begin(call, std::move(battle), [&] {
    pool.BattleSince = call.Time;
    if (!event.ExhaustAttackers) return;
    auto& used = pool.UsedAttackers;
    // All attackers are checked before any is added, so a refusal leaves the list as it was.
    for (const std::string& id : request.Attackers) {
      if (std::ranges::find(used, id) != used.end()) ServerCall::Refuse(ERROR_ARENA_ATTACKER_ALREADY_USED, id);
    }
    used.insert(used.end(), request.Attackers.begin(), request.Attackers.end());
  });
  auto& teams = call.Player().Of<UsedTeams>();
  teams.ByMode.Arena->AttackPerEvent[request.EventId].CharacterIds = request.Attackers;
  teams.UpdatedAt = call.Time;
}
static const Endpoint _start("/arena/v2/startBattle", &Start);

// ---- Pictures. Tournaments and news refer to them by address: https://cdn/pictures/arena.svg

static void GetPicture(std::string& response, ServerCall& call) {
  // Keeps just the last part of the address, so folders in it don't matter: /pictures/arena.svg
  // becomes arena.svg.
  const std::string name = std::filesystem::path(call.Target).filename();
  const std::string icon = "Assets/UI/Icons/Materials/" + name;
  response = Engine::Files::ReadText(Engine::Files::Exists(icon) ? icon : "Assets/scenes/vadov/" + name);
}
static const Endpoint _pictures("/pictures/", &GetPicture, Endpoint::Anybody);

// ---- The end

static std::string RewardOfPlace(ServerCall& call, const TArenaTournamentLiveOpsEvent& event, int64_t place) {
  const bool isByLeague = !event.RewardsByLeague.empty();
  // Rewards by league replace the general ones entirely. at throws if the player's league isn't
  // among them.
  const auto& rewards = isByLeague ? event.RewardsByLeague.at(OwnLeague(call, "arena_league")) : event.Rewards;
  const auto reward = std::ranges::find_if(rewards, [place](const auto& one) { return one.Rank == place; });
  return reward == rewards.end() ? "" : reward->RewardHashIdentifier;
}

static void Claim(const TClaimArenaTournamentRewardRequest& request, TClaimArenaTournamentRewardResponse& response,
                  ServerCall& call) {
  Pool& pool = PoolOf(call, request.EventId);
  if (pool.State != PoolState::COMPLETED) ServerCall::Refuse(ERROR_ARENA_INVALID_POOL_STATE);
  // Comes after the state check, so that an early attempt doesn't use up the claim.
  if (std::exchange(pool.IsClaimed, true)) ServerCall::Refuse(ERROR_ARENA_REWARD_ALREADY_CLAIMED);
  const TPlayerCompetitorInfo& own = *Competitor(pool, call.Player().Id).CompetitorInfo;
  // A player who hasn't fought is last, as in the ranking that the game shows.
  const auto better = std::ranges::count_if(pool.Players, [&own](const TTournamentPlayerInfo& player) {
    // Only a strictly higher score counts, so equal players share the better place: with 90, 60,
    // 60 and 30, both 60s are second. For a player without a battle all others count, which makes
    // them fourth of four.
    const bool isOther = player.CompetitorInfo->PlayerId != own.PlayerId;
    return isOther && (own.FinishedBattles == 0 || player.CompetitorInfo->PlayerScore > own.PlayerScore);
  });
  const TArenaTournamentLiveOpsEvent& event = *Find(call.World, request.EventId).ArenaEvent;
  response.ItemDrops = GiveReward(call, RewardOfPlace(call, event, better + 1));
  if (event.RewardMasks) {
    // The loss is limited to what the player has: place 4 with 3 masks gives max(-5, -3) = -3, so
    // the balance ends at 0. A gain is unaffected.
    Give(call, "masks", std::max(_masksOfPlaces.at(int32_t(better) + 1), -AmountOf(call, "masks")));
  }
  response.MaskCount = AmountOf(call, "masks");
  response.FinalLeaderboard = LeaderboardOf(request.EventId, pool);
}
static const Endpoint _claim("/arena/claim", &Claim);

}  // namespace Quib::Samples
