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
struct Wait {  // a value type: awaiting the same Wait again starts it again
  WaitKind Kind = WaitKind::NextFrame;
  double Time = 0;
  std::function<bool()> Condition;
  // True for a wait for another routine or an operation: the routine continues in the frame in which that one ends.
  bool ShouldResumeSameFrame = false;
};
Wait NextFrame();
Wait Seconds(double scaled);  // ends in the first frame after that time; 0: the next frame
Wait RealSeconds(double seconds);
Wait EndOfFrame();
// Checks the condition immediately, then once per frame. If it is already true, no frame passes, so a loop also needs a
// NextFrame.
Wait Until(std::function<bool()> holds);

// A shared handle to something that ends later. Use T = bool if only success matters.
template <class T>
struct Operation {
  Operation() : _state(std::make_shared<State>()) {}  // starts as pending; the code that does the work finishes it
  void Finish(T result) {                             // thread-safe; listeners are called in the next frame
    FrameClock::PostReport([state = _state, result = std::move(result)] { state->Report(result); });
  }
  bool IsDone() const { return _state->Result.has_value(); }
  T Result() const {  // throws InvalidOperationError before the end
    if (!IsDone()) throw InvalidOperationError("The operation hasn't finished yet.");
    return *_state->Result;
  }
  void WhenDone(Callback<void(T)> call) const {  // calls immediately if already done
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
// Runs `work` on a worker thread. An exception is logged and gives T().
template <class F>
auto RunInBackground(F work) -> Operation<std::invoke_result_t<F>> {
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

// A coroutine that the frame loop runs step by step. Inside it, `co_await` accepts a Wait; a Routine, which runs nested
// to its end; a RoutineHandle, to wait until that routine ends; or an Operation, which returns its result. Routines
// return nothing and pass results to callbacks.
//
// A routine that is a member function ends when its object is destroyed, wherever it was started. Arguments are passed
// by value. The first step runs during the start, so a routine may end before its handle is stored. Stopping a routine
// destroys its coroutine frame immediately, or after the current step if it stops itself; clean-up belongs in
// destructors.
struct Routine {
  struct promise_type;
  using Frame = std::coroutine_handle<promise_type>;

  Routine(Routine&& other) noexcept : _frame(std::exchange(other._frame, nullptr)) {}
  Routine& operator=(Routine&& other) noexcept;
  ~Routine();
  bool Advance();               // runs one step without regard to its wait; false once it has ended
  const Wait& Current() const;  // the wait of the innermost routine
  bool HasLostObject() const;   // true if the object of this or a nested routine is destroyed
  std::string Name() const;     // name of the innermost or failed routine: "Engine::Routine Quib::Home::Open()"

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
    if (Failure == InnerFailure) Name = InnerName;  // the exception came from the nested routine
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
  Nested* Awaiting = nullptr;  // the outer routine's await expression
  Wait Now;
  std::exception_ptr Failure, InnerFailure;  // InnerFailure: that of the last nested routine
};

// All routines that the frame loop runs.
struct Routines {
  // Runs the first step. The routine is added to `list` before that, so that stopping the whole list also stops it
  // during its first step.
  static RoutineHandle Start(Routine routine, std::vector<RoutineHandle>* list = nullptr);
  static void Stop(const RoutineHandle& handle);
  static void StepAll();   // steps those whose wait is over, in the order in which they were started
  static void EndFrame();  // steps those that wait for the end of the frame
  static void StopAll();
};

}  // namespace Engine
