#pragma once

#include "engine/core/Callback.h"

namespace Quib {

// An object in the town that can be tapped. CameraInputManager reports touches to it.
class IInteractable {
 public:
  virtual ~IInteractable() = default;
  Engine::Event<> OnClick;  // raised before the object reacts itself
  virtual void NotifyFocus() = 0;
  virtual void NotifyLostFocus() = 0;
  virtual void NotifyClick() = 0;
};

}  // namespace Quib
