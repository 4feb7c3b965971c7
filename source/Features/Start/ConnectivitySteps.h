#pragma once

#include <functional>

#include "source/Game/Services/BaseLoadingStep.h"

namespace Quib {

// Waits until the condition holds. Meanwhile a player without a connection sees a popup that says so.
Engine::Routine WaitOnline(std::function<bool()> condition);

class CheckInternetConnection : public BaseLoadingStep {
 protected:
  Engine::Routine StartStep() override;
};

class GetBackendVersion : public BaseLoadingStep {  // if the request fails, the start goes on without it
 protected:
  Engine::Routine StartStep() override;
};

}  // namespace Quib
