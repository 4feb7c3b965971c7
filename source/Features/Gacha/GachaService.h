#pragma once

#include "source/Features/Gacha/IGacha.h"

namespace Quib {

class InventoryService;

class GachaService : public IGacha {
 public:
  GachaService(ClientServices& parent, Engine::Ref<InventoryService> inventoryService);
  void Initialize() override { Status = EStatus::Ready; }
  void AfterInitialize() override;

  bool OpenGacha(const std::string& gachaId, const std::string& recipeId, int16_t buttonId) override;
  void GachaResponseCallback(const Client::TOpenMultiGachaRecipeResponse& answer) override;
  void RaiseGachaFailureMessage() override { GachaDropListeners.Raise(GachaResultsMessage::CreateFailureMessage()); }

 private:
  Engine::Ref<InventoryService> _inventoryService;
};

}  // namespace Quib
