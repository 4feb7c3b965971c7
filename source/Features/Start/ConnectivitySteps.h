#pragma once

#include <functional>

#include "source/Game/Services/BaseLoadingStep.h"

namespace Quib {

// Waits until the condition holds. A player without network is told of that meanwhile.
Engine::Routine WaitOnline(std::function<bool()> holds);

class CheckInternetConnection : public BaseLoadingStep {
 protected:
  Engine::Routine StartStep() override;
};

class GetBackendVersion : public BaseLoadingStep {  // if it can't be had, the start goes on without it
 protected:
  Engine::Routine StartStep() override;
};

}  // namespace Quib
