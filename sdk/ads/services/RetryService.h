#pragma once

#include <map>

#include "engine/core/Callback.h"
#include "sdk/ads/AdsEnums.h"
#include "sdk/core/RetryEngine.h"

namespace Kestrix::Ads {

// Tries a failed load again after a while, longer each time: counted by type of ads and mediator.
class RetryService : public Engine::Object {
 public:
  bool ShouldRetry(AdType type, AdMediator mediator);  // false also while one is on its way
  void Retry(AdType type, AdMediator mediator, Engine::Callback<void()> action);
  bool IsRetryProcessRunning(AdType type, AdMediator mediator);
  void ResetCounter(AdType type, AdMediator mediator);  // the next failure waits as briefly as the first

 private:
  struct RetryProcess {
    const Kestrix::RetryPolicy RetryPolicy;  // as the configuration was at the first try
    int32_t RetryCount = 0;
    bool ProcessRunning = false;
  };
  RetryProcess& GetRetryProcess(AdType type, AdMediator mediator);

  std::map<std::pair<AdType, AdMediator>, RetryProcess> _retryProcesses;
};

}  // namespace Kestrix::Ads
