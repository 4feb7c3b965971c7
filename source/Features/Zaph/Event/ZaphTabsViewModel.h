#pragma once

#include "source/Features/Zaph/Event/ZaphEventPart.h"

namespace Quib {

// The tabs of a boss: his stages, and what can be achieved there once the first one is beaten.
class ZaphTabsViewModel : public ZaphEventPart {
 public:
  PropertyBinding<std::string> Title;  // the boss's, a key
  PropertyBinding<bool> ShowTabs, StagesTabSelected, AchievementsTabSelected;
  PropertyBinding<bool> AchievementTabLocked, AchievementTabRecentlyUnlocked;
  PropertyBinding<bool> ShowClaimAvailableBadge;

  void OnShow() override;
  void OnHide() override;
  void OnStagesTabClicked();
  void OnAchievementTabClicked();

  // In place of the other tab: the way back leaves the boss.
  static void Open(const std::string& state, const std::shared_ptr<ZaphEventInfo>& event);

 private:
  void UpdateVisuals();
  void ShowBadge();
  void ShowSelection();
  void ShowScore();
  void HandleStages(const std::shared_ptr<ZaphEventInfo>& event);
  void HandleStage(const std::shared_ptr<ZaphEventStageInfo>& stage);

  Engine::Ref<ViewModel> _score;  // the player's points in the alliances' race; may be missing
  DESCRIBED(ZaphTabsViewModel)
};

}  // namespace Quib
