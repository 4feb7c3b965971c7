#include "source/Features/Gacha/Wheel/RouletteBehaviorBinding.h"

#include "engine/animation/Animator.h"
#include "engine/core/Random.h"
#include "framework/Messaging/MessageRouter.h"
#include "source/Common/ViewModels/ViewModel.h"

namespace Quib {

DESCRIBE(RouletteBehaviorBinding, Binding, OnSpinEndMethodBinding, TargetObject, _minFullSpeedTime);

void RouletteBehaviorBinding::HandleCreation() {
  for (ViewModel* viewModel : Owner().FindAll<ViewModel>()) {
    if (!viewModel->GetType().FindOperation(OnSpinEndMethodBinding)) continue;
    _baseViewModel = viewModel;
    break;
  }
  _animator = Owner().FindAbove<Engine::Animator>();
}

void RouletteBehaviorBinding::HandleEnable() {
  Binding::HandleEnable();
  _currentState = StateIdle;
  Morvent::MessageRouter::AddListener<GachaResetMessage>(Engine::Bind<&RouletteBehaviorBinding::OnGachaReset>(this));
}

void RouletteBehaviorBinding::HandleDisable() {
  Morvent::MessageRouter::RemoveListener<GachaResetMessage>(Engine::Bind<&RouletteBehaviorBinding::OnGachaReset>(this));
}

void RouletteBehaviorBinding::OnGachaReset(const GachaResetMessage&) { _currentState = StateIdle; }

void RouletteBehaviorBinding::SetValue(const Engine::Any& value) {
  const auto* order = value.As<RouletteBehavior>();
  if (!order) return;
  switch (order->SpinStatus) {
    case GachaFacade::ESpinStatus::Spinning:
      if (Running()) return;
      _elapsedTime = 0;
      _resultOk = false;
      _currentState = StateAccell;
      break;
    case GachaFacade::ESpinStatus::SpinFail:
    case GachaFacade::ESpinStatus::Ready:
      if (Running()) ApplyResult(*order);
      break;
    case GachaFacade::ESpinStatus::Skip:
      _currentState = StateSkip;
      ApplyResult(*order);
      break;
  }
}

void RouletteBehaviorBinding::ApplyResult(const RouletteBehavior& order) {
  _behavior = order.Behavior;
  _finalStopAngle = 360 - 360 * float(order.Result) / float(std::max(order.SlotCount, 1));
  _resultOk = true;
}

void RouletteBehaviorBinding::HandleFrame() {
  if (_currentState == StateAccell) {
    SetTrigger("spin_start");
    _currentState = StateFullSpeed;
  } else if (_currentState == StateFullSpeed) {
    _elapsedTime += Engine::Time::Delta();
    if (_elapsedTime > _minFullSpeedTime) _currentState = StateCheckResult;
  } else if (_currentState == StateCheckResult) {
    if (!_resultOk) return;
    TurnWheel();
    SetTrigger(ChooseEnding());
    _currentState = StateDecel;
  } else if (_currentState == StateDecel) {
    if (HasStopped()) _currentState = StateEnd;
  } else if (_currentState == StateEnd) {
    EndSpin();
  } else if (_currentState == StateSkip) {
    TurnWheel();
    SetTrigger("skip_animation");
    EndSpin();
  }
}

void RouletteBehaviorBinding::TurnWheel() {
  if (TargetObject) TargetObject->SetLocalAngles({0, 0, _finalStopAngle});
}

void RouletteBehaviorBinding::SetTrigger(const char* trigger) {
  if (_animator) _animator->SetTrigger(trigger);
}

const char* RouletteBehaviorBinding::ChooseEnding() const {
  if (_behavior.empty()) return "spin_end_03";
  switch (_behavior[size_t(Engine::Random::Range(0, int32_t(_behavior.size())))]) {
    case EGachaBehavior::SpinSlow:
      return "spin_end_01";
    case EGachaBehavior::SpinSlowBounce:
      return "spin_end_02";
    case EGachaBehavior::SpinNormal:
      return "spin_end_03";
    case EGachaBehavior::Jackpot:
      return "spin_end_jackpot";
    default:
      return "spin_end_04";
  }
}

// A wheel without an animator stops at once.
bool RouletteBehaviorBinding::HasStopped() const {
  if (!_animator) return true;
  const Engine::StateInfo state = _animator->State();
  return state.IsNamed("prize_shake") || state.IsNamed("prize_jackpot_shake") || state.IsNamed("Normal");
}

void RouletteBehaviorBinding::EndSpin() {
  _currentState = StateIdle;
  if (!_baseViewModel) return;
  ViewModel* viewModel = _baseViewModel.Get();
  const auto* operation = viewModel->GetType().FindOperation(OnSpinEndMethodBinding);
  viewModel->CallLater(0, Engine::Bind(viewModel, [viewModel, operation] { operation->Call(*viewModel, {}); }));
}

}  // namespace Quib
