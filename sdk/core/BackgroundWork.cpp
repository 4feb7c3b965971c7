#include "sdk/core/BackgroundWork.h"

#include <condition_variable>
#include <deque>

#include "engine/core/Log.h"

namespace Kestrix {

using Clock = std::chrono::steady_clock;
static constexpr int32_t _usualMaxTime = 10000;

struct BackgroundWork::Worker {
  struct QueuedJob : Job {
    Engine::PendingWork Pending;
  };

  std::mutex Lock;  // protects all members below
  std::condition_variable Changed;
  std::deque<QueuedJob> Jobs;
  bool IsShuttingDown = false, IsClosed = false, HasEnded = false;

  std::stop_source Cancellation;  // for the current job
  Engine::Callback<void()> OnTimeExceeded;
  std::optional<Clock::time_point> Deadline;

  void RunJobs();
  static void Run(QueuedJob job, std::stop_token isCancelled);
};

BackgroundWork::BackgroundWork(std::chrono::milliseconds shutdownTime)
    : _shutdownTime(shutdownTime), _worker(std::make_shared<Worker>()) {}
BackgroundWork::~BackgroundWork() { GracefulShutdown(); }

void BackgroundWork::ScheduleBackgroundWork(Job job) {
  std::lock_guard lock(_worker->Lock);
  if (_worker->IsClosed) return;
  _worker->Jobs.push_back({std::move(job), {}});
  _worker->Changed.notify_all();
}

void BackgroundWork::ScheduleBackgroundWork(std::function<void()> work, Engine::Callback<void()> onComplete) {
  ScheduleBackgroundWork({.Identifier = "",
                          .Work = [work = std::move(work)](std::stop_token) { work(); },
                          .OnComplete = std::move(onComplete)});
}

void BackgroundWork::Start() {
  if (!_thread.joinable()) _thread = std::thread([worker = _worker] { worker->RunJobs(); });
}

void BackgroundWork::Worker::RunJobs() {
  std::unique_lock lock(Lock);
  while (true) {
    Changed.wait(lock, [this] { return !Jobs.empty() || IsShuttingDown; });
    if (Jobs.empty()) break;
    QueuedJob job = std::move(Jobs.front());
    Jobs.pop_front();
    Cancellation = std::stop_source();
    OnTimeExceeded = job.OnTimeExceeded;
    const int32_t maxTime = job.MaxTimeMilliseconds > 0 ? job.MaxTimeMilliseconds : _usualMaxTime;
    Deadline = Clock::now() + std::chrono::milliseconds(maxTime);
    lock.unlock();
    Run(std::move(job), Cancellation.get_token());
    lock.lock();
    Deadline.reset();
  }
  IsClosed = HasEnded = true;
  Changed.notify_all();
}

void BackgroundWork::Worker::Run(QueuedJob job, std::stop_token isCancelled) {
  Engine::FrameClock::Guard("The SDK's background job " + job.Identifier + " failed", [&] { job.Work(isCancelled); });
  if (job.OnComplete) Engine::RunOnMainThread(job.OnComplete);
}

void BackgroundWork::Update() {
  std::unique_lock lock(_worker->Lock);
  if (!_worker->Deadline || Clock::now() < *_worker->Deadline) return;
  _worker->Deadline.reset();
  _worker->Cancellation.request_stop();
  auto notify = std::exchange(_worker->OnTimeExceeded, {});
  lock.unlock();
  notify();
}

void BackgroundWork::GracefulShutdown() {
  std::unique_lock lock(_worker->Lock);
  if (_worker->IsClosed) return;
  Start();  // an application may end before its first frame
  _worker->IsShuttingDown = true;
  _worker->Changed.notify_all();
  const auto endsWithin = [&](std::chrono::milliseconds time) {
    return _worker->Changed.wait_for(lock, time, [this] { return _worker->HasEnded; });
  };
  const auto lastChance = _shutdownTime / 15;  // time for a cancelled job to stop
  bool hasEnded = endsWithin(_shutdownTime - lastChance);
  if (!hasEnded) {
    Engine::Log::Error("The SDK's background work takes too long: " + std::to_string(_worker->Jobs.size()) +
                       " jobs are dropped");
    _worker->Jobs.clear();
    _worker->IsClosed = true;  // no new jobs: one that schedules another each time would never end
    _worker->Cancellation.request_stop();
    hasEnded = endsWithin(lastChance);
  }
  lock.unlock();
  hasEnded ? _thread.join() : _thread.detach();
}

}  // namespace Kestrix
