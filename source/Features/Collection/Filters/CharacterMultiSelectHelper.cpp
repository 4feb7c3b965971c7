#include "source/Features/Collection/Filters/CharacterMultiSelectHelper.h"

#include <algorithm>

#include "source/Features/Characters/CharacterDataInfo.h"
#include "source/Features/Characters/CharacterFacade.h"
#include "source/Features/Characters/Models/GICharacterAttributeData.h"
#include "source/Features/Collection/CollectionFacade.h"
#include "source/Features/Collection/Filters/RosterFilterManager.h"
#include "source/Features/Teams/TeamSelectionContext.h"
#include "source/Features/Teams/TeamSelectionFacade.h"
#include "source/Game/Catalogue/Models/GICharacter.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

CharacterMultiSelect::CharacterMultiSelect(uint32_t maxSelectedCharacters, ContextMaker makeContext)
    : CurrentSelectedCharacters(maxSelectedCharacters),
      _makeContext(makeContext),
      _teamContext(std::make_shared<MultiSelectionContext>()),
      _characterFacade(ServiceLookup()),
      _collectionFacade(ServiceLookup()),
      _teamSelectionFacade(ServiceLookup()) {
  UpdateCharacterContexts();
  _characterFacade->OnCharacterUnlocked.Add(Engine::Bind<&CharacterMultiSelect::HandleUnlocked>(this));
}

CharacterMultiSelect::Context CharacterMultiSelect::FindContext(int32_t hashId) const {
  auto context = _contextsByHashId.find(hashId);
  return context == _contextsByHashId.end() ? nullptr : context->second;
}

void CharacterMultiSelect::UpdateCharacterContexts() {
  _unlockedCharacters.clear();
  _collectionFacade->GetUnlockedCharacters(_unlockedCharacters);
  for (const Character& character : _unlockedCharacters) {
    Context& context = _contextsByHashId[character->GameItem->HashId()];
    if (context) continue;
    context = _makeContext();
    const auto slot = std::ranges::find(CurrentSelectedCharacters, character);
    const bool isSelected = slot != CurrentSelectedCharacters.end();
    const uint32_t index =
        isSelected ? uint32_t(slot - CurrentSelectedCharacters.begin()) : QuibConstants::UNSELECTED_SLOT_INDEX;
    context->Initialize(character, isSelected, isSelected && index == SelectedIndex, index);
  }
  List();
}

// ---- Order and filters

void CharacterMultiSelect::RefreshTeamSelectionStrategy() {
  if (_teamSelectionFacade->CurrentContext() != _teamContext) _teamSelectionFacade->SetupContext(_teamContext);
  if (RosterFilterManager::Instance()) _collectionFacade->OnFiltersRefresh.Raise();
}

Engine::Operation<bool> CharacterMultiSelect::ApplySorting() {
  _teamSelectionFacade->Sort(_unlockedCharacters);
  return ApplyFilters();
}
Engine::Operation<bool> CharacterMultiSelect::ApplyFilters() {
  List();
  Engine::Operation<bool> done;
  done.Finish(true);
  return done;
}

// Chosen characters are listed whatever the filters are.
void CharacterMultiSelect::List() {
  const auto& found = _teamSelectionFacade->CurrentStrategy().FilteredCharacters();
  auto isFound = [&](const Character& character) {
    return std::ranges::any_of(*found, [&](const auto& other) { return other->GameItem == character->GameItem; });
  };
  _currentContexts.clear();
  for (const Character& character : CurrentSelectedCharacters) {
    if (character) _currentContexts.push_back(FindContext(character->GameItem->HashId()));
  }
  const size_t chosen = _currentContexts.size();
  for (const Character& character : _unlockedCharacters) {
    const Context context = FindContext(character->GameItem->HashId());
    context->IsFiltered = found && isFound(character);
    const auto end = _currentContexts.begin() + ptrdiff_t(chosen);
    if ((!found || context->IsFiltered) && std::find(_currentContexts.begin(), end, context) == end) {
      _currentContexts.push_back(context);
    }
  }
}

void CharacterMultiSelect::AddOnApplyFilterListener(const Engine::Callback<void()>& action) {
  _teamSelectionFacade->OnApplyFilter.Add(action);
}
void CharacterMultiSelect::RemoveOnApplyFilterListener(const Engine::Callback<void()>& action) {
  _teamSelectionFacade->OnApplyFilter.Remove(action);
}
void CharacterMultiSelect::UnselectAll() {
  for (const Context& context : _currentContexts) context->UnSelect();
}

}  // namespace Quib
