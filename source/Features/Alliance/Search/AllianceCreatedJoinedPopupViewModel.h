#pragma once

#include "source/Common/ViewModels/ViewModelOf.h"
#include "source/Features/Alliance/AllianceFlag.h"
#include "source/Features/Alliance/AllianceFlagSourceAndPaletteAssetIds.h"

namespace Quib {

struct AllianceCreateJoinContext;

// Welcomes the player in the new alliance, in its colours.
class AllianceCreatedJoinedPopupViewModel : public ViewModelOf<AllianceCreateJoinContext> {
 public:
  PropertyBinding<std::string> AllianceName, AllianceCreatedJoinedLocKey;
  PropertyBinding<AllianceFlagSourceAndPaletteAssetIds> FlagSourceAndPaletteAssetIds;
  PropertyBinding<Engine::Ref<AllianceFlagPaletteAsset>> FlagPalette;

  void OnShow() override;
  void OnHide() override;
  void Continue();
  void Close();  // leads to the alliance only from the screens that look for one

 private:
  std::string _allianceJoinedLocKey, _allianceCreatedLocKey;
  AllianceFlag _flag;
  DESCRIBED(AllianceCreatedJoinedPopupViewModel)
};

}  // namespace Quib
