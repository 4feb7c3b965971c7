#pragma once

#include <array>

#include "source/Common/ViewModels/ViewModelOf.h"
#include "source/Features/Alliance/AllianceFlag.h"
#include "source/Features/Alliance/AllianceFlagSourceAndPaletteAssetIds.h"
#include "source/Game/Services/ServerCountdown.h"

namespace Quib {

class PlayerItemAlliance;
class WarGroupStateInfo;

// The ship of an opposing alliance.
class AllianceWarsMatchupShipViewModel : public ViewModelOf<PlayerItemAlliance> {
 public:
  PropertyBinding<std::string> AllianceName;
  PropertyBinding<AllianceFlagSourceAndPaletteAssetIds> ShipVisual;

  void SetData(const Engine::Any& data) override;
  DESCRIBED(AllianceWarsMatchupShipViewModel)
};

// The alliances that the player's alliance will fight, and when.
class AllianceWarsMatchupViewModel : public ViewModel {
 public:
  PropertyBinding<std::vector<std::shared_ptr<PlayerItemAlliance>>> Ships;
  PropertyBinding<std::string> Invasion1Countdown, Invasion2Countdown, Invasion3Countdown;
  PropertyBinding<Engine::Color> Invasion1RibbonColor, Invasion2RibbonColor, Invasion3RibbonColor;

  void OnShow() override;
  void OnHide() override;
  void GoToPreparationScreen();

 private:
  void UpdateTimers();
  void UpdateShips();
  void UpdateRibbons();

  Engine::Color _ribbonLoadingColor;
  int32_t _allianceFlagPaletteColorIndex = 5;
  struct Invasion {
    PropertyBinding<Engine::Color>& RibbonColor;
    ServerCountdown Clock;
    AllianceFlag Flag;
  };
  std::array<Invasion, 3> _invasions{{{Invasion1RibbonColor, ServerCountdown{Invasion1Countdown}, {}},
                                      {Invasion2RibbonColor, ServerCountdown{Invasion2Countdown}, {}},
                                      {Invasion3RibbonColor, ServerCountdown{Invasion3Countdown}, {}}}};
  DESCRIBED(AllianceWarsMatchupViewModel)
};

}  // namespace Quib
