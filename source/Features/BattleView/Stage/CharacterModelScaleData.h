#pragma once

#include "source/Features/BattleView/Stage/CharacterNumbers.h"

namespace Quib {

// By how much a character's model is enlarged where it stands alone: The<CharacterModelScaleData>().
class CharacterModelScaleData : public CharacterNumbers {
 public:
  CharacterModelScaleData() : CharacterNumbers("Assets/UI/Prefabs/LoginCalendar/character_scales.bytes", 1, "scales") {}
};

}  // namespace Quib
