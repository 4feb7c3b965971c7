#pragma once

#include "engine/ui/Controls.h"

namespace Quib {

// A slider that reports when it is touched and released.
class CustomUiSlider : public Engine::Slider {
 public:
  Engine::Event<> PointerDownEvent, PointerUpEvent;

  void HandleDown(Engine::PointerEvent& event) override;
  void HandleUp(Engine::PointerEvent& event) override;
  DESCRIBED(CustomUiSlider)
};

}  // namespace Quib
