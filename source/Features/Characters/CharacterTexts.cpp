#include "source/Common/Localization/LocalizationCharacterAttributes.h"
#include "source/Features/Characters/Attributes/CharacterAttributeData.h"

namespace Quib {

LocalizationCharacterAttributes::LocalizationCharacterAttributes(const CharacterAttributeData& character)
    : Attack(character.Attack()),
      Defense(character.Defense()),
      Health(character.Health()),
      Speed(character.Speed()),
      CriticalChance(character.CriticalChance()) {}

}  // namespace Quib
