#pragma once

#include "engine/ui/Graphic.h"

namespace Quib {

// What the font shaders call the colours around the letters.
struct FontColors {
  static void SetOutline(Engine::Label& text, Engine::Color color) {  // and what lies under it; of this text alone
    auto material = text.OwnFontMaterial();
    material->Set("_OutlineColor", color);
    material->Set("_UnderlayColor", color);
  }
};

}  // namespace Quib
