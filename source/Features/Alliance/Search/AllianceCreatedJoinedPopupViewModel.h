#pragma once

#include "source/Common/ViewModels/ViewModelOf.h"
#include "source/Features/Alliance/AllianceFlag.h"
#include "source/Features/Alliance/AllianceFlagSourceAndPaletteAssetIds.h"

namespace Quib {

struct AllianceCreateJoinContext;

// Welcomes the player to the new alliance, in its colours.
class AllianceCreatedJoinedPopupViewModel : public ViewModelOf<AllianceCreateJoinContext> {
 public:
  PropertyBinding<std::string> AllianceName, AllianceCreatedJoinedLocKey;
  PropertyBinding<AllianceFlagSourceAndPaletteAssetIds> FlagSourceAndPaletteAssetIds;
  PropertyBinding<Engine::Ref<AllianceFlagPaletteAsset>> FlagPalette;

  void OnShow() override;
  void OnHide() override;
  void Continue();
  void Close();  // opens the alliance's screen if the player came from the screens for finding one

 private:
  std::string _allianceJoinedLocKey, _allianceCreatedLocKey;
  AllianceFlag _flag;
  DESCRIBED(AllianceCreatedJoinedPopupViewModel)
};

}  // namespace Quib
