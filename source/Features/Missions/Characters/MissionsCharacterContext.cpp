#include "source/Features/Missions/Characters/MissionsCharacterContext.h"

namespace Quib {

void MissionsCharacterContext::Initialize(std::shared_ptr<GICharacterAttributeData> characterAttributeData,
                                          bool isSelected, bool isBeingExchanged, uint32_t slotIndex) {
  CharacterData = std::move(characterAttributeData);
  IsSelected = isSelected;
  IsBeingExchanged = isBeingExchanged;
  SlotIndex = slotIndex;
  IsFiltered = true;
}

void MissionsCharacterContext::Select(uint32_t slotIndex) {
  IsBeingExchanged = false;
  IsSelected = true;
  SlotIndex = slotIndex;
  OnContextUpdate.Raise();
}

void MissionsCharacterContext::UnSelect() {
  IsBeingExchanged = IsSelected = false;
  SlotIndex = QuibConstants::UNSELECTED_SLOT_INDEX;
  OnContextUpdate.Raise();
}

void MissionsCharacterContext::SetBeingExchanged(bool isBeingExchanged) {
  IsBeingExchanged = isBeingExchanged;
  OnContextUpdate.Raise();
}

}  // namespace Quib
