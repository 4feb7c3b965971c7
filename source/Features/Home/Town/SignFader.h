#pragma once

#include "engine/ui/UiRect.h"

namespace Quib {

// On the sign of a house. Fades it before it comes under the buttons at the sides of the screen, so that no text lies on
// another.
class SignFader : public Engine::Component {
 public:
  void HandleLateFrame() override;

 private:
  float FreeWay() const;  // from the board to the nearer column, in the units of the home screen's interface

  Engine::Ref<Engine::UiRect> _board;
  float _columnWidth = 132, _fadingWay = 40;
  DESCRIBED(SignFader)
};

}  // namespace Quib
