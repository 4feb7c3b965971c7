#include "sdk/core/BackgroundWork.h"

#include "engine/core/Log.h"

namespace Kestrix {

static constexpr auto _shutdownTime = std::chrono::seconds(15);
static constexpr int32_t _usualMaxTime = 10000;

BackgroundWork::~BackgroundWork() { GracefulShutdown(); }

void BackgroundWork::ScheduleBackgroundWork(Job job) {
  std::lock_guard lock(_lock);
  if (_hasEnded) return;
  _jobs.push_back({std::move(job), {}});
  _changed.notify_all();
}

void BackgroundWork::ScheduleBackgroundWork(std::function<void()> work, Engine::Callback<void()> onComplete) {
  ScheduleBackgroundWork({.Identifier = "",
                          .Work = [work = std::move(work)](std::stop_token) { work(); },
                          .OnComplete = std::move(onComplete)});
}

void BackgroundWork::Start() {
  if (!_thread.joinable()) _thread = std::thread([this] { RunJobs(); });
}

void BackgroundWork::RunJobs() {
  std::unique_lock lock(_lock);
  while (true) {
    _changed.wait(lock, [this] { return !_jobs.empty() || _isShuttingDown; });
    if (_jobs.empty()) break;
    QueuedJob job = std::move(_jobs.front());
    _jobs.pop_front();
    _cancellation = std::stop_source();
    _onTimeExceeded = job.OnTimeExceeded;
    int32_t maxTime = job.MaxTimeMilliseconds > 0 ? job.MaxTimeMilliseconds : _usualMaxTime;
    _deadline = Clock::now() + std::chrono::milliseconds(maxTime);
    lock.unlock();
    Run(std::move(job));
    lock.lock();
    _deadline.reset();
  }
  _hasEnded = true;
  _changed.notify_all();
}

void BackgroundWork::Run(QueuedJob job) {
  Engine::FrameClock::Guard("The SDK's background job " + job.Identifier + " failed",
                            [&] { job.Work(_cancellation.get_token()); });
  if (job.OnComplete) Engine::OnMainThread(job.OnComplete);
}

void BackgroundWork::Update() {
  std::unique_lock lock(_lock);
  if (!_deadline || Clock::now() < *_deadline) return;
  _deadline.reset();
  _cancellation.request_stop();
  auto tell = std::exchange(_onTimeExceeded, {});
  lock.unlock();
  tell();
}

void BackgroundWork::GracefulShutdown() {
  std::unique_lock lock(_lock);
  if (_hasEnded) return;
  Start();  // an application may end before its first frame
  _isShuttingDown = true;
  _changed.notify_all();
  if (!_changed.wait_for(lock, _shutdownTime, [this] { return _hasEnded; })) {
    Engine::Log::Error("The SDK's background work takes too long: " + std::to_string(_jobs.size()) +
                       " jobs are dropped");
    _jobs.clear();
    _hasEnded = true;  // a job that brings another with it would go on for ever
    _cancellation.request_stop();
  }
  lock.unlock();
  _thread.join();
}

}  // namespace Kestrix
