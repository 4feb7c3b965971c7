#include "source/Common/Util/Unused/StepRoutine.h"

namespace Quib {

DESCRIBE(StepRoutine, Engine::Component);

static Engine::Ref<Engine::SceneObject> _rootInstance;

StepRoutine& StepRoutine::CreateRoutine(Engine::Routine routine) {
  if (!_rootInstance) _rootInstance = Engine::SceneObject::Create("StepRoutineParent");
  auto& runner = _rootInstance->Add<StepRoutine>();
  runner.Routine = std::move(routine);
  return runner;
}

static bool IsForFrame(const Engine::Wait& wait) {
  return wait.Kind == Engine::WaitKind::NextFrame || wait.Kind == Engine::WaitKind::EndOfFrame ||
         wait.Kind == Engine::WaitKind::FixedStep;
}

bool StepRoutine::Step() {
  do {
    if (!Routine->Advance()) return false;
  } while (!IsForFrame(Routine->Current()));
  return true;
}

void StepRoutine::Run() {
  while (Step()) {}
}

void StepRoutine::HandleFrame() {
  if (!Step()) Engine::Destroy(*this);
}

}  // namespace Quib
