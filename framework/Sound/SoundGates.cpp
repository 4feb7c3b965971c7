#include "framework/Sound/SoundGates.h"

#include "engine/core/Time.h"

namespace Morvent {

bool PlayCountHelper::CheckPlayCount() {
  if (_maxPlayCount <= 0) return true;
  if (_lastFramePlayed != Engine::Time::Frame()) {
    _lastFramePlayed = Engine::Time::Frame();
    _framePlayCount = 0;
  }
  if (_framePlayCount >= _maxPlayCount) return false;
  ++_framePlayCount;
  return true;
}

bool CooldownHelper::CheckCooldown() {
  if (_cooldown <= 0) return true;
  if (Engine::Time::Real() - _lastTimePlayed < _cooldown) return false;
  _lastTimePlayed = Engine::Time::Real();
  return true;
}

}  // namespace Morvent
