#pragma once

#include "source/Features/AllianceWars/Buffs/BuffBarViewModel.h"

namespace Quib {

// A buff that helps all attackers of the alliance, as a card of the war's store.
class StoreBuffItemViewModel : public BuffBarViewModel {
 public:
  PropertyBinding<std::string> Name, LockedDescription;  // keys
  PropertyBinding<std::string> Description;              // what the next level does
  PropertyBinding<bool> IsAtMaximumBuff, ToggleLockedDescription;

  void SetData(const Engine::Any& data) override;  // a BuffPool
  void OnUpgradeBuffClick();

 protected:
  void Draw() override;
  DESCRIBED(StoreBuffItemViewModel)
};

}  // namespace Quib
