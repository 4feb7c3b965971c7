#include "source/Game/Screens/Unused/DateActivator.h"

#include "engine/core/DateTime.h"
#include "engine/core/Time.h"
#include "source/Game/Services/GlobalTimeFacade.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(DateActivator, Engine::Component, _startDate, _endDate, _mode, _targetObjects, _canvasGroup, _meshRenderer,
         _durationTime);

void DateActivator::HandleCreation() {
  _startTime = Engine::Time::Now();
  Fade(0);
  RunActivationCheck();
}

// The local time of the device, used until the server has told its time.
static int64_t TimeOfDevice() { return int64_t(Engine::Time::Utc().ToLocal().UnixSeconds()) * 1000; }

void DateActivator::RunActivationCheck() {
  const int64_t serverTime = The<GlobalTimeFacade>()->ServerTime();
  const int64_t now = serverTime < 0 ? TimeOfDevice() : serverTime;
  SetSplashScreenHalloween(now);
  const bool isFading = _canvasGroup && IsWanted(now) && _canvasGroup->Alpha < 1;
  if (serverTime >= 0 && !isFading) SetEnabled(false);
}

bool DateActivator::IsWanted(int64_t time) const {
  const bool isInside = _startDate <= time && time <= _endDate;
  return isInside == (_mode == ActivationMode::ActivateWhenInsideRange);
}

void DateActivator::SetSplashScreenHalloween(int64_t time) {
  const bool isWanted = IsWanted(time);
  if (_canvasGroup) {
    const float age = float(Engine::Time::Now() - _startTime);
    return Fade(!isWanted ? 0 : age < _durationTime ? age / _durationTime : 1);
  }
  for (const auto& object : _targetObjects) {
    if (object) object->SetActive(isWanted);
  }
}

void DateActivator::Fade(float alpha) {
  if (_canvasGroup) _canvasGroup->Alpha = alpha;
  if (!_meshRenderer) return;
  for (const auto& material : _meshRenderer->Materials()) {
    if (material) material->Set("_TintColor", Engine::Color{1, 1, 1, alpha});
  }
}

}  // namespace Quib
