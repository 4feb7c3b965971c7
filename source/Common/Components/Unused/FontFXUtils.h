#pragma once

#include "engine/ui/Graphic.h"

namespace Quib {

// Old scenes carry it; it has never done anything.
struct FontFXUtils : Engine::Component {
  DESCRIBED(FontFXUtils)
};

}  // namespace Quib
