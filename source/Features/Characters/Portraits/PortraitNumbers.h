#pragma once

#include "source/Battle/Model/CharacterStarsData.h"
#include "source/Common/Bindings/Indexed2DValue.h"
#include "source/Common/ViewModels/PropertyBinding.h"
#include "source/Features/Characters/EvolutionModel.h"

namespace Quib {

class GICharacterAttributeData;

// What every portrait tells of a character. For view models to derive from; they list these bindings as theirs.
struct PortraitNumbers {
  PropertyBinding<std::shared_ptr<GICharacter>> CharacterGameItem;
  PropertyBinding<bool> HasCharacter;  // the player owns him
  PropertyBinding<int32_t> Level, EvoLevel, Rarity, Power;
  PropertyBinding<Battle::CharacterStarsData> Stars;
  PropertyBinding<Indexed2DValue> TazoIndex;  // the look of his disc: rarity, evolution
  PropertyBinding<CharacterSkinInfo> SkinModel;

 protected:
  void ShowCharacter(CharacterDataInfo& character);  // the player's; whom he lacks has come nowhere yet
  void ShowCharacter(const CharacterDataInfo& character, const GICharacterAttributeData& asFarAs);  // another player's
  void ShowNobody();

 private:
  void ShowWho(const CharacterDataInfo& character);
};

}  // namespace Quib
