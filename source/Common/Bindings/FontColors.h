#pragma once

#include "engine/ui/Graphic.h"

namespace Quib {

// The names that the font shaders have for the colours around the letters.
struct FontColors {
  static void SetOutline(Engine::Label& text, Engine::Color color) {  // and the underlay, only of this text
    auto material = text.OwnFontMaterial();
    material->Set("_OutlineColor", color);
    material->Set("_UnderlayColor", color);
  }
};

}  // namespace Quib
