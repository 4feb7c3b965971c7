#include "source/Features/Campaign/CampaignCoverDeepLink.h"

#include "framework/Locator/ServiceFactory.h"
#include "source/Game/Links/DeepLinkManager.h"

namespace Quib {

DESCRIBE(CampaignCoverDeepLink, Engine::Component, _deepLink, OpenDeepLink);

void CampaignCoverDeepLink::OpenDeepLink() {
  if (!_deepLink.empty()) Glidan::ServiceFactory::Instance().Resolve<DeepLinkManager>()->OpenUri(_deepLink);
}

}  // namespace Quib
