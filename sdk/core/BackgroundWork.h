#pragma once

#include <chrono>
#include <memory>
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

  explicit BackgroundWork(std::chrono::milliseconds shutdownTime = std::chrono::seconds(15));
  ~BackgroundWork() override;
  void ScheduleBackgroundWork(Job job);
  void ScheduleBackgroundWork(std::function<void()> work, Engine::Callback<void()> onComplete = {});
  // Does what is queued, and what that brings with it, as long as the constructor has allowed. What is left then, and
  // what is scheduled later, is dropped. A job that doesn't stop when it is asked to is left behind: the program ends
  // without it.
  void GracefulShutdown();

  int32_t Priority() const override { return 10000; }
  void Start() override;
  void Update() override;  // looks at the time of the present job

 private:
  struct Worker;
  const std::chrono::milliseconds _shutdownTime;
  const std::shared_ptr<Worker> _worker;  // its thread has it, too, and may outlive this
  std::thread _thread;
};

}  // namespace Kestrix
