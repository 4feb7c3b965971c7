#include "source/Features/Store/Buy.h"

#include "protocol/advertisements.h"
#include "source/Common/Localization/Localized.h"
#include "source/Features/Ads/AdvertisementFacade.h"
#include "source/Features/Ads/AdvertisementManager.h"
#include "source/Features/Ads/PayingVideo.h"
#include "source/Features/Store/StoreProductViewData.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Catalogue/Models/GIItemDropEntity.h"
#include "source/Game/Dialogs/GemConfirmation.h"
#include "source/Game/Screens/UIManagerUtils.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

using Ads = AdvertisementManager;
using Card = StoreFacade::Card;

static void BuyWithVideo(const Card& card, StoreFacade::Ended ended = {});

void Buy(const Card& card, int32_t amount, Engine::Callback<void(bool hasBegun)> tried) {
  if (card->IsVideoRewardOffer) return BuyWithVideo(card);
  const auto pay = [card, amount, tried] {
    card->Product->Multiplier = std::max(amount, 1);
    tried(card->PurchaseProductAction({}));
  };
  const auto& promotion = card->DropCost;
  const int32_t price = promotion ? promotion->Amount : card->GetProductCost() * std::max(amount, 1);
  const auto item = promotion ? The<GameItemFacade>()->GetGameItemById(promotion->ItemId) : card->CostItem;
  GemConfirmation::Show(price, item, "gem_confirmation_store", pay);
}

bool BuyConfirmed(const std::shared_ptr<StoreProduct>& product, bool isInterstitial, StoreFacade::Ended ended) {
  const auto stores = The<StoreFacade>();
  if (!product->IsVideoRewardOffer()) return stores->TryPurchaseStoreProduct(product, isInterstitial, std::move(ended));
  const Card card = stores->FromStoreProduct(product);
  if (card) BuyWithVideo(card, std::move(ended));
  return card != nullptr;
}

// ---- Paying with a video

// Updates the card when the last unclaimed video is used up, and then checks whether there are new ones.
static void UsePendingVideo(const Card& card) {
  const int32_t pending = Ads::PendingAdDeliveries(EAdPlacement::StoreOffer);
  Ads::DecreasePendingAdsDelivery(EAdPlacement::StoreOffer);
  if (pending != 1) return;
  card->ForceViewDataUpdate();
  Ads::ScheduleCheckForPendingAdDeliveries([card] { card->ForceViewDataUpdate(); });
}

static void Claim(const Card& card, const StoreFacade::Ended& ended) {
  const SharedGuard lock = UIManagerUtils::Lock(true);
  const auto handleClaim = [card, ended,
                            lock](const Client::TypedParsedServiceResponse<Client::TClaimAdRewardsResponse>& claim) {
    UsePendingVideo(card);
    The<StoreFacade>()->PurchaseStoreProductWithAds(card->Product, claim, ended);
  };
  const auto handleFailure = [card, lock](const GIItemDropEntity::List& given) {
    Ads::ScheduleCheckForPendingAdDeliveries([card] { card->ForceViewDataUpdate(); });
    Ads::ShowClaimFailAdsPopup(given);
  };
  The<AdvertisementFacade>()->GetVideoReward(Ads::StoreOfferExtras(card->UniqueEventId), handleClaim, handleFailure);
}

static void BuyWithVideo(const Card& card, StoreFacade::Ended ended) {
  PayingVideo::Watch(EAdPlacement::StoreOffer, Ads::StoreOfferExtras(card->UniqueEventId),
                     [card, ended = std::move(ended)] { Claim(card, ended); });
}

std::string VideoButtonText() {
  const bool isWatched = Ads::HasPendingAdDelivery(EAdPlacement::StoreOffer);
  return Localized(isWatched ? "storelink_free_buy_button" : "info_popup_video");
}

}  // namespace Quib
