#pragma once

#include <deque>

#include "source/Common/ViewModels/InitializableViewModel.h"

namespace Quib {

class BattleAchievementFeedbackItemViewModel;
struct BattleAchievementFeedbackContext;
struct BattleAchievementFeedbackMessage;

// The player's achievements during the battle: a ribbon for each, one after the other.
class BattleAchievementFeedbackViewModel : public InitializableViewModel {
 public:
  void Initialize() override;
  void OnHide() override;

 private:
  void OnAchieve(const BattleAchievementFeedbackMessage& message);
  void InterruptQueue();  // the waiting ones are shown with the next achievement
  Engine::Routine ShowAll();

  float _feedbackTimeOnScreen = 3, _feedbackExitTime = 1;  // seconds
  Engine::Ref<BattleAchievementFeedbackItemViewModel> _itemViewModel;
  std::deque<std::shared_ptr<const BattleAchievementFeedbackContext>> _battleAchievementFeedbackQueue;
  Engine::RoutineHandle _showing;
  DESCRIBED(BattleAchievementFeedbackViewModel)
};

}  // namespace Quib
