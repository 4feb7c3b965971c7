#pragma once

#include <cstdint>

namespace Morvent {

// Lets so many plays of a sound through in each frame; 0: all.
class PlayCountHelper {
 public:
  explicit PlayCountHelper(int32_t maxPlayCount = 0) : _maxPlayCount(maxPlayCount) {}
  bool CheckPlayCount();

 private:
  int32_t _maxPlayCount, _lastFramePlayed = 0, _framePlayCount = 0;
};

// Lets nobody through for some seconds of real time after the last one, nor after the start of the application.
class CooldownHelper {
 public:
  explicit CooldownHelper(float cooldown = 0) : _cooldown(cooldown) {}
  bool CheckCooldown();

 private:
  float _cooldown;
  double _lastTimePlayed = 0;
};

}  // namespace Morvent
