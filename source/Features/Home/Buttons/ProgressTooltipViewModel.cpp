#include "source/Features/Home/Buttons/ProgressTooltipViewModel.h"

#include "engine/animation/Animator.h"
#include "framework/Messaging/MessageRouter.h"
#include "source/Common/Util/StringUtils.h"
#include "source/Features/Goals/DailyGoalOrQuestInfo.h"
#include "source/Features/Goals/DailyGoalsAndQuestsFacade.h"
#include "source/Features/Goals/GoalMessages.h"
#include "source/Game/Queue/QueueService.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(ProgressTooltipViewModel, InitializableViewModel, ReadyToClaimBinding, TitleBinding, ProgressTextBinding,
         ProgressFillBinding, OnAnimationStateOut, _animator, _toastFilledDuration, _progressFillDuration);

void ProgressTooltipViewModel::Initialize() {
  Morvent::MessageRouter::AddListener<TooltipItemMessage>(Engine::Bind<&ProgressTooltipViewModel::HandleItem>(this));
}

void ProgressTooltipViewModel::OnHide() {
  StopRoutine(_showing);
  if (_animator) {  // otherwise the tooltip would appear again with the screen, and never disappear
    _animator->SetBool("isEvent", false);
    _animator->SetBool("display", false);
  }
  InitializableViewModel::OnHide();
}

void ProgressTooltipViewModel::HandleItem(const TooltipItemMessage& message) {
  if (!IsShown() || !message.Item) return;
  StopRoutine(_showing);
  _showing = StartRoutine(Show(message.Item));
}

Engine::Routine ProgressTooltipViewModel::Show(std::shared_ptr<DailyGoalOrQuestInfo> item) {
  co_await Engine::Until([this] { return _animator->IsInitialized(); });
  if (item->TotalProgress < 1) co_return;
  const bool isClaimable = item->State == EGoalQuestState::Claimable;
  const auto mainQuest = The<DailyGoalsAndQuestsFacade>()->GetMainHudQuest();
  ReadyToClaimBinding = isClaimable ? PopupState::ReadyToClaim : PopupState::InProgress;
  TitleBinding = StringUtils::TryFormat(item->TitleText, item->TotalProgress);
  ProgressTextBinding = StringUtils::TryFormat("{0}/{1}", item->CurrentProgress, item->TotalProgress);
  _animator->SetBool("isEvent", mainQuest && mainQuest->UniqueId == item->UniqueId);
  _animator->SetBool("display", true);
  for (float time = 0; !isClaimable && time < _progressFillDuration; time += Engine::Time::Delta()) {
    ProgressFillBinding = item->RateProgress() * time / _progressFillDuration;
    co_await Engine::NextFrame();
  }
  ProgressFillBinding = item->RateProgress();
  co_await Engine::NextFrame();
  co_await Engine::Seconds(_toastFilledDuration);
  _animator->SetBool("isEvent", false);
  _animator->SetBool("display", false);
}

void ProgressTooltipViewModel::OnAnimationStateOut() { The<QueueService>()->TryExecute(); }

}  // namespace Quib
