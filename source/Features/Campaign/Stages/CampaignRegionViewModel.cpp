#include "source/Features/Campaign/Stages/CampaignRegionViewModel.h"

#include "engine/core/Text.h"
#include "source/Common/Localization/Localized.h"
#include "source/Features/Campaign/CampaignInfo.h"
#include "source/Features/Campaign/CampaignTexts.h"
#include "source/Game/Catalogue/AssetFacade.h"
#include "source/Game/Inventory/InventoryFacade.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(CampaignRegionViewModel, FSMButtonViewModel, Name, Title, ConcludedStages, CampaignRegionImagePath, Available,
         EnableToggle, RecentlyUnlocked, ShowsLevel, _unlockAnimationDelay);

void CampaignRegionViewModel::SetData(const Engine::Any& data) {
  _act = WithCampaign(data.TryShare<ActInfo>());
  FSMButtonViewModel::SetData(data);
}

static std::string TitleOf(const ActInfo& act) {
  const auto item = act.GameItem();
  if (act.Status.Enabled) return Engine::ToUpper(Localized(item->Name() + "_short"));
  return Localized("campaign_region_locked_required_level", item->RequiredPlayerLevel());
}

static bool IsOnlyLevelMissing(const ActInfo& act) {
  const auto item = act.GameItem();
  if (act.Status.Enabled || item->RequiredPlayerLevel() <= The<InventoryFacade>()->PlayerExperience.Level) return false;
  const auto lock = item->GetFirstUnlockRequirement(act.Status.LockReasons);
  return !lock || lock->GetLockType() != ELockReason::BelowLevel;
}

void CampaignRegionViewModel::OnShow() {
  FSMButtonViewModel::OnShow();
  EnableToggle = RecentlyUnlocked = ShowsLevel = false;
  const auto item = _act ? _act->GameItem() : nullptr;
  if (!item) return;
  Available = _act->Status.Enabled;
  Name = item->Name();
  Title = TitleOf(*_act);
  ShowsLevel = IsOnlyLevelMissing(*_act);
  ConcludedStages = CampaignTexts::WonStages(*_act);
  const auto campaign = CampaignOf(*_act).GameItem();
  const bool hasPicture = Available && campaign;
  CampaignRegionImagePath =
      hasPicture ? The<AssetFacade>()->GetMappedAssetEnginePath(*campaign, EAssetType::CampaignRegionImage) : "";
  if (_act->JustUnlocked) _unlocking = StartRoutine(ShowUnlocking());
}

void CampaignRegionViewModel::OnHide() {
  StopRoutine(_unlocking);
  _act = nullptr;
  FSMButtonViewModel::OnHide();
}

Engine::Routine CampaignRegionViewModel::ShowUnlocking() {
  co_await Engine::Seconds(_unlockAnimationDelay);
  RecentlyUnlocked = true;
  _act->ResetJustUnlockedFlag();
}

}  // namespace Quib
