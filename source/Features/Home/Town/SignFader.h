#pragma once

#include "engine/ui/UiRect.h"

namespace Quib {

// On the sign of a house. Fades it once its middle comes under the buttons at the sides, where texts would lie on each
// other, or once the screen cuts it off.
class SignFader : public Engine::Component {
 public:
  void HandleLateFrame() override;

 private:
  float FreeWay() const;  // left until it fades, in the units of the home screen's interface

  Engine::Ref<Engine::UiRect> _board;
  float _columnWidth = 132, _fadingWay = 40;
  DESCRIBED(SignFader)
};

}  // namespace Quib
