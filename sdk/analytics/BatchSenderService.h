#pragma once

#include <mutex>
#include <set>

#include "sdk/analytics/AnalyticsWork.h"
#include "sdk/analytics/EventBatch.h"
#include "sdk/analytics/EventBatchRepository.h"
#include "sdk/analytics/HalvorCollectorRestApiClient.h"

namespace Kestrix::Analytics {

// The way of a batch from its file to the collector. The file goes once the collector has taken the batch. Any thread;
// answers come on the main thread.
class BatchSenderService : public Engine::Object {
 public:
  using OnFinish = Engine::Callback<void(bool isSent)>;

  BatchSenderService(HalvorCollectorRestApiClient& client, AnalyticsDiagnosticsApi& diagnostics,
                     EventBatchRepository& repository, AnalyticsWork& work);
  void SendBatch(const std::string& id, EventBatch batch, const OnFinish& onFinish);  // "": it has no file
  void SendPersistedBatches();  // once more, all that the collector has not taken
  void Start() { _isForcedOffline = false; }
  void Stop() { _isForcedOffline = true; }  // until Start every batch is refused at once

 private:
  void Send(const Engine::Bytes& payload, const OnFinish& onFinish);
  void HandleFinished(const std::string& id, bool isSent);
  void ResendAll();
  bool IsUnderway(const std::string& id) const;
  void Forget(const std::string& id);
  void CompletePartialBatches();

  HalvorCollectorRestApiClient& _client;
  AnalyticsDiagnosticsApi& _diagnostics;
  EventBatchRepository& _repository;
  AnalyticsWork& _work;
  std::atomic<bool> _isForcedOffline = false;

  mutable std::mutex _lock;
  std::set<std::string> _underway;  // batches that the collector may be taking right now
};

}  // namespace Kestrix::Analytics
