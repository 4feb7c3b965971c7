#pragma once

#include "engine/ui/Pointer.h"

namespace Quib {

// Checks whether a finger is on the interface. uiLayerOnly: only objects on the layer "UI" count.
struct EventSystemUtils {
  static bool IsPointerOverUIObject(Engine::Vector2 screenPosition, bool uiLayerOnly);
  static bool IsPointerOverUIObject(const Engine::PointerEvent& eventData, bool uiLayerOnly) {
    return IsPointerOverUIObject(eventData.Position, uiLayerOnly);
  }
};

}  // namespace Quib
