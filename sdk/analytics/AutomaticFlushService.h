#pragma once

#include "engine/core/Routine.h"
#include "sdk/analytics/BatchBuilderService.h"

namespace Kestrix::Analytics {

// Sends the collected events regularly, at the interval that was configured when the game started. Main thread only.
class AutomaticFlushService : public Engine::Object {
 public:
  AutomaticFlushService(BatchBuilderService& batchBuilder, const AnalyticsRemoteConfig& config)
      : _batchBuilder(batchBuilder), _interval(Engine::Seconds(config.FlushTime)) {}
  void Start() {
    if (!_flushes.IsRunning()) _flushes = Engine::Routines::Start(Flush());
  }
  void Stop() { Engine::Routines::Stop(_flushes); }
  bool AllowAutoFlush = true;  // false: a due flush waits until it is allowed again

 private:
  Engine::Routine Flush() {
    while (true) {
      co_await _interval;
      co_await Engine::Until([this] { return AllowAutoFlush; });
      _batchBuilder.Flush();
    }
  }

  BatchBuilderService& _batchBuilder;
  const Engine::Wait _interval;
  Engine::RoutineHandle _flushes;
};

}  // namespace Kestrix::Analytics
