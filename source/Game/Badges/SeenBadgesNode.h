#pragma once

#include <unordered_set>

#include "source/Common/Storage/PlayerPrefsPersistenceService.h"
#include "source/Game/Badges/NotificationBadgeNode.h"

namespace Quib {

// The parent of badges that disappear once the player has seen them, and don't come back after a restart.
class SeenBadgesNode : public NotificationBadgeNode {
 public:
  explicit SeenBadgesNode(EPersistentDataKey key);
  bool WasSeen(const std::string& nodeId) const { return _seen.contains(nodeId); }  // before this start of the game
  void Save() const;

 protected:
  bool _shouldKeepIfNoneSeen = false;  // if no badge was seen, Save keeps the stored list

 private:
  EPersistentDataKey _key;
  std::unordered_set<std::string> _seen;
};

}  // namespace Quib
