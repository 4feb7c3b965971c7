// Other alliances, the events of the player's own, and opening their screens.

#include <algorithm>

#include "engine/core/Text.h"
#include "engine/core/Time.h"
#include "framework/Messaging/MessageRouter.h"
#include "framework/UI/UIManager.h"
#include "source/Common/Bindings/InputFieldBinding.h"
#include "source/Features/Alliance/AllianceFacade.h"
#include "source/Features/Alliance/AllianceMessages.h"
#include "source/Features/Alliance/AllianceServiceOnline.h"
#include "source/Features/Alliance/AllianceStates.h"
#include "source/Features/Alliance/PlayerItemAllianceEvent.h"
#include "source/Features/Alliance/ShowAllianceJoinedStateQueueCommand.h"
#include "source/Features/LiveOps/LiveOpsEventFacade.h"
#include "source/Features/LiveOps/LiveOpsMessages.h"
#include "source/Game/Account/AccountSystem.h"
#include "source/Game/Dialogs/ActionDialogHelper.h"
#include "source/Game/Inventory/InventoryFacade.h"
#include "source/Game/Inventory/InventoryMessages.h"
#include "source/Game/Links/DeepLinkCommand.h"
#include "source/Game/Scenes/QuibStateManager.h"
#include "source/Game/Screens/UIStateConstants.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

using Morvent::MessageRouter;
using Morvent::UIManager;
using State = UIStateConstants;

// ---- Other alliances

void AllianceFacade::GetRecommendedAlliances(
    Engine::Callback<void(const std::vector<SearchAllianceResult>&, int32_t)> found) {
  _allianceService->GetRecommendedAlliances(std::move(found));
}
void AllianceFacade::UpdateCachedRecommendedAlliances(const std::vector<SearchAllianceResult>& alliances,
                                                      int32_t resultsPerPage) {
  _allRecommendedAlliances.clear();
  for (const SearchAllianceResult& alliance : alliances) {
    _allRecommendedAlliances.push_back(std::make_shared<SearchAllianceResult>(alliance));
  }
  _recommendedPerPage = resultsPerPage > 0 ? resultsPerPage : int32_t(alliances.size());
  _pageCount = 0;
}

// The last page is filled up with alliances of the first one, but no page shows an alliance twice.
std::vector<std::shared_ptr<SearchAllianceResult>> AllianceFacade::GetRecommendedAlliances() {
  std::vector<std::shared_ptr<SearchAllianceResult>> page;
  const auto count = int32_t(_allRecommendedAlliances.size());
  if (count == 0) return page;
  for (int32_t i = 0; i < std::min(_recommendedPerPage, count); ++i) {
    page.push_back(_allRecommendedAlliances[size_t((_recommendedPerPage * _pageCount + i) % count)]);
  }
  if (_recommendedPerPage * ++_pageCount >= count) _allRecommendedAlliances.clear();
  return page;
}

void AllianceFacade::DoSearchAlliances(Id query, Results found) {
  static constexpr size_t MIN_QUERY_LENGTH = 3;
  if (Engine::ToUtf16(InputFieldBinding::SafeTrim(query)).size() < MIN_QUERY_LENGTH) {
    return MessageRouter::RaiseMessage(
        AllianceErrorNotificationMessage{.EClientErrorType = EClientErrorType::AllianceSearchQueryMinLength});
  }
  _allianceService->DoSearchAlliances(query, std::move(found));
}
void AllianceFacade::FindAllianceById(Id allianceId, Engine::Callback<void(const SearchAllianceResult&)> found) {
  _allianceService->FindAllianceById(allianceId, std::move(found));
}
void AllianceFacade::RequestInviteToAlliance(Id allianceId, Id message, Done success, Done failure) {
  _allianceService->RequestInviteToAlliance(allianceId, message, std::move(success), std::move(failure));
}

void AllianceFacade::GetAllianceLeaderboard(bool isGlobal, RowsListener callback) {
  static constexpr double heldSeconds = 5;
  Ranking& ranking = _rankings[isGlobal];
  if (ranking.ReceivedAt && Engine::Time::UnscaledNow() - *ranking.ReceivedAt < heldSeconds)
    return callback(ranking.Rows);
  if (const auto callbacks = ranking.PendingCallbacks.lock()) return callbacks->push_back(std::move(callback));
  const auto callbacks = std::make_shared<std::vector<RowsListener>>(1, std::move(callback));
  ranking.PendingCallbacks = callbacks;
  const auto handleRanking = [&ranking, callbacks](const std::vector<Row>& rows, const Row& own) {
    ranking.Rows = rows;
    ranking.Own = own;
    ranking.ReceivedAt = Engine::Time::UnscaledNow();
    for (const RowsListener& waiting : *callbacks) waiting(rows);
  };
  _allianceService->GetAllianceLeaderboard(isGlobal, Engine::Bind(this, handleRanking));
}

// ---- The events of the player's alliance

static bool HasScored(const SharedItemAllianceEvent& event, const std::string& playerId) {
  return std::ranges::find(event.PlayerScores, playerId, &PlayerScore::Id) != event.PlayerScores.end();
}

std::vector<AllianceFacade::PlayerEvent> AllianceFacade::GetPlayerAllianceEvents() const {
  std::vector<PlayerEvent> events;
  if (!PlayerItemAlliance || !_liveOpsEventFacade) return events;
  for (const auto& playerEvent : _liveOpsEventFacade->GetPlayerEvents(ELiveOpsEventState::Unknown)) {
    auto event = std::dynamic_pointer_cast<PlayerItemAllianceEvent>(playerEvent);
    if (!event) continue;
    const auto shared = PlayerItemAlliance->GetEvent(event->ItemId);
    const bool takesPart = shared && HasScored(*shared, AccountSystem::Instance().Owner());
    if (takesPart || event->GetCurrentState() == ELiveOpsEventState::Preview) events.push_back(std::move(event));
  }
  return events;
}

AllianceEventRewardTier AllianceFacade::GetCurrentAllianceEventRewardTier(const SharedItemAllianceEvent& event,
                                                                          std::vector<int32_t> tiers) {
  std::ranges::sort(tiers);
  const int32_t score = std::min(event.TotalScore, tiers.back());
  const auto next = std::ranges::upper_bound(tiers, score);
  const bool isLast = next == tiers.end();
  return {.Level = int32_t(next - tiers.begin()),
          .StartScore = next == tiers.begin() ? 0 : *(next - 1),
          .EndScore = isLast ? tiers.back() : *next,
          .CurrentScore = score,
          .IsLastTier = isLast};
}

std::vector<PlayerScore> AllianceFacade::GetAllianceEventRankList(const SharedItemAllianceEvent& event) const {
  std::vector<PlayerScore> ranks;
  for (const PlayerScore& score : event.PlayerScores) {
    if (FindPlayerInAlliance(score.Id)) ranks.push_back(score);
  }
  std::ranges::stable_sort(ranks, std::greater(), &PlayerScore::Score);
  return ranks;
}

void AllianceFacade::ClaimReward(const PlayerEvent& playerEvent, Engine::Callback<void(const Drops&)> claimed) {
  const std::string id = playerEvent->PlayerItemId;
  _allianceService->ClaimActivityReward(id, [id, claimed = std::move(claimed)](const auto& drops) {
    MessageRouter::RaiseMessage(RewardDropMessage{.RewardId = id, .Drops = drops});
    claimed(drops);
  });
  playerEvent->ForceClaimedState();
  _inventoryFacade->RefreshItemByUniqueId(id, [](const auto&) {  // else the event's card might still offer the reward
    MessageRouter::RaiseMessage(LiveOpsEventsUpdatedMessage{EUpdateEventFlag::Alliance});
  });
}

// ---- Screens

static std::pair<std::string, Engine::Any> HubFor(const AllianceFacade& facade) {
  if (facade.IsPlayerInAlliance()) return {State::ALLIANCE_JOINED_ACTIVITIES, {}};
  return {AllianceStates::ALLIANCES_CONTENT, EAllianceJoinerTab::Recommended};
}

void AllianceFacade::OpenAllianceUI() const {
  if (The<QuibStateManager>()->CurrentState() == GameState::AllianceWars) {
    const auto shown = UIManager::Instance().CurrentStates();
    return UIManager::Instance().ChangeState(AllianceStates::ALLIANCE_WARS_CHAT_POPUP,
                                             shown.empty() ? "" : shown.back());
  }
  const auto [state, context] = HubFor(*this);
  UIManager::Instance().ChangeState(state, context);
}
std::shared_ptr<SetUiStatesCommand> AllianceFacade::GetOpenAllianceUIDeepLink() const {
  const auto [state, context] = HubFor(*this);
  return std::make_shared<SetUiStatesCommand>(state, context);
}
void AllianceFacade::OpenTopAlliancesPopup() const {
  UIManager::Instance().ChangeState(AllianceStates::TOP_ALLIANCES_POPUP, EAllianceJoinerTab::TopGlobal);
}

void AllianceFacade::OpenEditAllianceUI() const {
  if (!CanEditAllianceDetails()) return;
  const Quib::PlayerItemAlliance& own = *PlayerItemAlliance;
  UIManager::Instance().ChangeState(AllianceStates::ALLIANCE_EDIT_POPUP,
                                    AllianceSetupContext{.AllianceId = own.AllianceId,
                                                         .Details = {.Name = own.Name,
                                                                     .Description = own.Description,
                                                                     .FlagSourceId = own.FlagSourceId,
                                                                     .FlagPaletteId = own.FlagPaletteId,
                                                                     .Policy = own.Policy,
                                                                     .MinimumLevel = own.MinimumEntryLevel,
                                                                     .MinimumTrophyCount = own.MinimumTrophyCount}});
}

void AllianceFacade::OpenJoinNewAlliancePopup(Done confirm, Done cancel) const {
  const std::string key = "alliance_disco_join_new_alliance_popup_";
  ActionDialogHelper::ShowDialog(std::move(confirm), EActionDialogueType::ConfirmOrCancel, key + "title",
                                 key + "description", key + "confirmation_btn", "bt_cancel", true, std::move(cancel),
                                 1);
}
void AllianceFacade::ShowAllianceJoinedFeedbackPopup(const AllianceCreateJoinContext& context) const {
  UIManager::Instance().ChangeState(State::ALLIANCE_CREATED, context);
}

}  // namespace Quib
