#pragma once

#include "engine/ui/Controls.h"

namespace Quib {

// Raises an event for touches that begin outside its rectangle.
class DetectOnClickOutside : public Engine::UiComponent {
 public:
  static constexpr size_t MAX_TOUCHES = 2;
  Engine::AuthoredEvent<> OnClickOutside;
  void HandleEnable() override;
  void HandleFrame() override;
  DESCRIBED(DetectOnClickOutside)
};

}  // namespace Quib
