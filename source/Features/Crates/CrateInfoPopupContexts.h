#pragma once

#include <memory>

#include "engine/core/Callback.h"

namespace Quib {

class BankDataInfo;
class CrateDataInfo;

// What the popups about crates are opened with. The functions answer whether they ask the server.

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
