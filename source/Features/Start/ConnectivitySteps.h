#pragma once

#include <functional>

#include "source/Game/Services/BaseLoadingStep.h"

namespace Quib {

// Until that holds; a player without network is told of it meanwhile.
Engine::Routine WaitOnline(std::function<bool()> holds);

class CheckInternetConnection : public BaseLoadingStep {
 protected:
  Engine::Routine StartStep() override;
};

class GetBackendVersion : public BaseLoadingStep {  // the game goes on without it
 protected:
  Engine::Routine StartStep() override;
};

}  // namespace Quib
