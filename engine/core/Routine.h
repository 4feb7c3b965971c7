#pragma once

#include <coroutine>
#include <exception>
#include <functional>
#include <memory>
#include <mutex>
#include <optional>
#include <source_location>
#include <vector>

#include "engine/core/Callback.h"
#include "engine/core/Error.h"
#include "engine/core/Time.h"
#include "engine/core/Type.h"

namespace Engine {

struct RunningRoutine;
struct RoutineHandle {
  bool IsRunning() const;
  bool operator==(const RoutineHandle& other) const = default;
  std::shared_ptr<RunningRoutine> Running;
};

ENUM(WaitKind, NextFrame, Seconds, RealSeconds, EndOfFrame, FixedStep, Until);
struct Wait {  // a plain value: keep one and await it again, it starts anew
  WaitKind Kind = WaitKind::NextFrame;
  double Time = 0;
  std::function<bool()> Holds;
  bool IsForOther = false;  // Holds asks for something that ends by itself: its end counts in the same frame
};
Wait NextFrame();
Wait Seconds(double scaled);  // first frame on which that much has passed; 0: the next frame
Wait RealSeconds(double seconds);
Wait EndOfFrame();
// Asked at once, then once a frame. Already true it costs no frame, so a loop needs a NextFrame too.
Wait Until(std::function<bool()> holds);

// A shared handle on something that ends later; T = bool where only success counts.
template <class T>
struct Operation {
  Operation() : _state(std::make_shared<State>()) {}  // a new, open one: for whoever does the work
  void Finish(T result) {                             // any thread; told as the next frame begins
    FrameClock::PostReport([state = _state, result = std::move(result)] { state->Report(result); });
  }
  bool IsDone() const { return _state->Result.has_value(); }
  T Result() const {  // before the end: InvalidOperationError
    if (!IsDone()) throw InvalidOperationError("The operation has not ended yet.");
    return *_state->Result;
  }
  void WhenDone(Callback<void(T)> call) const {  // at once when already done
    if (IsDone()) {
      call(*_state->Result);
    } else {
      _state->Listeners.push_back(std::move(call));
    }
  }
  bool operator==(const Operation& other) const { return _state == other._state; }

 private:
  struct State {
    std::optional<T> Result;
    std::vector<Callback<void(T)>> Listeners;
    void Report(const T& result) {
      if (Result) return;
      Result = result;
      auto listeners = std::move(Listeners);
      for (auto& listener : listeners) FrameClock::Call(listener, result);
    }
  };
  std::shared_ptr<State> _state;  // touched by the main thread only
};

void RunOnWorker(std::function<void()> work);
// On a worker thread; an error is logged and gives T().
template <class F>
auto InBackground(F work) -> Operation<std::invoke_result_t<F>> {
  using T = std::invoke_result_t<F>;
  Operation<T> operation;
  RunOnWorker([operation, work = std::move(work)]() mutable {
    T result{};
    FrameClock::Guard([] { return "The background work " + FullTypeName(typeid(F)) + " failed"; },
                      [&] { result = work(); });
    operation.Finish(std::move(result));
  });
  return operation;
}

// A coroutine that the frame drives step by step. In it `co_await` takes a Wait, a Routine (runs nested, to its end), a
// RoutineHandle (goes on in the frame in which that one ends), an Operation (gives its result). Routines return
// nothing; results go through callbacks.
//
// A routine ends with the object whose operation it is, wherever it was started; a free one with the object that is its
// first argument. Arguments are taken by value. Its first step runs inside the start: it may end before its handle is
// stored. Stopping destroys the frame at once, so destructors clean up; from inside its own step after that step.
struct Routine {
  struct promise_type;
  using Frame = std::coroutine_handle<promise_type>;

  Routine(Routine&& other) noexcept : _frame(std::exchange(other._frame, nullptr)) {}
  Routine& operator=(Routine&& other) noexcept;
  ~Routine();
  bool Advance();               // by hand: one step, heeding no wait; false when ended
  const Wait& Current() const;  // what the innermost one waits for
  bool HasLostObject() const;   // one of the nested routines has outlived its object
  std::string Name() const;     // of the innermost or failed one: "Engine::Routine Quib::Home::Open()"

 private:
  friend struct promise_type;
  struct Nested;
  explicit Routine(Frame frame) : _frame(frame) {}
  Frame _frame;
};

struct Routine::Nested {
  Routine Inner;
  bool await_ready() const { return !Inner._frame || Inner._frame.done(); }
  Frame await_suspend(Frame outer);
  void await_resume();
};

struct Routine::promise_type {
  promise_type() = default;
  template <class... A>
  promise_type(const Object& self, const A&...) : Owner(self.GetLife()) {}

  Routine get_return_object() { return Routine(Frame::from_promise(*this)); }
  std::suspend_always initial_suspend(std::source_location routine = std::source_location::current()) noexcept {
    Name = routine.function_name();
    return {};
  }
  struct End {
    bool await_ready() noexcept { return false; }
    std::coroutine_handle<> await_suspend(Frame ended) noexcept;
    void await_resume() noexcept {}
  };
  End final_suspend() noexcept { return {}; }
  void return_void() {}
  void unhandled_exception() {
    Failure = std::current_exception();
    if (Failure == InnerFailure) Name = InnerName;  // that one is to blame
  }

  struct Pause {
    bool IsOver;
    bool await_ready() const { return IsOver; }
    void await_suspend(Frame) {}
    void await_resume() {}
  };
  Pause await_transform(Wait wait);
  Pause await_transform(const RoutineHandle& handle);
  Nested await_transform(Routine inner) { return Nested{std::move(inner)}; }
  template <class T>
  auto await_transform(Operation<T> operation) {
    struct Result : Pause {
      Operation<T> Awaited;
      T await_resume() { return Awaited.Result(); }
    };
    return Result{await_transform(Wait{WaitKind::Until, 0, [operation] { return operation.IsDone(); }, true}),
                  operation};
  }

  const char *Name = "", *InnerName = "";
  std::shared_ptr<Life> Owner;
  Frame Outer, Inner;
  Nested* Awaiting = nullptr;  // how the outer one holds this one
  Wait Now;
  std::exception_ptr Failure, InnerFailure;  // inner: how the last nested one ended
};

// The routines that the frame drives.
struct Routines {
  // Runs the first step. Whoever ends all of `list` ends it, too, from inside that step on.
  static RoutineHandle Start(Routine routine, std::vector<RoutineHandle>* list = nullptr);
  static void Stop(const RoutineHandle& handle);
  static void StepAll();   // those whose wait is over, in the order started
  static void EndFrame();  // those that wait for the end of the frame
  static void StopAll();
};

}  // namespace Engine
