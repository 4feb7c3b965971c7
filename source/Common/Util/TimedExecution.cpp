#include "source/Common/Util/TimedExecution.h"

#include <unordered_set>

#include "engine/core/Frame.h"
#include "engine/core/Time.h"
#include "framework/Frames/EventProxy.h"

namespace Quib {

static std::unordered_set<std::shared_ptr<TimedExecution>> _running;
static const Engine::ApplicationPart _endOfTimers(Engine::ApplicationPart::Phase::Game, nullptr, [] {
  auto timers = std::exchange(_running, {});  // an object that is destroyed with one of them may stop another
});

std::shared_ptr<TimedExecution> TimedExecution::Create(DeltaCallback deltaCallback) {
  return std::make_shared<TimedExecution>(std::move(deltaCallback));
}

std::shared_ptr<TimedExecution> TimedExecution::Create(Callback callback) {
  return std::make_shared<TimedExecution>(std::move(callback));
}

static std::shared_ptr<TimedExecution> Started(std::shared_ptr<TimedExecution> timer, float delayInSeconds) {
  timer->SetDelay(delayInSeconds);
  timer->Start();
  return timer;
}

std::shared_ptr<TimedExecution> TimedExecution::StartNew(DeltaCallback deltaCallback, float delayInSeconds) {
  return delayInSeconds > 0 ? Started(Create(std::move(deltaCallback)), delayInSeconds) : nullptr;
}

std::shared_ptr<TimedExecution> TimedExecution::StartNew(Callback callback, float delayInSeconds) {
  return delayInSeconds > 0 ? Started(Create(std::move(callback)), delayInSeconds) : nullptr;
}

void TimedExecution::Clear(std::shared_ptr<TimedExecution>& instance) {
  if (auto timer = std::exchange(instance, nullptr)) timer->Dispose();
}

void TimedExecution::SetDelay(float delayInSeconds) {
  _delayInSeconds = delayInSeconds;
  Reset();
}

void TimedExecution::SetRemainingTime(float remainingTime) { _counter = _delayInSeconds - remainingTime; }

void TimedExecution::Start() {
  if (_isRunning) return;
  Reset();
  _isRunning = true;
  // Adds a new listener each time, because the signal drops a listener that is removed while the signal is raised, even
  // if the same one is added again.
  _updateListener = Engine::Bind(this, [this] { HandleUpdate(); });
  Morvent::EventProxy::OnUpdate.AddListener(_updateListener);
  if (auto self = weak_from_this().lock()) _running.insert(self);
}

void TimedExecution::Stop() {
  if (!_isRunning) return;
  _isRunning = false;
  Morvent::EventProxy::OnUpdate.RemoveListener(_updateListener);
  if (auto self = weak_from_this().lock()) _running.erase(self);
}

void TimedExecution::Restart() {
  Reset();
  Start();
}

void TimedExecution::Dispose() {
  Stop();
  _deltaCallback = {};
  _callback = {};
}

void TimedExecution::HandleUpdate() {
  auto self = weak_from_this().lock();
  if (_callback.IsDead() || _deltaCallback.IsDead()) return Stop();
  int32_t frame = Engine::Time::Frame();
  if (std::exchange(_lastFrame, frame) == frame) return;  // it was stopped and started within this frame
  _counter += Engine::Time::UnscaledDelta();
  if (!(_counter > _delayInSeconds)) return;
  float elapsed = std::exchange(_counter, _counter - _delayInSeconds);
  auto callback = _callback;  // copied, as it may dispose of the timer
  auto deltaCallback = _deltaCallback;
  callback();
  deltaCallback(elapsed);
}

}  // namespace Quib
