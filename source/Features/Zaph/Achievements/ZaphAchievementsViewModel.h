/*
 * Declares the part of an event's screen that lists its achievements: SetData provides the cards,
 * and OnShow and OnHide bound the time in which its handlers are registered.
 */
#pragma once

#include "source/Common/Util/SharedGuard.h"
#include "source/Features/Zaph/Event/ZaphEventPart.h"
#include "source/Features/Zaph/ZaphAchievementCardContext.h"

namespace Quib {

struct EventLeaderboardCompetitor;

// The achievements of an event, each on a card.
class ZaphAchievementsViewModel : public ZaphEventPart {
 public:
  PropertyBinding<std::vector<ZaphAchievementCardContext>> AchievementsList;

  void SetData(const Engine::Any& data) override;
  void OnShow() override;
  void OnHide() override;

 private:
  void HandleCompetitors(const std::vector<EventLeaderboardCompetitor>& competitors);
  void HandleStagesFailed(const std::shared_ptr<ZaphEventInfo>& event);
  void HandleStatusFailed(const std::string& eventId);

  // Held from OnShow to OnHide and replaced when the competitors change.
  SharedGuard _bar;
  DESCRIBED(ZaphAchievementsViewModel)
};

}  // namespace Quib
