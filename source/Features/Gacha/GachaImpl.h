#pragma once

#include <cstdint>
#include <string>

#include "engine/core/Type.h"

namespace Quib {

// How a gacha wheel looks on its screen.
struct GachaImpl {
  std::string Name;  // its tag
  std::string CharacterGameItemId;
  bool IsCharacterSpecialAnimation = false;
  bool IsRegional = false;         // opens together with its region
  std::string ButtonImage, Gacha;  // the assets of its button and of the wheel
  int32_t Weight = 0;
  std::string TitleKey, DescriptionKey, ShortDescriptionKey;
  RECORD(GachaImpl)
};

}  // namespace Quib
