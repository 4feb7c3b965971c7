#include "source/Features/Crates/Stars/EndMatchSoloStarCrateViewModel.h"

#include <algorithm>

#include "source/Features/BattleModes/End/EndMatchViewModel.h"
#include "source/Features/BattleModes/EndMatchSystem.h"
#include "source/Features/Crates/SoloStarCrateFacade.h"
#include "source/Features/Crates/SoloStarCrateInfo.h"
#include "source/Game/Catalogue/AssetFacade.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

using Self = EndMatchSoloStarCrateViewModel;

DESCRIBE(EndMatchSoloStarCrateViewModel, ViewModel, CurrentCrateProgressText, CrateIconPath, CurrentCrateProgressValue,
         CanShowStarProgress, IsProgressComplete, TriggerNextAnimation);

static bool StageFillsCrate() {
  const auto& stage = The<EndMatchSystem>()->Stage();
  return stage && stage->FillsStarCrate();
}

void EndMatchSoloStarCrateViewModel::OnShow() {
  ViewModel::OnShow();
  const auto battle = Owner().FindAbove<EndMatchViewModel>();
  battle->StarCame.Add(Engine::Bind<&Self::HandleStar>(this));
  battle->StarsShown.Add(Engine::Bind<&Self::HandleShown>(this));
  ClearBindings();
  _required = 0;
  const auto crates = The<SoloStarCrateFacade>();
  const auto info = crates->IsFeatureAvailable() ? crates->CurrentSoloStarCrateInfo() : nullptr;
  if (!info || !StageFillsCrate() || info->CurrentState() == ESoloStarCrateFeatureState::Completed) return;
  const auto* tier = info->GetCurrentTier();
  if (!tier || tier->RequiredStars < 1) return;
  _stars = info->CurrentStars();
  _required = tier->RequiredStars;
  CrateIconPath = The<AssetFacade>()->GetAssetEnginePath(tier->IconAssetId);
  CanShowStarProgress = true;
  ShowStars();
}
void EndMatchSoloStarCrateViewModel::OnHide() {
  if (const auto battle = Owner().FindAbove<EndMatchViewModel>()) {
    battle->StarCame.Remove(Engine::Bind<&Self::HandleStar>(this));
    battle->StarsShown.Remove(Engine::Bind<&Self::HandleShown>(this));
  }
  ViewModel::OnHide();
}

void EndMatchSoloStarCrateViewModel::ShowStars() {
  _stars = std::min(_stars, _required);
  IsProgressComplete = _stars == _required;
  CurrentCrateProgressText = std::to_string(_stars) + "/" + std::to_string(_required);
  CurrentCrateProgressValue = float(_stars) / float(_required);
}

void EndMatchSoloStarCrateViewModel::HandleStar() {
  if (_required == 0) return;
  ++_stars;
  ShowStars();
  TriggerNextAnimation = true;
}
void EndMatchSoloStarCrateViewModel::HandleShown() { StartRoutine(Leave()); }
Engine::Routine EndMatchSoloStarCrateViewModel::Leave() {
  co_await Engine::Seconds(3);  // time to read the new number
  CanShowStarProgress = false;
}

}  // namespace Quib
