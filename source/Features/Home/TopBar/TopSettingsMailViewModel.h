#pragma once

#include "source/Common/ViewModels/InitializableViewModel.h"
#include "source/Game/Badges/InGameNotificationUtils.h"

namespace Quib {

class InboxNotificationBadgeNode;

// Opens the player's inbox. Its badge also counts the rewards of login calendars.
class TopSettingsMailViewModel : public InitializableViewModel {
 public:
  // At most one of them is shown.
  PropertyBinding<InGameNotificationUtils::Badge> InboxNotificationMessages, InboxNotificationRewards;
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
