#pragma once

#include "engine/core/Callback.h"

namespace Quib {

// What can be tapped in the town. The camera's input tells it of the finger.
class IInteractable {
 public:
  virtual ~IInteractable() = default;
  Engine::Event<> OnClick;  // before it does anything itself
  virtual void NotifyFocus() = 0;
  virtual void NotifyLostFocus() = 0;
  virtual void NotifyClick() = 0;
};

}  // namespace Quib
