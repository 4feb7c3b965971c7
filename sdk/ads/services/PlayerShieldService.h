#pragma once

#include <optional>

#include "engine/core/Object.h"
#include "sdk/ads/config/PlayerShieldConfig.h"

namespace Kestrix::Ads {

// Keeps ads away from players whom the publisher has chosen by rules.
class PlayerShieldService : public Engine::Object {
 public:
  bool IsStaticShieldEnabled();   // decided once in a run of the game
  bool IsDynamicShieldEnabled();  // decided anew each time
  const std::optional<PlayerShieldRule>& GetStaticRuleTriggered() const { return _staticRuleTriggered; }
  const std::optional<PlayerShieldRule>& GetDynamicRuleTriggered() const { return _dynamicRuleTriggered; }

 private:
  bool _isStaticShieldDecided = false;
  std::optional<std::vector<PlayerShieldRule>> _dynamicRules;  // none: not asked for yet
  std::optional<PlayerShieldRule> _staticRuleTriggered, _dynamicRuleTriggered;
};

}  // namespace Kestrix::Ads
