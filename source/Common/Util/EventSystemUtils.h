#pragma once

#include "engine/ui/Pointer.h"

namespace Quib {

// Whether the interface lies under a finger. uiLayerOnly: only objects on the layer "UI" count.
struct EventSystemUtils {
  static bool IsPointerOverUIObject(Engine::Vector2 screenPosition, bool uiLayerOnly);
  static bool IsPointerOverUIObject(const Engine::PointerEvent& eventData, bool uiLayerOnly) {
    return IsPointerOverUIObject(eventData.Position, uiLayerOnly);
  }
};

}  // namespace Quib
