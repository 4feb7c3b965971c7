#pragma once

#include "engine/core/Math.h"
#include "engine/core/Type.h"

namespace Quib {

ENUM(EOnOffParameter, On, Off);

// What a clip asks of the light around its fighters.
struct RimLightParsedArguments {
  static constexpr Engine::Color DefaultColor{1, 1, 1, 1};
  static constexpr Engine::Vector3 DefaultDirection{0.1f, 0.9f, 0.4f};
  static constexpr float DefaultIntensity = 1.3f;

  EOnOffParameter OnOrOff = EOnOffParameter::On;
  float TransitionTimeInSeconds = 0;
  Engine::Color Color = DefaultColor;
  Engine::Vector3 Direction = DefaultDirection;
  float Intensity = DefaultIntensity;
  bool SetColor = false, SetDirection = false, SetIntensity = false;  // false: as they were
};

}  // namespace Quib
