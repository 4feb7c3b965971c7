#include "engine/core/Routine.h"

#include <condition_variable>
#include <deque>
#include <thread>

#include "engine/core/Frame.h"
#include "engine/core/Log.h"

namespace Engine {

Wait NextFrame() { return {}; }
Wait Seconds(double scaled) { return {WaitKind::Seconds, scaled, {}}; }
Wait RealSeconds(double seconds) { return {WaitKind::RealSeconds, seconds, {}}; }
Wait EndOfFrame() { return {WaitKind::EndOfFrame, 0, {}}; }
Wait Until(std::function<bool()> holds) { return {WaitKind::Until, 0, std::move(holds)}; }

// ---- A routine and its nested routines

Routine& Routine::operator=(Routine&& other) noexcept {
  std::swap(_frame, other._frame);
  return *this;
}

Routine::~Routine() {
  if (_frame) _frame.destroy();  // also destroys the nested routines, which are part of it
}

static Routine::Frame Innermost(Routine::Frame frame) {
  while (frame.promise().Inner) frame = frame.promise().Inner;
  return frame;
}

bool Routine::HasLostObject() const {
  for (Frame frame = _frame; frame; frame = frame.promise().Inner) {
    if (frame.promise().Owner && !frame.promise().Owner->IsAlive()) return true;
  }
  return false;
}

bool Routine::Advance() {
  if (!_frame || _frame.done()) return false;
  for (Frame frame = _frame; frame; frame = frame.promise().Inner) {
    promise_type& promise = frame.promise();
    if (!promise.Owner || promise.Owner->IsAlive()) continue;
    if (frame == _frame) {
      std::exchange(_frame, nullptr).destroy();
      return false;
    }
    promise.Outer.promise().Inner = nullptr;  // treated as finished: the outer routine continues
    Routine ended = std::move(promise.Awaiting->Inner);
    break;
  }
  Innermost(_frame).resume();
  if (!_frame.done()) return true;
  if (auto failure = _frame.promise().Failure) std::rethrow_exception(failure);
  return false;
}

std::string Routine::Name() const { return _frame ? Innermost(_frame).promise().Name : ""; }

const Wait& Routine::Current() const {
  static const Wait none;
  return _frame ? Innermost(_frame).promise().Now : none;
}

Routine::Frame Routine::Nested::await_suspend(Frame outer) {
  promise_type& inner = Inner._frame.promise();
  inner.Outer = outer;
  inner.Awaiting = this;
  outer.promise().Inner = Inner._frame;
  return Innermost(Inner._frame);
}

void Routine::Nested::await_resume() {
  if (Inner._frame && Inner._frame.promise().Failure) std::rethrow_exception(Inner._frame.promise().Failure);
}

std::coroutine_handle<> Routine::promise_type::End::await_suspend(Frame ended) noexcept {
  Frame outer = ended.promise().Outer;
  if (!outer) return std::noop_coroutine();
  outer.promise().Inner = nullptr;
  outer.promise().InnerFailure = ended.promise().Failure;
  outer.promise().InnerName = ended.promise().Name;
  return outer;
}

Routine::promise_type::Pause Routine::promise_type::await_transform(Wait wait) {
  Now = std::move(wait);
  return {Now.Kind == WaitKind::Until && Now.Condition && Now.Condition()};
}

Routine::promise_type::Pause Routine::promise_type::await_transform(const RoutineHandle& handle) {
  return await_transform(Wait{WaitKind::Until, 0, [handle] { return !handle.IsRunning(); }, true});
}

// ---- All running routines

struct RunningRoutine {
  Engine::Routine Routine;
  bool IsStepping = false, IsStopped = false, HasEnded = false;
  // The current wait.
  const Wait* Now = nullptr;
  int32_t Frame = 0;  // first frame in which it may continue
  double Time = 0;
};

bool RoutineHandle::IsRunning() const { return Running && !Running->HasEnded && !Running->IsStopped; }

namespace {
// Absorbs the rounding errors of summed frame times.
constexpr double _timeTolerance = 1e-6;

std::vector<std::shared_ptr<RunningRoutine>> _running;
bool _someEnded = false;

void End(RunningRoutine& running) {
  if (running.HasEnded) return;
  running.HasEnded = true;
  _someEnded = true;
  FrameClock::Guard("The clean-up of a routine failed", [&] { Routine ended = std::move(running.Routine); });
}

void Step(RunningRoutine& running) {
  running.IsStepping = true;
  bool goesOn = false;
  FrameClock::Guard([&] { return running.Routine.Name() + " failed"; }, [&] { goesOn = running.Routine.Advance(); });
  running.IsStepping = false;
  if (!goesOn || running.IsStopped) {
    End(running);
    return;
  }
  running.Now = &running.Routine.Current();
  running.Frame = Time::Frame() + (running.Now->ShouldResumeSameFrame ? 0 : 1);
  running.Time =
      running.Now->Time + (running.Now->Kind == WaitKind::RealSeconds ? Time::Real() : Time::Now()) - _timeTolerance;
}

bool IsWaitOver(RunningRoutine& running) {
  if (running.Routine.HasLostObject()) return true;  // the step ends it
  if (running.Frame > Time::Frame()) return false;
  switch (running.Now->Kind) {
    case WaitKind::Seconds:
      return Time::Now() >= running.Time;
    case WaitKind::RealSeconds:
      return Time::Real() >= running.Time;
    case WaitKind::EndOfFrame:
      return false;
    case WaitKind::Until: {
      bool holds = true;          // if the condition throws, the wait ends and the routine continues
      running.IsStepping = true;  // the condition belongs to the routine and may stop it
      FrameClock::Guard([&] { return "The condition of " + running.Routine.Name() + " failed"; },
                        [&] { holds = !running.Now->Condition || running.Now->Condition(); });
      running.IsStepping = false;
      if (running.IsStopped) End(running);
      return holds && !running.HasEnded;
    }
    default:
      return true;
  }
}

template <class F>
void StepWhere(F isReady) {
  for (size_t i = 0; i < _running.size(); ++i) {  // may grow during the loop
    auto running = _running[i].get();
    if (running->HasEnded || running->IsStepping || !isReady(*running)) continue;
    auto keep = _running[i];
    Step(*keep);
  }
}

void DropEnded() {
  // Routines that wait for one that has just ended continue in the same frame.
  while (std::exchange(_someEnded, false)) {
    StepWhere([](RunningRoutine& running) { return running.Now->ShouldResumeSameFrame && IsWaitOver(running); });
  }
  std::erase_if(_running, [](const auto& running) { return running->HasEnded; });
}
}  // namespace

RoutineHandle Routines::Start(Routine routine, std::vector<RoutineHandle>* list) {
  auto running = std::make_shared<RunningRoutine>(std::move(routine));
  _running.push_back(running);
  if (list) list->push_back({running});
  Step(*running);
  return {running};
}

void Routines::Stop(const RoutineHandle& handle) {
  if (!handle.IsRunning()) return;
  handle.Running->IsStopped = true;
  if (!handle.Running->IsStepping) End(*handle.Running);
}

void Routines::StepAll() {
  StepWhere(IsWaitOver);
  DropEnded();
}

void Routines::EndFrame() {
  // A routine that waits for the end of the frame again continues at the end of the next frame.
  std::vector<std::shared_ptr<RunningRoutine>> waiting;
  for (const auto& running : _running) {
    if (!running->HasEnded && !running->IsStepping && running->Now->Kind == WaitKind::EndOfFrame)
      waiting.push_back(running);
  }
  for (const auto& running : waiting) {
    if (!running->HasEnded) Step(*running);
  }
  DropEnded();
}

void Routines::StopAll() {
  // Stopped routines are removed at the end of the current or the next pass.
  for (size_t i = 0; i < _running.size(); ++i) Stop({_running[i]});
}

// ---- Worker threads

namespace {
// Creates a thread whenever none is free, since work may block for long.
struct Workers {
  std::mutex Lock;
  std::condition_variable HasWork;
  std::deque<std::function<void()>> Work;
  std::vector<std::thread> Threads;
  int Free = 0;
  bool IsEnding = false;

  ~Workers() { End(); }
  void End() {  // drops the work that hasn't begun, and any that running work adds meanwhile
    {
      std::deque<std::function<void()>> dropped;  // outside the lock
      std::lock_guard lock(Lock);
      IsEnding = true;
      dropped.swap(Work);
    }
    HasWork.notify_all();
    for (std::thread& thread : Threads) thread.join();
    std::lock_guard lock(Lock);
    Threads.clear();
    IsEnding = false;
  }
  void Run(std::function<void()> work) {
    std::lock_guard lock(Lock);
    if (IsEnding) return;
    Work.push_back(std::move(work));
    if (Free < int(Work.size())) {
      Threads.emplace_back([this] { Loop(); });
    } else {
      HasWork.notify_one();
    }
  }
  void Loop() {
    std::unique_lock lock(Lock);
    while (true) {
      ++Free;
      HasWork.wait(lock, [this] { return IsEnding || !Work.empty(); });
      --Free;
      if (IsEnding) return;
      auto work = std::move(Work.front());
      Work.pop_front();
      lock.unlock();
      work();
      work = nullptr;
      lock.lock();
    }
  }
};

Workers& TheWorkers() {
  static Workers workers;
  return workers;
}

// Ends after the web, whose responses some work waits for, and before the files, which some work still writes.
const ApplicationPart _part(ApplicationPart::Phase::Workers, nullptr, [] {
  FrameClock::DropPosted();
  TheWorkers().End();
});
}  // namespace

void RunOnWorker(std::function<void()> work) {
  TheWorkers().Run([open = PendingWork(), work = std::move(work)] { work(); });
}

}  // namespace Engine
