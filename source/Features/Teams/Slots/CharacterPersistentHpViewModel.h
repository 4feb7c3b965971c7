#pragma once

#include "source/Features/Characters/Entities/CharacterEntityViewModel.h"

namespace Quib {

class GIBaseItem;

ENUM(EHealingStates, CanHeal = 0, IsReady = 1, IsHealing = 2);

// What earlier battles have left of a character's health: in the endurance tower, where it can be bought back, and of a
// war's defenders. Elsewhere there is no bar.
class CharacterPersistentHpViewModel : public CharacterComponentViewModel {
 public:
  PropertyBinding<float> HealthBar;  // 0..1
  PropertyBinding<bool> HealthBarActive, IsAlive;
  PropertyBinding<int32_t> HealState;  // EHealingStates
  PropertyBinding<std::string> HealPrice;
  PropertyBinding<bool> ShowGemIcon;                           // the price is in gems
  PropertyBinding<std::shared_ptr<GIBaseItem>> HealPriceIcon;  // else in these

  void HandleEnable() override;
  void HandleDisable() override;
  void HandleSetData(const std::shared_ptr<GICharacterAttributeData>& data) override;
  void RequestHeal();

 private:
  void UpdateAllData();
  void ShowTowerHealth();
  void ShowWarHealth();
  void UpdateHealButton();

  bool isDefender = false, showHealButton = false;
  DESCRIBED(CharacterPersistentHpViewModel)
};

}  // namespace Quib
