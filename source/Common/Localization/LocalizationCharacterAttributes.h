#pragma once

#include <cstdint>

namespace Quib {

namespace Battle {
class VadovCharacterStats;
}
class CharacterAttributeData;

// What a skill's description may ask of its character.
struct LocalizationCharacterAttributes {
  int32_t Attack = 1, Defense = 1, Health = 1, Speed = 1, CriticalChance = 1;

  LocalizationCharacterAttributes() = default;  // nobody in particular
  LocalizationCharacterAttributes(const Battle::VadovCharacterStats& stats);
  LocalizationCharacterAttributes(const CharacterAttributeData& character);  // defined in that feature
};

}  // namespace Quib
