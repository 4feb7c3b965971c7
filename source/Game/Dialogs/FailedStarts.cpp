#include "source/Game/Dialogs/FailedStarts.h"

#include <cmath>

#include "engine/core/Time.h"
#include "source/Common/Errors/ErrorNotificationMessage.h"

namespace Quib {

std::string FailedStarts::NameOf(const ErrorNotificationMessage& failure) {
  if (failure.Service == EServiceErrorGroup::Account) return "";
  return Engine::EnumName(failure.Service) + " " + std::to_string(failure.Code) + " " + failure.Message;
}

// ---- The pause before the next start

void FailedStarts::Add(const std::string& failure) {
  static constexpr double calm = 60;
  const double now = Engine::Time::Real();
  if (_loadedAt > 0 && now - _loadedAt > calm) _pause.Reset();
  _pause.IncrementWaitingTime();
  _lastAt = now;
  _loadedAt = 0;
  if (!failure.empty()) _unhelped[failure] = now;
}

void FailedStarts::HandleLoaded() { _loadedAt = Engine::Time::Real(); }

int32_t FailedStarts::SecondsToWait() const {
  if (_pause.AttemptCount() == 0) return 0;
  return int32_t(std::ceil(_lastAt + _pause.CurrentWaitingTime() - Engine::Time::Real()));
}

// ---- What they haven't helped against

bool FailedStarts::HaveNotHelped(const std::string& failure) {
  static constexpr double memory = 600;
  const auto known = _unhelped.find(failure);
  if (known == _unhelped.end()) return _inVain > 0;
  const double last = std::exchange(known->second, Engine::Time::Real());
  return _inVain > 0 || Engine::Time::Real() - last < memory;
}

}  // namespace Quib
