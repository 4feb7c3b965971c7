#include "source/Features/Characters/CharacterStatValuesModel.h"

namespace Quib {

void CharacterStatValuesModel::UpdateValues(const CharacterAttributeData&, bool) {
  Engine::NotBuilt("CharacterStatValuesModel::UpdateValues");
}
void AdvancedCharacterStatValuesModel::UpdateValues(const CharacterAttributeData&) {
  Engine::NotBuilt("AdvancedCharacterStatValuesModel::UpdateValues");
}

}  // namespace Quib
