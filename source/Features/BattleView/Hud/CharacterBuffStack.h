#pragma once

#include "framework/Pools/PoolableList.h"
#include "source/Common/ViewModels/ViewModel.h"
#include "source/Features/BattleView/Hud/CharacterBuffStackItem.h"

namespace Quib {

class CharacterBuffStackSetup;

// A buff on a fighter's bar: one icon per instance, as far as there is room, and the number of instances.
class CharacterBuffStack : public ViewModel {
 public:
  void SetData(const Engine::Any& data) override;  // a BuffData; it then counts as drawn

 private:
  Engine::Ref<CharacterBuffStackSetup> _characterBuffStackSetup;
  Morvent::PoolableList<CharacterBuffStackItem> _stackItems;
  DESCRIBED(CharacterBuffStack)
};

}  // namespace Quib
