#pragma once

#include <condition_variable>
#include <deque>
#include <stop_token>
#include <thread>

#include "engine/core/Time.h"
#include "sdk/core/ServiceBehaviours.h"

namespace Kestrix {

// The SDK's one worker: jobs run in order, one at a time, from the first frame on. Any thread may schedule. A job that
// fails is logged. The way back to the main thread is Engine::OnMainThread.
class BackgroundWork : public AbstractServiceBehaviour {
 public:
  struct Job {
    std::string Identifier;
    std::function<void(std::stop_token isCancelled)> Work;
    Engine::Callback<void()> OnComplete = {};      // on the main thread, however it has ended
    Engine::Callback<void()> OnTimeExceeded = {};  // on the main thread, while it goes on
    int32_t MaxTimeMilliseconds = 0;               // 0: 10000; then it is asked to stop, and the next one waits for it
  };

  ~BackgroundWork() override;
  void ScheduleBackgroundWork(Job job);
  void ScheduleBackgroundWork(std::function<void()> work, Engine::Callback<void()> onComplete = {});
  // Does what is queued, and what that brings with it, for 15 seconds at most. What is scheduled later is dropped.
  void GracefulShutdown();

  int32_t Priority() const override { return 10000; }
  void Start() override;
  void Update() override;  // looks at the time of the present job

 private:
  using Clock = std::chrono::steady_clock;
  struct QueuedJob : Job {
    Engine::OpenWork Open;
  };

  void RunJobs();
  void Run(QueuedJob job);

  std::mutex _lock;  // over all below
  std::condition_variable _changed;
  std::deque<QueuedJob> _jobs;
  bool _isShuttingDown = false, _hasEnded = false;

  std::stop_source _cancellation;  // of the present job
  Engine::Callback<void()> _onTimeExceeded;
  std::optional<Clock::time_point> _deadline;

  std::thread _thread;
};

}  // namespace Kestrix
