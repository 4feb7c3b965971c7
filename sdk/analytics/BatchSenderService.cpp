#include "sdk/analytics/BatchSenderService.h"

#include "sdk/core/Providers.h"

namespace Kestrix::Analytics {

void BatchSenderService::SendBatch(Engine::Bytes eventBatch, Engine::Callback<void(bool)> onFinish) {
  Engine::Callback<void(bool)> finish = Engine::Bind(this, [this, onFinish](bool isSent) {
    onFinish(isSent);
    AnalyticsDiagnosticsApi::Tell(_diagnostics.OnEventsFinished, isSent);
  });
  Engine::OnMainThread(Engine::Bind(this, [this, eventBatch = std::move(eventBatch), finish] {
    bool isOnline = KestrixServiceFactory::GetService<NetworkReachabilityProvider>().IsNetworkReachable();
    if (_isForcedOffline || !isOnline) return finish(false);
    Engine::Routines::Start(_client.SendBatchEvents(eventBatch, finish));
  }));
}

}  // namespace Kestrix::Analytics
