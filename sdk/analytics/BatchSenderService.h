#pragma once

#include "sdk/analytics/HalvorCollectorRestApiClient.h"

namespace Kestrix::Analytics {

// The way of a batch to the collector. Any thread; the answer comes once, on the main thread: true when the collector has
// taken it.
class BatchSenderService : public Engine::Object {
 public:
  BatchSenderService(HalvorCollectorRestApiClient& client, AnalyticsDiagnosticsApi& diagnostics)
      : _client(client), _diagnostics(diagnostics) {}
  void SendBatch(Engine::Bytes eventBatch, Engine::Callback<void(bool isSent)> onFinish);
  void Start() { _isForcedOffline = false; }
  void Stop() { _isForcedOffline = true; }  // until Start every batch is refused at once

 private:
  HalvorCollectorRestApiClient& _client;
  AnalyticsDiagnosticsApi& _diagnostics;
  std::atomic<bool> _isForcedOffline = false;
};

}  // namespace Kestrix::Analytics
