/*
 * Opens the link that SetDeepLink stored last; the check keeps an empty one from the manager.
 */
#include "source/Features/Campaign/Chapters/CampaignCoverDeepLink.h"

#include "source/Game/Links/DeepLinkManager.h"

namespace Quib {

DESCRIBE(CampaignCoverDeepLink, Engine::Component, _deepLink, OpenDeepLink);

void CampaignCoverDeepLink::OpenDeepLink() {
  if (!_deepLink.empty()) DeepLinkManager::Instance().OpenUri(_deepLink);
}

}  // namespace Quib
