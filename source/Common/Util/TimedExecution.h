#pragma once

#include <memory>

#include "engine/core/Callback.h"

namespace Quib {

// A repeating timer in real time. It fires at most once per frame, and makes up for delays, so that the average
// interval is exact. A running timer keeps itself alive until it is stopped, or until the object of its callback is
// gone.
class TimedExecution : public Engine::Object, public std::enable_shared_from_this<TimedExecution> {
 public:
  using DeltaCallback = Engine::Callback<void(float elapsedSeconds)>;  // since the timer was last due
  using Callback = Engine::Callback<void()>;

  explicit TimedExecution(DeltaCallback deltaCallback) : _deltaCallback(std::move(deltaCallback)) {}
  explicit TimedExecution(Callback callback) : _callback(std::move(callback)) {}

  static std::shared_ptr<TimedExecution> Create(DeltaCallback deltaCallback);
  static std::shared_ptr<TimedExecution> Create(Callback callback);
  // Returns null if the delay isn't above 0.
  static std::shared_ptr<TimedExecution> StartNew(DeltaCallback deltaCallback, float delayInSeconds);
  static std::shared_ptr<TimedExecution> StartNew(Callback callback, float delayInSeconds);
  static void Clear(std::shared_ptr<TimedExecution>& instance);  // disposes of it and empties the variable

  void SetDelay(float delayInSeconds);         // starts the wait again
  void SetRemainingTime(float remainingTime);  // until the timer fires next
  bool IsRunning() const { return _isRunning; }
  void Start();
  void Stop();
  void Restart();
  void Dispose();  // never fires again

 private:
  void Reset() { _counter = 0; }
  void HandleUpdate();

  float _delayInSeconds = 0;
  float _counter = 0;  // seconds since it was last due
  DeltaCallback _deltaCallback;
  Callback _callback;
  Callback _updateListener;
  bool _isRunning = false;
  int32_t _lastFrame = -1;  // the frame that was counted last
};

}  // namespace Quib
