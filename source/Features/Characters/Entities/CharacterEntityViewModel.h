#pragma once

#include "source/Common/ViewModels/Binding.h"
#include "source/Common/ViewModels/EntityViewModel.h"

namespace Quib {

class GICharacterAttributeData;

// Holds a character's strength for the view models on the same object, each of which shows a part of it.
class CharacterEntityViewModel : public EntityViewModel<std::shared_ptr<GICharacterAttributeData>> {
 public:
  // For a CharacterDataInfo, the result is the character's current strength.
  bool TryToGetData(const Engine::Any& data, std::shared_ptr<GICharacterAttributeData>& result) override;
  DESCRIBED(CharacterEntityViewModel)
};

class CharacterComponentViewModel
    : public ComponentViewModel<std::shared_ptr<GICharacterAttributeData>, CharacterEntityViewModel> {
  DESCRIBED(CharacterComponentViewModel)
};

// Passes a property of the view model above to a character entity: a character's strength, or nothing.
class CharacterEntityBinding : public Binding {
 public:
  void SetValue(const Engine::Any& value) override;

 private:
  Engine::Ref<CharacterEntityViewModel> _characterEntity;  // null: the one on this object
  DESCRIBED(CharacterEntityBinding)
};

}  // namespace Quib
