#pragma once

#include <map>

#include "engine/core/Callback.h"
#include "sdk/ads/AdsEnums.h"
#include "sdk/core/RetryEngine.h"

namespace Kestrix::Ads {

// Retries failed loads after the delays of the configured policy. The retries are counted by ad type and mediator.
class RetryService : public Engine::Object {
 public:
  bool ShouldRetry(AdType type, AdMediator mediator);  // also false while a retry is pending
  void Retry(AdType type, AdMediator mediator, Engine::Callback<void()> action);
  bool IsRetryProcessRunning(AdType type, AdMediator mediator);
  void ResetCounter(AdType type, AdMediator mediator);  // the next retry has the first delay again

 private:
  struct RetryProcess {
    const Kestrix::RetryPolicy RetryPolicy;  // from the configuration at the first use
    int32_t RetryCount = 0;
    bool ProcessRunning = false;
  };
  RetryProcess& GetRetryProcess(AdType type, AdMediator mediator);

  std::map<std::pair<AdType, AdMediator>, RetryProcess> _retryProcesses;
};

}  // namespace Kestrix::Ads
