#pragma once

#include "engine/core/Routine.h"
#include "source/Game/Services/IClientSubService.h"

namespace Quib {

// Asks the server whether the law at the device's location requires the player's consent.
class GDPRService : public IClientSubService {
 public:
  using RequiredHandler = Engine::Callback<void(bool isRequired)>;

  using IClientSubService::IClientSubService;
  void Initialize() override { Status = EStatus::Ready; }

  void GeolocationRequestEvaluate(RequiredHandler success, Engine::Callback<void()> failure);

 private:
  void RequestLocation(RequiredHandler success, Engine::Callback<void()> failure, bool isRepeated);
  Engine::Routine RetryLocation(RequiredHandler success, Engine::Callback<void()> failure);
};

}  // namespace Quib
