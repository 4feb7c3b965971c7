#pragma once

#include "source/Game/Badges/SeenBadgesNode.h"

namespace Quib {

class PlayerProfileFacade;

// Shows a badge for each title that the player hasn't looked at yet. Titles that the screen doesn't list have none,
// because the player could never clear it.
class PlayerProfileNotificationBadgeNode : public SeenBadgesNode {
 public:
  explicit PlayerProfileNotificationBadgeNode(Engine::Ref<PlayerProfileFacade> profiles);
};
class PlayerProfileTitleNotificationBadgeNode : public NotificationBadgeNode {
 public:
  PlayerProfileTitleNotificationBadgeNode(const SeenBadgesNode& seen, Engine::Ref<PlayerProfileFacade> profiles);
  void UpdateNode(const InventoryItemsMessage& changes) override;

 private:
  void AddTitles();

  const SeenBadgesNode& _seen;  // its parent
  Engine::Ref<PlayerProfileFacade> _profiles;
};
class PlayerTitleItemNotificationBadgeNode : public NotificationBadgeNode {
 public:
  explicit PlayerTitleItemNotificationBadgeNode(std::string titleId, bool wasSeen);
};

}  // namespace Quib
