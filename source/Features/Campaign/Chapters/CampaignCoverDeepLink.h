#pragma once

#include "engine/scene/Component.h"

namespace Quib {

// The banner over a campaign. A tap opens the link in the campaign's data.
class CampaignCoverDeepLink : public Engine::Component {
 public:
  void SetDeepLink(const std::string& deepLink) { _deepLink = deepLink; }
  void OpenDeepLink();  // does nothing without a link

 private:
  std::string _deepLink;
  DESCRIBED(CampaignCoverDeepLink)
};

}  // namespace Quib
