#pragma once

#include "source/Features/BattleView/Stage/CharacterNumbers.h"

namespace Quib {

// How much larger than others a character's model is shown where he stands alone: The<CharacterModelScaleData>().
class CharacterModelScaleData : public CharacterNumbers {
 public:
  CharacterModelScaleData() : CharacterNumbers("Assets/UI/Prefabs/LoginCalendar/character_scales.bytes", 1, "scales") {}
};

}  // namespace Quib
