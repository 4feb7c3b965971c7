#include "source/Features/Characters/Portraits/CharacterTazoViewModel.h"

#include "source/Features/Characters/CharacterDataInfo.h"
#include "source/Features/Characters/CharacterFacade.h"
#include "source/Features/Characters/CharacterQualityModel.h"
#include "source/Features/Characters/CharactersStates.h"
#include "source/Features/Characters/Models/RiggedCharacterAttributeData.h"
#include "source/Features/Collection/CollectionFacade.h"
#include "source/Features/ResourceSearch/ResourceSearchFacade.h"
#include "source/Game/Catalogue/Models/GICharacter.h"
#include "source/Game/Catalogue/Models/GICharacterPiece.h"
#include "source/Game/Screens/NavigationConfigurerViewModel.h"
#include "source/Game/Screens/UINavigationStrategy.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(CharacterTazoViewModel, FSMButtonViewModel, CharacterGameItem, HasCharacter, Level, EvoLevel, Rarity, Power,
         Stars, TazoIndex, SkinModel, Unlocked, Flagged, GameItemName, OwnedAndNeededAmountString,
         ShowCharacterStatsScreen, FindCharacter);

// Characters with set values may show another strength than they have.
static std::shared_ptr<GICharacterAttributeData> ShownAttributes(const Engine::Any& data) {
  const auto rigged = data.TryShare<RiggedCharacterAttributeData>();
  if (rigged && rigged->GetVisualStatsOverride()) return rigged->GetVisualStatsOverride();
  return data.TryShare<GICharacterAttributeData>();
}

void CharacterTazoViewModel::SetData(const Engine::Any& data) {
  FSMButtonViewModel::SetData(data);
  const auto* entry = data.As<CharacterEntry>();
  _attributes = ShownAttributes(data);
  _characterDataInfo = entry ? entry->Character : data.TryShare<CharacterDataInfo>();
  if (_attributes) _characterDataInfo = The<CharacterFacade>()->GetCharacterByGameItemId(_attributes->GameItem->Id());
  Refresh();
  if (entry) Flagged = entry->IsBest;
}

void CharacterTazoViewModel::Refresh() {
  GameItemName = OwnedAndNeededAmountString = "";
  if (!_characterDataInfo) {
    Unlocked = Flagged = false;
    return ShowEmpty();
  }
  if (_attributes) {
    ShowCharacter(*_characterDataInfo, *_attributes);
  } else {
    ShowCharacter(*_characterDataInfo);
    OwnedAndNeededAmountString = CharacterQualityModel(_characterDataInfo).GetContextualCharacterPieceLabel();
  }
  Unlocked = _attributes || _characterDataInfo->Unlocked();
  Flagged = !_attributes && _characterDataInfo->Flagged;
  GameItemName = _characterDataInfo->GameItem->Name();
}

void CharacterTazoViewModel::OnShow() {
  FSMButtonViewModel::OnShow();
  Unlocked = _characterDataInfo && (_attributes || _characterDataInfo->Unlocked());
}
void CharacterTazoViewModel::OnHide() {
  _characterDataInfo = nullptr;
  _attributes = nullptr;
  FSMButtonViewModel::OnHide();
}

void CharacterTazoViewModel::ShowCharacterStatsScreen() {
  if (!_characterDataInfo) return;
  const std::string& id = _characterDataInfo->GameItemId();
  The<CollectionFacade>()->SelectCharacter(id);
  if (const auto screen = Owner().FindAbove<NavigationConfigurerViewModel>()) {
    screen->GetNavigationStrategy().OnElementClick(CharactersStates::COLLECTION_STATS, id, screen->GetContext());
  } else {
    UINavigationStrategyFactory::Instance().DefaultNavigationStrategy.OnElementClick(CharactersStates::COLLECTION_STATS,
                                                                                     id, {});
  }
}

void CharacterTazoViewModel::FindCharacter() {
  if (!_characterDataInfo || _characterDataInfo->Unlocked() || !_characterDataInfo->GICharPieces) return;
  The<ResourceSearchFacade>()->FindResources(_characterDataInfo->GICharPieces->Id(),
                                             _characterDataInfo->PiecesToUnlock());
}

}  // namespace Quib
