#pragma once

#include "source/Features/Characters/Entities/CharacterEntityViewModel.h"

namespace Quib {

class CharacterDataInfo;

// Base of the parts of a portrait that depend on the team that is being chosen. They are drawn again when the team
// changes.
class SelectionCharacterViewModel : public CharacterComponentViewModel {
 public:
  void HandleEnable() override;
  void HandleDisable() override;
  void HandleSetData(const std::shared_ptr<GICharacterAttributeData>& data) override;
  virtual void HandleSelectionUpdated() = 0;

 protected:
  std::shared_ptr<CharacterDataInfo> Character() const;  // null: the portrait is empty
  DESCRIBED(SelectionCharacterViewModel)
};

}  // namespace Quib
