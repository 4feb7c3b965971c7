#include "source/Features/Goals/BattlePass/BattlePassOffersPopupViewModel.h"

#include "source/Common/Localization/Localized.h"
#include "source/Common/Util/StringUtils.h"
#include "source/Common/ViewModels/ListenWhileShown.h"
#include "source/Features/Goals/BattlePass/BattlePassViewModel.h"
#include "source/Features/Goals/BattlePassFacade.h"
#include "source/Features/Goals/EventQuestInfo.h"
#include "source/Features/Goals/EventQuestServiceOnline.h"
#include "source/Features/LiveOps/LiveOpsEventFacade.h"
#include "source/Features/Store/Buy.h"
#include "source/Features/Store/StoreMessages.h"
#include "source/Features/Store/StoreProduct.h"
#include "source/Game/Analytics/AnalyticsManager.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Catalogue/Models/GIBaseProduct.h"
#include "source/Game/Catalogue/Models/GIStoreOfferEvent.h"
#include "source/Game/Dialogs/ClosePopup.h"
#include "source/Game/Dialogs/GemConfirmation.h"
#include "source/Game/Screens/UILayerConstants.h"
#include "source/Game/Screens/UIManagerUtils.h"
#include "source/Game/Services/GlobalTimeFacade.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

using Self = BattlePassOffersPopupViewModel;

DESCRIBE(BattlePassOffersPopupViewModel, InitializableViewModel, PopupTitle, Offer1Title, Offer1Description,
         Offer1ImageUrl, Offer1Price, Offer1HasCostItem, Offer1CostItem, Offer2Title, Offer2Description, Offer2ImageUrl,
         Offer2Price, Offer2HasCostItem, Offer2CostItem, RibbonColor, OnBuyButtonClicked1, OnBuyButtonClicked2,
         OnCloseButtonClicked);

static constexpr int32_t _layer = UILayerConstants::BATTLE_PASS_OFFERS_POPUP;

static void Track(const char* interaction, const StoreProduct& product) {
  const auto event = The<LiveOpsEventFacade>()->GetEventByStoreProduct(product);
  const std::string cost = product.IsVideoRewardOffer() ? "" : The<StoreFacade>()->GetStoreProductCost(product);
  const std::string button = cost.empty() ? "free" : cost;
  AnalyticsManager::Instance().TrackBattlePassOffers({.InteractionType = interaction,
                                                      .UIState = UIManagerUtils::GetActiveStateOnLayer(_layer),
                                                      .EntityId = event ? event->Id() : "",
                                                      .EntityName = event ? event->Name() : "",
                                                      .ButtonId = button,
                                                      .ButtonName = button});
}

void BattlePassOffersPopupViewModel::Initialize() { ListenWhileShown<&Self::HandleStore>(this); }

void BattlePassOffersPopupViewModel::OnShow() {
  InitializableViewModel::OnShow();
  The<StoreFacade>()->CheckPurchaseServiceInitialization();
  const auto battlePass = The<EventQuestServiceOnline>()->BattlePass;
  const auto season = battlePass ? battlePass->BattlePassInfo : nullptr;
  if (!season || !season->FirstOffer || !season->SecondOffer) return OnCloseButtonClicked();
  _first = season->FirstOffer;
  _second = season->SecondOffer;
  _end = battlePass->EndDate;
  PopupTitle = Localized(season->SeasonTitleLocalizationKey);
  RibbonColor = season->RibbonColor;
  Offer1Title = Localized(_first->TitleLocalizationKey);
  Offer1Description = Localized(_first->DescriptionLocalizationKey);
  Offer1ImageUrl = _first->ImageUrl;
  Offer2Title = Localized(_second->TitleLocalizationKey);
  Offer2Description = Localized(_second->DescriptionLocalizationKey);
  Offer2ImageUrl = _second->ImageUrl;
  ShowPrices();
  for (const Offer& offer : {_first, _second}) {
    if (const auto product = offer->GetStoreProduct()) Track(UIInteraction::Impression, *product);
  }
}

struct Price {
  std::string Text;
  std::shared_ptr<GIBaseItem> Item;  // null: it is free, or paid with money or a video
  int32_t Amount = 0;                // of the items
};
static Price PriceOf(const StoreProduct& product) {
  if (product.IsVideoRewardOffer()) return {.Text = VideoButtonText()};
  const auto stores = The<StoreFacade>();
  const auto baseProduct = product.BaseProduct();
  if (!baseProduct || !baseProduct->IsForItems()) return {.Text = stores->GetStoreProductCost(product)};
  if (stores->IsFree(*baseProduct, &product)) return {.Text = Localized("storelink_free_buy_button")};
  const auto [itemId, amount, _] = stores->GetPaymentItems(*baseProduct, &product)[0];
  return {StringUtils::ToUnitPresentationCommaOnly(amount), The<GameItemFacade>()->GetGameItemById(itemId), amount};
}

void BattlePassOffersPopupViewModel::ShowPrices() {
  const auto show = [](const Offer& offer, auto& text, auto& hasItem, auto& item) {
    const auto product = offer ? offer->GetStoreProduct() : nullptr;
    const Price price = product ? PriceOf(*product) : Price();
    text = price.Text;
    hasItem = price.Item != nullptr;
    item = price.Item;
  };
  show(_first, Offer1Price, Offer1HasCostItem, Offer1CostItem);
  show(_second, Offer2Price, Offer2HasCostItem, Offer2CostItem);
}

void BattlePassOffersPopupViewModel::Buy(const Offer& offer) {
  const auto product = offer ? offer->GetStoreProduct() : nullptr;
  if (!product) return;
  // First, because this popup may close to show where the player gets what is missing.
  Track(UIInteraction::Click, *product);
  const auto sell = [this, product] { BuyUnlessPremium(product); };
  const Price price = PriceOf(*product);
  GemConfirmation::Show(price.Amount, price.Item, "gem_confirmation_store", Engine::Bind(this, sell), _layer + 1);
}

// Buys the offer, or closes the popup if the player already owns the premium battle pass or if it would soon be
// worthless.
void BattlePassOffersPopupViewModel::BuyUnlessPremium(const std::shared_ptr<StoreProduct>& product) {
  auto sell = [this, product](bool isPremium) {
    if (!IsActiveAndEnabled()) return;
    const float left = The<GlobalTimeFacade>()->GetDifferenceInSeconds(_end);
    if (isPremium || left <= BattlePassViewModel::BP_EVENT_ENDING_THRESHOLD) return OnCloseButtonClicked();
    // If the player has already paid for one of the offers and is waiting for it, a tap on either one says so.
    auto purchase = product;
    for (const Offer& offer : {_first, _second}) {
      const auto other = offer->GetStoreProduct();
      if (other && The<StoreFacade>()->IsPaid(*other)) purchase = other;
    }
    BuyConfirmed(purchase, false, Engine::Bind<&Self::HandleBought>(this));
  };
  The<BattlePassFacade>()->RequestIsPremium(Engine::Bind(this, std::move(sell)));
}
void BattlePassOffersPopupViewModel::HandleBought(bool isBought) {
  if (isBought && IsActiveAndEnabled()) OnCloseButtonClicked();
}

void BattlePassOffersPopupViewModel::OnCloseButtonClicked() { ClosePopup(*this); }

}  // namespace Quib
