#include "source/Features/Campaign/Stages/BottomCampaignStageViewModel.h"

#include "source/Common/Assets/AssetBundleResources.h"
#include "source/Common/ViewModels/ShowPart.h"
#include "source/Features/Campaign/CampaignBadges.h"
#include "source/Features/Campaign/CampaignBattleModeFacade.h"
#include "source/Features/Store/Energy/ResourceGatedButtonViewModel.h"
#include "source/Features/Store/StoreStates.h"
#include "source/Game/Badges/NotificationBadgeManager.h"
#include "source/Game/Catalogue/AssetFacade.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Catalogue/Models/GIGameEnergy.h"
#include "source/Game/Dialogs/GemConfirmation.h"
#include "source/Game/Inventory/InventoryFacade.h"

namespace Quib {

DESCRIBE(BottomCampaignStageViewModel, BaseBottomStageViewModel, InvasionEnergyCost, UsesCampaignEnergy, EnergyIcon,
         NeedToRefresh, RefreshButtonInteractable, RefreshCost, NotificationBadge, _battlePrice, _winPrice);

void BottomCampaignStageViewModel::OnHide() {
  ShowEnergy("");
  ShowPrice({});
  BaseBottomStageViewModel::OnHide();
}
void BottomCampaignStageViewModel::ShowPrice(const Engine::Any& price) {
  ShowPart(_battlePrice, price);
  ShowPart(_winPrice, price);
}

void BottomCampaignStageViewModel::UpdateStageEnabled(const Stage& stage) {
  BaseBottomStageViewModel::UpdateStageEnabled(stage);
  const auto act = stage ? stage->Act->GameItem() : nullptr;
  const auto model = stage ? stage->GameItem() : nullptr;
  if (!act || !model) return;
  const std::string& energyId = act->StageBattleCostItemId();
  UsesCampaignEnergy = energyId == The<InventoryFacade>()->Token.CampaignEnergyId;
  ShowEnergy(UsesCampaignEnergy ? "" : energyId);
  InvasionEnergyCost = std::to_string(model->BattleCost());
  ShowPrice(ResourceGatedButtonData{energyId, model->BattleCost(), StoreStates::BUY_ENERGY_POPUP});
  NeedToRefresh = RefreshButtonInteractable = stage->RemainingCompletionsInPeriod == 0;
  if (NeedToRefresh) {
    RefreshCost = std::to_string(The<CampaignBattleModeFacade>()->GetRefreshCostForStage(stage.get()));
  }
  NotificationBadge = InGameNotificationUtils::FormatSingle(
      NotificationBadgeManager::Instance().GetNotificationValue<StageNotificationBadgeNode>(stage->StageId()));
}

void BottomCampaignStageViewModel::UpdateStageDisabled() {
  NeedToRefresh = RefreshButtonInteractable = false;
  NotificationBadge = {};
}

void BottomCampaignStageViewModel::ShowEnergy(const std::string& energyId) {
  _newestIcon.Forget();
  AssetHandleHelper::Clear(_iconHandle);
  EnergyIcon = nullptr;
  const auto energy = energyId.empty() ? nullptr : The<GameItemFacade>()->GetGameItemById<GIGameEnergy>(energyId);
  if (!energy) return;
  const auto show = [this](const AssetHandleRef& icon) { EnergyIcon = icon->Asset().As<Engine::Texture>(); };
  _iconHandle =
      The<AssetFacade>()->GetAssetFromAssetMapByType(*energy, _newestIcon.MakeCallback(show), EAssetType::Icon);
}

void BottomCampaignStageViewModel::SelectStage(const Stage& stage) {
  const auto facade = The<CampaignBattleModeFacade>();
  if (stage->RemainingCompletionsInPeriod > 0) return facade->SelectCampaignStage(stage);
  GemConfirmation::Show(facade->GetRefreshCostForStage(stage.get()), "gem_confirmation_campaign",
                        Engine::Bind(this, [this, stage] { Refresh(stage); }));
}

// While the dialog was open, a new day may have brought new wins, or the event's end may have closed the screen. The
// button stays disabled until the server's response updates the stage.
void BottomCampaignStageViewModel::Refresh(const Stage& stage) {
  if (!IsShown() || stage->RemainingCompletionsInPeriod > 0) return;
  if (The<CampaignBattleModeFacade>()->RefreshStage(stage) && stage == _data) RefreshButtonInteractable = false;
}

}  // namespace Quib
