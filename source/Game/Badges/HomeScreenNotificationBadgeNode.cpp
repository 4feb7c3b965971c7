#include "source/Game/Badges/HomeScreenNotificationBadgeNode.h"

#include "framework/Frames/EventProxy.h"
#include "framework/UI/UIManager.h"
#include "source/Game/Badges/NotificationBadgeManager.h"
#include "source/Game/Badges/SeenBadgesNode.h"
#include "source/Game/Screens/UIStateConstants.h"

namespace Quib {

static const NotificationBadgeManager::Entry<HomeScreenNotificationBadgeNode, RootNotificationBadgeNode> _entry(1);

HomeScreenNotificationBadgeNode::HomeScreenNotificationBadgeNode() {
  Morvent::EventProxy::OnApplicationLostFocus.AddListener(Engine::Bind<&HomeScreenNotificationBadgeNode::Save>(this));
  Morvent::UIManager::Instance().OnAfterViewStateChange.Add(
      Engine::Bind<&HomeScreenNotificationBadgeNode::HandleViewState>(this));
}

void HomeScreenNotificationBadgeNode::HandleViewState(const std::string& oldState, const std::string&, int32_t,
                                                      const Engine::Any&) {
  if (oldState == UIStateConstants::PLAYER_TITLES || oldState == UIStateConstants::SHOP_GENERIC) Save();
}

void HomeScreenNotificationBadgeNode::Save() {
  for (const auto& child : GetChildren()) {
    if (auto* seen = dynamic_cast<const SeenBadgesNode*>(child.get())) seen->Save();
  }
  PlayerPrefsPersistenceService::Save();
}

}  // namespace Quib
