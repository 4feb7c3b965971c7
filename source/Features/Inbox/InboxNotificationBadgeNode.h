#pragma once

#include "engine/core/Callback.h"
#include "source/Game/Badges/NotificationBadgeNode.h"

namespace Quib {

class InboxFacade;

// Counts the messages that are unread or have rewards to claim.
class InboxNotificationBadgeNode : public NotificationBadgeNode {
 public:
  explicit InboxNotificationBadgeNode(Engine::Ref<InboxFacade> inboxFacade);
  void UpdateNode(const InventoryItemsMessage& changes) override;

  Engine::Event<> OnChanged;

 private:
  Engine::Ref<InboxFacade> _inboxFacade;
};

}  // namespace Quib
