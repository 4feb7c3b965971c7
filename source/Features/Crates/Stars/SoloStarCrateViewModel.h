#pragma once

#include "source/Common/Assets/IAssetLoader.h"
#include "source/Common/Util/SharedGuard.h"
#include "source/Common/ViewModels/ViewModel.h"
#include "source/Features/Crates/SoloStarCrateFacade.h"
#include "source/Features/Crates/SoloStarCrateInfo.h"
#include "source/Game/Services/ServerCountdown.h"

namespace Quib {

// The next crate for stars: how many the player has, how long they count, and the crate itself once there are enough.
class SoloStarCrateViewModel : public ViewModel {
 public:
  PropertyBinding<std::string> CurrentCrateProgressText;  // "7/10"
  PropertyBinding<float> CurrentCrateProgressValue;       // above 1: more stars than needed
  PropertyBinding<ESoloStarCrateFeatureState> CurrentState;
  PropertyBinding<bool> IsAtVisibleState;
  PropertyBinding<bool> CanShowStarProgress;
  PropertyBinding<bool> CanClaim;
  PropertyBinding<std::string> Timer, Title, CrateIconPath;
  PropertyBinding<bool> IsLastHour;

  void OnShow() override;
  void OnHide() override;
  void Claim();
  void OpenInfoPopup();

 private:
  void HandleRequested();
  void HandleInfo();
  void ShowTime(const SoloStarCrateInfo& info);
  void ShowTier(const SoloStarCrateInfo& info, const SoloStarCrateTier& tier);
  void ShowStars(const SoloStarCrateInfo& info, const SoloStarCrateTier& tier);
  void RequestInfo();
  Engine::Routine Open(std::string model, SoloStarCrateFacade::Drops drops, SharedGuard lock);

  AssetHandleRef _model;
  ServerCountdown _clock{Timer, Engine::Bind<&SoloStarCrateViewModel::RequestInfo>(this)};
  DESCRIBED(SoloStarCrateViewModel)
};

}  // namespace Quib
