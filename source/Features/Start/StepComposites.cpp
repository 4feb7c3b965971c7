/*
 * Treats a list of loading steps as one step, either by awaiting each Start in turn or by starting
 * all of them first and then awaiting their handles.
 */
#include "source/Features/Start/StepComposites.h"

namespace Quib {

Engine::Routine SerialStepComposite::StartStep() {
  for (const auto& step : _steps) co_await step->Start();
}

namespace {
struct RunningSteps {
  std::vector<Engine::RoutineHandle> Handles;
  RunningSteps() = default;
  RunningSteps(const RunningSteps&) = delete;
  // Also runs after a normal end, when the awaited routines are already over.
  ~RunningSteps() {
    for (const auto& handle : Handles) Engine::Routines::Stop(handle);
  }
};
}  // namespace

Engine::Routine ParallelStepComposite::StartStep() {
  RunningSteps running;
  for (const auto& step : _steps) running.Handles.push_back(Engine::Routines::Start(step->Start()));
  for (size_t i = 0; i < running.Handles.size(); ++i) co_await running.Handles[i];
}

}  // namespace Quib
