#include "sdk/ads/config/PlayerShieldConfig.h"

#include "engine/core/Error.h"

namespace Kestrix::Ads {

std::string PlayerShieldRule::ToText() const { Engine::NotBuilt("PlayerShieldRule::ToText"); }
std::vector<PlayerShieldRule> PlayerShieldConfig::GetPlayerShieldRules(const std::string&) {
  Engine::NotBuilt("PlayerShieldConfig::GetPlayerShieldRules");
}

}  // namespace Kestrix::Ads
