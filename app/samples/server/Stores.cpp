// Purchases. Receipts of the sample app store have the form "sku/transaction". A real server would ask the app store
// whether a receipt is genuine.

#include "app/samples/server/Stores.h"

#include "app/samples/server/Catalogue.h"
#include "app/samples/server/Crates.h"
#include "app/samples/server/Gadgets.h"
#include "app/samples/server/Inventory.h"
#include "engine/files/Crypto.h"
#include "protocol/conversion_purchases.h"
#include "protocol/envelope.h"
#include "protocol/store_listing.h"

namespace Quib::Samples {

using namespace Client;
using enum TEPurchaseProductResultCode;

struct PurchaseLogs {  // per player
  std::map<std::string, TStorePurchaseTransactionLog> ById;
};

static const TListModelsResponse& Models(ServerCall& call) { return call.World.Of<Catalogue>().Models; }
static TListPlayerModelsResponse& ItemsOf(ServerPlayer& player) { return player.Of<Inventory>().Items; }

template <class Records>
static const auto* Find(const Records& records, std::string_view id) {
  auto found = std::ranges::find_if(records, [&](const auto& record) { return record.Id == id; });
  return found == records.end() ? nullptr : &*found;
}

// ---- Offers and counters

// Returns the event's offer. An event may sell one product for items and another one for money; both offers have the
// event's id.
static TStoreProductInfo* OfferOf(ServerCall& call, const std::string& eventId, bool isForMoney) {
  for (TPlayerStore& store : ItemsOf(call.Player()).PlayerStoreListResponse->PlayerStoreList) {
    for (TStoreProductInfo& offer : store.StoreProductInfoList) {
      const bool isMoney = Find(Models(call).TransactionProductListResponse->TransactionProductList, offer.ProductId);
      if (offer.EventId == eventId && isMoney == isForMoney) return &offer;
    }
  }
  return nullptr;
}

static std::string TagOf(ServerCall& call, const std::string& productId) {
  for (const TPlayerStore& store : ItemsOf(call.Player()).PlayerStoreListResponse->PlayerStoreList) {
    for (const auto& group : store.ProductReferenceGroupList) {
      for (const auto& one : group.PrioritizedModelReferences) {
        if (!one.ModelReferenceIdentifier.empty() && one.ModelReferenceIdentifier[0] == productId) return one.Tag;
      }
    }
  }
  return "";
}
static int32_t MaxPurchasesOf(ServerCall& call, const TStoreProductInfo& offer) {  // 0 for no limit
  const auto* event =
      Find(Models(call).StoreOffersLiveOpsEventListResponse->StoreOffersLiveOpsEventList, offer.EventId);
  if (!event) return 0;
  const auto& terms = event->TagStoreOfferPropertiesMap;
  const auto found = terms.find(TagOf(call, offer.ProductId));
  return found == terms.end() ? 0 : int32_t(found->second.MaxPurchases);
}
static bool IsSoldOut(ServerCall& call, const TStoreProductInfo& offer, int32_t times) {
  const int32_t maximum = MaxPurchasesOf(call, offer);
  return maximum > 0 && offer.PlayerCounterValue + times > maximum;
}
// Returns whether an offer limits the product. Then it can't be bought outside that offer.
static bool IsLimited(ServerCall& call, const std::string& productId) {
  const auto& stores = ItemsOf(call.Player()).PlayerStoreListResponse->PlayerStoreList;
  return std::ranges::any_of(stores, [&](const TPlayerStore& store) {
    return std::ranges::any_of(store.StoreProductInfoList, [&](const TStoreProductInfo& offer) {
      return offer.ProductId == productId && MaxPurchasesOf(call, offer) > 0;
    });
  });
}

static auto& CountersOf(ServerPlayer& player) {
  return ItemsOf(player).PlayerCounterPlayerPaymentListResponse->PlayerCounterPlayerPaymentList;
}
static std::string CounterOf(const std::string& productId) { return "count_" + productId; }

int32_t PurchasesOf(ServerPlayer& player, const std::string& productId) {
  const auto* counter = Find(CountersOf(player), CounterOf(productId));
  int64_t count = counter ? int64_t(counter->Value) : 0;
  for (const TPlayerStore& store : ItemsOf(player).PlayerStoreListResponse->PlayerStoreList) {
    for (const TStoreProductInfo& offer : store.StoreProductInfoList) {
      if (offer.ProductId == productId) count += offer.PlayerCounterValue;
    }
  }
  return int32_t(count);
}

// Returns how often the product was bought today. The number, and with it the price, is reset each day.
static int32_t PurchasesToday(ServerCall& call, const std::string& productId) {
  const auto* counter = Find(CountersOf(call.Player()), CounterOf(productId));
  return counter && call.Time < counter->CounterNextReset ? int32_t(counter->Value - counter->ZeroValue) : 0;
}

// Counts a purchase. Each offer has its own counter, and so does a product that is bought without an offer.
static void Count(ServerCall& call, const std::string& productId, TStoreProductInfo* offer, int32_t times) {
  const std::string id = offer ? CounterOf(offer->EventId + "_" + productId) : CounterOf(productId);
  auto& counters = CountersOf(call.Player());
  auto counter = std::ranges::find(counters, id, &TPlayerCounterPlayerPayment::Id);
  if (counter == counters.end()) {
    counters.emplace_back().Id = id;
    counter = counters.end() - 1;
    counter->ItemId = offer ? "purchases_of_" + offer->EventId : productId;
  }
  if (!offer && call.Time >= counter->CounterNextReset) {
    counter->ZeroValue = counter->Value;
    counter->CounterNextReset = call.NextMidnight();
  }
  counter->Value = counter->Value + times;
  if (offer) offer->PlayerCounterValue = counter->Value;
  call.Changes.ModifiedPlayerModels->PlayerCounterPlayerPaymentListResponse->PlayerCounterPlayerPaymentList = {
      *counter};
}

// Gives a crate or a gadget, which are given one at a time. Returns false for other items.
static bool GiveSingle(ServerCall& call, const std::string& itemId) {
  if (Find(Models(call).CrateListResponse->CrateList, itemId)) {
    GiveCrate(call, itemId);
    return true;
  }
  return GiveGadget(call, itemId) != nullptr;
}
template <class Items>
static void GiveGoods(ServerCall& call, const Items& goods, int32_t times = 1) {
  for (const TQuantifiedGameItemReference& item : goods) {
    int32_t left = item.ItemAmount * times;
    while (left > 0 && GiveSingle(call, item.ItemIdentifier)) --left;
    if (left > 0) Drop(call, item.ItemIdentifier, left);
  }
}

static TEPurchaseProductResultCode Refusal(ServerCall& call) {
  auto refusal = call.World.Of<Stores>().Refusals.extract(call.Target);
  return refusal ? refusal.mapped() : SUCCESS;
}

// ---- For items

static TEPurchaseProductResultCode Sell(ServerCall& call, const std::string& productId, TStoreProductInfo* offer,
                                        int32_t times, bool isPaid, TStorePurchaseConversionLog& log) {
  if (auto refusal = Refusal(call); refusal != SUCCESS) return refusal;
  const auto* product = Find(Models(call).ConversionProductListResponse->ConversionProductList, productId);
  if (!product || times < 1) return ERROR_RETRIEVING_PRODUCT;
  if (offer && IsSoldOut(call, *offer, times)) return ERROR_EXECUTING_CONVERSION_ERROR_LIMIT_EXCEEDED;
  const auto& steps = product->PaymentItemsCurve->PaymentItems.Entries();
  // The product can only be paid by videos.
  if (steps.empty() && !isPaid) return ERROR_EXECUTING_CONVERSION_NOT_ENOUGH_ITEMS;
  std::vector<TQuantifiedGameItemReference> price;
  if (!steps.empty()) {
    const int32_t next = (offer ? int32_t(offer->PlayerCounterValue) : PurchasesToday(call, productId)) + 1;
    price = product->PaymentItemsCurve->PaymentItems.at(std::clamp(next, steps.front().first, steps.back().first));
  }
  for (const auto& item : price) {
    if (!isPaid && AmountOf(call, item.ItemIdentifier) < item.ItemAmount * times) {
      return ERROR_EXECUTING_CONVERSION_NOT_ENOUGH_ITEMS;
    }
  }
  for (const auto& item : price) {
    if (!isPaid) Take(call, item.ItemIdentifier, item.ItemAmount * times);
  }
  GiveGoods(call, product->PurchasedItems, times);
  Count(call, productId, offer, times);
  log.Id = Engine::Uuid();
  log.ProductIdentifier = productId;
  log.StorePurchaseLogState = TEStorePurchaseLogState::DELIVERED;
  log.StorePurchaseConversionLogItems->PaymentItems = price;
  log.StorePurchaseConversionLogItems->PurchasedItems = product->PurchasedItems;
  return SUCCESS;
}

static void SellOffer(ServerCall& call, const std::string& offerId, int32_t times, bool isPaid,
                      TPurchaseConversionProductResponse& response) {
  TStoreProductInfo* offer = OfferOf(call, offerId, false);
  response.Result->Code =
      offer ? Sell(call, offer->ProductId, offer, times, isPaid, *response.Result->StorePurchaseConversionLog)
            : ERROR_RETRIEVING_PRODUCT;
}

static void Convert(const TPurchaseConversionProductRequest& request, TPurchaseConversionProductResponse& response,
                    ServerCall& call) {
  response.Result->Code = IsLimited(call, request.ConversionProductId)
                              ? ERROR_RETRIEVING_PRODUCT
                              : Sell(call, request.ConversionProductId, nullptr, request.Multiplier, false,
                                     *response.Result->StorePurchaseConversionLog);
}
static const Endpoint _convert("/store/purchaseConversionProduct", &Convert);

static void ConvertOffer(const TPurchaseConversionProductByOfferRequest& request,
                         TPurchaseConversionProductResponse& response, ServerCall& call) {
  SellOffer(call, request.StoreOfferId, request.Multiplier, false, response);
}
static const Endpoint _convertOffer("/store/purchaseConversionProductByOffer", &ConvertOffer);

// The id of a contextual message is also the id of its offer.
static void ConvertMessage(const TPurchaseConversionProductByContextualRequest& request,
                           TPurchaseConversionProductResponse& response, ServerCall& call) {
  SellOffer(call, request.ContextualOfferId, request.Multiplier, false, response);
}
static const Endpoint _convertMessage("/store/purchaseConversionProductByContextual", &ConvertMessage);

void SellForVideo(ServerCall& call, const std::string& offerId, TPurchaseConversionProductResponse& response) {
  SellOffer(call, offerId, 1, true, response);
}

static void GetCounters(const TGetContextualOfferPaymentCountersRequest& request,
                        TGetContextualOfferPaymentCountersResponse& response, ServerCall& call) {
  for (const std::string& id : request.ContextualOffersList) {
    const TStoreProductInfo* offer = OfferOf(call, id, false);
    if (!offer) offer = OfferOf(call, id, true);
    if (offer) {
      response.ContextualOffersPaymentCountersValueMap[id] = int32_t(offer->PlayerCounterValue);
    } else {
      response.MissingOffers.insert(id);
    }
  }
}
static const Endpoint _getCounters("/store/getContextualOfferPaymentCounters", &GetCounters);

// ---- For money

static void Start(ServerCall& call, const std::string& offerId, TPurchaseTransactionProductResult& response) {
  const TStoreProductInfo* offer = OfferOf(call, offerId, true);
  response.Code = !offer                       ? ERROR_RETRIEVING_PRODUCT
                  : IsSoldOut(call, *offer, 1) ? ERROR_EXECUTING_CONVERSION_ERROR_LIMIT_EXCEEDED
                                               : Refusal(call);
  if (response.Code != SUCCESS) return;
  TStorePurchaseTransactionLog& log = *response.StorePurchaseTransactionLog;
  log.Id = Engine::Uuid();
  log.ProductIdentifier = offer->ProductId;
  log.EventId = offer->EventId;
  log.StorePurchaseLogState = TEStorePurchaseLogState::REQUESTED;
  call.Player().Of<PurchaseLogs>().ById[log.Id] = log;
}

static void StartOffer(const TStartPurchaseTransactionProductByOfferRequest& request,
                       TStartPurchaseTransactionProductResponse& response, ServerCall& call) {
  Start(call, request.StoreOfferId, *response.Result);
}
static const Endpoint _startOffer("/store/startPurchaseTransactionProductByOffer", &StartOffer);

static void StartMessage(const TStartPurchaseTransactionProductByContextualRequest& request,
                         TStartPurchaseTransactionProductResponse& response, ServerCall& call) {
  Start(call, request.ContextualOfferId, *response.Result);
}
static const Endpoint _startMessage("/store/startPurchaseTransactionProductByContextual", &StartMessage);

// Returns the product sold under the receipt's SKU.
static const TTransactionProduct* PaidBy(const std::string& receipt, ServerCall& call) {
  const std::string sku = receipt.substr(0, receipt.find('/'));
  for (const auto& product : Models(call).TransactionProductListResponse->TransactionProductList) {
    const auto* tier =
        Find(Models(call).ExternalPriceReferencesListResponse->ExternalPriceReferencesList, product.PriceReference);
    if (!tier) continue;
    for (const auto& [store, price] : tier->ExternalPriceReferencesMap) {
      if (price.SkuLabel == sku) return &product;
    }
  }
  return nullptr;
}

static TEPurchaseProductResultCode Deliver(ServerCall& call, const std::string& receipt, const std::string& productId,
                                           TStoreProductInfo* offer) {
  if (auto refusal = Refusal(call); refusal != SUCCESS) return refusal;
  const TTransactionProduct* product = PaidBy(receipt, call);
  if (!product) return ERROR_INVALID_EXTERNAL_PURCHASE_RECEIPT;
  if (product->Id != productId) return ERROR_INVALID_EXTERNAL_PURCHASE_RECEIPT_PRODUCT;
  if (!call.World.Of<Stores>().Receipts.insert(receipt).second) return ERROR_RETRIEVING_STORE_PURCHASE_LOG;
  GiveGoods(call, product->PurchasedItems);
  Count(call, productId, offer, 1);
  return SUCCESS;
}

static void Finish(const TFinishPurchaseTransactionProductRequest& request,
                   TFinishPurchaseTransactionProductResponse& response, ServerCall& call) {
  auto& logs = call.Player().Of<PurchaseLogs>().ById;
  auto log = logs.find(request.StorePurchaseTransactionLogId);
  response.Result->Code = log == logs.end() ? ERROR_RETRIEVING_STORE_PURCHASE_LOG
                                            : Deliver(call, request.ExternalStoreReceipt, log->second.ProductIdentifier,
                                                      OfferOf(call, log->second.EventId, true));
  if (response.Result->Code != SUCCESS) return;
  log->second.StorePurchaseLogState = TEStorePurchaseLogState::DELIVERED;
  response.Result->StorePurchaseTransactionLog = log->second;
}
static const Endpoint _finish("/store/finishPurchaseTransactionProduct", &Finish);

// Finishes a purchase by its SKU. If the player started a purchase of this product and never finished it, this counts
// for that offer.
static void FinishBySku(const TFinishPurchaseTransactionProductWithSkuRequest& request,
                        TFinishPurchaseTransactionProductResponse& response, ServerCall& call) {
  const TTransactionProduct* product = PaidBy(request.ProductSku, call);
  const std::string productId = product ? product->Id : "";
  auto& logs = call.Player().Of<PurchaseLogs>().ById;
  const auto open = std::ranges::find_if(logs, [&](const auto& log) {
    return log.second.ProductIdentifier == productId &&
           log.second.StorePurchaseLogState == TEStorePurchaseLogState::REQUESTED;
  });
  TStoreProductInfo* offer = open == logs.end() ? nullptr : OfferOf(call, open->second.EventId, true);
  response.Result->Code = Deliver(call, request.ExternalStoreReceipt, productId, offer);
  if (response.Result->Code != SUCCESS || open == logs.end()) return;
  open->second.StorePurchaseLogState = TEStorePurchaseLogState::DELIVERED;
  response.Result->StorePurchaseTransactionLog = open->second;
}
static const Endpoint _finishBySku("/store/finishPurchaseTransactionProductWithSku", &FinishBySku);

}  // namespace Quib::Samples
