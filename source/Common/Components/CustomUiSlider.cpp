#include "source/Common/Components/CustomUiSlider.h"

namespace Quib {

DESCRIBE(CustomUiSlider, Engine::Slider);

void CustomUiSlider::HandleDown(Engine::PointerEvent& event) {
  Slider::HandleDown(event);
  PointerDownEvent.Raise();
}

void CustomUiSlider::HandleUp(Engine::PointerEvent& event) {
  Slider::HandleUp(event);
  PointerUpEvent.Raise();
}

}  // namespace Quib
