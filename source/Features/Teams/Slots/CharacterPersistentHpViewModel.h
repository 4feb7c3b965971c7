#pragma once

#include "source/Features/Characters/Entities/CharacterEntityViewModel.h"

namespace Quib {

class GIBaseItem;
struct InventoryItemsMessage;

// The health that a character has left after earlier battles, in modes where characters stay hurt. In some modes the
// player can pay for healing.
class CharacterPersistentHpViewModel : public CharacterComponentViewModel {
 public:
  PropertyBinding<float> HealthBar;  // 0..1
  PropertyBinding<bool> HealthBarActive, IsAlive;
  PropertyBinding<int32_t> HealState;  // EHealingStates
  PropertyBinding<std::string> HealPrice;
  PropertyBinding<bool> ShowGemIcon;                           // the price is in gems, not in HealPriceIcon
  PropertyBinding<std::shared_ptr<GIBaseItem>> HealPriceIcon;  // the item that healing costs

  void HandleEnable() override;
  void HandleDisable() override;
  void HandleSetData(const std::shared_ptr<GICharacterAttributeData>& data) override;
  void RequestHeal();

 private:
  void UpdateAllData();
  void UpdateHealButton();
  void HandleInventory(const InventoryItemsMessage&);  // the player's items decide which one pays for healing

  bool isDefender = false, showHealButton = false;
  DESCRIBED(CharacterPersistentHpViewModel)
};

}  // namespace Quib
