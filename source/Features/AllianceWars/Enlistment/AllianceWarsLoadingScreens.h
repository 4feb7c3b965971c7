#pragma once

#include "source/Features/Alliance/AllianceFlagSourceAndPaletteAssetIds.h"
#include "source/Features/Start/Loading/LoadingScreen.h"

namespace Engine {
struct Animator;
}

namespace Quib {

// Covers the map while it changes to another alliance's.
class AllianceWarsLoadingScreenViewModel : public LoadingScreenTipsViewModel {
 public:
  PropertyBinding<AllianceFlagSourceAndPaletteAssetIds> ShipVisual;  // the player's alliance's flag, on the sail

  void OnShow() override;
  void AllianceCloseLoadingScreen();  // called by its animation's end
  DESCRIBED(AllianceWarsLoadingScreenViewModel)
};

// Covers the war while a lost connection is restored.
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
