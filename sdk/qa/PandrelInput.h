#pragma once

#include "engine/ui/Pointer.h"
#include "sdk/qa/GlimmetContext.h"

namespace Kestrix::Pandrel {

ENUM(PointerAction, Click, Down, Up);

// Mouse and touch input for game code, so that a tool could replace it one day; currently it is always the device's
// input.
struct PandrelInput {
  static bool GetMouseButton(int32_t button) { return Engine::Input::IsHeld(button); }
  static bool GetMouseButtonUp(int32_t button) { return Engine::Input::WentUp(button); }
  static bool GetMouseButtonDown(int32_t button) { return Engine::Input::WentDown(button); }
  static Engine::Vector2 mousePosition() { return Engine::Input::PointerPosition(); }
  static int32_t touchCount() { return int32_t(Engine::Input::Touches().size()); }
  static Engine::Vector2 GetTouchPosition(int32_t index) { return Engine::Input::Touches().at(size_t(index)).Position; }
};

// Notifies listeners before the tool touches an object.
struct PandrelInteractionInterceptor {
  using Interceptor = Engine::Callback<void(Engine::Ref<Engine::SceneObject>)>;
  // A repeated registration is ignored.
  static void RegisterInteractionBeforeInterceptor(const Interceptor& interceptor);
  static void RaiseInterceptBeforeInteraction(const Engine::Ref<Engine::SceneObject>& object);
};

// While a recording is being played, the interface receives only the tool's finger.
struct PandrelRunnerInputModule : Engine::InputModule {
  static constexpr int32_t Finger = 9;
  void Process() override;
  DESCRIBED(PandrelRunnerInputModule)
};

// Replaces the input modules of the current event system by a PandrelRunnerInputModule, also after a change of scenes,
// and restores them at the end.
struct GlimmetInputEnvironmentModule : Engine::Object, IInputEnvironmentModule {
  void SetUp() override;
  void Abrogate() override;

 private:
  Engine::Routine MaintainRunnerEnvironment();
  void ReplaceModules(const Engine::Ref<Engine::EventSystem>& system);
  void RestoreModules();

  bool _useGlimmetPlaybackInputSystem = false;
  Engine::Ref<Engine::EventSystem> _system;
  Engine::Ref<PandrelRunnerInputModule> _module;
  std::vector<Engine::Ref<Engine::InputModule>> _disabled;
};

}  // namespace Kestrix::Pandrel
