/*
 * Shows a group with its texts, sprites and characters, and opens the stats popup for a character
 * that is tapped. The panel is redrawn from the current item, so an item without a group clears
 * the bindings.
 */
#include "source/Features/StatBoosts/Panels/StatBoostGroupDetailViewModel.h"

#include "framework/UI/UIManager.h"
#include "source/Features/Characters/CharacterDataInfo.h"
#include "source/Features/Collection/CollectionFacade.h"
#include "source/Game/Catalogue/Models/GICharacter.h"
#include "source/Game/Screens/UIStateConstants.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(StatBoostGroupDetailViewModel, BaseStatBoostDetailViewModel, TitleLocKey, DescriptionLocKey, GroupBoostSprites,
         AffectedCharacters, IsBoostGroupUnlocked);
DESCRIBE(StatBoostCharacterTazoViewModel, CharacterTazoViewModel);

void StatBoostGroupDetailViewModel::Draw() {
  const auto group = _item.Group();
  if (!group) return ClearBindings();
  TabType = _item.Tab;
  TitleLocKey = group->TitleLocKey;
  DescriptionLocKey = group->IsUnlocked ? group->UnlockedDescriptionLocKey : group->LockedDescriptionLocKey;
  IsBoostGroupUnlocked = group->IsUnlocked;
  Update(GroupBoostSprites, group->SpriteTags);
  const auto collection = The<CollectionFacade>();
  auto characters = collection->GetCollectableCharactersByGameItemId(group->AffectedCharacters);
  // Sorts the list in place, so this has to come before the list is moved into the binding, after
  // which it must not be used.
  collection->OrderCharacterList(ESortingCriteria::Power, characters);
  Update(AffectedCharacters, std::move(characters));
}

void StatBoostCharacterTazoViewModel::ShowCharacterStatsScreen() {
  // A tile without character data ignores the tap, so the popup is not opened with null.
  if (!_characterDataInfo) return;
  Morvent::UIManager::Instance().ChangeState(UIStateConstants::POPUP_ADVANCED_CHARACTER_INFO, _characterDataInfo);
}

}  // namespace Quib
