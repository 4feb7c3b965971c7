#pragma once

#include "source/Game/Services/IClientSubService.h"

namespace Quib {

namespace Client {
struct TGetAdvancedTuneUpsConfigResponse;
struct TProcessRecipeResponse;
}  // namespace Client
class InventoryService;

struct AdvancedTuneUpsConfig {
  bool IsReady = false;
  std::shared_ptr<const Client::TGetAdvancedTuneUpsConfigResponse> Config;  // null until it is ready
};

// Raises ranks and evolutions of characters, and turns the pieces that are left over into atoms.
class TuneUpsService : public IClientSubService {
 public:
  static constexpr const char* ADVANCED_TUNE_UPS_FEATURE_ID = "72221df6-1dbf-309a-860d-fabd2f17bb3c";

  TuneUpsService(ClientServices& parent, Engine::Ref<InventoryService> inventoryService);
  void Initialize() override;

  Quib::AdvancedTuneUpsConfig AdvancedTuneUpsConfig;
  Engine::Event<> RequestAdvTuneUpCfgFinished;
  void RequestGetAdvancedTuneUpsConfig();
  void RequestCollectAtomsRequest(Engine::Callback<void()> collected, Engine::Callback<void()> failed);
  void RequestCharacterEvolution(const std::string& characterId, const std::string& recipeId);
  void RequestUpgradeCharacterQuality(const std::string& characterId, const std::string& recipeId);

 private:
  void ReadAnew(const Client::ErrorResponse& error);
  void CheckAdvTuneUpsFeatureUnlock(const Client::TProcessRecipeResponse& answer);

  Engine::Ref<InventoryService> _inventoryService;
};

}  // namespace Quib
