#include "sdk/ads/services/RetryService.h"

#include "sdk/ads/DelayedActionUtils.h"
#include "sdk/ads/config/AdsInternalConfig.h"

namespace Kestrix::Ads {

RetryService::RetryProcess& RetryService::GetRetryProcess(AdType type, AdMediator mediator) {
  auto found = _retryProcesses.find({type, mediator});
  if (found != _retryProcesses.end()) return found->second;
  RetryProcess process{AdsInternalConfig::GetRetryPolicy(type, mediator)};
  return _retryProcesses.emplace(std::pair(type, mediator), std::move(process)).first->second;
}

bool RetryService::ShouldRetry(AdType type, AdMediator mediator) {
  const RetryProcess& process = GetRetryProcess(type, mediator);
  return !process.ProcessRunning && process.RetryPolicy.ShouldRetry(process.RetryCount);
}
bool RetryService::IsRetryProcessRunning(AdType type, AdMediator mediator) {
  return GetRetryProcess(type, mediator).ProcessRunning;
}
void RetryService::ResetCounter(AdType type, AdMediator mediator) { GetRetryProcess(type, mediator).RetryCount = 0; }

void RetryService::Retry(AdType type, AdMediator mediator, Engine::Callback<void()> action) {
  RetryProcess& process = GetRetryProcess(type, mediator);
  process.ProcessRunning = true;
  const double delay = process.RetryPolicy.DelayTime(process.RetryCount).Seconds();
  DelayedActionUtils::ExecuteAfterTime(delay, Engine::Bind(this, [&process, action] {
                                         process.ProcessRunning = false;
                                         ++process.RetryCount;
                                         action();
                                       }));
}

}  // namespace Kestrix::Ads
