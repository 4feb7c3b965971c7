#pragma once

#include "source/Battle/Model/CharacterStarsData.h"
#include "source/Common/Bindings/Indexed2DValue.h"
#include "source/Common/ViewModels/PropertyBinding.h"
#include "source/Features/Characters/EvolutionModel.h"

namespace Quib {

class GICharacterAttributeData;

// The values of a character for its portraits. View models derive from it and list these bindings as their own.
struct PortraitNumbers {
  PropertyBinding<std::shared_ptr<GICharacter>> CharacterGameItem;
  PropertyBinding<bool> HasCharacter;  // the player owns the character
  PropertyBinding<int32_t> Level, EvoLevel, Rarity, Power;
  PropertyBinding<Battle::CharacterStarsData> Stars;
  PropertyBinding<Indexed2DValue> TazoIndex;  // the look of the disc: rarity, evolution
  PropertyBinding<CharacterSkinInfo> SkinModel;

 protected:
  void ShowCharacter(CharacterDataInfo& character);  // with the player's progress
  void ShowCharacter(const CharacterDataInfo& character, const GICharacterAttributeData& strength);  // of that strength
  void ShowEmpty();

 private:
  void ShowCharacterItem(const CharacterDataInfo& character);
};

}  // namespace Quib
