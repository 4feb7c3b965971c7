#pragma once

#include "source/Features/Characters/GenericCharacterContext.h"

namespace Quib {

// A character whom the player may send on the mission, and the place that the player has chosen for the character.
class MissionsCharacterContext : public GenericCharacterContext {
 public:
  Engine::Event<> OnContextUpdate;

  void Initialize(std::shared_ptr<GICharacterAttributeData> characterAttributeData, bool isSelected,
                  bool isBeingExchanged, uint32_t slotIndex) override;
  void Select(uint32_t slotIndex) override;
  void UnSelect() override;
  void SetSlotIndex(uint32_t slotIndex) override { SlotIndex = slotIndex; }
  void SetBeingExchanged(bool isBeingExchanged);
};

}  // namespace Quib
