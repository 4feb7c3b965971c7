#pragma once

#include "source/Features/BattleView/Stage/CharacterNumbers.h"

namespace Quib {

// The scale of a character's model where it is shown alone: The<CharacterModelScaleData>().
class CharacterModelScaleData : public CharacterNumbers {
 public:
  CharacterModelScaleData() : CharacterNumbers("Assets/UI/Prefabs/LoginCalendar/character_scales.bytes", 1, "scales") {}
};

}  // namespace Quib
