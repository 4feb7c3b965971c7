#pragma once

#include "source/Features/Zaph/Event/ZaphEventPart.h"

namespace Quib {

// The tabs of an event: its stages, and its achievements, which open when the first stage is won.
class ZaphTabsViewModel : public ZaphEventPart {
 public:
  PropertyBinding<std::string> Title;  // the key of the event's title
  PropertyBinding<bool> ShowTabs, StagesTabSelected, AchievementsTabSelected;
  PropertyBinding<bool> AchievementTabLocked, AchievementTabRecentlyUnlocked;
  PropertyBinding<bool> ShowClaimAvailableBadge;

  void OnShow() override;
  void OnHide() override;
  void OnStagesTabClicked();
  void OnAchievementTabClicked();

  // Replaces the other tab, so that the back button leaves the event.
  static void Open(const std::string& state, const std::shared_ptr<ZaphEventInfo>& event);

 private:
  void UpdateVisuals();
  void ShowBadge();
  void ShowSelection();
  void ShowScore();
  void HandleStages(const std::shared_ptr<ZaphEventInfo>& event);
  void HandleStage(const std::shared_ptr<ZaphEventStageInfo>& stage);

  Engine::Ref<ViewModel> _score;  // the points in the event's leaderboard; may be missing
  DESCRIBED(ZaphTabsViewModel)
};

}  // namespace Quib
