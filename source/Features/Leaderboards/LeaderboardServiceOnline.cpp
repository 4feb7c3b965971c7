#include "source/Features/Leaderboards/LeaderboardServiceOnline.h"

#include "protocol/endpoints/competition.h"
#include "protocol/error_codes.h"
#include "source/Game/Catalogue/FeatureItemService.h"
#include "source/Game/Catalogue/Models/GIReward.h"
#include "source/Game/Inventory/InventoryService.h"
#include "source/Game/Services/ClientServices.h"
#include "source/Game/Services/Collaborator.h"

namespace Quib {

using namespace Client;
using Leagues = LeaderboardConfig::Leagues;

static const ClientServices::Entry<LeaderboardServiceOnline> _entry(20);
static constexpr CallRules _asking{.Group = EServiceErrorGroup::Leaderboard};
static constexpr CallRules _askingSoon{.Group = EServiceErrorGroup::Leaderboard, .Priority = RequestQueue::High};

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

void LeaderboardServiceOnline::GetLeaderboardConfigs(Engine::Callback<void(const Configs&)> known, Done failed) {
  auto take = [known](const TGetLeaderboardConfigsResponse& answer) {
    Configs configs;
    for (const TLeaderboardConfig& record : answer.LeaderboardConfigs) configs.push_back(Read(record));
    known(configs);
  };
  Call<Client::GetLeaderboardConfigs>(_asking, take, std::move(failed));
}

void LeaderboardServiceOnline::GetLeagues(Id leaderboardId, Engine::Callback<void(const LeaderboardLeagues&)> known) {
  TGetLeaguesInformationRequest request;
  request.LeaderboardIdentifier = leaderboardId;
  Call<GetLeaguesInformation>(request, _askingSoon,
                              [known, id = leaderboardId](const TGetLeaguesInformationResponse& answer) {
                                if (!answer.LeaderboardLeagueInfo.IsSet()) return;
                                known({answer.LastLeaguesUpdate, Read(id, answer.LeaderboardLeagueInfo)});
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
static auto TakeRanking(Engine::Callback<void(const LeaderboardServiceOnline::Ranking&)> known) {
  return [known](const auto& answer) {
    auto ranking = std::make_shared<LeaderboardRankingInfo>();
    ranking->LeagueIndex = answer.CurrentLeagueIndex;
    ranking->LastLeagueDataUpdate = answer.LastLeaguesUpdate;
    ranking->CurrentPlayerIndex = std::max<int32_t>(answer.Ranking->CurrentPlayerIndex, -1);
    for (const TLeaderboardEntryInfo& record : answer.Ranking->PlayersRanking) {
      const bool isCurrentPlayer = int32_t(ranking->Players.size()) == ranking->CurrentPlayerIndex;
      ranking->Players.push_back(Read(record));
      ranking->Players.back().IsCurrentPlayer = isCurrentPlayer;
    }
    known(ranking);
  };
}

void LeaderboardServiceOnline::GetMyLeague(Id leaderboardId, Engine::Callback<void(const Ranking&)> known,
                                           Done failed) {
  TGetPlayerPositionRequest request;
  request.LeaderboardId = leaderboardId;
  Call<GetPlayerPosition>(
      request, _askingSoon,
      [take = TakeRanking(std::move(known))](const TGetPlayerPositionResponse& answer) { take(answer); },
      std::move(failed));
}

void LeaderboardServiceOnline::GetLeagueTopPlayers(Id leaderboardId, Id leagueId,
                                                   Engine::Callback<void(const Ranking&)> known, Done failed) {
  TGetTopPlayersRequest request;
  request.LeaderboardId = leaderboardId;
  request.LeagueId = leagueId;
  Call<GetTopPlayers>(
      request, _askingSoon,
      [take = TakeRanking(std::move(known))](const TGetTopPlayersResponse& answer) { take(answer); },
      std::move(failed));
}

static PromotionLeagueInfo Read(const TPlayerLeaguesInfo& record) {
  return {record.MaxLeagueIndex, record.CurrentLeagueIndex};
}

void LeaderboardServiceOnline::CheckPromotion(Id leaderboardId,
                                              Engine::Callback<void(const CheckPromotionResponse&)> known,
                                              Done failed) {
  TGetCurrentLeagueRequest request;
  request.LeaderboardIdentifier = leaderboardId;
  auto take = [known](const TGetCurrentLeagueResponse& answer) {
    if (!answer.CurrentPlayerLeaguesInfo.IsSet() || !answer.PreviousPlayerLeaguesInfo.IsSet()) return;
    known({Read(*answer.CurrentPlayerLeaguesInfo), Read(*answer.PreviousPlayerLeaguesInfo)});
  };
  Call<GetCurrentLeague>(request, _asking, take, std::move(failed));
}

// ---- Rewards

static auto TakeRewards(Engine::Callback<void(const LeaderboardServiceOnline::Rewards&)> known) {
  return [known](const auto& answer) {
    auto info = std::make_shared<LeaderboardRewardsInfo>();
    auto add = [&](const TReward& reward, ELeaderboardRewardType type, const char* key) -> LeaderboardReward& {
      return info->Rewards.emplace_back(MakeItem<GIReward>(reward), type, key, 0, 0);
    };
    if (answer.PromotionRewards.IsSet()) {
      add(*answer.PromotionRewards, ELeaderboardRewardType::Promotion, "leaderboard_panel_info_ribbon_promotion");
    }
    if (answer.EndOfSeasonRewards.IsSet()) {
      add(*answer.EndOfSeasonRewards, ELeaderboardRewardType::EndOfSeason,
          "leaderboard_panel_info_ribbon_end_of_season");
    }
    for (const TLeaderboardRewardsRange& range : answer.ScheduledRewards) {
      auto& reward = add(*range.Rewards, ELeaderboardRewardType::Range, "leaderboard_panel_daily_rewards");
      reward.TopPosition = range.InitialBound;
      reward.BottomPosition = range.FinalBound;
    }
    known(info);
  };
}

void LeaderboardServiceOnline::GetRewards(Id leaderboardId, Id leagueId, Engine::Callback<void(const Rewards&)> known,
                                          Done failed) {
  TGetRewardsByLeagueRequest request;
  request.LeaderboardId = leaderboardId;
  request.LeagueIdentifier = leagueId;
  Call<GetRewardsByLeague>(
      request, _asking,
      [take = TakeRewards(std::move(known))](const TGetRewardsByLeagueResponse& answer) { take(answer); },
      std::move(failed));
}

void LeaderboardServiceOnline::GetMyLeagueRewards(Id leaderboardId, Engine::Callback<void(const Rewards&)> known,
                                                  Done failed) {
  TGetMyLeagueRewardsRequest request;
  request.LeaderboardId = leaderboardId;
  Call<GetMyLeagueRewardsV2>(
      request, _asking,
      [take = TakeRewards(std::move(known))](const TGetMyLeagueRewardsResponse& answer) { take(answer); },
      std::move(failed));
}

void LeaderboardServiceOnline::GetPayoutTime(Id leaderboardId,
                                             Engine::Callback<void(const LeaderboardPayoutSchedule&)> known) {
  TGetPayoutTimeRequest request;
  request.LeaderboardId = leaderboardId;
  Call<GetPayoutTimeV2>(request, _asking, [known](const TGetPayoutTimeResponse& answer) {
    known({answer.PayoutSchedule, answer.PayoutFrequency});
  });
}

static void ReadInventoryAnew() {  // after a failed claim: the server may still have given the rewards
  Engine::Ref<InventoryService>(Collaborator())->UpdatePlayerModels({});
}

void LeaderboardServiceOnline::ClaimPromotionReward(Id leaderboardId, Id leagueId, Id rewardId, Done claimed) {
  TClaimPromotionRewardsRequest request;
  request.LeaderboardId = leaderboardId;
  request.LeagueId = leagueId;
  request.RewardId = rewardId;
  Call<ClaimPromotionRewards>(request, _asking, std::move(claimed), &ReadInventoryAnew);
}

void LeaderboardServiceOnline::ClaimEndOfSeason(Id leaderboardId, Done answered) {
  TClaimEndOfSeasonRewardRequest request;
  request.LeaderboardIdentifier = leaderboardId;
  // The player sees only once that the season is over, so the claim is retried if its response is lost. If the server
  // has given the rewards already, it refuses the second claim.
  const CallRules rules{.Group = EServiceErrorGroup::Leaderboard,
                        .Priority = RequestQueue::High,
                        .DoneBy = TECustomErrorType::ERROR_LEADERBOARDS_CLAIM_END_OF_SEASON_REWARDS};
  const auto fail = [answered] {
    ReadInventoryAnew();
    answered();
  };
  Call<ClaimEndOfSeasonReward>(request, rules, answered, Engine::Bind(this, fail));
}

// ---- Seasons

void LeaderboardServiceOnline::RequestLeaderboardResetInfo(Done answered) {
  auto take = [this, answered](const TGetLeaguesResetInfoResponse& answer) {
    LeagueResetInfoMap = {answer.LeagueResetInfoMap.begin(), answer.LeagueResetInfoMap.end()};
    // The server sends the rewards until the player has claimed them.
    for (const auto& [id, nextReset] : _toldSeasons) {
      const auto season = LeagueResetInfoMap.find(id);
      if (season != LeagueResetInfoMap.end() && season->second.NextResetTimestamp == nextReset) {
        season->second.LastLeagueRewards = Nested<TReward>();
      }
    }
    answered();
  };
  Call<GetLeagueResetInfo>(TGetLeaguesResetInfoRequest(), _askingSoon, Engine::Bind(this, take), answered);
}

void LeaderboardServiceOnline::ForgetSeasonRewards(Id leaderboardId) {
  TLeagueResetInfo& season = LeagueResetInfoMap[leaderboardId];
  season.LastLeagueRewards = Nested<TReward>();
  _toldSeasons[leaderboardId] = season.NextResetTimestamp;
}

}  // namespace Quib
