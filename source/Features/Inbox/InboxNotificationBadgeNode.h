#pragma once

#include "engine/core/Callback.h"
#include "source/Game/Badges/NotificationBadgeNode.h"

namespace Quib {

class InboxFacade;

// The messages that the player has not read, or whose presents he has not taken.
class InboxNotificationBadgeNode : public NotificationBadgeNode {
 public:
  explicit InboxNotificationBadgeNode(Engine::Ref<InboxFacade> inboxFacade);
  void UpdateNode(const InventoryItemsMessage& changes) override;

  Engine::Event<> OnChanged;

 private:
  Engine::Ref<InboxFacade> _inboxFacade;
};

}  // namespace Quib
