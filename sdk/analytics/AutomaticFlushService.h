#pragma once

#include "engine/core/Routine.h"
#include "sdk/analytics/BatchBuilderService.h"

namespace Kestrix::Analytics {

// Sends what has gathered every two minutes, or as the publisher has settled by the start. Main thread.
class AutomaticFlushService : public Engine::Object {
 public:
  AutomaticFlushService(BatchBuilderService& batchBuilder, const AnalyticsRemoteConfig& config)
      : _batchBuilder(batchBuilder), _interval(Engine::Seconds(config.FlushTime)) {}
  void Start() {
    if (!_flushes.IsRunning()) _flushes = Engine::Routines::Start(Flush());
  }
  void Stop() { Engine::Routines::Stop(_flushes); }
  bool AllowAutoFlush = true;  // false: what is due waits until it may go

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
