#include "source/Features/Leaderboards/LeaderboardStrategy.h"

#include "framework/UI/UIManager.h"
#include "source/Game/Catalogue/FeatureItemService.h"
#include "source/Game/Device/ELocalNotificationCategory.h"
#include "source/Game/Device/MobileFacade.h"
#include "source/Game/Inventory/InventoryFacade.h"
#include "source/Game/Inventory/InventoryService.h"
#include "source/Game/Screens/UIManagerUtils.h"
#include "source/Game/Services/GlobalTimeService.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

static constexpr float _rankingLifetimeSeconds = 60;
static constexpr int64_t _claimPeriod = 60 * 60 * 1000;

LeaderboardStrategy::LeaderboardStrategy(std::shared_ptr<LeaderboardConfig> config)
    : _config(std::move(config)),
      _service(ServiceLookup()),
      _timeService(ServiceLookup()),
      _inventoryFacade(ServiceLookup()),
      _inventoryService(ServiceLookup()),
      _eloRatingCount(CurrencyAmount()),
      _ownRanking([this] { return IsEloAmountDirty(); }, _rankingLifetimeSeconds) {
  auto handleScreen = [this](const std::string&, const std::string&, int32_t layer, const Engine::Any&) {
    HandleScreen(layer == 0);
  };
  Morvent::UIManager::Instance().OnAfterViewStateChange.Add(Engine::Bind(this, handleScreen));
  RequestCheckPromotion();
}

// isArrival: false when only a popup above the town has closed, such as an error.
void LeaderboardStrategy::HandleScreen(bool isArrival) {
  if (!UIManagerUtils::IsAtHomeScreenUIStateOnly()) return;
  if (isArrival) {
    for (const Done& retry : std::exchange(_failedNewsRequests, {})) retry();
  }
  if (IsEloAmountDirty()) {
    _eloRatingCount = CurrencyAmount();
    _ownRanking.Set({});  // the player's points have changed, so the known ranking is out of date
    RequestCheckPromotion();
  }
  if (_config->CurrencyId == _inventoryFacade->Currency.TrophyId) SchedulePayoutNotification(false);
}

// ---- Leagues

void LeaderboardStrategy::GetAllLeagues(Engine::Callback<void(const LeaderboardConfig::Leagues&)> callback) {
  if (!Leagues().empty()) return callback(Leagues());
  _service->GetLeagues(_config->LeaderboardId, Engine::Bind(this, [this, callback](const LeaderboardLeagues& leagues) {
                         _config->LeaderboardLeagueInfos = leagues.LeaderboardLeaguesInfo;
                         callback(leagues.LeaderboardLeaguesInfo);
                         RequestCheckPromotion();
                       }));
}

LeaderboardStrategy::League LeaderboardStrategy::GetLeagueByIndex(int32_t index) const {
  return size_t(index) < Leagues().size() ? Leagues()[size_t(index)] : nullptr;
}

int32_t LeaderboardStrategy::GetIndexByLeague(Id leagueId) const {
  const auto league = std::ranges::find(Leagues(), leagueId, &LeaderboardLeagueInfo::LeagueId);
  return league == Leagues().end() ? -1 : int32_t(league - Leagues().begin());
}

// ---- The player

int32_t LeaderboardStrategy::CurrencyAmount() const { return _inventoryFacade->GetItemQuantity(_config->CurrencyId); }
bool LeaderboardStrategy::IsEloAmountDirty() const { return _eloRatingCount != CurrencyAmount(); }

void LeaderboardStrategy::GetMyLeagueRankInfo(Engine::Callback<void(const Ranking&)> callback, Done failed) {
  if (_ownRanking.IsValid()) return callback(_ownRanking.Get());
  _waitingForRanking.push_back({std::move(callback), std::move(failed)});
  if (_waitingForRanking.size() > 1) return;
  auto handleRanking = [this](const Ranking& ranking) {
    _ownRanking.Set(ranking);
    if (ranking->IsCurrentPlayerLeague()) _playerRanking = ranking;
    for (const auto& waiting : std::exchange(_waitingForRanking, {})) waiting.Loaded(ranking);
  };
  auto handleFailure = [this] {
    for (const auto& waiting : std::exchange(_waitingForRanking, {})) waiting.Failed();
  };
  _service->GetMyLeague(_config->LeaderboardId, Engine::Bind(this, handleRanking), Engine::Bind(this, handleFailure));
}

void LeaderboardStrategy::GetLeagueTopPlayers(Id leagueId, Engine::Callback<void(const Ranking&)> callback,
                                              Done failed) {
  _service->GetLeagueTopPlayers(_config->LeaderboardId, leagueId, std::move(callback), std::move(failed));
}

int32_t LeaderboardStrategy::GetEloAmount() const {
  const auto* player = _ownRanking.IsValid() ? _ownRanking.Get()->CurrentPlayer() : nullptr;
  return player ? player->Score : CurrencyAmount();
}

void LeaderboardStrategy::CheckUpdateEloCurrency() {
  const auto* player = _ownRanking.IsValid() ? _ownRanking.Get()->CurrentPlayer() : nullptr;
  if (!player || _config->FeatureType != PlayerFeatureType::ArenaTournaments || player->Score == CurrencyAmount())
    return;
  _inventoryService->SetItemAmount(_config->CurrencyId, player->Score);
}

// ---- Rewards

void LeaderboardStrategy::GetRewards(Id leagueId, Engine::Callback<void(const Rewards&)> callback, Done failed) {
  if (leagueId.empty())
    return _service->GetMyLeagueRewards(_config->LeaderboardId, std::move(callback), std::move(failed));
  if (const auto rewards = _rewards.find(leagueId); rewards != _rewards.end()) return callback(rewards->second);
  auto storeRewards = [this, callback, league = leagueId](const Rewards& rewards) {
    _rewards.emplace(league, rewards);
    callback(rewards);
  };
  _service->GetRewards(_config->LeaderboardId, leagueId, Engine::Bind(this, storeRewards), std::move(failed));
}

void LeaderboardStrategy::ClaimPromotionReward(Id leagueId, Id rewardId, Done claimed) {
  _service->ClaimPromotionReward(_config->LeaderboardId, leagueId, rewardId, std::move(claimed));
}
void LeaderboardStrategy::ClaimEndOfSeasonReward(Done callback) {
  _service->ClaimEndOfSeason(_config->LeaderboardId, std::move(callback));
}

std::optional<LeaguePayout> LeaderboardStrategy::GetNextPayoutTime() const {
  const auto [payoutTime, interval] = _config->PayoutSchedule;
  if (interval <= 0) return {};
  const int64_t sinceLast = ((_timeService->ServerTime() - payoutTime) % interval + interval) % interval;
  return LeaguePayout{sinceLast == 0 ? 0 : interval - sinceLast, sinceLast <= _claimPeriod};
}

// An hour after a payout the player is reminded of its rewards, unless they have been claimed by then.
void LeaderboardStrategy::SchedulePayoutNotification(bool alsoInClaimPeriod) {
  const auto payout = GetNextPayoutTime();
  if (!payout || (payout->IsClaimPeriod && !alsoInClaimPeriod)) return;
  const int64_t left = payout->MillisecondsLeft + _claimPeriod, at = _timeService->ServerTime() + left;
  if (std::exchange(_lastScheduledNotification, at) == at) return;
  The<MobileFacade>()->ScheduleNotification(ELocalNotificationCategory::LeaderboardPayout, int32_t(left / 1000));
}

void LeaderboardStrategy::UpdatePayoutLocalNotification(int64_t lastPayoutArrival) {
  const auto payout = GetNextPayoutTime();
  if (!payout) return;
  const int64_t lastPayout =
      _timeService->ServerTime() + payout->MillisecondsLeft - _config->PayoutSchedule.PayoutInterval;
  if (lastPayoutArrival >= lastPayout) SchedulePayoutNotification(true);
}

}  // namespace Quib
