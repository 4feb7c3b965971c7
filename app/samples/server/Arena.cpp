// The arena's tournaments. Each player has a pool of his own, but all pools have the same rivals.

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

struct Tournaments {  // their dates are relative to the first request
  TEvaluateArenaTournamentResponse Offered = Authored<TEvaluateArenaTournamentResponse>("arena");
  std::vector<TTournamentPlayerInfo> Rivals = Authored<TArenaLeaderboard>("rivals").CompetitorsInfo;
  int64_t Opened = 0;
};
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
  std::map<std::string, int32_t> Entries;  // how often the player has joined each tournament
};

static const ArenaEvaluateResult& Find(World& world, const std::string& tournamentId) {
  for (const ArenaEvaluateResult& offer : world.Of<Tournaments>().Offered.ArenaEventResults) {
    if (offer.EventId == tournamentId) return offer;
  }
  Visit::Refuse(ERROR_ARENA_TOURNAMENT, tournamentId);
}

// ---- Changes over time

static TTournamentPlayerInfo& Competitor(Pool& pool, const std::string& playerId) {
  for (TTournamentPlayerInfo& player : pool.Players) {
    if (player.CompetitorInfo->PlayerId == playerId) return player;
  }
  Visit::Refuse(ERROR_ARENA_INVALID_PLAYER_STATE, playerId);
}

static void Score(Pool& pool, TArenaBattle& battle, int32_t score, int64_t time) {
  battle.AttackerScore = score;
  battle.ValidScore = true;
  battle.Timestamp = time;
  TPlayerCompetitorInfo& attacker = *Competitor(pool, battle.AttackerId).CompetitorInfo;
  attacker.PlayerScore = attacker.PlayerScore + score;
  attacker.FinishedBattles = attacker.FinishedBattles + 1;
  ++pool.Version;
}

static void Introduce(const TTournamentPlayerInfo& rival, World& world) {
  const TPlayerCompetitorInfo& facts = *rival.CompetitorInfo;
  TPlayerProfile& profile = ListedProfile(world, facts.PlayerId);
  profile.Name = facts.PlayerName;
  profile.Title = facts.PlayerTitle;
  profile.Level = facts.PlayerLevel;
  profile.Alliance->Id = profile.Alliance->Name = facts.AllianceId;
  profile.Alliance->Source = facts.AllianceSource;
  profile.Alliance->Palette = facts.AlliancePalette;
  TellDefenders(profile, rival.Defenders);
}

static void Fill(World& world, const TArenaTournamentLiveOpsEvent& event, Pool& pool) {
  for (const TTournamentPlayerInfo& rival : world.Of<Tournaments>().Rivals) {
    pool.Players.push_back(rival);
    Introduce(rival, world);
  }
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

static void TellState(RealtimeService& channel, const Pool& pool) {
  static constexpr const char* names[] = {"WAITING", "BATTLES_READY", "COMPLETED"};
  channel.Push(ChannelOf(pool), "arena-state-update-event",
               Engine::Json::Write(Engine::ValueMap{{"arenaEventState", names[size_t(pool.State)]},
                                                    {"totalPlayers", pool.Players.size()}}));
}

static void TellLeaderboard(RealtimeService& channel, const Pool& pool) {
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
  pool.WasAttacked = true;
  std::set<std::string> attackers;
  for (TArenaBattle& battle : pool.Battles) {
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
  TellLeaderboard(channel, pool);
}

static void Move(World& world, RealtimeService& channel, const std::string& playerId, const std::string& tournamentId,
                 Pool& pool, int64_t time) {
  const TArenaTournamentLiveOpsEvent& event = *Find(world, tournamentId).ArenaEvent;
  const int64_t since = time - pool.Since;
  if (pool.State == PoolState::WAITING && since >= 60'000) {
    Fill(world, event, pool);
    pool.State = PoolState::BATTLES_READY;
    pool.Since = time;
    return TellState(channel, pool);
  }
  if (pool.State != PoolState::BATTLES_READY) return;
  if (!pool.WasAttacked && since >= event.ParticipationDuration / 2) AttackPlayer(world, channel, pool, playerId, time);
  if (since < event.ParticipationDuration) return;
  pool.State = PoolState::COMPLETED;
  TellState(channel, pool);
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
    for (auto& [tournamentId, pool] : pools) Move(world, channel, playerId, tournamentId, pool, time);
    std::erase_if(pools, [&](const auto& entry) {  // a pool that is over makes room for the next one
      const TArenaTournamentLiveOpsEvent& event = *Find(world, entry.first).ArenaEvent;
      return time - entry.second.Since >= event.ParticipationDuration + event.ClaimRewardsTimeout;
    });
  }
}

static const EventEnds _ends([](Visit& visit, int64_t by) {
  MoveArena(visit.World, visit.Channel, visit.Time);
  auto& tournaments = visit.World.Of<Tournaments>();
  for (ArenaEvaluateResult& offer : tournaments.Offered.ArenaEventResults) {
    EventEnds::Move(*offer.ArenaEvent, visit.Time - tournaments.Opened, by);
  }
});

static void Join(Visit& visit, const std::string& tournamentId, const std::vector<std::string>& defenders);

// Returns the player's pools. A new player joins the first tournament at once, so that its battles can be fought
// without waiting.
static std::map<std::string, Pool>& PoolsOf(Visit& visit) {
  Pools& own = visit.Player().Of<Pools>();
  const auto& characters = visit.Player().Of<Inventory>().Items.PlayerCharacterListResponse->PlayerCharacterList;
  if (own.Entries.empty() && !characters.empty()) {
    Join(visit, "arena_harbour", {characters.back().ItemId});
    own.ByTournament["arena_harbour"].Since = 0;
  }
  MoveArena(visit.World, visit.Channel, visit.Time);
  return visit.Player().Of<Pools>().ByTournament;
}
static Pool& PoolOf(Visit& visit, const std::string& tournamentId) {
  const auto pool = PoolsOf(visit).find(tournamentId);
  if (pool == PoolsOf(visit).end()) Visit::Refuse(ERROR_ARENA_INVALID_POOL_STATE, tournamentId);
  return pool->second;
}

// ---- Joining

static void Join(Visit& visit, const std::string& tournamentId, const std::vector<std::string>& defenders) {
  Pool pool;
  pool.Since = visit.Time;
  TTournamentPlayerInfo& player = pool.Players.emplace_back();
  player.CompetitorInfo->PlayerId = visit.Player().Id;
  player.CompetitorInfo->PlayerName = visit.Player().Name;
  player.CompetitorInfo->PlayerTitle = visit.Player().Title;
  player.CompetitorInfo->PlayerLevel = visit.Player().Level;
  std::vector<TBattleCharacter> team;
  for (const std::string& id : defenders) AddFighter(visit, id, team);
  for (const TBattleCharacter& fighter : team) {
    TCharacterInfo& defender = player.Defenders.emplace_back();
    defender.CharacterId = fighter.Identifier;
    defender.Level = fighter.Level;
    defender.Quality = fighter.Quality;
    defender.Evolution = fighter.Evolution;
    defender.Promotion = fighter.Promotion;
    defender.BoostMap = fighter.BoostMap;
  }
  visit.Player().Of<Pools>().ByTournament[tournamentId] = std::move(pool);
  ++visit.Player().Of<Pools>().Entries[tournamentId];
}

static int32_t FreeEntries(Visit& visit, const ArenaEvaluateResult& offer) {
  return std::max(0, offer.RemainingFreeSubscriptions - visit.Player().Of<Pools>().Entries[offer.EventId]);
}

static TELiveOpsEventState StateAt(const TArenaTournamentLiveOpsEvent& event, int64_t time) {
  if (time < event.StartDate) return TELiveOpsEventState::PREVIEW;
  if (time < event.ClaimDate) return TELiveOpsEventState::STARTED;
  return time < event.EndDate ? TELiveOpsEventState::CLAIM : TELiveOpsEventState::ENDED;
}

static void Subscribe(const TSubscribeToArenaTournamentRequest& asked, Visit& visit) {
  const ArenaEvaluateResult& offer = Find(visit.World, asked.EventId);
  if (PoolsOf(visit).contains(asked.EventId)) Visit::Refuse(ERROR_ARENA_ALREADY_SUBSCRIBED);
  const int64_t time = visit.Time - visit.World.Of<Tournaments>().Opened;
  if (StateAt(*offer.ArenaEvent, time) != TELiveOpsEventState::STARTED || asked.Defenders.empty()) {
    Visit::Refuse(ERROR_ARENA_TOURNAMENT, asked.EventId);
  }
  const auto& costs = offer.ArenaEvent->SubscriptionCost;
  const auto affordable = std::ranges::find_if(
      costs, [&](const auto& tier) { return AmountOf(visit, tier.second.ItemId) >= tier.second.Quantity; });
  const bool isFree = FreeEntries(visit, offer) > 0;
  if (!isFree && affordable == costs.end()) Visit::Refuse(ERROR_ARENA_NOT_ENOUGH_RESOURCES);
  Join(visit, asked.EventId, asked.Defenders);
  if (!isFree) Take(visit, affordable->second.ItemId, affordable->second.Quantity);
  auto& teams = visit.Player().Of<UsedTeams>();
  teams.ByMode.Arena->DefensePerEvent[asked.EventId].CharacterIds = asked.Defenders;
  teams.UpdatedAt = visit.Time;
}
static const Answer _subscribe("/arena/subscribe", &Subscribe);

// ---- Status

// Converts the authored dates, which are relative to the arena's opening.
static void SetDates(World& world, TArenaTournamentLiveOpsEvent& event) {
  const int64_t opened = world.Of<Tournaments>().Opened;
  for (auto* date : {&event.StartDate, &event.ClaimDate, &event.EndDate}) *date = *date + opened;
}

static void Evaluate(const TEvaluateArenaTournamentRequest& asked, TEvaluateArenaTournamentResponse& told,
                     Visit& visit) {
  const auto& pools = PoolsOf(visit);
  told = visit.World.Of<Tournaments>().Offered;
  for (ArenaEvaluateResult& offer : told.ArenaEventResults) {
    TArenaTournamentLiveOpsEvent& event = *offer.ArenaEvent;
    SetDates(visit.World, event);
    const auto pool = pools.find(offer.EventId);
    offer.State = StateAt(event, visit.Time);
    offer.RemainingFreeSubscriptions = FreeEntries(visit, offer);
    offer.Claimed = pool != pools.end() && pool->second.IsClaimed;
    if (pool != pools.end()) {
      offer.AchievedMilestones = std::vector(pool->second.Milestones.begin(), pool->second.Milestones.end());
    }
    if (!asked.SendConfig) offer.ArenaEvent = Nested<TArenaTournamentLiveOpsEvent>();
  }
  std::erase_if(static_cast<std::vector<ArenaEvaluateResult>&>(told.ArenaEventResults),
                [](const ArenaEvaluateResult& offer) { return offer.State == TELiveOpsEventState::ENDED; });
}
static const Answer _evaluate("/arena/evaluate", &Evaluate);

static void TellConfigs(const TGetArenaConfigRequest& asked, TGetArenaConfigResponse& told, Visit& visit) {
  for (const std::string& id : asked.RequestedEvents) {
    SetDates(visit.World, told.EventConfigs.emplace_back(*Find(visit.World, id).ArenaEvent));
  }
}
static const Answer _configs("/arena/getConfig", &TellConfigs);

// Called if the game reports that no battle is running. A battle that has exceeded its time then counts as lost.
static void EndBattle(Visit& visit, const std::string& tournamentId, const Pool& pool) {
  const auto& open = visit.Player().Of<Battles>().Open;
  const int64_t allowed = Find(visit.World, tournamentId).ArenaEvent->DisplayTimer;
  if (!open || !open->GoesOnAs || visit.Time - pool.BattleSince < allowed) return;
  const auto& data = open->GoesOnAs->Data;
  const auto tournament = data.find("tournamentId");
  if (tournament != data.end() && tournament->second == tournamentId) CountAsLost(visit);
}

static const std::unordered_map<int32_t, int32_t> _masksOfPlaces{{1, 10}, {2, 5}, {3, 0}, {4, -5}};

static void TellStates(const TGetArenaTournamentStatesRequest& asked, TGetArenaTournamentStatesResponse& told,
                       Visit& visit) {
  for (const auto& [id, mayEndBattle] : asked.EventsRequestedMap) {
    const auto pool = PoolsOf(visit).find(id);
    if (pool == PoolsOf(visit).end()) continue;
    if (mayEndBattle) EndBattle(visit, id, pool->second);
    TArenaEventStatus& status = told.AvailableEvents.emplace_back();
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
static const Answer _states("/arena/getStates", &TellStates);

static TArenaLeaderboard LeaderboardOf(const std::string& tournamentId, const Pool& pool) {
  TArenaLeaderboard leaderboard;
  leaderboard.TournamentId = tournamentId;
  leaderboard.Version = pool.Version;
  leaderboard.CompetitorsInfo = pool.Players;
  leaderboard.ArenaFinishedBattles = pool.Battles;
  return leaderboard;
}

static void TellLeaderboards(const TGetArenaLeaderboardRequest& asked, TGetArenaLeaderboardResponse& told,
                             Visit& visit) {
  for (const std::string& id : asked.EventIds) {
    const auto pool = PoolsOf(visit).find(id);
    if (pool != PoolsOf(visit).end()) told.ArenaLeaderboards.push_back(LeaderboardOf(id, pool->second));
  }
}
static const Answer _leaderboards("/arena/getLeaderboard", &TellLeaderboards);

// ---- Battles

static void Reward(Visit& visit, const TArenaTournamentLiveOpsEvent& event, Pool& pool,
                   TFinishArenaBattleResponse& told) {
  const int64_t score = Competitor(pool, visit.Player().Id).CompetitorInfo->PlayerScore;
  for (const TArenaTournamentMilestone& milestone : event.Milestones) {
    if (score < milestone.Score || !pool.Milestones.insert(milestone.Identifier).second) continue;
    told.MilestoneResults[milestone.Identifier] = GiveReward(visit, milestone.RewardHashIdentifier);
  }
}

static void Finish(const std::string& poolId, const std::string& rivalId, ArenaRecord record,
                   const TBattleResult& result, TFinishArenaBattleResponse& told, Visit& visit) {
  auto& pools = PoolsOf(visit);
  const auto found = std::ranges::find_if(pools, [&](const auto& entry) { return entry.second.Id == poolId; });
  if (found == pools.end()) return;  // the pool ended during the battle
  Pool& pool = found->second;
  const TArenaTournamentLiveOpsEvent& event = *Find(visit.World, found->first).ArenaEvent;
  const bool isForfeit = result.FinishFlow == TBattleFinishFlow::FORFEIT;
  if (!isForfeit) record.Scoring = {result.LeftScoring.begin(), result.LeftScoring.end()};
  for (const auto& [rule, points] : record.Scoring) record.Score += points;
  record.Stars = isForfeit && visit.Time - pool.BattleSince >= event.DisplayTimer ? -1 : int32_t(result.Stars);
  const auto battle = std::ranges::find_if(pool.Battles, [&](const TArenaBattle& one) {
    return !one.ValidScore && one.AttackerId == visit.Player().Id && one.DefenderId == rivalId;
  });
  if (battle != pool.Battles.end()) {
    Score(pool, *battle, record.Score, visit.Time);
    battle->BattleHistoryUrl = Keep(visit.World, record);
  }
  told.ScoreDelta = record.Score;
  told.FinishedBattles = pool.Battles;
  Reward(visit, event, pool, told);
  TellLeaderboard(visit.Channel, pool);
}

static void Start(const TStartArenaBattleRequest& asked, TBattleParameters& told, Visit& visit) {
  const TArenaTournamentLiveOpsEvent& event = *Find(visit.World, asked.EventId).ArenaEvent;
  Pool& pool = PoolOf(visit, asked.EventId);
  if (pool.State != PoolState::BATTLES_READY) Visit::Refuse(ERROR_ARENA_INVALID_POOL_STATE);
  const bool canFight = std::ranges::any_of(pool.Battles, [&](const TArenaBattle& one) {
    return !one.ValidScore && one.AttackerId == visit.Player().Id && one.DefenderId == asked.TargetId;
  });
  if (!canFight || asked.Attackers.empty()) Visit::Refuse(ERROR_ARENA_INVALID_PLAYER_STATE);
  OpenBattle battle;
  battle.Call = pool.Id;  // in the tournament's next pool this is a different battle
  battle.Mode = Battle::EVadovGameMode::Arena;
  battle.RegionId = event.RegionId;
  battle.Parameters.ScoringRules = event.ScoringRules;
  if (!event.Totem->InjectedSkill.empty()) {
    battle.Parameters.AttackerInjectedSkills.emplace_back().InjectedSkill = event.Totem->InjectedSkill;
  }
  for (const std::string& id : asked.Attackers) AddFighter(visit, id, battle.Parameters.Attackers);
  for (const TCharacterInfo& defender : Competitor(pool, asked.TargetId).Defenders) {
    AddFighter(visit, defender, battle.Parameters.Defenders);
  }
  battle.GoesOnAs = {TEBattleType::ARENA, {{"tournamentId", asked.EventId}}};
  const ArenaRecord record{.Attackers = TeamOf(battle.Parameters.Attackers),
                           .Defenders = TeamOf(battle.Parameters.Defenders)};
  battle.Finish = [id = pool.Id, rival = std::string(asked.TargetId), record](const TBattleResult& result,
                                                                              TBattleResume& resume, Visit& end) {
    Finish(id, rival, record, result, *resume.BattleData->FinishArenaBattleResponse, end);
  };
  told = Begin(visit, std::move(battle), [&] {
    pool.BattleSince = visit.Time;
    if (!event.ExhaustAttackers) return;
    auto& used = pool.UsedAttackers;
    for (const std::string& id : asked.Attackers) {
      if (std::ranges::find(used, id) != used.end()) Visit::Refuse(ERROR_ARENA_ATTACKER_ALREADY_USED, id);
    }
    used.insert(used.end(), asked.Attackers.begin(), asked.Attackers.end());
  });
  auto& teams = visit.Player().Of<UsedTeams>();
  teams.ByMode.Arena->AttackPerEvent[asked.EventId].CharacterIds = asked.Attackers;
  teams.UpdatedAt = visit.Time;
}
static const Answer _start("/arena/v2/startBattle", &Start);

// ---- Pictures. Tournaments and news refer to them by address: https://cdn/pictures/arena.svg

static void TellPicture(std::string& told, Visit& visit) {
  const std::string name = std::filesystem::path(visit.Place).filename();
  const std::string icon = "Assets/UI/Icons/Materials/" + name;
  told = Engine::Files::ReadText(Engine::Files::Exists(icon) ? icon : "Assets/scenes/vadov/" + name);
}
static const Answer _pictures("/pictures/", &TellPicture, Answer::Anybody);

// ---- The end

static std::string RewardOfPlace(Visit& visit, const TArenaTournamentLiveOpsEvent& event, int64_t place) {
  const bool isByLeague = !event.RewardsByLeague.empty();
  const auto& rewards = isByLeague ? event.RewardsByLeague.at(OwnLeague(visit, "arena_league")) : event.Rewards;
  const auto reward = std::ranges::find_if(rewards, [place](const auto& one) { return one.Rank == place; });
  return reward == rewards.end() ? "" : reward->RewardHashIdentifier;
}

static void Claim(const TClaimArenaTournamentRewardRequest& asked, TClaimArenaTournamentRewardResponse& told,
                  Visit& visit) {
  Pool& pool = PoolOf(visit, asked.EventId);
  if (pool.State != PoolState::COMPLETED) Visit::Refuse(ERROR_ARENA_INVALID_POOL_STATE);
  if (std::exchange(pool.IsClaimed, true)) Visit::Refuse(ERROR_ARENA_REWARD_ALREADY_CLAIMED);
  const int64_t own = Competitor(pool, visit.Player().Id).CompetitorInfo->PlayerScore;
  const auto better = std::ranges::count_if(
      pool.Players, [&](const TTournamentPlayerInfo& player) { return player.CompetitorInfo->PlayerScore > own; });
  const TArenaTournamentLiveOpsEvent& event = *Find(visit.World, asked.EventId).ArenaEvent;
  told.ItemDrops = GiveReward(visit, RewardOfPlace(visit, event, better + 1));
  if (event.RewardMasks) {
    Give(visit, "masks", std::max(_masksOfPlaces.at(int32_t(better) + 1), -AmountOf(visit, "masks")));
  }
  told.MaskCount = AmountOf(visit, "masks");
  told.FinalLeaderboard = LeaderboardOf(asked.EventId, pool);
}
static const Answer _claim("/arena/claim", &Claim);

}  // namespace Quib::Samples
