/*
 * Works out counts on demand from a tree of badges. UpdateStructure refreshes the nodes from the
 * top down, and GetNotificationValue adds up what they hold without storing the sum.
 */
#include "source/Game/Badges/NotificationBadgeNode.h"

#include <algorithm>

namespace Quib {

int32_t NotificationBadgeNode::GetNotificationValue() const {
  if (!Active) return 0;
  if (_children.empty()) return _ownValue;
  int32_t sum = 0;
  for (const auto& child : _children) {
    if (child->_isSummable) sum += child->GetNotificationValue();
  }
  return _isFilter ? int32_t(sum > 0) : sum;
}

void NotificationBadgeNode::AddChild(Engine::Owned<NotificationBadgeNode> child) {
  _children.push_back(std::move(child));
  ++_structureChanges;
}

bool NotificationBadgeNode::HasChild(const std::string& nodeId) const {
  return std::ranges::any_of(_children, [&](const auto& child) { return child->NodeId() == nodeId; });
}

void NotificationBadgeNode::UpdateStructure(const InventoryItemsMessage& changes) {
  UpdateNode(changes);
  // The children come after UpdateNode, so those that it has just added get the same changes.
  for (const auto& child : _children) child->UpdateStructure(changes);
}

}  // namespace Quib
