#pragma once

#include "source/Common/ViewModels/InitializableViewModel.h"

namespace Engine {
struct Animator;
}

namespace Quib {

class DailyGoalOrQuestInfo;
struct TooltipItemMessage;

// Shows the player's progress in a goal or quest for a moment.
class ProgressTooltipViewModel : public InitializableViewModel {
 public:
  NESTED_ENUM(PopupState, InProgress = 0, ReadyToClaim = 1)

  PropertyBinding<PopupState> ReadyToClaimBinding;
  PropertyBinding<std::string> TitleBinding, ProgressTextBinding;
  PropertyBinding<float> ProgressFillBinding;  // 0..1

  void Initialize() override;
  void OnHide() override;
  void OnAnimationStateOut();  // the tooltip has disappeared, so the next one may come

 private:
  void HandleItem(const TooltipItemMessage& message);
  Engine::Routine Show(std::shared_ptr<DailyGoalOrQuestInfo> item);

  Engine::Ref<Engine::Animator> _animator;
  float _toastFilledDuration = 1.5f, _progressFillDuration = 1.5f;  // seconds
  Engine::RoutineHandle _showing;
  DESCRIBED(ProgressTooltipViewModel)
};

}  // namespace Quib
