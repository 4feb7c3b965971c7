#include "source/Features/Crates/Stars/SoloStarCrateViewModel.h"

#include "engine/core/Time.h"
#include "framework/UI/UIManager.h"
#include "source/Common/Assets/AssetBundleResources.h"
#include "source/Common/Localization/Localized.h"
#include "source/Common/Util/StringUtils.h"
#include "source/Features/Crates/OpenCrateContextData.h"
#include "source/Game/Catalogue/AssetFacade.h"
#include "source/Game/Dialogs/NonCriticalErrorViewModel.h"
#include "source/Game/Screens/InfoButtonFacade.h"
#include "source/Game/Screens/UIManagerUtils.h"
#include "source/Game/Screens/UIStateConstants.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

using Morvent::UIManager;
using enum ESoloStarCrateFeatureState;

DESCRIBE(SoloStarCrateViewModel, ViewModel, CurrentCrateProgressText, CurrentCrateProgressValue, CurrentState,
         IsAtVisibleState, CanShowStarProgress, CanClaim, Timer, Title, CrateIconPath, IsLastHour, Claim,
         OpenInfoPopup);

void SoloStarCrateViewModel::OnShow() {
  ViewModel::OnShow();
  const auto stars = The<SoloStarCrateFacade>();
  stars->OnGetSoloStarCrateInfoStart().Add(Engine::Bind<&SoloStarCrateViewModel::HandleRequested>(this));
  stars->OnGetSoloStarCrateInfoSucess().Add(Engine::Bind<&SoloStarCrateViewModel::HandleInfo>(this));
  const auto info = stars->CurrentSoloStarCrateInfo();
  CurrentState = Unknown;
  IsAtVisibleState = false;
  HandleInfo();
  if (!info || info->GetTimeToResetSoloStarCrateInSeconds() <= 0) RequestInfo();
}
void SoloStarCrateViewModel::OnHide() {
  const auto stars = The<SoloStarCrateFacade>();
  stars->OnGetSoloStarCrateInfoStart().Remove(Engine::Bind<&SoloStarCrateViewModel::HandleRequested>(this));
  stars->OnGetSoloStarCrateInfoSucess().Remove(Engine::Bind<&SoloStarCrateViewModel::HandleInfo>(this));
  _clock.Clear();
  ViewModel::OnHide();
}
void SoloStarCrateViewModel::RequestInfo() { The<SoloStarCrateFacade>()->GetSoloStarCrateInfo(); }

// ---- What it shows

void SoloStarCrateViewModel::HandleRequested() {
  _clock.Clear();
  Timer = Localized("solo_star_crate_refreshing");
}

void SoloStarCrateViewModel::HandleInfo() {
  const auto info = The<SoloStarCrateFacade>()->CurrentSoloStarCrateInfo();
  if (!info) return;
  ShowTime(*info);
  CurrentState = info->CurrentState();
  IsAtVisibleState = true;
  const auto* tier = info->GetCurrentTier();
  CanClaim = tier && CurrentState == ReadyToOpen;
  if (tier) ShowTier(*info, *tier);
}

void SoloStarCrateViewModel::ShowTime(const SoloStarCrateInfo& info) {
  static constexpr float hour = 3600;
  IsLastHour = info.GetTimeToResetSoloStarCrateInSeconds() <= hour;
  if (The<SoloStarCrateFacade>()->IsRunningGetSoloStarCrateInfo()) return HandleRequested();
  if (info.PlayerSoloCrateStatus) _clock.Set(info.PlayerSoloCrateStatus->NextReset);
}

void SoloStarCrateViewModel::ShowTier(const SoloStarCrateInfo& info, const SoloStarCrateTier& tier) {
  ShowStars(info, tier);
  CrateIconPath = The<AssetFacade>()->GetAssetEnginePath(tier.IconAssetId);
  Title = CurrentState == Completed ? Localized("solo_crate_feature_name")
                                    : StringUtils::TryFormat(tier.TitleLocText, info.GetCurrentCrateTierIndex() + 1);
}

// A full bar is shown once; after that only the crate is.
void SoloStarCrateViewModel::ShowStars(const SoloStarCrateInfo& info, const SoloStarCrateTier& tier) {
  const auto stars = The<SoloStarCrateFacade>();
  const float share = tier.RequiredStars < 1 ? 1 : float(info.CurrentStars()) / float(tier.RequiredStars);
  const bool isFull = share >= 1 || CurrentState == Completed;
  const bool wasSeenFull = isFull && stars->IdLastTierCompleted == tier.TierId;
  CanShowStarProgress = !wasSeenFull || !stars->FullProgressAlreadyDisplayedForCurrentTier;
  stars->IdLastTierCompleted = isFull ? tier.TierId : "";
  stars->FullProgressAlreadyDisplayedForCurrentTier = isFull;
  CurrentCrateProgressValue = share;
  CurrentCrateProgressText = std::to_string(info.CurrentStars()) + "/" + std::to_string(tier.RequiredStars);
}

// ---- The player's actions

void SoloStarCrateViewModel::OpenInfoPopup() {
  const auto info = The<SoloStarCrateFacade>()->CurrentSoloStarCrateInfo();
  if (info) The<InfoButtonFacade>()->ShowInfoPopup(info);
}

void SoloStarCrateViewModel::Claim() {
  const auto stars = The<SoloStarCrateFacade>();
  const auto info = stars->CurrentSoloStarCrateInfo();
  const auto* tier = info ? info->GetCurrentTier() : nullptr;
  if (!tier) return;
  stars->IdLastTierCompleted.clear();
  stars->FullProgressAlreadyDisplayedForCurrentTier = false;
  const SharedGuard lock = UIManagerUtils::Lock(true);
  const auto open = [this, lock, model = tier->ModelAssetId](const SoloStarCrateFacade::Drops& drops) {
    StartRoutine(Open(model, drops, lock));
  };
  const auto showReason = [lock](const std::string& reason) {
    if (reason.empty()) return;  // the error was already shown, or needs no message
    UIManager::Instance().ChangeState(UIStateConstants::NON_CRITICAL_ERROR,
                                      NonCriticalErrorContext{"solo_star_crate_error_title", reason});
  };
  stars->ClaimSoloStarCrate(tier->TierId, Engine::Bind(this, open), showReason);
}

// If the crate's model isn't loaded in time, the rewards come from the built-in crate.
Engine::Routine SoloStarCrateViewModel::Open(std::string model, SoloStarCrateFacade::Drops drops, SharedGuard) {
  static constexpr double maxSeconds = 3;
  const std::string title = Title;  // once the model is there, the card shows the next crate
  AssetHandleHelper::Clear(_model);
  _model = The<AssetFacade>()->GetAssetByIdAsync(model, {});
  const double end = Engine::Time::Real() + maxSeconds;
  co_await Engine::Until(
      [this, end] { return !_model || _model->IsNull() || _model->Asset() || Engine::Time::Real() > end; });
  const auto crate = _model ? _model->Asset().As<Engine::SceneObject>() : nullptr;
  UIManager::Instance().ChangeState(
      UIStateConstants::CRATES_POPUP,
      OpenCrateContextData{
          .CrateTemplate = crate, .IsOpening = true, .Title = title, .Rewards = drops, .LeadsHome = false});
}

}  // namespace Quib
