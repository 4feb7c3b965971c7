#pragma once

#include "engine/scene/Component.h"

namespace Quib {

// The banner over a campaign: a tap on it leads wherever the campaign says.
class CampaignCoverDeepLink : public Engine::Component {
 public:
  void SetDeepLink(const std::string& deepLink) { _deepLink = deepLink; }
  void OpenDeepLink();  // "": nowhere

 private:
  std::string _deepLink;
  DESCRIBED(CampaignCoverDeepLink)
};

}  // namespace Quib
