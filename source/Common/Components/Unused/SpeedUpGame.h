#pragma once

#include "engine/scene/Component.h"

namespace Engine {
struct Label;
struct Slider;
}  // namespace Engine

namespace Quib {

// A developer's slider for the speed of the game. While it is enabled, no other code can change the speed.
class SpeedUpGame : public Engine::Component {
 public:
  void HandleFrame() override;
  void HandleDisable() override;
  void ValueChanged();  // the slider's event
  virtual void OnValueChanged(float value);

 private:
  Engine::Ref<Engine::Slider> _slider;
  Engine::Ref<Engine::Label> _textDisplay;
  float _currentSpeed = 1;
  DESCRIBED(SpeedUpGame)
};

}  // namespace Quib
