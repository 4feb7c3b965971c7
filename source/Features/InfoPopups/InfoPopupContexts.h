#pragma once

#include <memory>

#include "engine/core/Callback.h"

namespace Quib {

class BankDataInfo;
class CrateDataInfo;
class PlayerItemAllianceEvent;
class StoreProduct;
class StoreProductViewData;

struct StoreInfoPopupContext {
  std::shared_ptr<StoreProduct> Product;
  std::shared_ptr<StoreProductViewData> Card;  // null: no card has been tapped
};

// What the popups that tell more about a crate are given. Their functions answer whether the server is asked.

using OpenCrateFunction = Engine::Callback<bool()>;

struct CrateInfoPopupContext {
  OpenCrateFunction OpenInstantCrate;
  std::shared_ptr<CrateDataInfo> CrateData;
};
struct BankCrateInfoPopupContext {
  std::shared_ptr<CrateDataInfo> CrateData;
  std::shared_ptr<BankDataInfo> BankData;
  OpenCrateFunction OpenCrate, OpenInstantCrate;  // once the crate is ready; before, for gems
  Engine::Callback<void()> Revenge;
};
struct AllianceCrateInfoPopupContext {
  std::shared_ptr<PlayerItemAllianceEvent> PlayerItem;
  Engine::Callback<void()> ClaimCallback;
};

}  // namespace Quib
