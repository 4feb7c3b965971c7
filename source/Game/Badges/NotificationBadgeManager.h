#pragma once

#include <string>

#include "framework/Locator/Singleton.h"

namespace Quib {

class PlayerProfileNotificationBadgeNode;

// Counts what waits for the player, by feature: the numbers on the buttons that lead there.
class NotificationBadgeManager : public Morvent::Singleton<NotificationBadgeManager> {
 public:
  template <class TNode>
  int32_t GetNotificationValue(const std::string& /*nodeId*/ = "", bool /*ignoreAutoReset*/ = false) {
    Engine::NotBuilt("NotificationBadgeManager::GetNotificationValue");
  }

 private:
  friend Morvent::Singleton<NotificationBadgeManager>;
  NotificationBadgeManager() = default;
};

}  // namespace Quib
