#include "source/Features/Profile/PlayerProfileBadges.h"

#include "source/Features/Profile/PlayerProfileFacade.h"
#include "source/Game/Badges/HomeScreenNotificationBadgeNode.h"
#include "source/Game/Badges/NotificationBadgeManager.h"
#include "source/Game/Catalogue/Models/GIPlayerTitle.h"

namespace Quib {

using Title = PlayerTitleItemNotificationBadgeNode;

static const NotificationBadgeManager::Entry<PlayerProfileNotificationBadgeNode, HomeScreenNotificationBadgeNode>
    _entry(3);

PlayerProfileNotificationBadgeNode::PlayerProfileNotificationBadgeNode(Engine::Ref<PlayerProfileFacade> profiles)
    : SeenBadgesNode(EPersistentDataKey::PlayerTitles) {
  AddChild(Engine::MakeOwned<PlayerProfileTitleNotificationBadgeNode>(*this, std::move(profiles)));
}

PlayerProfileTitleNotificationBadgeNode::PlayerProfileTitleNotificationBadgeNode(
    const SeenBadgesNode& seen, Engine::Ref<PlayerProfileFacade> profiles)
    : _profiles(std::move(profiles)) {
  for (const auto& title : _profiles->GetPlayerTitles()) {
    AddChild(Engine::MakeOwned<Title>(title->Id(), seen.WasSeen(title->Id())));
  }
}

void PlayerProfileTitleNotificationBadgeNode::UpdateNode(const InventoryItemsMessage& changes) {
  if (changes.Items.empty()) return;
  for (const auto& title : _profiles->GetPlayerTitles()) {
    if (!HasChild(title->Id())) AddChild(Engine::MakeOwned<Title>(title->Id()));
  }
}

Title::PlayerTitleItemNotificationBadgeNode(std::string titleId, bool wasSeen)
    : NotificationBadgeNode(std::move(titleId), true) {
  _ownValue = 1;
  Active = !wasSeen;
}

}  // namespace Quib
