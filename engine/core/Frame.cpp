#include "engine/core/Frame.h"

#include <algorithm>
#include <vector>

#include "engine/core/Time.h"

namespace Engine {

namespace {
struct Step {
  FrameStep::When When;
  int Order;
  void (*Call)();
};
struct Part {
  ApplicationPart::Phase Order;
  void (*Start)(const ApplicationSettings& settings);
  void (*End)();
};
// Inside functions, since files register their entries during static initialisation.
std::vector<Step>& Steps() {
  static std::vector<Step> steps;
  return steps;
}
std::vector<Part>& Parts() {
  static std::vector<Part> parts;
  return parts;
}
std::vector<ShutdownStep::IsDone (*)()>& LastSteps() {
  static std::vector<ShutdownStep::IsDone (*)()> steps;
  return steps;
}
template <class T>
void Insert(std::vector<T>& sorted, T entry) {
  auto above = std::ranges::upper_bound(sorted, entry.Order, {}, &T::Order);
  sorted.insert(above, entry);
}
}  // namespace

FrameStep::FrameStep(When when, void (*step)(), int order) { Insert(Steps(), Step{when, order, step}); }

void FrameStep::Run(When when) {
  for (const Step& step : Steps()) {
    if (step.When == when) FrameClock::Guard("A step of the frame failed", step.Call);
  }
}

ApplicationPart::ApplicationPart(Phase phase, void (*start)(const ApplicationSettings& settings), void (*end)()) {
  Insert(Parts(), Part{phase, start, end});
}

void ApplicationPart::StartAll(const ApplicationSettings& settings) {
  for (const Part& part : Parts()) {
    if (part.Start) FrameClock::Guard("A part of the engine failed to start", [&] { part.Start(settings); });
  }
}

void ApplicationPart::EndAll() {
  for (size_t i = Parts().size(); i-- > 0;) {
    if (Parts()[i].End) FrameClock::Guard("A part of the engine failed to end", Parts()[i].End);
  }
}

ShutdownStep::ShutdownStep(IsDone (*step)()) { LastSteps().push_back(step); }

std::vector<ShutdownStep::IsDone> ShutdownStep::RunAll() {
  std::vector<IsDone> ends;
  for (IsDone (*step)() : LastSteps()) {
    FrameClock::Guard("A shutdown step failed", [&] {
      if (IsDone isDone = step()) ends.push_back(std::move(isDone));
    });
  }
  return ends;
}

}  // namespace Engine
