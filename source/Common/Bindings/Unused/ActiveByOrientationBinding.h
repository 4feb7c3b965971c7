/*
 * Declares a binding that is active in one orientation, chosen by a public field that starts as
 * None.
 */
#pragma once

#include "source/Common/Bindings/ActiveBinding.h"
#include "source/Common/Util/Orientations.h"

namespace Quib {

class ActiveByOrientationBinding : public ActiveBinding {
 public:
  Orientations ValidOrientation = Orientations::None;
  void SetValue(const Engine::Any& value) override;
  DESCRIBED(ActiveByOrientationBinding)
};

}  // namespace Quib
