#include "source/Game/Badges/HomeScreenNotificationBadgeNode.h"

#include "framework/Frames/EventProxy.h"
#include "framework/UI/UIManager.h"
#include "source/Game/Badges/NotificationBadgeManager.h"
#include "source/Game/Badges/SeenBadgesNode.h"
#include "source/Game/Screens/UIStateConstants.h"

namespace Quib {

using Home = HomeScreenNotificationBadgeNode;
static const NotificationBadgeManager::Entry<Home, RootNotificationBadgeNode> _entry(1);

Home::HomeScreenNotificationBadgeNode() {
  Morvent::EventProxy::OnApplicationLostFocus.AddListener(Engine::Bind<&Home::Save>(this));
  Morvent::UIManager::Instance().OnAfterViewStateChange.Add(Engine::Bind<&Home::HandleViewState>(this));
}

void Home::HandleViewState(const std::string& oldState, const std::string&, int32_t, const Engine::Any&) {
  if (oldState == UIStateConstants::PLAYER_TITLES || oldState == UIStateConstants::SHOP_GENERIC) Save();
}

void Home::Save() {
  for (const auto& child : GetChildren()) {
    if (auto* seen = dynamic_cast<const SeenBadgesNode*>(child.get())) seen->Save();
  }
  PlayerPrefsPersistenceService::Save();
}

}  // namespace Quib
