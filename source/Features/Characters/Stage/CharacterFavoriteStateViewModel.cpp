#include "source/Features/Characters/Stage/CharacterFavoriteStateViewModel.h"

#include "source/Features/Characters/CharacterDataInfo.h"
#include "source/Features/Characters/Stage/CharacterStage.h"
#include "source/Features/Collection/CollectionFacade.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(CharacterFavoriteStateViewModel, ViewModel, IsFavorite, ToggleCharacterFavoriteState);

void CharacterFavoriteStateViewModel::HandleCreation() {
  ViewModel::HandleCreation();
  _stage = Owner().FindAbove<CharacterStage>();
  _stage->OnChanged.Add(Engine::Bind<&CharacterFavoriteStateViewModel::Draw>(this));
}
void CharacterFavoriteStateViewModel::OnHide() {
  Send();
  _character = "";
  ViewModel::OnHide();
}
void CharacterFavoriteStateViewModel::HandleFocus(bool hasFocus) {
  if (!hasFocus) Send();
}

// If the character stays the same, the player's unsent choice is kept.
void CharacterFavoriteStateViewModel::Draw() {
  const std::string id = _stage->Character() ? _stage->Character()->GameItemId() : "";
  if (id == _character) return;
  Send();
  _character = id;
  IsFavorite = The<CollectionFacade>()->IsCharacterFavorite(id);
}

void CharacterFavoriteStateViewModel::ToggleCharacterFavoriteState() { IsFavorite = !IsFavorite; }

void CharacterFavoriteStateViewModel::Send() {
  const auto collection = The<CollectionFacade>();
  if (_character.empty() || collection->IsCharacterFavorite(_character) == IsFavorite) return;
  collection->UpdateCharacterFavoriteStatus(_character, IsFavorite);
}

}  // namespace Quib
