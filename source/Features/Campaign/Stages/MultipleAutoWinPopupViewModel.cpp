#include "source/Features/Campaign/Stages/MultipleAutoWinPopupViewModel.h"

#include "engine/render/Texture.h"
#include "source/Common/Assets/AssetBundleResources.h"
#include "source/Common/Components/CustomUiSlider.h"
#include "source/Common/Localization/Localized.h"
#include "source/Common/Util/StringUtils.h"
#include "source/Common/ViewModels/ListenWhileShown.h"
#include "source/Features/Campaign/CampaignBattleModeFacade.h"
#include "source/Features/Campaign/CampaignInfo.h"
#include "source/Features/Campaign/CampaignMessages.h"
#include "source/Features/Rewards/RewardMessages.h"
#include "source/Features/Rewards/RewardPopupFacade.h"
#include "source/Game/Catalogue/AssetFacade.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Catalogue/Models/GIGameEnergy.h"
#include "source/Game/Catalogue/Models/GIItemDropEntity.h"
#include "source/Game/Dialogs/ClosePopup.h"
#include "source/Game/Inventory/GameEnergyService.h"
#include "source/Game/Inventory/InventoryFacade.h"
#include "source/Game/Screens/InAppMessageInterstitial.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(MultipleAutoWinPopupViewModel, InitializableViewModel, SliderValue, TotalMultiWinCost, RemainingAutoWins,
         MaxPossibleAutoWins, EnergyButtonType, GameEnergy, PlusButtonEnabled, MinusButtonEnabled, ShowValueBalloon,
         ForceHideBalloon, OnMinusClick, OnPlusClick, OnConfirmClick, OnCloseClick, _customSlider);

MultipleAutoWinPopupViewModel::MultipleAutoWinPopupViewModel()
    : _nextReset(Engine::Bind<&MultipleAutoWinPopupViewModel::Refresh>(this)) {}

void MultipleAutoWinPopupViewModel::Initialize() {
  ListenWhileShown<&MultipleAutoWinPopupViewModel::HandleEnergy, &MultipleAutoWinPopupViewModel::HandleCampaign>(this);
  if (!_customSlider) return;
  _customSlider->IsWhole = true;
  _customSlider->Changed.Add(Engine::Bind<&MultipleAutoWinPopupViewModel::HandleValue>(this));
  _customSlider->PointerDownEvent.Add(Engine::Bind<&MultipleAutoWinPopupViewModel::HandleTouch>(this));
  _customSlider->PointerUpEvent.Add(Engine::Bind<&MultipleAutoWinPopupViewModel::HandleRelease>(this));
}
void MultipleAutoWinPopupViewModel::HandleDestruction() {
  AssetHandleHelper::Clear(_energyIconLoadingHandle);
  InitializableViewModel::HandleDestruction();
}

void MultipleAutoWinPopupViewModel::OnShow() {
  InitializableViewModel::OnShow();
  if (!_data || !_data->StageInfo) return ClosePopup(*this);
  ForceHideBalloon = true;
  SliderValue = INT32_MAX;  // Refresh limits it to what the player can pay
  LoadEnergyIcon();
  The<GameEnergyService>()->AddListenerToEnergyUpdate(CostItemId(),
                                                      Engine::Bind<&MultipleAutoWinPopupViewModel::Refresh>(this));
  Refresh();
}
void MultipleAutoWinPopupViewModel::OnHide() {
  InitializableViewModel::OnHide();
  _nextReset.Clear();
  AssetHandleHelper::Clear(_energyIconLoadingHandle);
  if (!_data || !_data->StageInfo) return;
  The<GameEnergyService>()->RemoveListenerToEnergyUpdate(CostItemId(),
                                                         Engine::Bind<&MultipleAutoWinPopupViewModel::Refresh>(this));
}

// ---- What the player can pay

std::string MultipleAutoWinPopupViewModel::CostItemId() const {
  const auto act = _data->StageInfo->Act->GameItem();
  return act ? act->StageBattleCostItemId() : "";
}

void MultipleAutoWinPopupViewModel::Refresh() {
  const StageInfo& stage = *_data->StageInfo;
  const ChapterInfo& chapter = *stage.Act->Chapter;
  const int32_t maximum =
      std::min(The<CampaignBattleModeFacade>()->GetMaxPossibleAutoWins(stage), stage.RemainingCompletionsInPeriod);
  if (maximum < 1) return ClosePopup(*this);
  EnergyButtonType = chapter.IsChallenge() ? 2 : CostItemId() == The<InventoryFacade>()->Token.CampaignEnergyId ? 0 : 1;
  if (chapter.IsChallenge()) _nextReset.Set(chapter.Campaign->NextResetTime);
  RemainingAutoWins = stage.RemainingCompletionsInPeriod;
  MaxPossibleAutoWins = maximum;
  Choose(SliderValue);
}

void MultipleAutoWinPopupViewModel::LoadEnergyIcon() {
  const auto energy = The<GameItemFacade>()->GetGameItemById<GIGameEnergy>(CostItemId());
  if (!energy) return;
  const auto show = [this](const AssetHandleRef& icon) { GameEnergy = icon->Asset().As<Engine::Texture>(); };
  _energyIconLoadingHandle =
      The<AssetFacade>()->GetAssetFromAssetMapByType(*energy, Engine::Bind(this, show), EAssetType::Icon);
}

void MultipleAutoWinPopupViewModel::HandleEnergy(const PeriodicRewardMessage& message) {
  if (message.ItemId == CostItemId()) Refresh();
}
void MultipleAutoWinPopupViewModel::HandleCampaign(const CampaignUpdatedMessage& message) {
  if (message.Campaign && message.Campaign->CampaignId() == _data->CampaignId) Refresh();
}

// ---- The player's choice

void MultipleAutoWinPopupViewModel::Choose(int32_t count) {
  const StageInfo& stage = *_data->StageInfo;
  const int32_t maximum = MaxPossibleAutoWins, chosen = std::clamp(count, 1, maximum);
  const auto model = stage.GameItem();
  if (_customSlider) {  // before the rest: new limits may change the slider's value, which calls Choose again
    _customSlider->SetMin(1);
    _customSlider->SetMax(float(maximum));
    _customSlider->SetValue(float(chosen), true);
  }
  SliderValue = chosen;
  TotalMultiWinCost = EnergyButtonType == 2 || !model ? chosen : chosen * model->BattleCost();
  PlusButtonEnabled = chosen < maximum;
  MinusButtonEnabled = chosen > 1;
}

void MultipleAutoWinPopupViewModel::HandleValue(float value) {
  if (const auto count = int32_t(value); count != SliderValue) Choose(count);
}
void MultipleAutoWinPopupViewModel::HandleTouch() {
  ForceHideBalloon = false;
  ShowValueBalloon = true;
}

// ---- Winning

// Uses no members: the popup and its scene may be gone when the server answers.
static void ShowRewards(const MultiWinContext& won, int32_t count, const GIItemDropEntity::List& rewards) {
  if (rewards.empty()) return;
  InAppMessageInterstitial::TriggerPostBattle(false, true);
  const std::string title = Localized("ui_text_multiwin_reward_popup_title");
  The<RewardPopupFacade>()->ShowRewardsPopup(StringUtils::TryFormat(title, count), rewards, "",
                                             won.StageInfo->GetRewardHashReference(), {}, false);
  won.OnMultiWinSuccessCallback(won.StageInfo, int16_t(count));
}

void MultipleAutoWinPopupViewModel::OnConfirmClick() {
  const auto context = _data;
  const int32_t count = SliderValue;
  ClosePopup(*this);
  The<CampaignBattleModeFacade>()->RequestAutoWins(
      *context->StageInfo, count, [context, count](const auto& rewards) { ShowRewards(*context, count, rewards); });
}
void MultipleAutoWinPopupViewModel::OnCloseClick() { ClosePopup(*this); }

}  // namespace Quib
