#pragma once

#include "engine/core/Routine.h"
#include "source/Common/FSM/FSMButtonViewModel.h"

namespace Quib {

class ActInfo;

// The picture of an act's region. If the act has just opened, a lock falls off.
class CampaignRegionViewModel : public FSMButtonViewModel {
 public:
  PropertyBinding<std::string> Name, Title;
  PropertyBinding<std::string> ConcludedStages;  // "3/12"
  PropertyBinding<std::string> CampaignRegionImagePath;
  PropertyBinding<bool> Available, EnableToggle, RecentlyUnlocked;
  PropertyBinding<bool> ShowsLevel;  // the player's level is too low for a closed act, and its lock doesn't show that

  void SetData(const Engine::Any& data) override;  // an ActInfo
  void OnShow() override;
  void OnHide() override;

 private:
  Engine::Routine ShowUnlocking();

  float _unlockAnimationDelay = 1;
  std::shared_ptr<ActInfo> _act;
  Engine::RoutineHandle _unlocking;
  DESCRIBED(CampaignRegionViewModel)
};

}  // namespace Quib
