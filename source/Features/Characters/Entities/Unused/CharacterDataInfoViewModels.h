#pragma once

#include "source/Common/ViewModels/EntityViewModel.h"

namespace Quib {

class CharacterDataInfo;

// Holds a character of the player's collection, owned or not.
class CharacterDataInfoEntityViewModel : public EntityViewModel<std::shared_ptr<CharacterDataInfo>> {
 public:
  bool TryToGetData(const Engine::Any& data, std::shared_ptr<CharacterDataInfo>& result) override;
  DESCRIBED(CharacterDataInfoEntityViewModel)
};

class CharacterDataInfoComponentViewModel
    : public ComponentViewModel<std::shared_ptr<CharacterDataInfo>, CharacterDataInfoEntityViewModel> {
  DESCRIBED(CharacterDataInfoComponentViewModel)
};

}  // namespace Quib
