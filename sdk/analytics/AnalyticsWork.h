#pragma once

#include <atomic>

#include "engine/core/Any.h"
#include "engine/core/Callback.h"

namespace Kestrix::Analytics {

class EventBatchRepository;

// Runs the analytics jobs on the SDK's worker thread. With the watchdog enabled, reports if a flush or the sending of
// stored batches takes too long. Thread-safe.
class AnalyticsWork : public Engine::Object {
 public:
  explicit AnalyticsWork(const EventBatchRepository& repository);
  void Schedule(std::string_view identifier, Engine::Callback<void()> work);
  void Report(std::exception_ptr error, std::string_view context, const Engine::ValueMap& metadata = {}) const;
  void SetWatchDogStatus(bool isEnabled) { _isWatchDogEnabled = isEnabled; }

  // Values for the watchdog's reports.
  const std::string SessionId;
  std::atomic<int32_t> NumFlushExecuted = 0, NumBatchesSend = 0, PendingEvents = 0;

 private:
  struct Watch;
  void ReportStuck(const Watch& watch) const;

  const EventBatchRepository& _repository;
  std::atomic<bool> _isWatchDogEnabled = false;
};

}  // namespace Kestrix::Analytics
