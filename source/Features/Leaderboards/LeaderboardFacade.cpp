#include "source/Features/Leaderboards/LeaderboardFacade.h"

#include "engine/core/Error.h"
#include "framework/Messaging/MessageRouter.h"
#include "source/Common/Localization/Localized.h"
#include "source/Features/Inbox/InboxFacade.h"
#include "source/Features/Inbox/InboxItem.h"
#include "source/Features/Leaderboards/LeaderboardLeaguePalleteLoader.h"
#include "source/Features/Leaderboards/LeaderboardMessages.h"
#include "source/Game/Catalogue/FeatureItemService.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Inventory/InventoryFacade.h"
#include "source/Game/Inventory/InventoryMessages.h"
#include "source/Game/Inventory/LevelUpMessage.h"
#include "source/Game/Queue/ChangeStateQueueCommand.h"
#include "source/Game/Queue/QueueService.h"
#include "source/Game/Screens/UIStateConstants.h"
#include "source/Game/Services/GlobalTimeService.h"
#include "source/Game/Services/InitializeInventoryFacade.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

static const InitializeInventoryFacade::Entry<LeaderboardFacade> _entry(25);

LeaderboardFacade::LeaderboardFacade(Engine::Ref<LeaderboardServiceOnline> leaderboardService,
                                     Engine::Ref<GameItemFacade> gameItemFacade,
                                     Engine::Ref<InventoryFacade> inventoryFacade, Engine::Ref<InboxFacade> inboxFacade,
                                     Engine::Ref<GlobalTimeService> timeService)
    : _leaderboardService(std::move(leaderboardService)),
      _gameItemFacade(std::move(gameItemFacade)),
      _inventoryFacade(std::move(inventoryFacade)),
      _timeService(std::move(timeService)) {
  Morvent::MessageRouter::AddListener<FeatureUnlockedMessage>(Engine::Bind(
      this, [this](const FeatureUnlockedMessage&) { Initialized ? OpenLeaderboards() : RequestConfigs(); }));
  Morvent::MessageRouter::AddListener<LevelUpMessage>(
      Engine::Bind(this, [this](const LevelUpMessage&) { RequestConfigs(); }));  // a new level may open leaderboards
  if (inboxFacade) {
    inboxFacade->OnClaimedMessage.Add(Engine::Bind(this, [this](const InboxFacade::Item& letter) {
      auto* strategy = letter->LeaderboardsData ? StrategyOf(letter->LeaderboardsData->LeaderboardId) : nullptr;
      if (strategy) strategy->UpdatePayoutLocalNotification(letter->ArrivalTime);
    }));
  }
  _nextTry.emplace(Engine::Bind<&LeaderboardFacade::RequestConfigs>(this));
  RequestConfigs();
}

// ---- The list of leaderboards

void LeaderboardFacade::RequestConfigs() {
  if (const auto mark = _configCalls.Begin()) {
    auto handleConfigs = [this, mark](const LeaderboardServiceOnline::Configs& configs) { ApplyConfigs(configs); };
    auto requestLater = [this, mark] {
      _nextTry->Set(_timeService->ServerTime() + 60'000 * int64_t(_minutesToNextTry.CurrentWaitingTime()));
      _minutesToNextTry.IncrementWaitingTime();
    };
    _leaderboardService->GetLeaderboardConfigs(Engine::Bind(this, handleConfigs), Engine::Bind(this, requestLater));
  }
}

void LeaderboardFacade::ApplyConfigs(const LeaderboardServiceOnline::Configs& configs) {
  Initialized = true;
  std::vector<Leaderboard> before = std::exchange(_leaderboards, {});
  for (const LeaderboardConfig& config : configs) {
    const auto existing = std::ranges::find_if(
        before, [&](const auto& leaderboard) { return leaderboard.Config->LeaderboardId == config.LeaderboardId; });
    if (existing == before.end()) {
      _leaderboards.push_back({std::make_shared<LeaderboardConfig>(config), nullptr});
    } else {  // the existing strategy remembers the player's place, and which news the player has seen
      auto leagues = std::move(existing->Config->LeaderboardLeagueInfos);
      *existing->Config = config;
      if (config.LeaderboardLeagueInfos.empty()) existing->Config->LeaderboardLeagueInfos = std::move(leagues);
      _leaderboards.push_back(std::move(*existing));
      before.erase(existing);
    }
  }
  OpenLeaderboards();
}

PlayerFeatureType LeaderboardFacade::FeatureOf(const LeaderboardConfig& config) const {
  const auto unlocker = _inventoryFacade->GetItemByPlayerItemId(config.RelatedFeatureId);
  if (!unlocker) return PlayerFeatureType::Invalid;
  try {
    return _inventoryFacade->GetFeatureTypeFromPlayerItemType(unlocker->Type);
  } catch (const Engine::ArgumentError&) {  // a newer server may send leaderboards that this version doesn't know
    return PlayerFeatureType::Invalid;
  }
}

void LeaderboardFacade::OpenLeaderboards() {
  for (Leaderboard& leaderboard : _leaderboards) {
    leaderboard.Config->FeatureType = FeatureOf(*leaderboard.Config);
    if (leaderboard.Strategy || !_inventoryFacade->IsPlayerFeatureAvailable(leaderboard.Config->FeatureType)) continue;
    leaderboard.Strategy = Engine::MakeOwned<LeaderboardStrategy>(leaderboard.Config);
  }
  LeaderboardReadyCallback.Raise();
}

const LeaderboardFacade::Leaderboard* LeaderboardFacade::Find(Id leaderboardId) const {
  const auto found = std::ranges::find_if(_leaderboards, [&](const Leaderboard& leaderboard) {
    return leaderboard.Config->LeaderboardId == leaderboardId;
  });
  return found == _leaderboards.end() ? nullptr : &*found;
}
LeaderboardStrategy* LeaderboardFacade::StrategyOf(Id leaderboardId) const {
  const Leaderboard* leaderboard = Find(leaderboardId);
  return leaderboard ? leaderboard->Strategy.get() : nullptr;
}

std::string LeaderboardFacade::GetLeaderboardId(PlayerFeatureType feature) const {
  for (const Leaderboard& leaderboard : _leaderboards) {
    if (feature != PlayerFeatureType::Invalid && leaderboard.Config->FeatureType == feature)
      return leaderboard.Config->LeaderboardId;
  }
  return "";
}
bool LeaderboardFacade::HasFeatureAndLeaderboard(PlayerFeatureType feature) const {
  return _inventoryFacade->IsPlayerFeatureAvailable(feature) && HasLeaderboard(feature);
}
std::vector<std::shared_ptr<LeaderboardConfig>> LeaderboardFacade::GetOpenLeaderboards() const {
  std::vector<std::shared_ptr<LeaderboardConfig>> open;
  for (const Leaderboard& leaderboard : _leaderboards) {
    if (leaderboard.Strategy) open.push_back(leaderboard.Config);
  }
  return open;
}

PlayerFeatureType LeaderboardFacade::GetLeaderboardFeature(Id leaderboardId) const {
  const Leaderboard* leaderboard = Find(leaderboardId);
  return leaderboard ? leaderboard->Config->FeatureType : PlayerFeatureType::Leaderboards;
}
std::string LeaderboardFacade::GetLeaderboardDescriptionKey(Id leaderboardId) const {
  const Leaderboard* leaderboard = Find(leaderboardId);
  return leaderboard ? leaderboard->Config->KeyOf("DESCRIPTION") : "";
}
std::string LeaderboardFacade::GetCurrencyId(Id leaderboardId) const {
  const Leaderboard* leaderboard = Find(leaderboardId);
  return leaderboard ? leaderboard->Config->CurrencyId : "";
}
std::shared_ptr<GIModel> LeaderboardFacade::GetRewardEloItemByLeaderboardId(Id leaderboardId) const {
  return _gameItemFacade->GetModelById(GetCurrencyId(leaderboardId));
}
std::shared_ptr<GIModel> LeaderboardFacade::GetRewardEloItemByFeature(PlayerFeatureType feature) const {
  return GetRewardEloItemByLeaderboardId(GetLeaderboardId(feature));
}

// ---- Leagues

void LeaderboardFacade::GetAllLeagues(Id leaderboardId,
                                      Engine::Callback<void(const LeaderboardConfig::Leagues&)> callback) {
  auto* strategy = StrategyOf(leaderboardId);
  strategy ? strategy->GetAllLeagues(std::move(callback)) : callback({});
}
bool LeaderboardFacade::HasLeagues(Id leaderboardId) const { return GetLeagueByIndex(leaderboardId, 0) != nullptr; }
LeaderboardFacade::League LeaderboardFacade::GetLeague(Id leaderboardId, Id leagueId) const {
  const auto* strategy = StrategyOf(leaderboardId);
  return strategy ? strategy->GetLeagueByIndex(strategy->GetIndexByLeague(leagueId)) : nullptr;
}
LeaderboardFacade::League LeaderboardFacade::GetLeagueByIndex(Id leaderboardId, int32_t index) const {
  const auto* strategy = StrategyOf(leaderboardId);
  return strategy ? strategy->GetLeagueByIndex(index) : nullptr;
}
int32_t LeaderboardFacade::GetIndexByLeague(Id leaderboardId, Id leagueId) const {
  const auto* strategy = StrategyOf(leaderboardId);
  return strategy ? std::max(strategy->GetIndexByLeague(leagueId), 0) : 0;
}
std::string LeaderboardFacade::GetTopLeague(Id leaderboardId) const {
  const auto* strategy = StrategyOf(leaderboardId);
  return strategy && !strategy->Leagues().empty() ? strategy->Leagues().back()->LeagueId : "";
}
LeaderboardFacade::League LeaderboardFacade::GetNextLeague(Id leaderboardId, Id leagueId) const {
  const League league = GetLeague(leaderboardId, leagueId);
  return league ? GetLeague(leaderboardId, league->NextLeagueId) : nullptr;
}

std::string LeaderboardFacade::NameOf(const LeaderboardLeagueInfo& league) {
  return Engine::ToUpper(Localized(league.LeagueNameLocalizationKey));
}

void LeaderboardFacade::LoadLeaderboardLeagueAssets(LeaderboardLeaguePalleteLoader& loader, const League& league,
                                                    LeaderboardLeaguePalleteLoader::Loaded loaded) {
  if (!league) {
    loader.Dispose();
    return loaded({}, "");
  }
  loader.LoadLeagueAssetsAsync(league->AssetMap, [name = NameOf(*league), loaded = std::move(loaded)](
                                                     LeaderboardLeagueAssets assets, const std::string& leagueAssetId) {
    assets.LeagueName = name;
    loaded(assets, leagueAssetId);
  });
}

// ---- The player

void LeaderboardFacade::GetLeagueRankInfo(Id leaderboardId, Id leagueId,
                                          Engine::Callback<void(const Ranking&)> callback, Done failed) {
  auto* strategy = StrategyOf(leaderboardId);
  if (!strategy) return failed();
  if (!leagueId.empty() && leagueId != GetPlayerLeagueId(leaderboardId)) {
    return strategy->GetLeagueTopPlayers(leagueId, std::move(callback), std::move(failed));
  }
  auto handleRanking = [this, callback](const Ranking& ranking) {
    callback(ranking);
    OnPlayerLeaderboardGet.Raise();
  };
  strategy->GetMyLeagueRankInfo(Engine::Bind(this, handleRanking), std::move(failed));
}

LeaderboardFacade::League LeaderboardFacade::GetPlayerLeagueInfo(Id leaderboardId) const {
  const auto* strategy = StrategyOf(leaderboardId);
  const Ranking ranking = strategy ? strategy->PlayerRanking() : nullptr;
  return ranking ? strategy->GetLeagueByIndex(ranking->LeagueIndex) : nullptr;
}
std::string LeaderboardFacade::GetPlayerLeagueId(Id leaderboardId) const {
  const League league = GetPlayerLeagueInfo(leaderboardId);
  return league ? league->LeagueId : "";
}
const LeaderboardCompetitorInfo* LeaderboardFacade::GetCompetitorInfo(Id leaderboardId) const {
  const auto* strategy = StrategyOf(leaderboardId);
  return strategy && strategy->PlayerRanking() ? strategy->PlayerRanking()->CurrentPlayer() : nullptr;
}

int32_t LeaderboardFacade::GetCurrentEloAmount(Id leaderboardId) const {
  const auto* strategy = StrategyOf(leaderboardId);
  return strategy ? strategy->GetEloAmount() : 0;
}
bool LeaderboardFacade::IsEloRatingAmountDirty(Id leaderboardId) const {
  const auto* strategy = StrategyOf(leaderboardId);
  return strategy && strategy->IsEloAmountDirty();
}
void LeaderboardFacade::CheckUpdateEloCurrency(Id leaderboardId) {
  if (auto* strategy = StrategyOf(leaderboardId)) strategy->CheckUpdateEloCurrency();
}
bool LeaderboardFacade::HasPlayerBeenPromotedTo(Id leaderboardId, Id leagueId) const {
  const auto* strategy = StrategyOf(leaderboardId);
  return strategy && strategy->HasPlayerBeenPromotedTo(leagueId);
}

// ---- Rewards

void LeaderboardFacade::GetRewards(Id leaderboardId, Id leagueId, Engine::Callback<void(const Rewards&)> callback,
                                   Done failed) {
  auto* strategy = StrategyOf(leaderboardId);
  if (!strategy) return failed();
  strategy->GetRewards(leagueId, std::move(callback), std::move(failed));
}

bool LeaderboardFacade::IsPlayerInsideRange(Id leaderboardId, const LeaderboardReward& range,
                                            bool isPlayerLeague) const {
  const auto* player = isPlayerLeague ? GetCompetitorInfo(leaderboardId) : nullptr;
  return player && player->Position >= range.TopPosition &&
         (range.BottomPosition < 0 || player->Position <= range.BottomPosition);
}

std::optional<LeaguePayout> LeaderboardFacade::GetPayoutTime(Id leaderboardId) const {
  const auto* strategy = StrategyOf(leaderboardId);
  return strategy ? strategy->GetNextPayoutTime() : std::nullopt;
}

void LeaderboardFacade::ClaimPromotionReward(Id leaderboardId, Id leagueId, Id rewardId, Done claimed) {
  if (auto* strategy = StrategyOf(leaderboardId))
    strategy->ClaimPromotionReward(leagueId, rewardId, std::move(claimed));
}
void LeaderboardFacade::ClaimEndOfSeasonReward(Id leaderboardId, Done callback) {
  if (auto* strategy = StrategyOf(leaderboardId)) strategy->ClaimEndOfSeasonReward(std::move(callback));
}

int64_t LeaderboardFacade::GetSeasonEnd(Id leaderboardId) const {
  const auto season = _leaderboardService->LeagueResetInfoMap.find(leaderboardId);
  if (season == _leaderboardService->LeagueResetInfoMap.end()) return 0;
  return season->second.NextResetTimestamp;
}

bool LeaderboardFacade::HasSeasonRewards(Id leaderboardId) const {
  const auto season = _leaderboardService->LeagueResetInfoMap.find(leaderboardId);
  return season != _leaderboardService->LeagueResetInfoMap.end() && season->second.LastLeagueRewards.IsSet();
}

// The server may need a while until it knows how a season has ended.
void LeaderboardFacade::CheckEndOfSeason(Id leaderboardId) {
  auto* strategy = StrategyOf(leaderboardId);
  if (!strategy) return;
  // Empty as long as no request has succeeded.
  if (_leaderboardService->LeagueResetInfoMap.empty()) return RequestSeasons(leaderboardId);
  const auto season = _leaderboardService->LeagueResetInfoMap.find(leaderboardId);
  if (season == _leaderboardService->LeagueResetInfoMap.end()) return;
  const Client::TLeagueResetInfo& info = season->second;
  if (info.LastLeagueRewards.IsSet()) {
    LeagueEndOfSeasonMessage message;
    message.Info = GetLeague(leaderboardId, info.NewLeagueId);
    message.LastLeagueInfo = GetLeague(leaderboardId, info.LastLeagueId);
    message.Rewards = std::make_shared<Client::TReward>(*info.LastLeagueRewards);
    message.LeaderboardId = leaderboardId;
    const char* state = UIStateConstants::LEADERBOARDS_PROMOTION;
    const auto command = std::make_shared<ChangeStateMessageAnywhereQueueCommand<LeagueEndOfSeasonMessage>>(
        state, std::move(message), EQueuePriority::UIState_LeaguePromotion);
    // The popup claims the reward, so the next news must not replace one that is still open.
    command->AddConstraint(std::make_shared<NotAtOneOfTheseUiStatesConstraint>(std::vector<std::string>{state}));
    The<QueueService>()->Enqueue(command);
    _leaderboardService->ForgetSeasonRewards(leaderboardId);
    strategy->ForgetRewards();
    _seasonRequests[leaderboardId] = {};
  } else if (info.NextResetTimestamp > 0 && info.NextResetTimestamp < _timeService->ServerTime()) {
    RequestSeasons(leaderboardId);
  }
}

void LeaderboardFacade::RequestSeasons(Id leaderboardId) {
  SeasonRequests& requests = _seasonRequests[leaderboardId];
  if (Engine::Time::Now() < requests.Next) return;
  requests.Next = Engine::Time::Now() + 60 * requests.Minutes.CurrentWaitingTime();
  requests.Minutes.IncrementWaitingTime();
  _leaderboardService->RequestLeaderboardResetInfo(
      Engine::Bind(this, [this, id = leaderboardId] { CheckEndOfSeason(id); }));
}

}  // namespace Quib
