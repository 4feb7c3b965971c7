#pragma once

#include <cstdint>

namespace Morvent {

// Limits how often a sound is played per frame; 0: no limit.
class PlayCountHelper {
 public:
  explicit PlayCountHelper(int32_t maxPlayCount = 0) : _maxPlayCount(maxPlayCount) {}
  bool CheckPlayCount();

 private:
  int32_t _maxPlayCount, _lastFramePlayed = 0, _framePlayCount = 0;
};

// Blocks a sound for some real seconds after it was played last, and after the start of the application.
class CooldownHelper {
 public:
  explicit CooldownHelper(float cooldown = 0) : _cooldown(cooldown) {}
  bool CheckCooldown();

 private:
  float _cooldown;
  double _lastTimePlayed = 0;
};

}  // namespace Morvent
