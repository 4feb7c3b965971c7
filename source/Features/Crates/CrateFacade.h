#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/core/Callback.h"
#include "engine/core/Error.h"

namespace Quib {

class BankDataInfo;
class CrateDataInfo;
class GIRecipe;
class PlayerItemCrate;

// The crates of the player.
class CrateFacade : public Engine::Object {
 public:
  using Crate = std::shared_ptr<CrateDataInfo>;
  using Done = Engine::Callback<void()>;

  Crate NewCrate;      // that waits for a place; null: none does
  Crate OpeningCrate;  // null: none
  Engine::Event<bool /*success*/> OnCrateOpened;

  Crate RegisterNewCrate(const std::shared_ptr<PlayerItemCrate>& /*crate*/) {  // it needs a place
    Engine::NotBuilt("CrateFacade::RegisterNewCrate");
  }
  Crate GetPlayerCrateByPlayerItemId(const std::string& /*playerCrateId*/) {  // null: he has no such crate
    Engine::NotBuilt("CrateFacade::GetPlayerCrateByPlayerItemId");
  }
  std::vector<Crate> GetAllCrates() { Engine::NotBuilt("CrateFacade::GetAllCrates"); }
  void DiscardCrate(const std::string& /*playerCrateId*/, bool /*onlyLocal*/) {
    Engine::NotBuilt("CrateFacade::DiscardCrate");
  }
  void OpenCrate(const std::shared_ptr<BankDataInfo>& /*bank*/, const Crate& /*crate*/, const GIRecipe& /*recipe*/,
                 Done /*onSuccess*/) {
    Engine::NotBuilt("CrateFacade::OpenCrate");
  }
  void OpenShopCrate(const std::shared_ptr<PlayerItemCrate>& /*crate*/, const GIRecipe& /*recipe*/,
                     Done /*onSuccess*/) {
    Engine::NotBuilt("CrateFacade::OpenShopCrate");
  }
  int32_t GetCrateCostToOpen(const std::string& /*crateId*/) const {
    Engine::NotBuilt("CrateFacade::GetCrateCostToOpen");
  }
  void ResetCrateContext() {  // no crate is new any more
    Engine::NotBuilt("CrateFacade::ResetCrateContext");
  }
  void SetCurrentCrate(const Crate& /*crate*/) { Engine::NotBuilt("CrateFacade::SetCurrentCrate"); }

 protected:
  CrateFacade() = default;
};

}  // namespace Quib
