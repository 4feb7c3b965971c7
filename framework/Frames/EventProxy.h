#pragma once

#include <optional>

#include "engine/core/Routine.h"
#include "engine/scene/Component.h"
#include "framework/Messaging/Signal.h"

namespace Morvent {

void AddFramework();

// Provides frame events to objects that aren't components, and lets worker threads run code on the main thread.
//
// A delayed call runs as a routine of `owner` and ends with it; without an owner it belongs to the proxy. If it is
// requested by another thread, it starts in the proxy's next frame, and no handle is returned. The owner is then used
// only by InvokeLater, and not if the wait is NextFrame.
class EventProxy {
 public:
  using CoroutineDelegate = Engine::Callback<std::optional<Engine::Routine>()>;
  using Command = Engine::Callback<void()>;

  static Signal<> OnUpdate, OnLateUpdate;  // every frame
  static Signal<> OnApplicationHasFocus, OnApplicationLostFocus, OnApplicationPaused, OnApplicationResumed;

  static bool InstanceExists();  // true from the start of the application until its end

  static Engine::RoutineHandle StartCoroutine(Engine::Routine routine);  // main thread only, otherwise throws Error
  static void StartCoroutine(const CoroutineDelegate& producer);         // any thread
  static void StopCoroutine(const Engine::RoutineHandle& handle);
  static void StopAllCoroutines();  // those that belong to the proxy

  static Engine::RoutineHandle InvokeNextFrame(const Command& command, Engine::Ref<Engine::Component> owner = {});
  static Engine::RoutineHandle InvokeAtEndOfFrame(const Command& command, Engine::Ref<Engine::Component> owner = {});
  // InvokeLater(Engine::Seconds(2), …) depends on the time scale, Engine::RealSeconds(2) doesn't.
  static Engine::RoutineHandle InvokeLater(const Engine::Wait& wait, const Command& command,
                                           Engine::Ref<Engine::Component> owner = {});
  // Immediately on the main thread, otherwise in the proxy's next frame.
  static void InvokeInMainThread(const Command& command, bool forceNextFrame = false);

  // Older forms of `StartCoroutine` and of `co_await Engine::RealSeconds(time)`.
  static Engine::RoutineHandle Invoke(const CoroutineDelegate& producer);
  static Engine::RoutineHandle WaitForRealSeconds(float time);

 private:
  friend void AddFramework();
  class EventProxyBehaviour;
  static void InitializeInstance();
  static void End();

  static Engine::Ref<EventProxyBehaviour> _instance;
};

}  // namespace Morvent
