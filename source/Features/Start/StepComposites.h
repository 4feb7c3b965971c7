#pragma once

#include <vector>

#include "source/Game/Services/BaseLoadingStep.h"

namespace Quib {

using LoadingSteps = std::vector<Engine::Owned<ILoadingStep>>;

// Runs its steps one after the other.
class SerialStepComposite : public BaseLoadingStep {
 public:
  explicit SerialStepComposite(LoadingSteps steps) : _steps(std::move(steps)) {}

 protected:
  Engine::Routine StartStep() override;

 private:
  LoadingSteps _steps;
};

// Runs its steps side by side. If this step is stopped, they stop, too.
class ParallelStepComposite : public BaseLoadingStep {
 public:
  explicit ParallelStepComposite(LoadingSteps steps) : _steps(std::move(steps)) {}

 protected:
  Engine::Routine StartStep() override;

 private:
  LoadingSteps _steps;
};

template <class TComposite, class... T>
Engine::Owned<ILoadingStep> Together(Engine::Owned<T>... steps) {
  LoadingSteps list;
  (list.push_back(std::move(steps)), ...);
  return Engine::MakeOwned<TComposite>(std::move(list));
}

}  // namespace Quib
