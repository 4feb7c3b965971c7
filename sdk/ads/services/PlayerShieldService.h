#pragma once

#include <optional>

#include "engine/core/Object.h"
#include "sdk/ads/config/PlayerShieldConfig.h"

namespace Kestrix::Ads {

// Decides by the publisher's rules whether a player gets no ads.
class PlayerShieldService : public Engine::Object {
 public:
  bool IsStaticShieldEnabled();   // evaluated once per run of the game
  bool IsDynamicShieldEnabled();  // evaluated on each call
  const std::optional<PlayerShieldRule>& GetStaticRuleTriggered() const { return _staticRuleTriggered; }
  const std::optional<PlayerShieldRule>& GetDynamicRuleTriggered() const { return _dynamicRuleTriggered; }

 private:
  bool _isStaticShieldDecided = false;
  std::optional<std::vector<PlayerShieldRule>> _dynamicRules;  // empty until the first call
  std::optional<PlayerShieldRule> _staticRuleTriggered, _dynamicRuleTriggered;
};

}  // namespace Kestrix::Ads
