/*
 * Makes a card context for each achievement of the event and, while the screen is shown, holds a
 * top bar and listens for failures and changed competitors. SetData fills the list, and OnShow
 * starts a refresh of the achievements' status. A failure that concerns this event leads back to
 * the previous screen.
 */
#include "source/Features/Zaph/Achievements/ZaphAchievementsViewModel.h"

#include "source/Features/Leaderboards/EventLeaderboardFacade.h"
#include "source/Features/Zaph/Event/ZaphTopBar.h"
#include "source/Features/Zaph/ZaphEventFacade.h"
#include "source/Game/Screens/BackButtonFacade.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(ZaphAchievementsViewModel, ZaphEventPart, AchievementsList);

void ZaphAchievementsViewModel::SetData(const Engine::Any& data) {
  ZaphEventPart::SetData(data);
  // Without data the list becomes empty, so that no cards of an earlier event remain.
  std::vector<ZaphAchievementCardContext> cards;
  if (_data) {
    for (const auto& achievement : _data->BattleAchievements) cards.push_back({achievement, _data});
  }
  AchievementsList = std::move(cards);
}

void ZaphAchievementsViewModel::OnShow() {
  ZaphEventPart::OnShow();
  if (!_data) return;
  const auto events = The<ZaphEventFacade>();
  events->OnZaphStagesFailed.Add(Engine::Bind<&ZaphAchievementsViewModel::HandleStagesFailed>(this));
  events->OnZaphBattleAchievementsStatusFailed.Add(Engine::Bind<&ZaphAchievementsViewModel::HandleStatusFailed>(this));
  // Comes after the failure handlers are added, so that a failure reported during the call itself
  // still reaches HandleStatusFailed.
  events->TryRefreshBattleAchievementStatus(_data);
  The<EventLeaderboardFacade>()->OnCompetitorsUpdated.Add(
      Engine::Bind<&ZaphAchievementsViewModel::HandleCompetitors>(this));
  _bar = HoldZaphTopBar({_data}, 0);
}

void ZaphAchievementsViewModel::OnHide() {
  const auto events = The<ZaphEventFacade>();
  events->OnZaphStagesFailed.Remove(Engine::Bind<&ZaphAchievementsViewModel::HandleStagesFailed>(this));
  events->OnZaphBattleAchievementsStatusFailed.Remove(
      Engine::Bind<&ZaphAchievementsViewModel::HandleStatusFailed>(this));
  The<EventLeaderboardFacade>()->OnCompetitorsUpdated.Remove(
      Engine::Bind<&ZaphAchievementsViewModel::HandleCompetitors>(this));
  _bar = nullptr;
  ZaphEventPart::OnHide();
}

void ZaphAchievementsViewModel::HandleCompetitors(const std::vector<EventLeaderboardCompetitor>&) {
  // Asks for the bar anew, just as OnShow did, and replaces the old hold. The competitors passed
  // in aren't read.
  _bar = HoldZaphTopBar({_data}, 0);
}

// If the stages or the achievements' status can't be loaded, the cards would never finish loading.
void ZaphAchievementsViewModel::HandleStagesFailed(const std::shared_ptr<ZaphEventInfo>& event) {
  if (event == _data) The<BackButtonFacade>()->GoBack();
}
void ZaphAchievementsViewModel::HandleStatusFailed(const std::string& eventId) {
  // This failure names the event by its id, while the stages' failure brings the event object.
  // Both handlers ignore other events.
  if (eventId == _data->Id) The<BackButtonFacade>()->GoBack();
}

}  // namespace Quib
