#include "source/Features/LiveOps/Merchandising/MerchandisingViewModel.h"

#include "engine/animation/Animator.h"
#include "framework/Messaging/MessageRouter.h"
#include "framework/UI/UIManager.h"
#include "source/Features/InAppMessages/InAppMessageData.h"
#include "source/Features/LiveOps/LiveOpsEventFacade.h"
#include "source/Features/LiveOps/LiveOpsMessages.h"
#include "source/Features/LiveOps/LiveOpsStates.h"
#include "source/Features/Store/StoreFacade.h"
#include "source/Features/Store/StoreProduct.h"
#include "source/Game/Analytics/AnalyticsManager.h"
#include "source/Game/Catalogue/AssetFacade.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Catalogue/LocalizationFacade.h"
#include "source/Game/Catalogue/Models/GIProducts.h"
#include "source/Game/Catalogue/Models/Merchandising.h"
#include "source/Game/Inventory/Items/PlayerItemLiveOpsEvent.h"
#include "source/Game/Links/DeepLinkManager.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(MerchandisingViewModel, InitializableViewModel, Icon, IconUrl, Title, Description, RemainingTime,
         HasLimitedTime, OnClicked, Hide, _animatorHideTrigger);

// ---- What is shown

void MerchandisingViewModel::SetData(const Engine::Any& data) {
  InitializableViewModel::SetData(data);
  _merchandising = data.TryShare<IMerchandising>();
  _isHidden = false;
  FindEvent();
}
void MerchandisingViewModel::FindEvent() {
  if (auto* element = dynamic_cast<Merchandising*>(_merchandising.get())) {
    element->SetRelatedPlayerEvent(The<LiveOpsEventFacade>()->GetPlayerEventFromMerchandising(*element));
  }
}
void MerchandisingViewModel::OnShow() {
  InitializableViewModel::OnShow();
  ClearBindings();
  if (_merchandising && _merchandising->HasValidSource()) UpdateView();
}
void MerchandisingViewModel::OnHide() {
  _clock.Clear();
  InitializableViewModel::OnHide();
}

void MerchandisingViewModel::UpdateView() {
  const auto* element = dynamic_cast<const Merchandising*>(_merchandising.get());
  const auto textOf = [&](const std::string& key, std::string_view kind, EAssetType type) {
    return key.empty() && element ? LocalizationFacade::GetLocalizationKey(element, kind, element, type) : key;
  };
  Title = textOf(_merchandising->TitleKey(), "TITLE", EAssetType::TitleKey);
  Description = textOf(_merchandising->DescriptionKey(), "DESCRIPTION", EAssetType::DescriptionKey);
  IconUrl = _merchandising->ImageUrl();
  if (element && _merchandising->ImageUrl().empty()) {
    Icon = The<AssetFacade>()->GetMerchandisingAsset(*element, EAssetType::Icon);
  }
  ShowEnd();
}
void MerchandisingViewModel::ShowEnd() {
  const int64_t end = _merchandising->GetCurrentStateExpirationDate();
  HasLimitedTime = end >= 0;
  if (end >= 0) _clock.Set(end);
}

// After a sleep of the device, the response that corrects the time may also have restarted the event.
void MerchandisingViewModel::HandleEnded() {
  FindEvent();
  const int64_t end = _merchandising ? _merchandising->GetCurrentStateExpirationDate() : 0;
  if (The<LiveOpsEventFacade>()->GetTimeRemainingToChangeState(end) != 0) return ShowEnd();
  Morvent::MessageRouter::RaiseMessage(UpdateMerchandisingSlotsMessage());
  Hide();
}
void MerchandisingViewModel::Hide() {
  _isHidden = true;
  const auto animator = Owner().Find<Engine::Animator>();
  if (animator && !_animatorHideTrigger.empty()) animator->SetTrigger(_animatorHideTrigger);
}

// ---- A tap

void MerchandisingViewModel::OnClicked() {
  if (IsActiveAndEnabled() && _merchandising) HandleClick();
}

static void Track(const std::shared_ptr<GIModel>& product) {
  AnalyticsManager::Instance().TrackHomeIconOffers("click", "home_icon_offer", product ? product->Id() : "",
                                                   product ? product->Name() : "");
}
static std::shared_ptr<GIModel> ProductOf(const std::shared_ptr<StoreProduct>& offer) {
  return offer ? offer->BaseProduct() : nullptr;
}

void MerchandisingViewModel::HandleClick() {
  const auto* element = dynamic_cast<const Merchandising*>(_merchandising.get());
  const std::string link = element ? The<AssetFacade>()->GetMerchandisingAsset(*element, EAssetType::DeepLink) : "";
  if (!link.empty()) {
    Track(ProductOf(The<StoreFacade>()->GetStoreProductById(element->Id())));
    return DeepLinkManager::Instance().OpenInternalLink(link);
  }
  const Engine::Any offer = _merchandising->GetRelatedInterstitialData();
  std::shared_ptr<GIModel> product;
  if (const auto* sold = offer.As<InterstitialOffer>()) {
    product = ProductOf(The<LiveOpsEventFacade>()->FindStoreProductByInterstitialOffer(*sold));
  } else if (const auto* message = offer.As<InAppMessageData>()) {
    product = The<GameItemFacade>()->GetModelById(message->ProductId);
  } else {
    return Engine::Log::Warning(
        "This 'HomeIcon' has no 'Deeplink' nor 'InterstitialOffer' associated with it! "
        "(Merchandising: " +
        _merchandising->TitleKey() + ")");
  }
  if (product) Track(product);
  Morvent::UIManager::Instance().ChangeState(LiveOpsStates::PURCHASE_INTERSTITIAL, offer);
}

}  // namespace Quib
