#include "source/Features/BattleView/Hud/BattleAchievementFeedbackViewModel.h"

#include "source/Common/ViewModels/ListenWhileShown.h"
#include "source/Features/BattleView/Hud/BattleAchievementFeedbackItemViewModel.h"
#include "source/Features/BattleView/StatusBarMessages.h"
#include "source/Game/Screens/TutorialStatus.h"

namespace Quib {

DESCRIBE(BattleAchievementFeedbackViewModel, InitializableViewModel, _feedbackTimeOnScreen, _feedbackExitTime,
         _itemViewModel);

void BattleAchievementFeedbackViewModel::Initialize() {
  if (TutorialStatus::IsOnRailsCompleted()) ListenWhileShown<&BattleAchievementFeedbackViewModel::OnAchieve>(this);
}

void BattleAchievementFeedbackViewModel::OnHide() {
  InitializableViewModel::OnHide();
  InterruptQueue();
}

void BattleAchievementFeedbackViewModel::OnAchieve(const BattleAchievementFeedbackMessage& message) {
  _battleAchievementFeedbackQueue.push_back(message.BattleAchievementFeedbackContext);
  if (!_showing.IsRunning()) _showing = StartRoutine(ShowAll());
}

void BattleAchievementFeedbackViewModel::InterruptQueue() {
  if (!_showing.IsRunning()) return;
  StopRoutine(_showing);
  _itemViewModel->HideBattleAchievementImmediately();
}

Engine::Routine BattleAchievementFeedbackViewModel::ShowAll() {
  while (!_battleAchievementFeedbackQueue.empty()) {
    const auto next = std::move(_battleAchievementFeedbackQueue.front());
    _battleAchievementFeedbackQueue.pop_front();
    _itemViewModel->SetData(*next);
    _itemViewModel->ShowBattleAchievement();
    co_await Engine::Seconds(_feedbackTimeOnScreen);
    _itemViewModel->HideBattleAchievement();
    co_await Engine::Seconds(_feedbackExitTime);
    _itemViewModel->HideBattleAchievementImmediately();
  }
}

}  // namespace Quib
