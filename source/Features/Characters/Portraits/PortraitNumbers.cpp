#include "source/Features/Characters/Portraits/PortraitNumbers.h"

#include "source/Features/Characters/CharacterDataInfo.h"
#include "source/Features/Characters/CharacterFacade.h"
#include "source/Features/Characters/Models/PlayerCharacterAttributeData.h"
#include "source/Game/Catalogue/Models/GICharacter.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

void PortraitNumbers::ShowCharacter(CharacterDataInfo& character) {
  const bool isOwned = character.Unlocked();
  Level = isOwned ? character.Level() : 0;
  EvoLevel = isOwned ? character.Evolution() : 0;
  Stars = isOwned ? character.Stars() : Battle::CharacterStarsData::Zero;
  const auto strength = character.GetPlayerAttributes();
  Power = strength ? strength->Power() : 0;
  TazoIndex = The<CharacterFacade>()->GetTazoIndex(character, 0);
  ShowCharacterItem(character);
}

void PortraitNumbers::ShowCharacter(const CharacterDataInfo& character, const GICharacterAttributeData& strength) {
  Level = strength.Level();
  EvoLevel = strength.Evolution();
  Stars = CharacterFacade::GetStars(strength.Quality(), strength.ActivePromotionLevel(), strength.PromotionOwned());
  Power = strength.Power();
  TazoIndex = The<CharacterFacade>()->GetTazoIndex(strength);
  ShowCharacterItem(character);
}

void PortraitNumbers::ShowCharacterItem(const CharacterDataInfo& character) {
  const auto& item = character.GameItem;
  CharacterGameItem = item;
  Rarity = int32_t(item->Rarity());
  HasCharacter = character.Unlocked();
  SkinModel = CharacterSkinInfo{item, item->RetrieveSkinIndex(EvoLevel), !character.Unlocked()};
}

void PortraitNumbers::ShowEmpty() {
  for (IPropertyBinding* binding : std::initializer_list<IPropertyBinding*>{
           &CharacterGameItem, &HasCharacter, &Level, &EvoLevel, &Rarity, &Power, &Stars, &TazoIndex, &SkinModel}) {
    binding->Clear();
  }
}

}  // namespace Quib
