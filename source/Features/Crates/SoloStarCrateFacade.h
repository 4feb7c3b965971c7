#pragma once

#include "source/Features/Crates/ISoloStarCrateService.h"

namespace Quib {

// The crates for stars, as screens ask for them.
class SoloStarCrateFacade : public Engine::Object {
 public:
  using Drops = ISoloStarCrateService::Drops;

  Engine::Event<>& OnGetSoloStarCrateInfoSucess() {
    Engine::NotBuilt("SoloStarCrateFacade::OnGetSoloStarCrateInfoSucess");
  }
  Engine::Event<>& OnGetSoloStarCrateInfoStart() {
    Engine::NotBuilt("SoloStarCrateFacade::OnGetSoloStarCrateInfoStart");
  }
  std::shared_ptr<SoloStarCrateInfo> CurrentSoloStarCrateInfo() const {  // null: not yet known
    Engine::NotBuilt("SoloStarCrateFacade::CurrentSoloStarCrateInfo");
  }
  bool IsRunningGetSoloStarCrateInfo() const { Engine::NotBuilt("SoloStarCrateFacade::IsRunningGetSoloStarCrateInfo"); }
  void GetSoloStarCrateInfo() { Engine::NotBuilt("SoloStarCrateFacade::GetSoloStarCrateInfo"); }
  void ClaimSoloStarCrate(const std::string& /*tierId*/, Engine::Callback<void(const Drops&)> /*claimed*/,
                          Engine::Callback<void(const std::string&)> /*failed*/) {
    Engine::NotBuilt("SoloStarCrateFacade::ClaimSoloStarCrate");
  }
  bool IsFeatureAvailable() const { Engine::NotBuilt("SoloStarCrateFacade::IsFeatureAvailable"); }

 protected:
  SoloStarCrateFacade() = default;
};

}  // namespace Quib
