#pragma once

#include "source/Features/Crates/ISoloStarCrateService.h"

namespace Quib {

// The crates for stars, as screens need them. The end of a battle that brought stars calls GetSoloStarCrateInfo.
class SoloStarCrateFacade : public Engine::Object {
 public:
  using Drops = ISoloStarCrateService::Drops;

  // Kept for the panel, which comes and goes, so that it shows a full bar only once.
  std::string IdLastTierCompleted;
  bool FullProgressAlreadyDisplayedForCurrentTier = false;

  SoloStarCrateFacade();

  Engine::Event<>& OnGetSoloStarCrateInfoSucess() { return _service->OnGetSoloStarCrateInfoRequestSucess; }
  Engine::Event<>& OnGetSoloStarCrateInfoStart() { return _service->OnGetSoloStarCrateInfoStart; }
  std::shared_ptr<SoloStarCrateInfo> CurrentSoloStarCrateInfo() const;  // null if not known yet
  bool IsRunningGetSoloStarCrateInfo() const { return _service->IsRunningGetSoloStarCrateInfo(); }
  void GetSoloStarCrateInfo();
  void ClaimSoloStarCrate(const std::string& tierId, ISoloStarCrateService::Claimed claimed,
                          ISoloStarCrateService::Failed failed) {
    _service->ClaimClaimSoloStarCrate(tierId, std::move(claimed), std::move(failed));
  }
  bool IsFeatureAvailable() const;

 private:
  Engine::Ref<ISoloStarCrateService> _service;
};

}  // namespace Quib
