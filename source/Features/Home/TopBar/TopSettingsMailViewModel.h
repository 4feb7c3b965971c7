#pragma once

#include "source/Common/ViewModels/InitializableViewModel.h"
#include "source/Game/Badges/InGameNotificationUtils.h"

namespace Quib {

class InboxNotificationBadgeNode;

// The way to the player's mail, with what waits there or in a login calendar.
class TopSettingsMailViewModel : public InitializableViewModel {
 public:
  PropertyBinding<InGameNotificationUtils::Badge> InboxNotificationMessages, InboxNotificationRewards;  // one of them
  PropertyBinding<bool> InboxEnabled;

  void Initialize() override;
  void OnShow() override;
  void GoToInbox();

 private:
  void UpdateBadges();

  Engine::Ref<InboxNotificationBadgeNode> _inboxNode;
  DESCRIBED(TopSettingsMailViewModel)
};

}  // namespace Quib
