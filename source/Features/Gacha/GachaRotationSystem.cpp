#include "source/Features/Gacha/GachaRotationSystem.h"

#include "source/Features/Gacha/GachaSetupLoader.h"
#include "source/Game/Catalogue/Models/PrioritizedModelReference.h"
#include "source/Game/Services/GlobalTimeFacade.h"

namespace Quib {

GachaRotationSystem::GachaRotationSystem(Engine::Ref<GachaSetupLoader> setups,
                                         Engine::Ref<GlobalTimeFacade> globalTimeFacade)
    : _setups(std::move(setups)), _globalTimeFacade(std::move(globalTimeFacade)) {}

bool GachaRotationSystem::CurrentGachaHasRotation() const { return _reference && _reference->NextRotationTime > 0; }
int64_t GachaRotationSystem::NextRotationTime() const {
  return CurrentGachaHasRotation() ? _reference->NextRotationTime : 0;
}
int64_t GachaRotationSystem::TimeLeftToNextRotation() const {
  return std::max<int64_t>(0, NextRotationTime() - _globalTimeFacade->ServerTime());
}

// ---- Waiting for the next wheel

void GachaRotationSystem::SetGachaConfigurationItem(std::shared_ptr<PrioritizedModelReference> reference) {
  if (_reference == reference) return;
  _reference = std::move(reference);
  WaitForRotation();
}
void GachaRotationSystem::StartGachaRotationTimer() {
  _isTimerOn = true;
  WaitForRotation();
}
void GachaRotationSystem::StopGachaRotationTimer() {
  _isTimerOn = false;
  _next.Clear();
}
void GachaRotationSystem::WaitForRotation() {
  if (_isTimerOn && CurrentGachaHasRotation()) {
    _next.Set(_reference->NextRotationTime);
  } else {
    _next.Clear();
  }
}
void GachaRotationSystem::HandleTime() {
  if (_rotated == _reference) {
    RequestNextTime();
  } else {
    RotateGacha();
  }
}

// ---- Replacing the wheel

// A wheel is replaced only once, even if the server repeatedly fails to send the time of the next change.
void GachaRotationSystem::RotateGacha() {
  if (!IsDue() || _isWaiting || _rotated == _reference || _reference->ModelReferences.empty()) return;
  _rotated = _reference;
  _reference->CurrentPosition =
      int16_t((_reference->CurrentPosition + 1) % int32_t(_reference->ModelReferences.size()));
  RequestNextTime();
}

void GachaRotationSystem::RequestNextTime() {
  _isWaiting = true;
  _setups->RefreshGacha(Engine::Bind<&GachaRotationSystem::ApplyNextTime>(this));
}

void GachaRotationSystem::ApplyNextTime(const Items&) {
  static constexpr int64_t pause = 60'000;
  _isWaiting = false;
  if (_reference) SetGachaConfigurationItem(_setups->GetGachaReferenceByTag(_reference->Tag));
  if (IsDue()) {  // the server has sent no later time
    _rotated = _reference;
    if (_isTimerOn) _next.Set(_globalTimeFacade->ServerTime() + pause);
  }
  OnGachaRotated.Raise();
}

}  // namespace Quib
