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
  static constexpr double calm = 60, soon = 900;
  const double now = Engine::Time::Real();
  if (_loadedAt > 0 && now - _loadedAt > calm) _pause.Reset();
  _pause.IncrementWaitingTime();
  _lastAt = now;
  _loadedAt = 0;
  if (!failure.empty()) _rememberedUntil[failure] = std::max(_rememberedUntil[failure], now + soon);
}

void FailedStarts::HandleLoaded() { _loadedAt = Engine::Time::Real(); }

int32_t FailedStarts::SecondsToWait() const {
  if (_pause.AttemptCount() == 0) return 0;
  return int32_t(std::ceil(_lastAt + _pause.CurrentWaitingTime() - Engine::Time::Real()));
}

// ---- Failures that come back after a restart

bool FailedStarts::IsRestartUseless(const std::string& failure) {
  static constexpr double memory = 3600;
  const double now = Engine::Time::Real();
  const auto known = _rememberedUntil.find(failure);
  if (known == _rememberedUntil.end() || known->second <= now) return _uselessScopes > 0;
  known->second = now + memory;
  return true;
}

}  // namespace Quib
