#pragma once

#include "source/Features/Alliance/AllianceFlagSourceAndPaletteAssetIds.h"
#include "source/Features/Start/LoadingScreen.h"

namespace Engine {
struct Animator;
}

namespace Quib {

// Covers the map while it becomes another alliance's.
class AllianceWarsLoadingScreenViewModel : public LoadingScreenTipsViewModel {
 public:
  PropertyBinding<AllianceFlagSourceAndPaletteAssetIds> ShipVisual;  // the player's alliance's, on the sail

  void OnShow() override;
  void AllianceCloseLoadingScreen();  // its clip has ended
  DESCRIBED(AllianceWarsLoadingScreenViewModel)
};

// Lies over the war while a broken line is renewed.
class AllianceWarsZippletLoadingViewModel : public ViewModel {
 public:
  void HandleCreation() override;
  void OnShow() override;
  void OnHide() override;

 private:
  Engine::Ref<Engine::Animator> _animator;
  DESCRIBED(AllianceWarsZippletLoadingViewModel)
};

}  // namespace Quib
