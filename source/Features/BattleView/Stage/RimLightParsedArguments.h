#pragma once

#include "source/Features/BattleView/Stage/HelperComponent.h"

namespace Quib {

ENUM(EOnOffParameter, On, Off);

// What a clip asks of the light around its fighters: "rimlight On 0.5 Defender 1:0:0 none 2". The first three, then what
// changes of colour, direction and intensity; without any the attacker's goes on at once.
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
  bool SetColor = false, SetDirection = false, SetIntensity = false;  // false: as they were

  bool TryParseArguments(const std::vector<std::string>& args, std::string& errorMessage);
  void ClampDirectionValues();  // each from -1 to 1
  std::string Compile() const;  // the arguments, for the authors' tools
};

}  // namespace Quib
