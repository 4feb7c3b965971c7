#pragma once

#include "engine/core/Routine.h"
#include "source/Common/ViewModels/ViewModel.h"

namespace Quib {

// Switches the town on while the home screen is open: its camera, touches and sounds.
class HomeScreenTransitionController : public ViewModel {
 public:
  PropertyBinding<bool> OnHomeVisible;  // stays true for half a second after the player has left

  void OnSceneStart() override;
  void HandleEnable() override;
  void HandleDisable() override;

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
