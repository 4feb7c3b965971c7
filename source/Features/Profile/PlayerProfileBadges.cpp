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
  _shouldKeepIfNoneSeen = true;  // the titles may not have arrived yet
  AddChild(Engine::MakeOwned<PlayerProfileTitleNotificationBadgeNode>(*this, std::move(profiles)));
}

PlayerProfileTitleNotificationBadgeNode::PlayerProfileTitleNotificationBadgeNode(
    const SeenBadgesNode& seen, Engine::Ref<PlayerProfileFacade> profiles)
    : _seen(seen), _profiles(std::move(profiles)) {
  AddTitles();
}

void PlayerProfileTitleNotificationBadgeNode::UpdateNode(const InventoryItemsMessage& changes) {
  if (!changes.Items.empty()) AddTitles();
}

void PlayerProfileTitleNotificationBadgeNode::AddTitles() {
  for (const auto& title : _profiles->GetPlayerTitles()) {
    if (!HasChild(title->Id())) AddChild(Engine::MakeOwned<Title>(title->Id(), _seen.WasSeen(title->Id())));
  }
}

Title::PlayerTitleItemNotificationBadgeNode(std::string titleId, bool wasSeen)
    : NotificationBadgeNode(std::move(titleId), true) {
  _ownValue = 1;
  Active = !wasSeen;
}

}  // namespace Quib
