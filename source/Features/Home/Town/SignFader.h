#pragma once

#include "engine/ui/UiRect.h"

namespace Quib {

// Fades the sign of a house while it moves under the buttons at the sides, where its letters would be cut off.
class SignFader : public Engine::Component {
 public:
  void HandleLateFrame() override;

 private:
  float DistanceToFade() const;  // the distance left until it fades, in the units of the home screen's interface

  Engine::Ref<Engine::UiRect> _board;
  float _columnWidth = 120, _fadeDistance = 24;
  DESCRIBED(SignFader)
};

}  // namespace Quib
