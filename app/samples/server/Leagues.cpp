// Leaderboards with leagues. Each league also has 39 invented players.

#include "app/samples/server/Alliances.h"
#include "app/samples/server/Inventory.h"
#include "app/samples/server/Leaderboards.h"
#include "app/samples/server/Mail.h"
#include "app/samples/server/Profiles.h"
#include "app/samples/server/Residents.h"

namespace Quib::Samples {

using namespace Client;

struct Ladders {
  TGetLeaderboardConfigsResponse Told = Authored<TGetLeaderboardConfigsResponse>("leagues");
  int64_t Opened = 0;  // the time of the first request
};
struct LeagueCareer {  // per player
  struct Ladder {
    TPlayerLeaguesInfo Told;         // the last state sent to the player
    int32_t First = 0, Highest = 0;  // the player's first league, and the highest one ever reached
    bool HasStartedAnew = false;     // the game was restarted after that
  };
  std::map<std::string, Ladder> Ladders;   // by leaderboard
  std::map<std::string, int64_t> Seasons;  // by leaderboard: the last season whose reward was claimed
  std::set<std::string> ClaimedPromotions;
  std::map<std::string, int64_t> Payouts;  // by leaderboard: the last one paid, or the last before the player joined
};

static const TLeaderboardConfig& Find(Visit& visit, const std::string& leaderboardId) {
  for (const TLeaderboardConfig& config : visit.World.Of<Ladders>().Told.LeaderboardConfigs) {
    if (config.LeaderboardId == leaderboardId) return config;
  }
  Visit::Refuse(TECustomErrorType::ERROR_LEADERBOARDS_LOAD_GENERIC_LEADERBOARD, leaderboardId);
}
static int32_t IndexOf(const TLeaderboardConfig& config, const std::string& leagueId) {
  const std::vector<TLeaderboardLeagueInfo>& leagues = config.LeaderboardLeagues;
  const auto league = std::ranges::find(leagues, leagueId, &TLeaderboardLeagueInfo::LeagueIdentifier);
  if (league != leagues.end()) return int32_t(league - leagues.begin());
  Visit::Refuse(TECustomErrorType::ERROR_LEADERBOARDS_LOAD_LEADERBOARD_LEAGUE_CONFIG, leagueId);
}
static int32_t LeagueOf(const TLeaderboardConfig& config, int32_t amount) {
  const auto reached = std::ranges::count_if(config.LeaderboardLeagues, [amount](const TLeaderboardLeagueInfo& league) {
    return league.MinTrophyThreshold <= amount;
  });
  return std::max(int32_t(reached) - 1, 0);
}
static int32_t OwnLeague(Visit& visit, const TLeaderboardConfig& config) {
  return LeagueOf(config, AmountOf(visit, config.CurrencyId));
}
std::string OwnLeague(Visit& visit, const std::string& leaderboardId) {
  const TLeaderboardConfig& config = Find(visit, leaderboardId);
  return config.LeaderboardLeagues[size_t(OwnLeague(visit, config))].LeagueIdentifier;
}

void PlaceInLeagues(World& world, TPlayerProfile& profile) {
  for (const TLeaderboardConfig& config : world.Of<Ladders>().Told.LeaderboardConfigs) {
    const bool isArena = config.CurrencyId == "masks";
    const int32_t amount = isArena ? profile.ArenaLeague->CurrentMasks : profile.League->CurrentTrophies;
    const std::string& league = config.LeaderboardLeagues[size_t(LeagueOf(config, amount))].LeagueIdentifier;
    (isArena ? profile.ArenaLeague->LeagueId : profile.League->Id) = league;
  }
}

static const Answer _configs("/leaderboards/getLeaderboardConfigs", TGetLeaderboardConfigsResponse::Own, "leagues");

static void TellLeagues(const TGetLeaguesInformationRequest& asked, TGetLeaguesInformationResponse& told,
                        Visit& visit) {
  told.LeaderboardLeagueInfo = Find(visit, asked.LeaderboardIdentifier).LeaderboardLeagues;
}
static const Answer _leagues("/leaderboards/getLeaguesInformation", &TellLeagues);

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

// Adds the residents, who have few trophies, to the first league, and other invented players to the rest. Those have no
// alliance.
static void AddInvented(World& world, const TLeaderboardConfig& config, int32_t league,
                        std::vector<TLeaderboardEntryInfo>& players) {
  static constexpr const char* names[] = {
      "Ida",  "Jon", "Kim", "Ada",   "Bela", "Caro", "Dan",  "Edda", "Finn", "Gus",  "Hal",         "Ivo",  "Jule",
      "Kai",  "Leo", "Mia", "Nils",  "Olga", "Pia",  "Quin", "Ria",  "Sam",  "Tess", "Udo",         "Vera", "Wim",
      "Xena", "Yan", "Zoe", "Anouk", "Bo",   "Cleo", "Dirk", "Eli",  "Fee",  "Gero", "Hanna-Marie", "Ilse", "Jo"};
  if (league > 0) {
    const int32_t least = config.LeaderboardLeagues[size_t(league)].MinTrophyThreshold;
    for (int32_t place = 0; place < int32_t(std::size(names)); ++place) {
      players.push_back(Entry(names[place], names[place], 5 + league + place % 9, least + 10 + 10 * place));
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
static void TellRanking(Visit& visit, const TLeaderboardConfig& config, int32_t league, T& told) {
  std::vector<TLeaderboardEntryInfo> players;
  AddInvented(visit.World, config, league, players);
  for (auto& [id, player] : visit.World.Players) {
    if (IsResident(player)) continue;
    const int32_t trophies = AmountOf(visit.World, player, config.CurrencyId);
    if (LeagueOf(config, trophies) == league) players.push_back(Entry(visit.World, player, trophies));
  }
  std::ranges::stable_sort(players, std::greater(), &TLeaderboardEntryInfo::TrophyCount);
  told.CurrentLeagueIndex = int16_t(league);
  told.Ranking->CurrentPlayerIndex = -1;
  for (size_t i = 0; i < players.size(); ++i) {
    players[i].RankingPosition = int32_t(i) + 1;
    Introduce(players[i], config.CurrencyId, visit.World);
    if (players[i].Id == visit.Player().Id) told.Ranking->CurrentPlayerIndex = int32_t(i);
  }
  told.Ranking->PlayersRanking = std::move(players);
}

static void TellOwnLeague(const TGetPlayerPositionRequest& asked, TGetPlayerPositionResponse& told, Visit& visit) {
  const TLeaderboardConfig& config = Find(visit, asked.LeaderboardId);
  TellRanking(visit, config, OwnLeague(visit, config), told);
}
static const Answer _ownLeague("/leaderboards/getPlayerPosition", &TellOwnLeague);

static void TellTopPlayers(const TGetTopPlayersRequest& asked, TGetTopPlayersResponse& told, Visit& visit) {
  const TLeaderboardConfig& config = Find(visit, asked.LeaderboardId);
  TellRanking(visit, config, IndexOf(config, asked.LeagueId), told);
}
static const Answer _topPlayers("/leaderboards/getTopPlayers", &TellTopPlayers);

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

static void CheckPromotion(const TGetCurrentLeagueRequest& asked, TGetCurrentLeagueResponse& told, Visit& visit) {
  const TLeaderboardConfig& config = Find(visit, asked.LeaderboardIdentifier);
  const int32_t league = OwnLeague(visit, config);
  LeagueCareer& career = visit.Player().Of<LeagueCareer>();
  const auto [known, isNew] = career.Ladders.try_emplace(asked.LeaderboardIdentifier);
  LeagueCareer::Ladder& ladder = known->second;
  if (isNew) ladder.First = league;
  ladder.Highest = std::max(ladder.Highest, league);
  TPlayerLeaguesInfo now;
  now.CurrentLeagueIndex = int16_t(league);
  now.MaxLeagueIndex = int16_t(ladder.Highest);
  if (isNew) ladder.Told = now;
  if (std::exchange(ladder.HasStartedAnew, false)) {
    ladder.Told.MaxLeagueIndex = int16_t(std::min(HighestClaimed(career, config, ladder.First), ladder.Highest));
  }
  told.CurrentPlayerLeaguesInfo = now;
  told.PreviousPlayerLeaguesInfo = std::exchange(ladder.Told, now);
}
static const Answer _promotion("/leaderboards/getCurrentLeague", &CheckPromotion);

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
static void TellRewards(const TLeaderboardConfig& config, int32_t league, T& told) {
  const std::string id = config.LeaderboardLeagues[size_t(league)].LeagueIdentifier;
  if (league > 0) told.PromotionRewards = Gold(id + "_promotion", 100 * league);
  told.EndOfSeasonRewards = Gold(id + "_season", GoldOfSeason(league));
  for (const auto& [first, last] : {std::pair(1, 1), std::pair(2, 3), std::pair(4, 10), std::pair(11, -1)}) {
    TLeaderboardRewardsRange& range = told.ScheduledRewards.emplace_back();
    range.InitialBound = first;
    range.FinalBound = last;
    range.Rewards = Gold(id + "_" + std::to_string(first), 300 * (league + 1) / first);
  }
}

static void TellRewardsOfLeague(const TGetRewardsByLeagueRequest& asked, TGetRewardsByLeagueResponse& told,
                                Visit& visit) {
  const TLeaderboardConfig& config = Find(visit, asked.LeaderboardId);
  TellRewards(config, IndexOf(config, asked.LeagueIdentifier), told);
}
static const Answer _rewards("/leaderboards/getRewardsByLeague", &TellRewardsOfLeague);

static void TellPayoutTime(const TGetPayoutTimeRequest& asked, TGetPayoutTimeResponse& told, Visit& visit) {
  const TLeaderboardConfig& config = Find(visit, asked.LeaderboardId);
  told.PayoutSchedule = config.PayoutSchedule;
  told.PayoutFrequency = config.PayoutFrequency;
}
static const Answer _payoutTime("/leaderboards/getPayoutTimeV2", &TellPayoutTime);

static void TellOwnRewards(const TGetMyLeagueRewardsRequest& asked, TGetMyLeagueRewardsResponse& told, Visit& visit) {
  const TLeaderboardConfig& config = Find(visit, asked.LeaderboardId);
  TellRewards(config, OwnLeague(visit, config), told);
}
static const Answer _ownRewards("/leaderboards/getMyLeagueRewardsV2", &TellOwnRewards);

static void ClaimPromotion(const TClaimPromotionRewardsRequest& asked, TClaimPromotionRewardsResponse&, Visit& visit) {
  const int32_t league = IndexOf(Find(visit, asked.LeaderboardId), asked.LeagueId);
  if (!visit.Player().Of<LeagueCareer>().ClaimedPromotions.insert(asked.LeagueId).second) {
    Visit::Refuse(TECustomErrorType::ERROR_LEADERBOARDS_PROMOTION_REWARDS_ALREADY_CLAIMED, asked.LeagueId);
  }
  Drop(visit, "gold", 100 * league);
}
static const Answer _claimPromotion("/leaderboards/claimPromotionRewards", &ClaimPromotion);

const TReward* RewardAt(const std::vector<TLeaderboardRewardsRange>& ranges, int32_t place) {
  for (const TLeaderboardRewardsRange& range : ranges) {
    if (place >= range.InitialBound && (range.FinalBound < 0 || place <= range.FinalBound)) return &*range.Rewards;
  }
  return nullptr;
}

// Sends a player who missed several payouts only the last one: his earlier positions are unknown.
void SendLeaguePayouts(Visit& visit) {
  for (const TLeaderboardConfig& config : visit.World.Of<Ladders>().Told.LeaderboardConfigs) {
    const int64_t number = (visit.Time - config.PayoutSchedule) / config.PayoutFrequency;
    int64_t& last = visit.Player().Of<LeagueCareer>().Payouts.emplace(config.LeaderboardId, number).first->second;
    if (last >= number) continue;
    last = number;
    const int32_t league = OwnLeague(visit, config);
    TGetPlayerPositionResponse standing;
    TellRanking(visit, config, league, standing);
    TGetMyLeagueRewardsResponse promised;
    TellRewards(config, league, promised);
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
      SendReward(visit.Player(), letter, *reward);
    }
  }
}

// ---- Seasons, of four weeks each

static constexpr int64_t _season = 28LL * 24 * 60 * 60 * 1000;

static int64_t SeasonNow(Visit& visit) {
  int64_t& opened = visit.World.Of<Ladders>().Opened;
  if (opened == 0) opened = visit.Time;
  return (visit.Time - opened) / _season;
}

// Called by the game at each start.
static void TellSeasons(const TGetLeaguesResetInfoRequest&, TGetLeaguesResetInfoResponse& told, Visit& visit) {
  for (auto& [id, ladder] : visit.Player().Of<LeagueCareer>().Ladders) ladder.HasStartedAnew = true;
  const int64_t season = SeasonNow(visit);
  for (const TLeaderboardConfig& config : visit.World.Of<Ladders>().Told.LeaderboardConfigs) {
    const int32_t place = OwnLeague(visit, config);
    const auto& league = config.LeaderboardLeagues[size_t(place)];
    TLeagueResetInfo& info = told.LeagueResetInfoMap[config.LeaderboardId];
    info.NextResetTimestamp = visit.World.Of<Ladders>().Opened + (season + 1) * _season;
    info.LastLeagueId = info.NewLeagueId = league.LeagueIdentifier;
    const int64_t claimed =
        visit.Player().Of<LeagueCareer>().Seasons.emplace(config.LeaderboardId, season).first->second;
    if (claimed < season) info.LastLeagueRewards = Gold(league.LeagueIdentifier + "_season", GoldOfSeason(place));
  }
}
static const Answer _seasons("/leaderboards/getLeagueResetInfo", &TellSeasons);

static void ClaimSeason(const TClaimEndOfSeasonRewardRequest& asked, TClaimEndOfSeasonRewardResponse&, Visit& visit) {
  auto& seasons = visit.Player().Of<LeagueCareer>().Seasons;
  const int64_t season = SeasonNow(visit);
  const auto claimed = seasons.find(asked.LeaderboardIdentifier);
  if (claimed == seasons.end() || std::exchange(claimed->second, season) == season) {
    Visit::Refuse(TECustomErrorType::ERROR_LEADERBOARDS_CLAIM_END_OF_SEASON_REWARDS, asked.LeaderboardIdentifier);
  }
  Drop(visit, "gold", GoldOfSeason(OwnLeague(visit, Find(visit, asked.LeaderboardIdentifier))));
}
static const Answer _claimSeason("/leaderboards/claimEndOfSeasonReward", &ClaimSeason);

}  // namespace Quib::Samples
