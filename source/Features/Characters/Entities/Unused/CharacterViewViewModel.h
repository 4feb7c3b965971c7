#pragma once

#include "source/Features/Characters/Entities/CharacterEntityViewModel.h"

namespace Quib {

class GICharacter;

// Shows the entity's character while this view shows.
class CharacterViewViewModel : public CharacterComponentViewModel {
 public:
  void OnShow() override;
  void OnHide() override;
  void HandleSetData(const std::shared_ptr<GICharacterAttributeData>& data) override;
  virtual void LoadCharacter() {}
  virtual void Reset() {}
  DESCRIBED(CharacterViewViewModel)
};

// The character's picture. It stays when the character is removed, so that a card that turns away isn't empty.
class CharacterImageViewModel : public CharacterViewViewModel {
 public:
  PropertyBinding<std::shared_ptr<GICharacter>> GameItem;
  void LoadCharacter() override;
  DESCRIBED(CharacterImageViewModel)
};

}  // namespace Quib
