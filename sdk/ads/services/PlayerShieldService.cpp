#include "sdk/ads/services/PlayerShieldService.h"

#include "engine/core/Error.h"

namespace Kestrix::Ads {

bool PlayerShieldService::IsStaticShieldEnabled() { Engine::NotBuilt("PlayerShieldService::IsStaticShieldEnabled"); }
bool PlayerShieldService::IsDynamicShieldEnabled() { Engine::NotBuilt("PlayerShieldService::IsDynamicShieldEnabled"); }

}  // namespace Kestrix::Ads
