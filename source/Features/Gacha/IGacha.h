#pragma once

#include "source/Features/Gacha/GachaMessages.h"
#include "source/Game/Services/IClientSubService.h"

namespace Quib {

namespace Client {
struct TOpenMultiGachaRecipeResponse;
}

// Spins the wheels. The listeners get the prizes, and also a message about each failure.
class IGacha : public IClientSubService {
 public:
  using IClientSubService::IClientSubService;

  Engine::Event<const GachaResultsMessage&> GachaDropListeners;
  virtual bool OpenGacha(const std::string& gachaId, const std::string& recipeId, int16_t buttonId) = 0;
  // Informs the listeners about the prizes, also for spins that were paid with a video.
  virtual void GachaResponseCallback(const Client::TOpenMultiGachaRecipeResponse& response) = 0;
  virtual void RaiseGachaFailureMessage() = 0;
};

}  // namespace Quib
