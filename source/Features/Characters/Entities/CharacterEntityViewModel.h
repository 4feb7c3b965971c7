#pragma once

#include "source/Common/ViewModels/Binding.h"
#include "source/Common/ViewModels/EntityViewModel.h"

namespace Quib {

class CharacterDataInfo;
class GICharacterAttributeData;

// Holds how strong a character is, for the view models beside it that show a part of that each.
class CharacterEntityViewModel : public EntityViewModel<std::shared_ptr<GICharacterAttributeData>> {
 public:
  // Of the player's characters as strong as they are now.
  bool TryToGetData(const Engine::Any& data, std::shared_ptr<GICharacterAttributeData>& result) override;
  DESCRIBED(CharacterEntityViewModel)
};

class CharacterComponentViewModel
    : public ComponentViewModel<std::shared_ptr<GICharacterAttributeData>, CharacterEntityViewModel> {
  DESCRIBED(CharacterComponentViewModel)
};

// Holds one of the player's characters, or of those whom he could have.
class CharacterDataInfoEntityViewModel : public EntityViewModel<std::shared_ptr<CharacterDataInfo>> {
 public:
  bool TryToGetData(const Engine::Any& data, std::shared_ptr<CharacterDataInfo>& result) override;
  DESCRIBED(CharacterDataInfoEntityViewModel)
};

class CharacterDataInfoComponentViewModel
    : public ComponentViewModel<std::shared_ptr<CharacterDataInfo>, CharacterDataInfoEntityViewModel> {
  DESCRIBED(CharacterDataInfoComponentViewModel)
};

// Gives a property of the view model above to a character's entity: his strength, or nobody.
class CharacterEntityBinding : public Binding {
 public:
  void SetValue(const Engine::Any& value) override;

 private:
  Engine::Ref<CharacterEntityViewModel> _characterEntity;  // none: that of the object
  DESCRIBED(CharacterEntityBinding)
};

}  // namespace Quib
