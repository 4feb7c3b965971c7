#pragma once

#include "framework/Pools/PoolableList.h"
#include "source/Common/ViewModels/ViewModel.h"
#include "source/Features/BattleView/Hud/CharacterBuffStackItem.h"

namespace Quib {

class CharacterBuffStackSetup;

// A buff on a fighter's bar: an icon for each time that he has it, as far as there is room, and their number.
class CharacterBuffStack : public ViewModel {
 public:
  void SetData(const Engine::Any& data) override;  // a BuffData, which is drawn from now on

 private:
  Engine::Ref<CharacterBuffStackSetup> _characterBuffStackSetup;
  Morvent::PoolableList<CharacterBuffStackItem> _stackItems;
  DESCRIBED(CharacterBuffStack)
};

}  // namespace Quib
