#pragma once

#include <string>

#include "engine/scene/Component.h"

namespace Quib {

// Enters a UI state some time after it was switched on, or after its scene's start.
class TimedStateChange : public Engine::Component {
 public:
  NESTED_ENUM(ETrigger, Enabled = 0, Start = 1)  // each time it is enabled, or once after the scene's start

  void HandleEnable() override;
  void HandleSceneStart() override;
  void HandleFrame() override;

 private:
  void StartOn(ETrigger trigger);

  std::string _state;
  float _waitTime = 0;
  ETrigger _triggerOn = ETrigger::Enabled;
  float _elapsedTime = 0;
  bool _running = false;
  DESCRIBED(TimedStateChange)
};

// Scenes still have this component where once it switched multitouch with the UI state. It has no effect.
class StateMultitouchControl : public Engine::Component {
  DESCRIBED(StateMultitouchControl)
};

}  // namespace Quib
