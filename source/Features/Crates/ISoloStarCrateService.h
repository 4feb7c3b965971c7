#pragma once

#include "source/Game/Services/IClientSubService.h"

namespace Quib {

class GIItemDropEntity;
struct SoloStarCrateInfo;

// The crates that the player's stars open.
class ISoloStarCrateService : public IClientSubService {
 public:
  using IClientSubService::IClientSubService;
  using Drops = std::vector<std::shared_ptr<GIItemDropEntity>>;

  Engine::Event<> OnGetSoloStarCrateInfoStart, OnGetSoloStarCrateInfoRequestSucess;
  virtual std::shared_ptr<SoloStarCrateInfo> CurrentSoloStarCrateInfo() const = 0;  // null: not yet known
  virtual bool IsRunningGetSoloStarCrateInfo() const = 0;
  virtual void GetSoloStarCrateInfo() = 0;
  // The error is the key of a text; "": there is nothing to say.
  virtual void ClaimClaimSoloStarCrate(const std::string& tierId, Engine::Callback<void(const Drops&)> claimed,
                                       Engine::Callback<void(const std::string&)> failed) = 0;
};

}  // namespace Quib
