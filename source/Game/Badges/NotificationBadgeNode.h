#pragma once

#include <vector>

#include "engine/core/Object.h"
#include "source/Game/Inventory/InventoryItemsMessage.h"

namespace Quib {

// Counts what waits for the player in one place of the game. A node with children adds up their counts. Any other node
// has a count of its own, which it updates in `UpdateNode`.
class NotificationBadgeNode : public Engine::Object {
 public:
  using Children = std::vector<Engine::Owned<NotificationBadgeNode>>;

  // autoReset: the badge disappears once the player has seen it.
  explicit NotificationBadgeNode(std::string nodeId = "", bool autoReset = false)
      : _nodeId(std::move(nodeId)), _autoReset(autoReset) {}

  bool Active = true;
  int64_t ExpireTime = 0;  // when it may come back, Unix milliseconds; 0: never

  const std::string& NodeId() const { return _nodeId; }  // unique among the nodes of its class
  bool AutoReset() const { return _autoReset; }
  int32_t GetNotificationValue() const;
  bool IsSeen() const { return _autoReset && !Active && _ownValue != 0; }  // has a count, but the player has seen it
  const Children& GetChildren() const { return _children; }
  void AddChild(Engine::Owned<NotificationBadgeNode> child);

  // changes: what has changed in the inventory since the last call, often nothing. The function may also create other
  // children.
  virtual void UpdateNode(const InventoryItemsMessage& /*changes*/) {}
  void UpdateStructure(const InventoryItemsMessage& changes = {});  // with all below

  static int32_t StructureChanges() { return _structureChanges; }  // grows whenever a child is added or removed

 protected:
  template <class F>
  void RemoveChildren(F isGone) {
    if (std::erase_if(_children, [&](const auto& child) { return isGone(*child); }) > 0) ++_structureChanges;
  }
  bool HasChild(const std::string& nodeId) const;

  int32_t _ownValue = 0;
  bool _isSummable = true;  // its parent counts it
  bool _isFilter = false;   // 1 or nothing, however many its children count

 private:
  static inline int32_t _structureChanges = 0;

  std::string _nodeId;
  bool _autoReset;
  Children _children;
};

}  // namespace Quib
