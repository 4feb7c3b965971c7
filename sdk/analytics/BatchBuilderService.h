#pragma once

#include <deque>

#include "sdk/analytics/AnalyticsProviders.h"
#include "sdk/analytics/BatchSenderService.h"
#include "sdk/analytics/EventProcessorService.h"
#include "sdk/analytics/FilteringService.h"

namespace Kestrix::Analytics {

// Collects the events. The calling thread only adds them to a list; the SDK's worker processes them, combines them into
// batches and stores these in files until the collector has received them. Thread-safe.
class BatchBuilderService : public Engine::Object {
 public:
  using OnFinish = BatchSenderService::OnFinish;

  BatchBuilderService(BatchSenderService& sender, EventBatchRepository& repository, AnalyticsWork& work,
                      FilteringService& filter, EventProcessorService& processors, const ClientIdProvider& clientId);
  ~BatchBuilderService() override { Store(); }

  // `own` are the parameters that belong to this kind of event, `external` those that the caller adds.
  void AddEvent(EventType eventType, const std::string& eventName, EventPriority priority,
                std::optional<Parameters> own, const Parameters& external);
  void Flush(OnFinish onFinish = {});  // sends the collected events; calls back once per batch sent
  void Store();  // writes the collected events to files before it returns; sends only batches that can't be stored
  void ChangeBuildType(BuildType buildType) { _buildType = buildType; }

  Engine::Event<const EventBatch&> OnStored;  // raised after a batch has been stored, on the thread that stored it

 private:
  struct PendingEvent {
    Analytics::Event Event;
    std::string UserId;  // "": no one had signed in yet
    bool HasOwnParameters = false, IsTracked = true;
    int32_t FlushesBefore = 0;  // number of flushes requested before this event
    size_t Size = 0;
  };

  void TakeIncoming();
  // Creates full batches, and batches of all events from before flush number `flush`.
  void CreateBatches(int32_t flush, bool maySend, const OnFinish& onFinish);
  bool IsNextDue(int32_t flush, size_t taken = 0) const;
  std::optional<EventBatch> CreateEventBatch(int32_t flush);
  void StoreAndSend(EventBatch batch, bool maySend, const OnFinish& onFinish);

  BatchSenderService& _sender;
  EventBatchRepository& _repository;
  AnalyticsWork& _work;
  FilteringService& _filter;
  EventProcessorService& _processors;
  const std::string _clientId;
  std::atomic<BuildType> _buildType;

  std::mutex _incomingLock;            // held only briefly, since callers wait for it
  std::deque<PendingEvent> _incoming;  // a deque, so that adding an event moves no others
  int32_t _flushCount = 0;

  std::mutex _batchLock;  // held while files are written, by the worker or at a pause
  std::deque<PendingEvent> _pending;
  int32_t _batchSequence = 0;
};

}  // namespace Kestrix::Analytics
