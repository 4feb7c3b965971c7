#include "source/Features/Home/Town/BaseHomeScreenUnlockableSlot.h"

#include "framework/Messaging/MessageRouter.h"
#include "source/Game/Inventory/InventoryFacade.h"
#include "source/Game/Inventory/InventoryMessages.h"

namespace Quib {

using Morvent::MessageRouter;

DESCRIBE(BaseHomeScreenUnlockableSlot, BaseHomeScreenSlot);

void BaseHomeScreenUnlockableSlot::OnSceneStart() {
  BaseHomeScreenSlot::OnSceneStart();
  if (IsUnlocked()) return;
  MessageRouter::AddListener<FeatureUnlockedMessage>(Engine::Bind<&BaseHomeScreenUnlockableSlot::HandleUnlocked>(this));
}

bool BaseHomeScreenUnlockableSlot::IsUnlocked() {
  if (!_isFeatureUnlocked) _isFeatureUnlocked = The<InventoryFacade>()->IsPlayerFeatureAvailable(GetFeatureType());
  return _isFeatureUnlocked;
}

void BaseHomeScreenUnlockableSlot::HandleUnlocked(const FeatureUnlockedMessage& message) {
  if (message.Feature != GetUnlockerType()) return;
  MessageRouter::RemoveListener<FeatureUnlockedMessage>(
      Engine::Bind<&BaseHomeScreenUnlockableSlot::HandleUnlocked>(this));
  UpdateState();
  UpdateLabel();
  OnFeatureUnlocked();
}

}  // namespace Quib
