#pragma once

#include "engine/ui/UiRect.h"

namespace Quib {

// On the sign of a house. Fades it while it goes under the buttons at the sides, where its letters would be cut off.
class SignFader : public Engine::Component {
 public:
  void HandleLateFrame() override;

 private:
  float FreeWay() const;  // left until it fades, in the units of the home screen's interface

  Engine::Ref<Engine::UiRect> _board;
  float _columnWidth = 120, _fadingWay = 24;
  DESCRIBED(SignFader)
};

}  // namespace Quib
