#pragma once

#include <memory>

#include "engine/core/Object.h"

#include "source/Game/Scenes/QuibConstants.h"

namespace Quib {

class GICharacterAttributeData;

// A character's card on a screen where characters are put into slots.
class GenericCharacterContext : public Engine::Object {
 public:
  bool IsFiltered = false;
  std::shared_ptr<GICharacterAttributeData> CharacterData;
  bool IsBeingExchanged = false, IsSelected = false;
  uint32_t SlotIndex = QuibConstants::UNSELECTED_SLOT_INDEX;

  virtual void Initialize(std::shared_ptr<GICharacterAttributeData> characterAttributeData, bool isSelected,
                          bool isBeingExchanged, uint32_t slotIndex) = 0;
  virtual void Select(uint32_t slotIndex) = 0;
  virtual void UnSelect() = 0;
  virtual void SetSlotIndex(uint32_t slotIndex) = 0;
};

}  // namespace Quib
