#pragma once

#include "source/Features/Alliance/AllianceFlagSourceAndPaletteAssetIds.h"
#include "source/Features/Alliance/Search/AllianceHeaderViewModel.h"

namespace Quib {

struct AllianceUpdatedMessage;

// The bar on top of the player's own alliance.
class JoinedAllianceHeaderViewModel : public AllianceHeaderBaseViewModel {
 public:
  PropertyBinding<std::string> AllianceName, TrophyCount;
  PropertyBinding<AllianceFlagSourceAndPaletteAssetIds> AllianceFlag;

  void HandleCreation() override;
  void OnShow() override;

 private:
  void Show(const AllianceUpdatedMessage&);
  DESCRIBED(JoinedAllianceHeaderViewModel)
};

}  // namespace Quib
