#include "source/Features/Rewards/Popups/StoreRewardsPopupViewModel.h"

#include "engine/animation/Animator.h"
#include "framework/UI/UIManager.h"
#include "source/Common/Localization/Localized.h"
#include "source/Common/ViewModels/ListenWhileShown.h"
#include "source/Features/Rewards/RewardCards.h"
#include "source/Features/Rewards/RewardInjection.h"
#include "source/Features/Store/StoreFacade.h"
#include "source/Game/Catalogue/LocalizationFacade.h"
#include "source/Game/Catalogue/Models/GIBaseProduct.h"
#include "source/Game/Inventory/InventoryMessages.h"
#include "source/Game/Screens/UILayerConstants.h"
#include "source/Game/Screens/UIStateConstants.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(StoreRewardsPopupViewModel, InitializableViewModel, TextTopTitle, Rewards, NewestCard, Close,
         DispatchTriggerNow, _showItemsTrigger, _showCollectTrigger);

using Morvent::UIManager;

static constexpr int32_t _popupLayer = UILayerConstants::LAYER_ONE;

void StoreRewardsPopupViewModel::Initialize() { ListenWhileShown<&StoreRewardsPopupViewModel::HandleRewards>(this); }

static std::string TitleOfPurchase() {
  const auto product = The<StoreFacade>()->CurrentProduct;
  if (!product) return "";
  return Localized(LocalizationFacade::GetLocalizationKey(*product, "", "TITLE", EAssetType::TitleKey));
}

void StoreRewardsPopupViewModel::OnShow() {
  ViewModelOf::OnShow();
  Rewards = nullptr;
  TextTopTitle = _data ? _data->LocalizedTitleKey : TitleOfPurchase();
  UIManager::Instance().OnAfterViewStateChange.Add(Engine::Bind<&StoreRewardsPopupViewModel::HandleState>(this));
  if (_data) ShowRewards(_data->RewardId, _data->DropList);
}
void StoreRewardsPopupViewModel::OnHide() {
  ViewModelOf::OnHide();
  UIManager::Instance().OnAfterViewStateChange.Remove(Engine::Bind<&StoreRewardsPopupViewModel::HandleState>(this));
  _data = nullptr;
}

void StoreRewardsPopupViewModel::HandleRewards(const RewardDropMessage& message) {
  if (!_data) ShowRewards(message.RewardId, message.Drops);
}

void StoreRewardsPopupViewModel::ShowRewards(const std::string& rewardId, const GIItemDropEntity::List& drops) {
  const auto cards = RewardCards::Of(The<RewardInjection>()->GetUpdatedRewards(rewardId, drops));
  const auto last = float(cards->Elements.Count()) - 1;
  cards->OnRevealItem.Add(Engine::Bind(this, [this, last, shown = 0](const Engine::Any&) mutable {
    NewestCard = ScrollRectData{.Value = last > 0 ? float(shown++) / last : 0};
  }));
  cards->OnFinishAllAnimations.Add(Engine::Bind(this, [this] { Fire(_showCollectTrigger); }));
  Fire(_showItemsTrigger);
  Rewards = cards;
  if (cards->Elements.Count() == 0) Fire(_showCollectTrigger);
}
void StoreRewardsPopupViewModel::Fire(const std::string& trigger) {
  if (const auto animator = Owner().Find<Engine::Animator>()) animator->SetTrigger(trigger);
}

// ---- Closing

void StoreRewardsPopupViewModel::HandleState(const std::string& previous, const std::string&, int32_t,
                                             const Engine::Any&) {
  if (previous == UIStateConstants::ERROR || previous == UIStateConstants::MAINTENANCE_POPUP) {
    UIManager::Instance().DisableLayer(_popupLayer);
  }
}

void StoreRewardsPopupViewModel::Close() {
  const auto closeAction = _data ? _data->CloseAction : Engine::Callback<void()>();
  if (closeAction) return closeAction();  // the action closes what has to be closed
  UIManager::Instance().DisableLayer(_popupLayer);
}

}  // namespace Quib
