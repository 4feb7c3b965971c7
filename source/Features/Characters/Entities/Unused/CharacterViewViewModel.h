#pragma once

#include "source/Features/Characters/Entities/CharacterEntityViewModel.h"

namespace Quib {

class GICharacter;

// Shows the entity's character while it is shown itself.
class CharacterViewViewModel : public CharacterComponentViewModel {
 public:
  void OnShow() override;
  void OnHide() override;
  void HandleSetData(const std::shared_ptr<GICharacterAttributeData>& data) override;
  virtual void LoadCharacter() {}
  virtual void Reset() {}
  DESCRIBED(CharacterViewViewModel)
};

// His picture. It stays when he goes, so that a card that turns away is not empty.
class CharacterImageViewModel : public CharacterViewViewModel {
 public:
  PropertyBinding<std::shared_ptr<GICharacter>> GameItem;
  void LoadCharacter() override;
  DESCRIBED(CharacterImageViewModel)
};

}  // namespace Quib
