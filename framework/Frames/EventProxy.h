#pragma once

#include <optional>

#include "engine/core/Routine.h"
#include "engine/scene/Component.h"
#include "framework/Messaging/Signal.h"

namespace Morvent {

void AddFramework();

// Frames for objects that are no components, and the way back to the main thread for those that work beside it.
//
// A delayed call runs as a routine of `owner`, and ends with it; without one it runs on the proxy. From another thread
// it is posted: then there is no handle, and the wait begins in the proxy's next frame.
class EventProxy {
 public:
  using CoroutineDelegate = Engine::Callback<std::optional<Engine::Routine>()>;
  using Command = Engine::Callback<void()>;

  static Signal<> OnUpdate, OnLateUpdate;  // every frame
  static Signal<> OnApplicationHasFocus, OnApplicationLostFocus, OnApplicationPaused, OnApplicationResumed;

  static bool InstanceExists();  // false from the end of the application on

  static Engine::RoutineHandle StartCoroutine(Engine::Routine routine);  // main thread only, else Error
  static void StartCoroutine(const CoroutineDelegate& producer);         // any thread
  static void StopCoroutine(const Engine::RoutineHandle& handle);
  static void StopAllCoroutines();  // that run on the proxy

  static Engine::RoutineHandle InvokeNextFrame(const Command& command, Engine::Ref<Engine::Component> owner = {});
  static Engine::RoutineHandle InvokeAtEndOfFrame(const Command& command, Engine::Ref<Engine::Component> owner = {});
  // InvokeLater(Engine::Seconds(2), …) heeds the time scale, Engine::RealSeconds(2) does not.
  static Engine::RoutineHandle InvokeLater(const Engine::Wait& wait, const Command& command,
                                           Engine::Ref<Engine::Component> owner = {});
  // At once on the main thread, else in the proxy's next frame.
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
