#pragma once

#include "engine/core/Callback.h"
#include "sdk/ads/AdsEnums.h"

namespace Kestrix::Ads {

// Tries a failed load again after a while, longer each time: one for each type of ads and each mediator.
class RetryService : public Engine::Object {
 public:
  bool ShouldRetry(AdType type, AdMediator mediator);  // false also while one is on its way
  void Retry(AdType type, AdMediator mediator, Engine::Callback<void()> action);
  bool IsRetryProcessRunning(AdType type, AdMediator mediator);
  void ResetCounter(AdType type, AdMediator mediator);  // the next failure waits as briefly as the first
};

}  // namespace Kestrix::Ads
