#pragma once

#include "source/Common/ViewModels/ViewModel.h"

namespace Engine {
struct Animator;
}

namespace Quib {

// The curtain that falls between home and the stage of the missions. It stays closed while one screen replaces the
// other.
class MissionsCurtainTransitionViewModel : public ViewModel {
 public:
  static void StartTransition(const std::string& newState);  // changes to that UI state behind the closed curtain

  void OnShow() override;
  void OnHide() override;

 private:
  Engine::Routine Fall();

  static std::string _transitionState;
  Engine::Ref<Engine::Animator> _animator;
  Engine::RoutineHandle _fall;
  DESCRIBED(MissionsCurtainTransitionViewModel)
};

}  // namespace Quib
