#pragma once

#include "engine/core/Routine.h"
#include "source/Common/ViewModels/ViewModel.h"

namespace Quib {

// Lets the town live while home is the screen: its camera, the player's touches, its sounds.
class HomeScreenTransitionController : public ViewModel {
 public:
  PropertyBinding<bool> OnHomeVisible;  // until half a second after the player has left

  void OnSceneStart() override;
  void HandleEnable() override;
  void HandleDisable() override;
  void HandleDestruction() override;

  void DeactivateHomeScreen();

 private:
  void FollowState(const std::string& previous, const std::string& next, int32_t layer, const Engine::Any&);
  void ActivateHomeScreen();
  Engine::Routine HideTown();
  void SetHomeVisible(bool isVisible);

  Engine::RoutineHandle _hiding;
  DESCRIBED(HomeScreenTransitionController)
};

}  // namespace Quib
