#include "framework/Frames/EventProxy.h"

#include <deque>
#include <mutex>

#include "engine/core/Error.h"

namespace Morvent {

constinit Signal<> EventProxy::OnUpdate, EventProxy::OnLateUpdate, EventProxy::OnApplicationHasFocus,
    EventProxy::OnApplicationLostFocus, EventProxy::OnApplicationPaused, EventProxy::OnApplicationResumed;
Engine::Ref<EventProxy::EventProxyBehaviour> EventProxy::_instance;

namespace {
struct InvokeLaterEntry {
  Engine::Ref<Engine::Component> Owner;
  Engine::Wait YieldInstruction;
  EventProxy::Command Command;
};

// A queue that any thread may fill. Entries are taken one at a time and run outside the lock, since they may post
// others or wait for a thread that does.
template <class T>
class PostedQueue {
 public:
  void Post(T entry) {
    std::lock_guard lock(_lock);
    _entries.push_back(std::move(entry));
  }
  std::optional<T> Take() {
    std::lock_guard lock(_lock);
    if (_entries.empty()) return std::nullopt;
    std::optional<T> first = std::move(_entries.front());
    _entries.pop_front();
    return first;
  }
  void Clear() {
    while (Take()) {}
  }

 private:
  std::mutex _lock;
  std::deque<T> _entries;
};

PostedQueue<InvokeLaterEntry> _mainThreadQueue;
PostedQueue<EventProxy::Command> _mainThreadEndOfFrameQueue;
PostedQueue<EventProxy::CoroutineDelegate> _coroutineQueue;

Engine::Routine InvokeLaterRoutine(Engine::Ref<Engine::Component> owner, Engine::Wait yieldInstruction,
                                   EventProxy::Command command) {
  co_await yieldInstruction;
  if (owner) command();
}

Engine::Routine WaitForRealSecondsRoutine(float time) {
  for (float elapsed = 0; elapsed < time; elapsed += Engine::Time::UnscaledDelta()) co_await Engine::NextFrame();
}
}  // namespace

class EventProxy::EventProxyBehaviour : public Engine::Component {
 public:
  // An exception in a posted call leaves this handler; the calls after it run in the next frame.
  void HandleFrame() override {
    while (auto entry = _mainThreadQueue.Take()) {
      if (entry->YieldInstruction.Kind == Engine::WaitKind::NextFrame) {
        entry->Command();
      } else {
        InvokeLater(entry->YieldInstruction, entry->Command, entry->Owner);
      }
    }
    while (auto producer = _coroutineQueue.Take()) StartCoroutine(*producer);
    OnUpdate.Dispatch();
  }
  void HandleLateFrame() override {
    while (auto command = _mainThreadEndOfFrameQueue.Take()) (*command)();
    OnLateUpdate.Dispatch();
  }
  void HandleFocus(bool hasFocus) override { (hasFocus ? OnApplicationHasFocus : OnApplicationLostFocus).Dispatch(); }
  void HandlePause(bool isPaused) override { (isPaused ? OnApplicationPaused : OnApplicationResumed).Dispatch(); }
  DESCRIBED(EventProxyBehaviour)
};
DESCRIBE(EventProxy::EventProxyBehaviour, Engine::Component);

void EventProxy::InitializeInstance() {
  auto& object = Engine::SceneObject::Create("EventProxy");
  _instance = object.Add<EventProxyBehaviour>();
  Engine::KeepAcrossScenes(object);
}

void EventProxy::End() {
  for (Signal<>* signal : {&OnUpdate, &OnLateUpdate, &OnApplicationHasFocus, &OnApplicationLostFocus,
                           &OnApplicationPaused, &OnApplicationResumed}) {
    signal->RemoveAllListeners();
  }
  _mainThreadQueue.Clear();
  _mainThreadEndOfFrameQueue.Clear();
  _coroutineQueue.Clear();
}

bool EventProxy::InstanceExists() { return bool(_instance); }

Engine::RoutineHandle EventProxy::StartCoroutine(Engine::Routine routine) {
  if (!Engine::IsMainThread()) {
    throw Engine::Error("StartCoroutine with IEnumerator argument can only be called from the main thread");
  }
  return _instance->StartRoutine(std::move(routine));
}

void EventProxy::StartCoroutine(const CoroutineDelegate& producer) {
  if (Engine::IsMainThread()) {
    Invoke(producer);
  } else {
    _coroutineQueue.Post(producer);
  }
}

Engine::RoutineHandle EventProxy::Invoke(const CoroutineDelegate& producer) {
  std::optional<Engine::Routine> routine = producer();
  return routine ? StartCoroutine(std::move(*routine)) : Engine::RoutineHandle();
}

void EventProxy::StopCoroutine(const Engine::RoutineHandle& handle) { Engine::Routines::Stop(handle); }
void EventProxy::StopAllCoroutines() { _instance->StopAllRoutines(); }

Engine::RoutineHandle EventProxy::InvokeNextFrame(const Command& command, Engine::Ref<Engine::Component> owner) {
  return InvokeLater(Engine::NextFrame(), command, std::move(owner));
}

Engine::RoutineHandle EventProxy::InvokeAtEndOfFrame(const Command& command, Engine::Ref<Engine::Component> owner) {
  if (Engine::IsMainThread()) return InvokeLater(Engine::EndOfFrame(), command, std::move(owner));
  _mainThreadEndOfFrameQueue.Post(command);
  return {};
}

Engine::RoutineHandle EventProxy::InvokeLater(const Engine::Wait& wait, const Command& command,
                                              Engine::Ref<Engine::Component> owner) {
  if (!Engine::IsMainThread()) {
    _mainThreadQueue.Post({std::move(owner), wait, command});
    return {};
  }
  if (!owner.WasSet()) owner = *_instance;
  return owner ? owner->StartRoutine(InvokeLaterRoutine(owner, wait, command)) : Engine::RoutineHandle();
}

void EventProxy::InvokeInMainThread(const Command& command, bool forceNextFrame) {
  if (Engine::IsMainThread() && !forceNextFrame) {
    command();
  } else {
    _mainThreadQueue.Post({{}, Engine::NextFrame(), command});
  }
}

Engine::RoutineHandle EventProxy::WaitForRealSeconds(float time) {
  return StartCoroutine(WaitForRealSecondsRoutine(time));
}

}  // namespace Morvent
