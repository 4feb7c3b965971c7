#pragma once

#include <chrono>
#include <memory>
#include <stop_token>
#include <thread>

#include "engine/core/Time.h"
#include "sdk/core/ServiceBehaviours.h"

namespace Kestrix {

// The SDK's worker thread. It starts with the first frame and runs jobs in order, one at a time. Thread-safe. An
// exception in a job is logged. To return to the main thread, use Engine::RunOnMainThread.
class BackgroundWork : public AbstractServiceBehaviour {
 public:
  struct Job {
    std::string Identifier;
    std::function<void(std::stop_token isCancelled)> Work;
    Engine::Callback<void()> OnComplete = {};      // called on the main thread, even after a failure
    Engine::Callback<void()> OnTimeExceeded = {};  // called on the main thread while the job is still running
    // 0: 10000. After that time, the job is asked to stop, but the next one still waits for it.
    int32_t MaxTimeMilliseconds = 0;
  };

  explicit BackgroundWork(std::chrono::milliseconds shutdownTime = std::chrono::seconds(15));
  ~BackgroundWork() override;
  void ScheduleBackgroundWork(Job job);
  void ScheduleBackgroundWork(std::function<void()> work, Engine::Callback<void()> onComplete = {});
  // Finishes the queued jobs, including those added by them, within the time given to the constructor. After that,
  // remaining and new jobs are dropped. A job that ignores the request to stop is abandoned, and the program ends
  // without it.
  void GracefulShutdown();

  int32_t Priority() const override { return 10000; }
  void Start() override;
  void Update() override;  // checks the time limit of the current job

 private:
  struct Worker;
  const std::chrono::milliseconds _shutdownTime;
  const std::shared_ptr<Worker> _worker;  // shared with its thread, which may exist longer than this object
  std::thread _thread;
};

}  // namespace Kestrix
