#pragma once

#include "source/Features/Characters/Entities/CharacterEntityViewModel.h"

namespace Quib {

// A part of a portrait that depends on the team that is being chosen: drawn anew whenever somebody comes or goes there.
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
