#pragma once

#include <deque>

#include "sdk/analytics/AnalyticsProviders.h"
#include "sdk/analytics/BatchSenderService.h"
#include "sdk/analytics/EventProcessorService.h"
#include "sdk/analytics/FilteringService.h"

namespace Kestrix::Analytics {

// Where all events come together. Whoever tracks one only leaves it here; the SDK's worker looks at it, puts it into a
// batch and the batch into a file, where it stays until the collector has taken it. Any thread.
class BatchBuilderService : public Engine::Object {
 public:
  using OnFinish = BatchSenderService::OnFinish;

  BatchBuilderService(BatchSenderService& sender, EventBatchRepository& repository, AnalyticsWork& work,
                      FilteringService& filter, EventProcessorService& processors, const ClientIdProvider& clientId);
  ~BatchBuilderService() override { Store(); }

  // `own` are the parameters that belong to this kind of event, `external` what its caller adds to them.
  void AddEvent(EventType eventType, const std::string& eventName, EventPriority priority,
                std::optional<Parameters> own, const Parameters& external);
  void Flush(OnFinish onFinish = {});  // sends what has gathered; called back for each batch that is sent
  void Store();  // puts what has gathered into files before it returns; sends only what no file takes
  void ChangeBuildType(BuildType buildType) { _buildType = buildType; }

  Engine::Event<const EventBatch&> OnStored;  // in its file; on the thread that has put it there

 private:
  struct PendingEvent {
    Analytics::Event Event;
    std::string UserId;  // who played; "": nobody had signed in yet
    bool HasOwnParameters = false, IsTracked = true;
    int32_t FlushesBefore = 0;  // how many flushes were asked for before this event
    size_t Size = 0;
  };

  void TakeIncoming();
  // Full batches, and whatever came before the flush of this number.
  void CutBatches(int32_t flush, bool maySend, const OnFinish& onFinish);
  bool IsNextDue(int32_t flush, size_t taken = 0) const;
  std::optional<EventBatch> CreateEventBatch(int32_t flush);
  void HandOver(EventBatch batch, bool maySend, const OnFinish& onFinish);

  BatchSenderService& _sender;
  EventBatchRepository& _repository;
  AnalyticsWork& _work;
  FilteringService& _filter;
  EventProcessorService& _processors;
  const std::string _clientId;
  std::atomic<BuildType> _buildType;

  std::mutex _incomingLock;            // held for moments: callers wait for it
  std::deque<PendingEvent> _incoming;  // grows without moving what is there
  int32_t _flushCount = 0;

  std::mutex _batchLock;  // held while files are written, by the worker or at a pause
  std::deque<PendingEvent> _pending;
  int32_t _batchSequence = 0;
};

}  // namespace Kestrix::Analytics
