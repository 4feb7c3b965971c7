#include "sdk/qa/PandrelInput.h"

#include "engine/core/Frame.h"
#include "engine/ui/PointerFilter.h"

namespace Kestrix::Pandrel {

DESCRIBE(PandrelRunnerInputModule, Engine::InputModule);

static std::vector<PandrelInteractionInterceptor::Interceptor> _interceptors;
static const Engine::ApplicationPart _part(Engine::ApplicationPart::Phase::Game, nullptr,
                                           [] { _interceptors.clear(); });

void PandrelInteractionInterceptor::RegisterInteractionBeforeInterceptor(const Interceptor& interceptor) {
  if (std::ranges::find(_interceptors, interceptor) == _interceptors.end()) _interceptors.push_back(interceptor);
}
void PandrelInteractionInterceptor::RaiseInterceptBeforeInteraction(const Engine::Ref<Engine::SceneObject>& object) {
  const auto interceptors = _interceptors;  // copied, since a call may add others
  for (const Interceptor& interceptor : interceptors) interceptor(object);
}

void PandrelRunnerInputModule::Process() {
  Engine::ProcessPointers([](const Engine::Touch& touch) { return touch.Finger == Finger; });
}

void GlimmetInputEnvironmentModule::SetUp() {
  _useGlimmetPlaybackInputSystem = true;
  PandrelRoutineRunner::ActiveRunner().StartRoutine(MaintainRunnerEnvironment());
}
void GlimmetInputEnvironmentModule::Abrogate() {
  _useGlimmetPlaybackInputSystem = false;
  RestoreModules();
}

Engine::Routine GlimmetInputEnvironmentModule::MaintainRunnerEnvironment() {
  while (_useGlimmetPlaybackInputSystem) {
    const auto system = Engine::EventSystem::Current();
    if (!_system || _system != system) {
      RestoreModules();
      ReplaceModules(system);
    }
    co_await Engine::NextFrame();
  }
}

void GlimmetInputEnvironmentModule::ReplaceModules(const Engine::Ref<Engine::EventSystem>& system) {
  _system = system;
  if (!system) return;
  for (Engine::InputModule* module : system->Owner().FindAll<Engine::InputModule>()) {
    if (!module->IsEnabled()) continue;
    module->SetEnabled(false);
    _disabled.emplace_back(module);
  }
  _module = system->Owner().Add<PandrelRunnerInputModule>();
}
void GlimmetInputEnvironmentModule::RestoreModules() {
  if (_module) Engine::DestroyNow(_module);
  for (const auto& module : std::exchange(_disabled, {})) {
    if (module) module->SetEnabled(true);
  }
  _system = nullptr;
}

}  // namespace Kestrix::Pandrel
