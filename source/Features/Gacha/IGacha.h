#pragma once

#include "source/Features/Gacha/GachaMessages.h"
#include "source/Game/Services/IClientSubService.h"

namespace Quib {

namespace Client {
struct TOpenMultiGachaRecipeResponse;
}

// Spins the wheels. What a spin brings is heard by the listeners, and so is that it has failed.
class IGacha : public IClientSubService {
 public:
  using IClientSubService::IClientSubService;

  Engine::Event<const GachaResultsMessage&> GachaDropListeners;
  virtual bool OpenGacha(const std::string& gachaId, const std::string& recipeId, int16_t buttonId) = 0;
  // Tells what spins have brought, also those that a rewarded video has paid.
  virtual void GachaResponseCallback(const Client::TOpenMultiGachaRecipeResponse& answer) = 0;
  virtual void RaiseGachaFailureMessage() = 0;
};

}  // namespace Quib
