#include "source/Features/Tower/Screen/EnduranceTowerInitialRewardsViewModel.h"

#include "engine/core/Time.h"
#include "source/Features/Tower/EnduranceTowerEventInfo.h"
#include "source/Features/Tower/EnduranceTowerFacade.h"
#include "source/Game/Dialogs/ClosePopup.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(EnduranceTowerInitialRewardsViewModel, InitializableViewModel, Timer, ProgressBar, InitialRewards,
         AnimateProgressBar, OnClick, ProgressBarFillingSpeed);

void EnduranceTowerInitialRewardsViewModel::SetData(const Engine::Any& data) {
  InitializableViewModel::SetData(data);
  if (const auto* context = data.As<EnduranceTowerInitialRewardsContext>()) _context = *context;
}

void EnduranceTowerInitialRewardsViewModel::OnShow() {
  InitializableViewModel::OnShow();
  const auto towers = The<EnduranceTowerFacade>();
  const auto event = towers->GetCurrentEventInfo();
  const auto progress = towers->GetStashProgress(event ? event->Id() : "");
  _isBarAnimating = false;
  _progress = 0;
  _start = std::max(progress.Normalized - progress.Step, 0.0f);
  _end = _start + progress.Step;
  ProgressBar = _start;
  InitialRewards = _context.ItemDrops;
  ShowTimer();
}
void EnduranceTowerInitialRewardsViewModel::ShowTimer() {
  const auto event = The<EnduranceTowerFacade>()->GetCurrentEventInfo();
  if (event) The<EnduranceTowerFacade>()->StartEventTimer(event->Id(), _clock);
}

void EnduranceTowerInitialRewardsViewModel::OnHide() {
  _clock.Clear();
  InitialRewards = {};
  InitializableViewModel::OnHide();
}

void EnduranceTowerInitialRewardsViewModel::AnimateProgressBar() { _isBarAnimating = true; }
void EnduranceTowerInitialRewardsViewModel::HandleFrame() {
  if (!_isBarAnimating) return;
  _progress += Engine::Time::Delta() * ProgressBarFillingSpeed;
  ProgressBar = Engine::Lerp(_start, _end, _progress);
  _isBarAnimating = _progress <= 1;
}

void EnduranceTowerInitialRewardsViewModel::OnClick() { ClosePopup(*this); }

}  // namespace Quib
