#include "source/Features/Zaph/Info/ZaphToonTazoContext.h"

#include "source/Battle/DataImport/Providers.h"
#include "source/Features/Characters/CharacterDataInfo.h"
#include "source/Features/Characters/Models/GICharacterAttributeData.h"
#include "source/Game/BattleData/VadovDataProviderFactory.h"
#include "source/Game/Catalogue/Models/GICharacter.h"

namespace Quib {

static std::shared_ptr<const Battle::CharacterData> BattleDataOf(const std::string& characterId) {
  const auto battles = VadovDataProviderFactory::GetFactory();
  return battles ? battles->GetCharacterDataProvider()->GetCharacterData(characterId) : nullptr;
}

ZaphToonTazoContext::ZaphToonTazoContext(const std::shared_ptr<GICharacterAttributeData>& member,
                                         bool differentiateLockedToons, bool stripToonTazoIndex) {
  if (!member) return;
  DifferentiateLockedToons = differentiateLockedToons;
  StripToonTazoIndex = stripToonTazoIndex;
  CharacterData = BattleDataOf(member->GameItem->Id());
  TazoData = member;
}

ZaphToonTazoContext::ZaphToonTazoContext(const std::shared_ptr<CharacterDataInfo>& character,
                                         bool differentiateLockedToons, bool stripToonTazoIndex) {
  if (!character) return;
  DifferentiateLockedToons = differentiateLockedToons;
  StripToonTazoIndex = stripToonTazoIndex;
  CharacterData = BattleDataOf(character->GameItemId());
  TazoData = character;
}

}  // namespace Quib
