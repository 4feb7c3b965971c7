#pragma once

#include "engine/ui/Graphic.h"

namespace Quib {

// Sets the colours around the letters of a text.
struct FontColors {
  static void SetOutline(Engine::Label& text, Engine::Color color) {  // and the underlay, only of this text
    auto material = text.OwnFontMaterial();
    material->Set("_OutlineColor", color);
    material->Set("_UnderlayColor", color);
  }
};

}  // namespace Quib
