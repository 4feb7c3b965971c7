/*
 * Ties a character's loading to the view's visibility: showing handles the entity's current data
 * again, hiding resets, and null data resets too. Derived views supply LoadCharacter and Reset.
 */
#include "source/Features/Characters/Entities/Unused/CharacterViewViewModel.h"

#include "source/Features/Characters/Models/GICharacterAttributeData.h"
#include "source/Game/Catalogue/Models/GICharacter.h"

namespace Quib {

DESCRIBE(CharacterViewViewModel, CharacterComponentViewModel);
DESCRIBE(CharacterImageViewModel, CharacterViewViewModel, GameItem);

void CharacterViewViewModel::OnShow() {
  CharacterComponentViewModel::OnShow();
  HandleSetData(_data());
}
void CharacterViewViewModel::OnHide() {
  Reset();
  CharacterComponentViewModel::OnHide();
}
void CharacterViewViewModel::HandleSetData(const std::shared_ptr<GICharacterAttributeData>& data) {
  if (data) {
    LoadCharacter();
  } else {
    Reset();
  }
}

// Needs data; HandleSetData calls it only when it was given some.
void CharacterImageViewModel::LoadCharacter() { GameItem = _data()->GameItem; }

}  // namespace Quib
