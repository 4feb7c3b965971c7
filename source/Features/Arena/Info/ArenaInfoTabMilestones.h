#pragma once

#include "source/Common/Bindings/RawImageBindingSetup.h"
#include "source/Features/Arena/Info/ArenaInfoTab.h"
#include "source/Features/Arena/Info/ArenaTournamentMilestoneItemViewModel.h"
#include "source/Game/Services/ServerCountdown.h"

namespace Quib {

// A tournament's rewards for points, and how many the player has reached.
class ArenaInfoTabMilestones : public ArenaInfoTab {
 public:
  PropertyBinding<std::string> Description, Timer, TimerLabel, ProgressBarPoints;
  PropertyBinding<float> ProgressBarPercentage;
  PropertyBinding<std::vector<ArenaTournamentMilestoneContext>> Milestones;  // the fewest points first
  PropertyBinding<RawImageBindingSetup> PointsImagePath;

  int32_t GetTabId() const override { return int32_t(EArenaInfoPopupTab::Milestones); }
  void OnDismiss() override;

 protected:
  void ShowTournament(const std::shared_ptr<ArenaTournamentInfo>& tournament) override;

 private:
  ServerCountdown _clock{Timer};
  DESCRIBED(ArenaInfoTabMilestones)
};

}  // namespace Quib
