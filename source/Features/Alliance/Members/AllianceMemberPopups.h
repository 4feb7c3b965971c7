#pragma once

#include "source/Common/ViewModels/ViewModelOf.h"
#include "source/Features/Alliance/AllianceFlagSourceAndPaletteAssetIds.h"
#include "source/Features/Alliance/AlliancePlayer.h"

namespace Quib {

// A member of the player's alliance, with the button to kick them.
class AlliancePlayerInfoViewModel : public ViewModelOf<AlliancePlayer> {
 public:
  PropertyBinding<std::string> Name, AllianceName;
  PropertyBinding<int32_t> Level, Trophies;
  PropertyBinding<ERoleInAlliance> Role;
  PropertyBinding<AllianceFlagSourceAndPaletteAssetIds> FlagSourceAndPaletteIds;

  void OnShow() override;
  void KickOut();
  void OnPlayerNamePressed();
  DESCRIBED(AlliancePlayerInfoViewModel)
};

// Asks whether to kick the member.
class AllianceKickOutViewModel : public ViewModelOf<AlliancePlayer> {
 public:
  PropertyBinding<std::string> Name;
  PropertyBinding<int32_t> Level;

  void OnShow() override;
  void KickOutYes();
  void KickOutNo();
  DESCRIBED(AllianceKickOutViewModel)
};

// Tells the player that they were kicked from their alliance.
class AllianceKickDialogViewModel : public ViewModel {
 public:
  void OnOkButton();
  DESCRIBED(AllianceKickDialogViewModel)
};

}  // namespace Quib
