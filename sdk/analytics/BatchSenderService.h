#pragma once

#include <mutex>
#include <set>

#include "sdk/analytics/AnalyticsWork.h"
#include "sdk/analytics/EventBatch.h"
#include "sdk/analytics/EventBatchRepository.h"
#include "sdk/analytics/HalvorCollectorRestApiClient.h"

namespace Kestrix::Analytics {

// Sends stored batches to the collector and deletes their files after they were received. Thread-safe; results are
// reported on the main thread.
class BatchSenderService : public Engine::Object {
 public:
  using OnFinish = Engine::Callback<void(bool isSent)>;

  BatchSenderService(HalvorCollectorRestApiClient& client, AnalyticsDiagnosticsApi& diagnostics,
                     EventBatchRepository& repository, AnalyticsWork& work);
  void SendBatch(const std::string& id, EventBatch batch, const OnFinish& onFinish);  // id "": the batch isn't stored
  void SendPersistedBatches();                                                        // sends all stored batches again
  void Start() { _isForcedOffline = false; }
  void Stop() { _isForcedOffline = true; }  // until Start, every batch fails immediately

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
  std::set<std::string> _underway;  // batches that are currently being sent
};

}  // namespace Kestrix::Analytics
