#pragma once

#include "source/Features/Gacha/IGacha.h"

namespace Quib {

class GachaService : public IGacha {
 public:
  using IGacha::IGacha;
  void Initialize() override { Status = EStatus::Ready; }
  void AfterInitialize() override;

  bool OpenGacha(const std::string& gachaId, const std::string& recipeId, int16_t buttonId) override;
  void GachaResponseCallback(const Client::TOpenMultiGachaRecipeResponse& response) override;
  void RaiseGachaFailureMessage() override { GachaDropListeners.Raise(GachaResultsMessage::CreateFailureMessage()); }
};

}  // namespace Quib
