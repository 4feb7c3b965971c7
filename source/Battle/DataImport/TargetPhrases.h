#pragma once

#include <string_view>

#include "source/Battle/Skills/Enumerations.h"

namespace Quib::Battle {

// "All Enemies", "Self", …; "", " " and "none" give the fallback. Throws ArgumentError.
ETargetType ParseTargetType(std::string_view content, ETargetType fallbackTargetType);

}  // namespace Quib::Battle
