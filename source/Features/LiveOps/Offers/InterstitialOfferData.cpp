#include "source/Features/LiveOps/Offers/InterstitialOfferData.h"

#include "source/Common/Localization/Localized.h"
#include "source/Common/Util/ColorHelper.h"
#include "source/Features/InAppMessages/InAppMessageData.h"
#include "source/Features/InAppMessages/InAppMessageService.h"
#include "source/Features/LiveOps/LiveOpsEventFacade.h"
#include "source/Features/Store/Buy.h"
#include "source/Features/Store/ProductPicture.h"
#include "source/Features/Store/StoreOffers.h"
#include "source/Game/Catalogue/AssetFacade.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Catalogue/Models/GIBaseProduct.h"
#include "source/Game/Inventory/Items/PlayerItemLiveOpsEvent.h"
#include "source/Game/Screens/UIManagerUtils.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

using Data = InterstitialOfferData;

// An offer's own picture fills the whole popup. Otherwise an icon is shown on a coloured background: the offer's, else
// the product's, else that of the first item that is sold.
static void SetIcon(Data& data, const std::string& address) {
  if (!data.BackgroundUrl.empty()) return;
  data.IconUrl = address.empty() ? data.Product->IconUrl() : address;
  if (!data.IconUrl.empty()) return;
  if (data.Product->AssetsMap().contains(EAssetType::Icon)) {
    data.IconPath = The<AssetFacade>()->GetMappedAssetEnginePath(*data.Product, EAssetType::Icon);
  } else {
    data.IconItem = FirstGoodOf(*data.Product);
  }
}

// ---- Offers of events

static std::shared_ptr<const Data> Make(const std::shared_ptr<const InterstitialOffer>& offer) {
  const auto events = The<LiveOpsEventFacade>();
  const auto event = events->GetPlayerEventFromMerchandising(*offer);
  const auto product = event ? events->FindStoreProductByInterstitialOffer(*offer) : nullptr;
  if (!product || !StoreOffers::IsKnown(product->BaseProduct(), product.get())) return nullptr;
  auto data = std::make_shared<Data>();
  data->Id = data->HomeIconId = event->ItemId;
  data->Name = offer->Name();
  data->Title = Localized(offer->TitleKey());
  data->Description = Localized(offer->DescriptionKey());
  data->HasBadge = offer->HasBadge();
  data->BadgeDescription = Localized(offer->GetLocalizationKey("INTERSTITIAL_BADGE_DESCRIPTION"));
  data->VisualType = offer->VisualType();
  data->StoreProduct = product;
  data->Product = product->BaseProduct();
  if (offer->UseColoredBackground()) {
    data->BackgroundColors = offer->BackgroundColorSet();
  } else {
    data->BackgroundUrl = offer->BackgroundPngUrl();
  }
  SetIcon(*data, offer->IconPngPathUrl());
  if (data->VisualType != InterstitialOfferVisualType::Legacy) {
    data->AssetsPath = The<AssetFacade>()->GetMerchandisingAsset(*offer, EAssetType::Model);
  }
  data->EndDate = event->GetDateToChangeState();
  data->WarningColorDuration = offer->WarningColorDuration();
  data->TimerStandardColor = offer->TimerStandardColor();
  data->TimerWarningColor = offer->TimerWarningColor();
  data->RemainingPurchases = [product] { return The<LiveOpsEventFacade>()->GetRemainingPurchases(*product); };
  data->Buy = [product](StoreFacade::Ended ended) { return BuyConfirmed(product, true, std::move(ended)); };
  data->Seen = [offer] { The<LiveOpsEventFacade>()->ConfirmInterstitialAppearance(*offer); };
  return data;
}

// ---- Offers in the publisher's messages

static std::shared_ptr<ContextualOfferPaymentCounter> CounterOf(const std::string& messageId) {
  return The<InAppMessageService>()->GetPaymentCounterByMessageId(messageId);
}

// The store facade doesn't lock the screen for offers of messages, so this does. After a purchase the number of
// purchases is requested from the server; if that fails, the new one is added here.
static bool BuyFrom(const InAppMessageData& message, const std::shared_ptr<GIBaseProduct>& product,
                    StoreFacade::Ended ended) {
  const std::string id = message.Message->Id;
  const auto count = [id, counter = CounterOf(id), ended = std::move(ended),
                      lock = UIManagerUtils::Lock(true)](bool isBought) {
    if (isBought && counter && counter == CounterOf(id)) ++counter->CurrentPurchases;
    ended(isBought);
  };
  const auto refresh = [id](const Engine::Callback<void()>& callback) {
    The<InAppMessageService>()->RequestGetContextualOfferPaymentCounters({id}, callback);
  };
  return The<StoreFacade>()->TryPurchaseQVTProduct(id, product, count, refresh);
}

static std::shared_ptr<const Data> Make(const std::shared_ptr<const InAppMessageData>& message) {
  auto data = std::make_shared<Data>();
  data->Product = The<GameItemFacade>()->GetGameItemById<GIBaseProduct>(message->ProductId);
  if (!StoreOffers::IsKnown(data->Product, nullptr)) {
    Engine::Log::Error("Could not open InterstitialOffer because the 'Product' wasn't found! (ProductId: \"" +
                       message->ProductId + "\")");
    return nullptr;
  }
  data->Id = message->ProductId;
  data->HomeIconId = message->Message->Id;
  data->Name = data->Product->Name();
  data->Title = Localized(message->TitleLocKey);
  data->Description = Localized(message->DescriptionLocKey);
  data->HasBadge = message->HasBadge;
  data->BadgeDescription = Localized(message->BadgeDescriptionKey);
  if (message->UseCustomBackground) {
    data->BackgroundUrl = message->BackgroundImageUrl;
  } else if (!message->BackgroundColor1.empty()) {
    const auto color = &ColorHelper::FromHex;
    data->BackgroundColors = {color(message->BackgroundColor1), color(message->BackgroundColor2),
                              color(message->BackgroundColor3)};
  }
  SetIcon(*data, message->IconImageUrl);
  data->EndDate = message->EndDateTimestamp;
  data->WarningColorDuration = message->WarningColorTime;
  if (!message->TimerStandardColor.empty())
    data->TimerStandardColor = ColorHelper::FromHex(message->TimerStandardColor);
  if (!message->TimerWarningColor.empty()) data->TimerWarningColor = ColorHelper::FromHex(message->TimerWarningColor);
  data->RemainingPurchases = [message]() -> int64_t {
    if (message->MaxPurchases < 1) return -1;
    const auto counter = CounterOf(message->Message->Id);
    return std::max<int64_t>(0, message->MaxPurchases - (counter ? counter->CurrentPurchases : 0));
  };
  data->Buy = [message, product = data->Product](StoreFacade::Ended ended) {
    return BuyFrom(*message, product, std::move(ended));
  };
  return data;
}

std::shared_ptr<const Data> InterstitialOfferDataFactory::TryCreate(const Engine::Any& context) {
  if (const auto offer = context.TryShare<InterstitialOffer>()) return Make(offer);
  if (const auto message = context.TryShare<InAppMessageData>()) return Make(message);
  return nullptr;
}

}  // namespace Quib
