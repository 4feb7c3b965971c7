#include "sdk/ads/services/RetryService.h"

#include "engine/core/Error.h"

namespace Kestrix::Ads {

bool RetryService::ShouldRetry(AdType, AdMediator) { Engine::NotBuilt("RetryService::ShouldRetry"); }
void RetryService::Retry(AdType, AdMediator, Engine::Callback<void()>) { Engine::NotBuilt("RetryService::Retry"); }
bool RetryService::IsRetryProcessRunning(AdType, AdMediator) {
  Engine::NotBuilt("RetryService::IsRetryProcessRunning");
}
void RetryService::ResetCounter(AdType, AdMediator) { Engine::NotBuilt("RetryService::ResetCounter"); }

}  // namespace Kestrix::Ads
