#pragma once

#include "source/Common/Util/PendingCalls.h"
#include "source/Game/Services/IClientSubService.h"

namespace Quib {

namespace Client {
struct TGetAdvancedTuneUpsConfigResponse;
struct TProcessRecipeResponse;
}  // namespace Client
class InventoryService;

struct AdvancedTuneUpsConfig {
  bool IsReady = false;
  std::shared_ptr<const Client::TGetAdvancedTuneUpsConfigResponse> Config;  // null until IsReady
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
  // Returns whether a request was sent. None is sent while an upgrade of the same character is pending: a second one
  // would pay for the next step.
  bool RequestCharacterEvolution(const std::string& characterId, const std::string& recipeId);
  bool RequestUpgradeCharacterQuality(const std::string& characterId, const std::string& recipeId);
  bool IsUpgrading(const std::string& characterId) const { return _upgrades.IsPending(characterId); }

 private:
  void ReloadOutdated(const PendingCalls::Mark& mark, const Client::ErrorResponse& error);
  void CheckAdvTuneUpsFeatureUnlock(const Client::TProcessRecipeResponse& response);

  PendingCalls _upgrades;  // by character
  Engine::Ref<InventoryService> _inventoryService;
};

}  // namespace Quib
