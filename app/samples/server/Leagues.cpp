// Leaderboards with leagues. Each league also has invented players.

#include "app/samples/server/Alliances.h"
#include "app/samples/server/Inventory.h"
#include "app/samples/server/Leaderboards.h"
#include "app/samples/server/Mail.h"
#include "app/samples/server/Profiles.h"
#include "app/samples/server/Residents.h"

namespace Quib::Samples {

using namespace Client;

struct Ladders {
  TGetLeaderboardConfigsResponse Offered = Authored<TGetLeaderboardConfigsResponse>("leagues");
  int64_t Opened = 0;  // the time when the first season began
};
struct LeagueCareer {  // per player
  struct Ladder {
    TPlayerLeaguesInfo LastSent;       // the state in the last response to the player
    int32_t First = 0, Highest = 0;    // the player's first league, and the highest one ever reached
    bool HasRequestedSeasons = false;  // since LastSent, as at each start: unclaimed promotions are reported again
  };
  std::map<std::string, Ladder> Ladders;   // by leaderboard
  std::map<std::string, int64_t> Seasons;  // by leaderboard: the season of the last claim, or of the first start
  std::set<std::string> ClaimedPromotions;
  std::map<std::string, int64_t> Payouts;  // by leaderboard: the last one paid, or the last before the player joined
};

static const TLeaderboardConfig& Find(ServerCall& call, const std::string& leaderboardId) {
  for (const TLeaderboardConfig& config : call.World.Of<Ladders>().Offered.LeaderboardConfigs) {
    if (config.LeaderboardId == leaderboardId) return config;
  }
  ServerCall::Refuse(TECustomErrorType::ERROR_LEADERBOARDS_LOAD_GENERIC_LEADERBOARD, leaderboardId);
}
static int32_t IndexOf(const TLeaderboardConfig& config, const std::string& leagueId) {
  const std::vector<TLeaderboardLeagueInfo>& leagues = config.LeaderboardLeagues;
  const auto league = std::ranges::find(leagues, leagueId, &TLeaderboardLeagueInfo::LeagueIdentifier);
  if (league != leagues.end()) return int32_t(league - leagues.begin());
  ServerCall::Refuse(TECustomErrorType::ERROR_LEADERBOARDS_LOAD_LEADERBOARD_LEAGUE_CONFIG, leagueId);
}
static int32_t LeagueOf(const TLeaderboardConfig& config, int32_t amount) {
  const auto reached = std::ranges::count_if(config.LeaderboardLeagues, [amount](const TLeaderboardLeagueInfo& league) {
    return league.MinTrophyThreshold <= amount;
  });
  return std::max(int32_t(reached) - 1, 0);
}
static int32_t OwnLeague(ServerCall& call, const TLeaderboardConfig& config) {
  return LeagueOf(config, AmountOf(call, config.CurrencyId));
}
std::string OwnLeague(ServerCall& call, const std::string& leaderboardId) {
  const TLeaderboardConfig& config = Find(call, leaderboardId);
  return config.LeaderboardLeagues[size_t(OwnLeague(call, config))].LeagueIdentifier;
}

void PlaceInLeagues(World& world, TPlayerProfile& profile) {
  for (const TLeaderboardConfig& config : world.Of<Ladders>().Offered.LeaderboardConfigs) {
    const bool isArena = config.CurrencyId == "masks";
    const int32_t amount = isArena ? profile.ArenaLeague->CurrentMasks : profile.League->CurrentTrophies;
    const std::string& league = config.LeaderboardLeagues[size_t(LeagueOf(config, amount))].LeagueIdentifier;
    (isArena ? profile.ArenaLeague->LeagueId : profile.League->Id) = league;
  }
}

static const Endpoint _configs("/leaderboards/getLeaderboardConfigs", TGetLeaderboardConfigsResponse::Own, "leagues");

static void GetLeagues(const TGetLeaguesInformationRequest& request, TGetLeaguesInformationResponse& response,
                       ServerCall& call) {
  response.LeaderboardLeagueInfo = Find(call, request.LeaderboardIdentifier).LeaderboardLeagues;
}
static const Endpoint _leagues("/leaderboards/getLeaguesInformation", &GetLeagues);

// ---- Players

static TLeaderboardEntryInfo Entry(const std::string& id, const std::string& name, int32_t level, int32_t trophies) {
  TLeaderboardEntryInfo entry;
  entry.Id = id;
  entry.Name = name;
  entry.Level = level;
  entry.TrophyCount = trophies;
  return entry;
}
static TLeaderboardEntryInfo Entry(World& world, ServerPlayer& player, int32_t trophies) {
  TLeaderboardEntryInfo entry = Entry(player.Id, player.Name, player.Level, trophies);
  entry.ActiveTitle = player.Title;
  const auto& alliances = world.Of<Alliances>().ById;
  const auto own = alliances.find(player.Of<Membership>().AllianceId);
  if (own == alliances.end()) return entry;
  const TPlayerAlliance& facts = own->second.Facts;
  entry.PlayerAlliance->Id = facts.AllianceId;
  entry.PlayerAlliance->Name = facts.Name;
  entry.PlayerAlliance->Source = facts.Source;
  entry.PlayerAlliance->Palette = facts.Palette;
  return entry;
}

// Adds some residents, who have few trophies, to the first league, and other invented players to the rest. Those have
// no alliance.
static void AddInvented(World& world, const TLeaderboardConfig& config, int32_t league,
                        std::vector<TLeaderboardEntryInfo>& players) {
  static constexpr const char* names[] = {
      "Ida",  "Jon", "Kim", "Ada",   "Bela", "Caro", "Dan",  "Edda", "Finn", "Gus",  "Hal",         "Ivo",  "Jule",
      "Kai",  "Leo", "Mia", "Nils",  "Olga", "Pia",  "Quin", "Ria",  "Sam",  "Tess", "Udo",         "Vera", "Wim",
      "Xena", "Yan", "Zoe", "Anouk", "Bo",   "Cleo", "Dirk", "Eli",  "Fee",  "Gero", "Hanna-Marie", "Ilse", "Jo"};
  if (league > 0) {
    const int32_t minimum = config.LeaderboardLeagues[size_t(league)].MinTrophyThreshold;
    for (int32_t place = 0; place < int32_t(std::size(names)); ++place) {
      players.push_back(Entry(names[place], names[place], 5 + league + place % 9, minimum + 10 + 10 * place));
    }
    return;
  }
  for (size_t i = 0; auto& [id, player] : world.Players) {
    const bool isAmongThem = IsResident(player) && i++ % 3 == 0 && players.size() < std::size(names);
    if (isAmongThem) players.push_back(Entry(world, player, player.Of<Resident>().Trophies));
  }
}

static void Introduce(const TLeaderboardEntryInfo& player, const std::string& currencyId, World& world) {
  TPlayerProfile& profile = ListedProfile(world, player.Id);
  profile.Name = player.Name;
  profile.Level = player.Level;
  profile.Alliance->Id = player.PlayerAlliance->Id;
  profile.Alliance->Name = player.PlayerAlliance->Name;
  profile.Alliance->Source = player.PlayerAlliance->Source;
  profile.Alliance->Palette = player.PlayerAlliance->Palette;
  if (currencyId == "masks") {
    profile.ArenaLeague->CurrentMasks = profile.ArenaLeague->HighestMasks = player.TrophyCount;
    profile.ArenaLeague->Position = player.RankingPosition;
  } else {
    profile.League->CurrentTrophies = profile.League->HighestTrophies = player.TrophyCount;
    profile.League->Position = player.RankingPosition;
  }
}

template <class T>
static void FillRanking(ServerCall& call, const TLeaderboardConfig& config, int32_t league, T& response) {
  std::vector<TLeaderboardEntryInfo> players;
  AddInvented(call.World, config, league, players);
  for (auto& [id, player] : call.World.Players) {
    if (IsResident(player)) continue;
    const int32_t trophies = AmountOf(call.World, player, config.CurrencyId);
    if (LeagueOf(config, trophies) == league) players.push_back(Entry(call.World, player, trophies));
  }
  std::ranges::stable_sort(players, std::greater(), &TLeaderboardEntryInfo::TrophyCount);
  response.CurrentLeagueIndex = int16_t(league);
  response.Ranking->CurrentPlayerIndex = -1;
  for (size_t i = 0; i < players.size(); ++i) {
    players[i].RankingPosition = int32_t(i) + 1;
    Introduce(players[i], config.CurrencyId, call.World);
    if (players[i].Id == call.Player().Id) response.Ranking->CurrentPlayerIndex = int32_t(i);
  }
  response.Ranking->PlayersRanking = std::move(players);
}

static void GetOwnLeague(const TGetPlayerPositionRequest& request, TGetPlayerPositionResponse& response,
                         ServerCall& call) {
  const TLeaderboardConfig& config = Find(call, request.LeaderboardId);
  FillRanking(call, config, OwnLeague(call, config), response);
}
static const Endpoint _ownLeague("/leaderboards/getPlayerPosition", &GetOwnLeague);

static void GetTopPlayers(const TGetTopPlayersRequest& request, TGetTopPlayersResponse& response, ServerCall& call) {
  const TLeaderboardConfig& config = Find(call, request.LeaderboardId);
  FillRanking(call, config, IndexOf(config, request.LeagueId), response);
}
static const Endpoint _topPlayers("/leaderboards/getTopPlayers", &GetTopPlayers);

// Returns the highest league whose promotion reward was claimed. Later promotions are reported again at the next start,
// because the game may have been closed before the claim.
static int32_t HighestClaimed(const LeagueCareer& career, const TLeaderboardConfig& config, int32_t first) {
  const std::vector<TLeaderboardLeagueInfo>& leagues = config.LeaderboardLeagues;
  while (size_t(first) + 1 < leagues.size() &&
         career.ClaimedPromotions.contains(leagues[size_t(first) + 1].LeagueIdentifier)) {
    ++first;
  }
  return first;
}

static void CheckPromotion(const TGetCurrentLeagueRequest& request, TGetCurrentLeagueResponse& response,
                           ServerCall& call) {
  const TLeaderboardConfig& config = Find(call, request.LeaderboardIdentifier);
  const int32_t league = OwnLeague(call, config);
  LeagueCareer& career = call.Player().Of<LeagueCareer>();
  const auto [entry, isNew] = career.Ladders.try_emplace(request.LeaderboardIdentifier);
  LeagueCareer::Ladder& ladder = entry->second;
  if (isNew) ladder.First = league;
  ladder.Highest = std::max(ladder.Highest, league);
  TPlayerLeaguesInfo now;
  now.CurrentLeagueIndex = int16_t(league);
  now.MaxLeagueIndex = int16_t(ladder.Highest);
  if (isNew) ladder.LastSent = now;
  if (std::exchange(ladder.HasRequestedSeasons, false)) {
    ladder.LastSent.MaxLeagueIndex = int16_t(std::min(HighestClaimed(career, config, ladder.First), ladder.Highest));
  }
  response.CurrentPlayerLeaguesInfo = now;
  response.PreviousPlayerLeaguesInfo = std::exchange(ladder.LastSent, now);
}
static const Endpoint _promotion("/leaderboards/getCurrentLeague", &CheckPromotion);

// ---- Rewards

static TReward Gold(const std::string& id, int32_t amount) {
  TReward reward;
  reward.Id = id;
  TRewardDrop& drop = reward.GuaranteedItems.emplace_back();
  drop.ItemId = "gold";
  drop.MinAmount = drop.MaxAmount = amount;
  return reward;
}

static int32_t GoldOfSeason(int32_t league) { return 500 * (league + 1); }

template <class T>
static void FillRewards(const TLeaderboardConfig& config, int32_t league, T& response) {
  const std::string id = config.LeaderboardLeagues[size_t(league)].LeagueIdentifier;
  if (league > 0) response.PromotionRewards = Gold(id + "_promotion", 100 * league);
  response.EndOfSeasonRewards = Gold(id + "_season", GoldOfSeason(league));
  for (const auto& [first, last] : {std::pair(1, 1), std::pair(2, 3), std::pair(4, 10), std::pair(11, -1)}) {
    TLeaderboardRewardsRange& range = response.ScheduledRewards.emplace_back();
    range.InitialBound = first;
    range.FinalBound = last;
    range.Rewards = Gold(id + "_" + std::to_string(first), 300 * (league + 1) / first);
  }
}

static void GetRewardsOfLeague(const TGetRewardsByLeagueRequest& request, TGetRewardsByLeagueResponse& response,
                               ServerCall& call) {
  const TLeaderboardConfig& config = Find(call, request.LeaderboardId);
  FillRewards(config, IndexOf(config, request.LeagueIdentifier), response);
}
static const Endpoint _rewards("/leaderboards/getRewardsByLeague", &GetRewardsOfLeague);

static void GetPayoutTime(const TGetPayoutTimeRequest& request, TGetPayoutTimeResponse& response, ServerCall& call) {
  const TLeaderboardConfig& config = Find(call, request.LeaderboardId);
  response.PayoutSchedule = config.PayoutSchedule;
  response.PayoutFrequency = config.PayoutFrequency;
}
static const Endpoint _payoutTime("/leaderboards/getPayoutTimeV2", &GetPayoutTime);

static void GetOwnRewards(const TGetMyLeagueRewardsRequest& request, TGetMyLeagueRewardsResponse& response,
                          ServerCall& call) {
  const TLeaderboardConfig& config = Find(call, request.LeaderboardId);
  FillRewards(config, OwnLeague(call, config), response);
}
static const Endpoint _ownRewards("/leaderboards/getMyLeagueRewardsV2", &GetOwnRewards);

static void ClaimPromotion(const TClaimPromotionRewardsRequest& request, TClaimPromotionRewardsResponse&,
                           ServerCall& call) {
  const int32_t league = IndexOf(Find(call, request.LeaderboardId), request.LeagueId);
  if (!call.Player().Of<LeagueCareer>().ClaimedPromotions.insert(request.LeagueId).second) {
    ServerCall::Refuse(TECustomErrorType::ERROR_LEADERBOARDS_PROMOTION_REWARDS_ALREADY_CLAIMED, request.LeagueId);
  }
  Drop(call, "gold", 100 * league);
}
static const Endpoint _claimPromotion("/leaderboards/claimPromotionRewards", &ClaimPromotion);

const TReward* RewardAt(const std::vector<TLeaderboardRewardsRange>& ranges, int32_t place) {
  for (const TLeaderboardRewardsRange& range : ranges) {
    if (place >= range.InitialBound && (range.FinalBound < 0 || place <= range.FinalBound)) return &*range.Rewards;
  }
  return nullptr;
}

// Sends a player who missed several payouts only the last one: the earlier positions are unknown.
void SendLeaguePayouts(ServerCall& call) {
  for (const TLeaderboardConfig& config : call.World.Of<Ladders>().Offered.LeaderboardConfigs) {
    const int64_t number = (call.Time - config.PayoutSchedule) / config.PayoutFrequency;
    int64_t& last = call.Player().Of<LeagueCareer>().Payouts.emplace(config.LeaderboardId, number).first->second;
    if (last >= number) continue;
    last = number;
    const int32_t league = OwnLeague(call, config);
    TGetPlayerPositionResponse standing;
    FillRanking(call, config, league, standing);
    TGetMyLeagueRewardsResponse promised;
    FillRewards(config, league, promised);
    TInboxMessage letter;
    letter.Id = config.LeaderboardId + " " + std::to_string(number);
    letter.ReceiveDate = config.PayoutSchedule + number * config.PayoutFrequency;
    letter.TitleLocKey = "mail_place";
    letter.BodyLocKey = "mail_place_body";
    TInboxMessageLeaderboardsData& data = *letter.CustomData->LeaderboardsData;
    data.LeaderboardId = config.LeaderboardId;
    data.LeagueLocKey = config.LeaderboardLeagues[size_t(league)].LeagueLocKey;
    data.PlayerPosition = standing.Ranking->CurrentPlayerIndex + 1;
    if (const TReward* reward = RewardAt(promised.ScheduledRewards, data.PlayerPosition)) {
      SendReward(call.Player(), letter, *reward);
    }
  }
}

// ---- Seasons, of four weeks each

static constexpr int64_t _season = 28LL * 24 * 60 * 60 * 1000;

static int64_t SeasonNow(ServerCall& call) {
  int64_t& opened = call.World.Of<Ladders>().Opened;
  if (opened == 0) opened = call.Time;
  return (call.Time - opened) / _season;
}

// Called by the game at each start and after the end of a season.
static void GetSeasons(const TGetLeaguesResetInfoRequest&, TGetLeaguesResetInfoResponse& response, ServerCall& call) {
  for (auto& [id, ladder] : call.Player().Of<LeagueCareer>().Ladders) ladder.HasRequestedSeasons = true;
  const int64_t season = SeasonNow(call);
  for (const TLeaderboardConfig& config : call.World.Of<Ladders>().Offered.LeaderboardConfigs) {
    const int32_t place = OwnLeague(call, config);
    const auto& league = config.LeaderboardLeagues[size_t(place)];
    TLeagueResetInfo& info = response.LeagueResetInfoMap[config.LeaderboardId];
    info.NextResetTimestamp = call.World.Of<Ladders>().Opened + (season + 1) * _season;
    info.LastLeagueId = info.NewLeagueId = league.LeagueIdentifier;
    const int64_t claimed =
        call.Player().Of<LeagueCareer>().Seasons.emplace(config.LeaderboardId, season).first->second;
    if (claimed < season) info.LastLeagueRewards = Gold(league.LeagueIdentifier + "_season", GoldOfSeason(place));
  }
}
static const Endpoint _seasons("/leaderboards/getLeagueResetInfo", &GetSeasons);

static void ClaimSeason(const TClaimEndOfSeasonRewardRequest& request, TClaimEndOfSeasonRewardResponse&,
                        ServerCall& call) {
  auto& seasons = call.Player().Of<LeagueCareer>().Seasons;
  const int64_t season = SeasonNow(call);
  const auto claimed = seasons.find(request.LeaderboardIdentifier);
  if (claimed == seasons.end() || std::exchange(claimed->second, season) == season) {
    ServerCall::Refuse(TECustomErrorType::ERROR_LEADERBOARDS_CLAIM_END_OF_SEASON_REWARDS,
                       request.LeaderboardIdentifier);
  }
  Drop(call, "gold", GoldOfSeason(OwnLeague(call, Find(call, request.LeaderboardIdentifier))));
}
static const Endpoint _claimSeason("/leaderboards/claimEndOfSeasonReward", &ClaimSeason);

}  // namespace Quib::Samples
