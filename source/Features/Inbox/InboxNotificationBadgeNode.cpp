#include "source/Features/Inbox/InboxNotificationBadgeNode.h"

#include "source/Features/Inbox/InboxFacade.h"
#include "source/Game/Badges/HomeScreenNotificationBadgeNode.h"
#include "source/Game/Badges/NotificationBadgeManager.h"

namespace Quib {

static const NotificationBadgeManager::Entry<InboxNotificationBadgeNode, RootNotificationBadgeNode> _entry(2);

InboxNotificationBadgeNode::InboxNotificationBadgeNode(Engine::Ref<InboxFacade> inboxFacade)
    : _inboxFacade(std::move(inboxFacade)) {
  if (!_inboxFacade) return;
  const auto countAgain = Engine::Bind(this, [](const auto&) { NotificationBadgeManager::Instance().SetDirty(); });
  _inboxFacade->OnInboxUpdate.Add(countAgain);
  _inboxFacade->OnMessageExpired.Add(countAgain);
  _inboxFacade->OnReadMessage.Add(countAgain);
  _inboxFacade->OnClaimedMessage.Add(countAgain);
}

void InboxNotificationBadgeNode::UpdateNode(const InventoryItemsMessage&) {
  if (!_inboxFacade) return;
  const int32_t count = _inboxFacade->GetUnreadOrClaimableMessagesCount();
  if (std::exchange(_ownValue, count) != count) OnChanged.Raise();
}

}  // namespace Quib
