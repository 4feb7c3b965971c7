#pragma once

#include <deque>
#include <set>

#include "sdk/analytics/AnalyticsProviders.h"
#include "sdk/analytics/BatchSenderService.h"
#include "sdk/analytics/EventBatch.h"
#include "sdk/analytics/EventBatchRepository.h"
#include "sdk/analytics/EventProcessorService.h"
#include "sdk/analytics/FilteringService.h"

namespace Kestrix::Analytics {

// Where all events come together. Whoever tracks one only leaves it here; the SDK's worker looks at it, puts it into a
// batch and the batch into a file, where it stays until the collector has taken it. Any thread.
class BatchBuilderService : public Engine::Object {
 public:
  using OnFinish = Engine::Callback<void(bool isSent)>;

  BatchBuilderService(BatchSenderService& sender, EventBatchRepository& repository, FilteringService& filter,
                      EventProcessorService& processors, const ClientIdProvider& clientId);
  ~BatchBuilderService() override { Store(); }

  // `own` are the parameters that belong to this kind of event, `external` what its caller adds to them.
  void AddEvent(EventType eventType, const std::string& eventName, EventPriority priority,
                std::optional<Parameters> own, const Parameters& external);
  void Flush(OnFinish onFinish = {});  // sends what has gathered; called back for each batch that is sent
  void Store();                        // puts what has gathered into files before it returns, and sends nothing
  void SendPersistedBatches();         // once more, all that the collector has not taken
  void ChangeBuildType(BuildType buildType) { _buildType = buildType; }
  void SetWatchDogStatus(bool isEnabled) { _isWatchDogEnabled = isEnabled; }

  Engine::Event<const EventBatch&> OnStored;  // in its file; on the thread that has put it there

 private:
  struct PendingEvent {
    Analytics::Event Event;
    std::string UserId;  // who played
    bool HasOwnParameters = false, IsTracked = true;
    int32_t FlushesBefore = 0;  // asked for by then
    size_t Size = 0;
  };

  void TakeIncoming();
  // Full batches, and whatever came before the flush of this number.
  void CutBatches(int32_t flush, bool maySend, const OnFinish& onFinish);
  bool IsNextDue(int32_t flush, size_t taken = 0) const;
  std::optional<EventBatch> CreateEventBatch(int32_t flush);
  void HandOver(EventBatch batch, bool maySend, const OnFinish& onFinish);
  void Send(const std::string& id, Engine::Bytes payload, const OnFinish& onFinish);
  void Settle(const std::string& id, bool isSent);
  void CompletePartialBatches();

  void Schedule(const std::string& identifier, std::function<void()> work, const std::string& stuck = "");
  void Report(std::exception_ptr error, const std::string& context, bool isStuck);

  BatchSenderService& _sender;
  EventBatchRepository& _repository;
  FilteringService& _filter;
  EventProcessorService& _processors;
  const std::string _clientId, _sessionId;
  std::atomic<BuildType> _buildType;
  std::atomic<bool> _isWatchDogEnabled = false;
  std::atomic<int32_t> _numFlushExecuted = 0, _numBatchesSend = 0, _numPending = 0;  // for the watchdog's reports

  std::mutex _incomingLock;  // held for moments: callers wait for it
  std::vector<PendingEvent> _incoming;
  int32_t _flushCount = 0;

  std::mutex _batchLock;  // held while files are written: the worker's, and a pause waits for it
  std::deque<PendingEvent> _pending;
  int32_t _batchSequence = 0;

  std::mutex _underwayLock;
  std::set<std::string> _underway;  // batches that the collector may be taking right now
};

}  // namespace Kestrix::Analytics
