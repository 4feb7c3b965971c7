#include "source/Features/BattleView/Hud/VadovCharacterTazoViewModel.h"

#include "source/Battle/DataImport/CharacterData.h"
#include "source/Battle/DataImport/Providers.h"
#include "source/Battle/Model/VadovCharacter.h"
#include "source/Features/Characters/CharacterDataInfo.h"
#include "source/Features/Characters/CharacterFacade.h"
#include "source/Features/Characters/CharacterUtils.h"
#include "source/Game/BattleData/VadovDataProviderFactory.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Catalogue/Models/GICharacter.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(VadovCharacterTazoViewModel, InitializableViewModel, CharacterGameItem, HasCharacter, Level, EvoLevel, Rarity,
         Power, Stars, TazoIndex, SkinModel, RegionIcon, ArchetypeIcon);

void VadovCharacterTazoViewModel::SetData(const Engine::Any& data) {
  InitializableViewModel::SetData(data);
  _character = data.As<Battle::VadovCharacter>();
}

void VadovCharacterTazoViewModel::OnShow() {
  InitializableViewModel::OnShow();
  ClearBindings();
  const auto item =
      _character ? The<GameItemFacade>()->GetGameItemById<GICharacter>(_character->GameItemId()) : nullptr;
  if (!item) return;
  const auto characters = The<CharacterFacade>();
  const bool isOurs = _character->Team == Battle::EVadovTeam::Team1;
  const auto owned = isOurs ? characters->GetCharacterByGameItemId(item->Id()) : nullptr;
  CharacterGameItem = item;
  Rarity = int32_t(item->Rarity());
  Level = _character->Level();
  EvoLevel = _character->Evolution();
  TazoIndex = characters->GetTazoIndex(item->Rarity(), _character->Evolution());
  Stars = CharacterFacade::GetStars(_character->Quality(), _character->Promotion, owned ? owned->PromotionOwned() : 0);

  const auto battles = VadovDataProviderFactory::GetFactory();
  const auto data = battles ? battles->GetCharacterDataProvider()->GetCharacterData(item->Id()) : nullptr;
  if (!data) return;
  RegionIcon = CharacterUtils::GetCharacterRegionTag(data->CombatTags);
  ArchetypeIcon = CharacterUtils::GetCharacterArchetypeTag(data->CombatTags);
}

}  // namespace Quib
