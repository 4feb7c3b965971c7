#include "source/Features/Zaph/Event/ZaphTabsViewModel.h"

#include "framework/UI/UIManager.h"
#include "source/Common/ViewModels/ShowPart.h"
#include "source/Features/Leaderboards/EventLeaderboardFacade.h"
#include "source/Features/Zaph/ZaphBadges.h"
#include "source/Features/Zaph/ZaphEventFacade.h"
#include "source/Features/Zaph/ZaphEventStageInfo.h"
#include "source/Features/Zaph/ZaphStates.h"
#include "source/Game/Badges/NotificationBadgeManager.h"
#include "source/Game/Dialogs/MessageBoxHelper.h"
#include "source/Game/Screens/BackButtonFacade.h"
#include "source/Game/Screens/UIManagerUtils.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(ZaphTabsViewModel, ZaphEventPart, Title, ShowTabs, StagesTabSelected, AchievementsTabSelected,
         AchievementTabLocked, AchievementTabRecentlyUnlocked, ShowClaimAvailableBadge, OnStagesTabClicked,
         OnAchievementTabClicked, _score);

void ZaphTabsViewModel::OnShow() {
  ZaphEventPart::OnShow();
  if (!_data) return;
  const auto events = The<ZaphEventFacade>();
  events->OnZaphStagesCacheUpdated.Add(Engine::Bind<&ZaphTabsViewModel::HandleStages>(this));
  events->OnZaphStageStatusUpdated.Add(Engine::Bind<&ZaphTabsViewModel::HandleStage>(this));
  NotificationBadgeManager::Instance().Counted.Add(Engine::Bind<&ZaphTabsViewModel::ShowBadge>(this));
  Title = _data->TitleKey;
  UpdateVisuals();
  The<EventLeaderboardFacade>()->OnEventListHasChanged().Add(Engine::Bind<&ZaphTabsViewModel::ShowScore>(this));
  ShowScore();
}

void ZaphTabsViewModel::OnHide() {
  const auto events = The<ZaphEventFacade>();
  events->OnZaphStagesCacheUpdated.Remove(Engine::Bind<&ZaphTabsViewModel::HandleStages>(this));
  events->OnZaphStageStatusUpdated.Remove(Engine::Bind<&ZaphTabsViewModel::HandleStage>(this));
  NotificationBadgeManager::Instance().Counted.Remove(Engine::Bind<&ZaphTabsViewModel::ShowBadge>(this));
  The<EventLeaderboardFacade>()->OnEventListHasChanged().Remove(Engine::Bind<&ZaphTabsViewModel::ShowScore>(this));
  ShowPart(_score, {});
  ZaphEventPart::OnHide();
}

// ---- Content

void ZaphTabsViewModel::UpdateVisuals() {
  const auto& stages = The<ZaphEventFacade>()->GetCachedStages(_data);
  ShowTabs = !stages.empty();
  AchievementTabLocked = stages.empty() || !stages.front()->IsBeaten();
  AchievementTabRecentlyUnlocked = !stages.empty() && std::exchange(_data->AchievementsRecentlyUnlocked, false);
  ShowBadge();
  ShowSelection();
}

void ZaphTabsViewModel::ShowBadge() {
  ShowClaimAvailableBadge =
      _data && ShowTabs &&
      NotificationBadgeManager::Instance().GetNotificationValue<ZaphAchievementsNotificationBadgeNode>(_data->Id) > 0;
}

void ZaphTabsViewModel::ShowScore() {
  const auto race = The<EventLeaderboardFacade>()->GetEventLeaderboardInfo(_data->RelatedLeaderboardInstanceId);
  ShowPart(_score, race ? Engine::Any(race) : Engine::Any());
}

void ZaphTabsViewModel::ShowSelection() {
  AchievementsTabSelected = UIManagerUtils::IsAtUIState(ZaphStates::ZAPH_ACHIEVEMENTS);
  StagesTabSelected = !AchievementsTabSelected;
}

void ZaphTabsViewModel::HandleStages(const std::shared_ptr<ZaphEventInfo>& event) {
  if (event == _data) UpdateVisuals();
}
void ZaphTabsViewModel::HandleStage(const std::shared_ptr<ZaphEventStageInfo>& stage) {
  if (stage->RelatedEvent == _data.get()) UpdateVisuals();
}

// ---- Taps

void ZaphTabsViewModel::Open(const std::string& state, const std::shared_ptr<ZaphEventInfo>& event) {
  The<BackButtonFacade>()->RemoveLastStateEntry();
  Morvent::UIManager::Instance().ChangeState(state, event);
}

void ZaphTabsViewModel::OnAchievementTabClicked() {
  if (AchievementTabLocked) {
    MessageBoxHelper{"zaph_rnd_popup_achievements_locked_msg", "zaph_rnd_popup_achievements_locked_title"}
        .ShowMessageBox();
  } else if (!AchievementsTabSelected) {
    Open(ZaphStates::ZAPH_ACHIEVEMENTS, _data);
  }
}
void ZaphTabsViewModel::OnStagesTabClicked() {
  if (!StagesTabSelected) Open(ZaphStates::ZAPH_EVENT, _data);
}

}  // namespace Quib
