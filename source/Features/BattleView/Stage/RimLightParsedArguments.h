#pragma once

#include "source/Features/BattleView/Stage/HelperComponent.h"

namespace Quib {

ENUM(EOnOffParameter, On, Off);

// The arguments of a clip's command for the light around fighters: "rimlight On 0.5 Defender 1:0:0 none 2". They are on
// or off, the seconds, the fighter, then the new colour, direction and intensity. Without arguments, the attacker's
// light is switched on at once.
struct RimLightParsedArguments {
  static constexpr Engine::Color DefaultColor{1, 1, 1, 1};
  static constexpr Engine::Vector3 DefaultDirection{0.1f, 0.9f, 0.4f};
  static constexpr float DefaultIntensity = 1.3f;

  EOnOffParameter OnOrOff = EOnOffParameter::On;
  float TransitionTimeInSeconds = 0;
  EHelper Target = EHelper::Attacker;
  Engine::Color Color = DefaultColor;
  Engine::Vector3 Direction = DefaultDirection;
  float Intensity = DefaultIntensity;
  bool SetColor = false, SetDirection = false, SetIntensity = false;  // false: the value stays as it was

  bool TryParseArguments(const std::vector<std::string>& args, std::string& errorMessage);
  void ClampDirectionValues();  // each from -1 to 1
  std::string Compile() const;  // the arguments, for the authors' tools
};

}  // namespace Quib
