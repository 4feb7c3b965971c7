#include "source/Features/Leaderboards/LeaderboardServiceOnline.h"

#include "protocol/endpoints/competition.h"
#include "protocol/error_codes.h"
#include "source/Game/Catalogue/FeatureItemService.h"
#include "source/Game/Catalogue/Models/GIReward.h"
#include "source/Game/Inventory/InventoryService.h"
#include "source/Game/Services/ClientServices.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

using namespace Client;
using Leagues = LeaderboardConfig::Leagues;

static const ClientServices::Entry<LeaderboardServiceOnline> _entry(20);
static constexpr CallRules _leagueRules{.Group = EServiceErrorGroup::Leaderboard};
static constexpr CallRules _urgentRules{.Group = EServiceErrorGroup::Leaderboard, .Priority = RequestQueue::High};

void LeaderboardServiceOnline::Initialize() {
  Status = EStatus::Ready;
  RequestLeaderboardResetInfo({});
}

// ---- Leagues

static Leagues Read(const std::string& leaderboardId, const std::vector<TLeaderboardLeagueInfo>& records) {
  Leagues leagues;
  for (const TLeaderboardLeagueInfo& record : records) {
    auto league = std::make_shared<LeaderboardLeagueInfo>();
    league->AssetMap = {record.AssetsMap.begin(), record.AssetsMap.end()};
    league->MinRankTrophies = record.MinTrophyThreshold;
    league->LeaderboardId = leaderboardId;
    league->LeagueId = record.LeagueIdentifier;
    league->LeagueNameLocalizationKey = record.LeagueLocKey;
    if (!leagues.empty()) {
      league->PreviousLeagueId = leagues.back()->LeagueId;
      leagues.back()->NextLeagueId = league->LeagueId;
    }
    leagues.push_back(std::move(league));
  }
  return leagues;
}

static LeaderboardConfig Read(const TLeaderboardConfig& record) {
  LeaderboardConfig config;
  config.LeaderboardId = record.LeaderboardId;
  config.CurrencyId = record.CurrencyId;
  config.RelatedFeatureId = record.RelatedFeatureId;
  config.PayoutSchedule = {record.PayoutSchedule, record.PayoutFrequency};
  config.LeaderboardLeagueInfos = Read(record.LeaderboardId, record.LeaderboardLeagues);
  config.LocKeyMap = {record.LocKeyMap.begin(), record.LocKeyMap.end()};
  return config;
}

void LeaderboardServiceOnline::GetLeaderboardConfigs(Engine::Callback<void(const Configs&)> callback, Done failed) {
  auto handleResponse = [callback](const TGetLeaderboardConfigsResponse& response) {
    Configs configs;
    for (const TLeaderboardConfig& record : response.LeaderboardConfigs) configs.push_back(Read(record));
    callback(configs);
  };
  Call<Client::GetLeaderboardConfigs>(_leagueRules, handleResponse, std::move(failed));
}

void LeaderboardServiceOnline::GetLeagues(Id leaderboardId,
                                          Engine::Callback<void(const LeaderboardLeagues&)> callback) {
  TGetLeaguesInformationRequest request;
  request.LeaderboardIdentifier = leaderboardId;
  Call<GetLeaguesInformation>(request, _urgentRules,
                              [callback, id = leaderboardId](const TGetLeaguesInformationResponse& response) {
                                if (!response.LeaderboardLeagueInfo.IsSet()) return;
                                callback({response.LastLeaguesUpdate, Read(id, response.LeaderboardLeagueInfo)});
                              });
}

// ---- Players

static LeaderboardCompetitorInfo Read(const TLeaderboardEntryInfo& record) {
  LeaderboardCompetitorInfo player;
  player.Id = record.Id;
  player.Name = record.Name;
  player.Title = record.ActiveTitle;
  player.Level = record.Level;
  player.Score = record.TrophyCount;
  player.Position = record.RankingPosition;
  if (record.PlayerAlliance.IsSet()) {
    const TPlayerProfileAlliance& alliance = *record.PlayerAlliance;
    player.AllianceInfo = {alliance.Id, alliance.Name, "", {alliance.Source, alliance.Palette}};
  }
  return player;
}

// The responses for the player's own league and for another one have the same fields.
static auto MakeRankingListener(Engine::Callback<void(const LeaderboardServiceOnline::Ranking&)> callback) {
  return [callback](const auto& response) {
    auto ranking = std::make_shared<LeaderboardRankingInfo>();
    ranking->LeagueIndex = response.CurrentLeagueIndex;
    ranking->LastLeagueDataUpdate = response.LastLeaguesUpdate;
    ranking->CurrentPlayerIndex = std::max<int32_t>(response.Ranking->CurrentPlayerIndex, -1);
    for (const TLeaderboardEntryInfo& record : response.Ranking->PlayersRanking) {
      const bool isCurrentPlayer = int32_t(ranking->Players.size()) == ranking->CurrentPlayerIndex;
      ranking->Players.push_back(Read(record));
      ranking->Players.back().IsCurrentPlayer = isCurrentPlayer;
    }
    callback(ranking);
  };
}

void LeaderboardServiceOnline::GetMyLeague(Id leaderboardId, Engine::Callback<void(const Ranking&)> callback,
                                           Done failed) {
  TGetPlayerPositionRequest request;
  request.LeaderboardId = leaderboardId;
  Call<GetPlayerPosition>(
      request, _urgentRules,
      [listener = MakeRankingListener(std::move(callback))](const TGetPlayerPositionResponse& response) {
        listener(response);
      },
      std::move(failed));
}

void LeaderboardServiceOnline::GetLeagueTopPlayers(Id leaderboardId, Id leagueId,
                                                   Engine::Callback<void(const Ranking&)> callback, Done failed) {
  TGetTopPlayersRequest request;
  request.LeaderboardId = leaderboardId;
  request.LeagueId = leagueId;
  Call<GetTopPlayers>(
      request, _urgentRules,
      [listener = MakeRankingListener(std::move(callback))](const TGetTopPlayersResponse& response) {
        listener(response);
      },
      std::move(failed));
}

static PromotionLeagueInfo Read(const TPlayerLeaguesInfo& record) {
  return {record.MaxLeagueIndex, record.CurrentLeagueIndex};
}

void LeaderboardServiceOnline::CheckPromotion(Id leaderboardId,
                                              Engine::Callback<void(const CheckPromotionResponse&)> callback,
                                              Done failed) {
  TGetCurrentLeagueRequest request;
  request.LeaderboardIdentifier = leaderboardId;
  auto handleResponse = [callback](const TGetCurrentLeagueResponse& response) {
    if (!response.CurrentPlayerLeaguesInfo.IsSet() || !response.PreviousPlayerLeaguesInfo.IsSet()) return;
    callback({Read(*response.CurrentPlayerLeaguesInfo), Read(*response.PreviousPlayerLeaguesInfo)});
  };
  Call<GetCurrentLeague>(request, _leagueRules, handleResponse, std::move(failed));
}

// ---- Rewards

static auto MakeRewardsListener(Engine::Callback<void(const LeaderboardServiceOnline::Rewards&)> callback) {
  return [callback](const auto& response) {
    auto info = std::make_shared<LeaderboardRewardsInfo>();
    auto add = [&](const TReward& reward, ELeaderboardRewardType type, const char* key) -> LeaderboardReward& {
      return info->Rewards.emplace_back(MakeItem<GIReward>(reward), type, key, 0, 0);
    };
    if (response.PromotionRewards.IsSet()) {
      add(*response.PromotionRewards, ELeaderboardRewardType::Promotion, "leaderboard_panel_info_ribbon_promotion");
    }
    if (response.EndOfSeasonRewards.IsSet()) {
      add(*response.EndOfSeasonRewards, ELeaderboardRewardType::EndOfSeason,
          "leaderboard_panel_info_ribbon_end_of_season");
    }
    for (const TLeaderboardRewardsRange& range : response.ScheduledRewards) {
      auto& reward = add(*range.Rewards, ELeaderboardRewardType::Range, "leaderboard_panel_daily_rewards");
      reward.TopPosition = range.InitialBound;
      reward.BottomPosition = range.FinalBound;
    }
    callback(info);
  };
}

void LeaderboardServiceOnline::GetRewards(Id leaderboardId, Id leagueId,
                                          Engine::Callback<void(const Rewards&)> callback, Done failed) {
  TGetRewardsByLeagueRequest request;
  request.LeaderboardId = leaderboardId;
  request.LeagueIdentifier = leagueId;
  Call<GetRewardsByLeague>(
      request, _leagueRules,
      [listener = MakeRewardsListener(std::move(callback))](const TGetRewardsByLeagueResponse& response) {
        listener(response);
      },
      std::move(failed));
}

void LeaderboardServiceOnline::GetMyLeagueRewards(Id leaderboardId, Engine::Callback<void(const Rewards&)> callback,
                                                  Done failed) {
  TGetMyLeagueRewardsRequest request;
  request.LeaderboardId = leaderboardId;
  Call<GetMyLeagueRewardsV2>(
      request, _leagueRules,
      [listener = MakeRewardsListener(std::move(callback))](const TGetMyLeagueRewardsResponse& response) {
        listener(response);
      },
      std::move(failed));
}

void LeaderboardServiceOnline::GetPayoutTime(Id leaderboardId,
                                             Engine::Callback<void(const LeaderboardPayoutSchedule&)> callback) {
  TGetPayoutTimeRequest request;
  request.LeaderboardId = leaderboardId;
  Call<GetPayoutTimeV2>(request, _leagueRules, [callback](const TGetPayoutTimeResponse& response) {
    callback({response.PayoutSchedule, response.PayoutFrequency});
  });
}

static void ReloadInventory() {  // after a failed claim: the server may still have given the rewards
  Engine::Ref<InventoryService>(ServiceLookup())->UpdatePlayerModels({});
}

void LeaderboardServiceOnline::ClaimPromotionReward(Id leaderboardId, Id leagueId, Id rewardId, Done claimed) {
  TClaimPromotionRewardsRequest request;
  request.LeaderboardId = leaderboardId;
  request.LeagueId = leagueId;
  request.RewardId = rewardId;
  Call<ClaimPromotionRewards>(request, _leagueRules, std::move(claimed), &ReloadInventory);
}

void LeaderboardServiceOnline::ClaimEndOfSeason(Id leaderboardId, Done callback) {
  TClaimEndOfSeasonRewardRequest request;
  request.LeaderboardIdentifier = leaderboardId;
  // The player sees only once that the season is over, so the claim is retried if its response is lost. If the server
  // has given the rewards already, it refuses the second claim.
  const CallRules rules{.Group = EServiceErrorGroup::Leaderboard,
                        .Priority = RequestQueue::High,
                        .AlreadyDoneError = TECustomErrorType::ERROR_LEADERBOARDS_CLAIM_END_OF_SEASON_REWARDS};
  const auto handleFailure = [callback] {
    ReloadInventory();
    callback();
  };
  Call<ClaimEndOfSeasonReward>(request, rules, callback, Engine::Bind(this, handleFailure));
}

// ---- Seasons

void LeaderboardServiceOnline::RequestLeaderboardResetInfo(Done callback) {
  auto handleResponse = [this, callback](const TGetLeaguesResetInfoResponse& response) {
    LeagueResetInfoMap = {response.LeagueResetInfoMap.begin(), response.LeagueResetInfoMap.end()};
    // The server may still send rewards that the player has already seen.
    for (const auto& [id, nextReset] : _shownSeasons) {
      const auto season = LeagueResetInfoMap.find(id);
      if (season != LeagueResetInfoMap.end() && season->second.NextResetTimestamp == nextReset) {
        season->second.LastLeagueRewards = Nested<TReward>();
      }
    }
    callback();
  };
  Call<GetLeagueResetInfo>(TGetLeaguesResetInfoRequest(), _urgentRules, Engine::Bind(this, handleResponse), callback);
}

void LeaderboardServiceOnline::ForgetSeasonRewards(Id leaderboardId) {
  TLeagueResetInfo& season = LeagueResetInfoMap[leaderboardId];
  season.LastLeagueRewards = Nested<TReward>();
  _shownSeasons[leaderboardId] = season.NextResetTimestamp;
}

}  // namespace Quib
