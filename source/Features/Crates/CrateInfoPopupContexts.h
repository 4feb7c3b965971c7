#pragma once

#include <memory>

#include "engine/core/Callback.h"

namespace Quib {

class BankDataInfo;
class CrateDataInfo;

// The contexts of the popups about crates. The functions that open a crate return whether they have sent a request.

using OpenCrateFunction = Engine::Callback<bool()>;

struct CrateInfoPopupContext {
  OpenCrateFunction OpenInstantCrate;
  std::shared_ptr<CrateDataInfo> CrateData;
};
struct BankCrateInfoPopupContext {
  std::shared_ptr<CrateDataInfo> CrateData;
  std::shared_ptr<BankDataInfo> BankData;
  OpenCrateFunction OpenCrate, OpenInstantCrate;  // for a crate that is ready; for one that isn't, in exchange for gems
  Engine::Callback<void()> Revenge;
};

}  // namespace Quib
