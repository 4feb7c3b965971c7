#pragma once

#include "engine/core/Any.h"
#include "source/Game/Badges/NotificationBadgeNode.h"

namespace Quib {

class RootNotificationBadgeNode : public NotificationBadgeNode {};

// The parent of all badges on the home screen. It stores which of them the player has seen.
class HomeScreenNotificationBadgeNode : public NotificationBadgeNode {
 public:
  HomeScreenNotificationBadgeNode();
  void Save();

 private:
  void HandleViewState(const std::string& oldState, const std::string& newState, int32_t layer,
                       const Engine::Any& context);
};

}  // namespace Quib
