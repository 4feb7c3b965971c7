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

static const TListModelsResponse& Models(Visit& visit) { return visit.World.Of<Catalogue>().Models; }
static TListPlayerModelsResponse& ItemsOf(ServerPlayer& player) { return player.Of<Inventory>().Items; }

template <class Records>
static const auto* Find(const Records& records, std::string_view id) {
  auto found = std::ranges::find_if(records, [&](const auto& record) { return record.Id == id; });
  return found == records.end() ? nullptr : &*found;
}

// ---- Offers and counters

// Returns the event's offer. An event may sell one product for items and another one for money; both offers have the
// event's id.
static TStoreProductInfo* OfferOf(Visit& visit, const std::string& eventId, bool isForMoney) {
  for (TPlayerStore& store : ItemsOf(visit.Player()).PlayerStoreListResponse->PlayerStoreList) {
    for (TStoreProductInfo& offer : store.StoreProductInfoList) {
      const bool isMoney = Find(Models(visit).TransactionProductListResponse->TransactionProductList, offer.ProductId);
      if (offer.EventId == eventId && isMoney == isForMoney) return &offer;
    }
  }
  return nullptr;
}

static std::string TagOf(Visit& visit, const std::string& productId) {
  for (const TPlayerStore& store : ItemsOf(visit.Player()).PlayerStoreListResponse->PlayerStoreList) {
    for (const auto& group : store.ProductReferenceGroupList) {
      for (const auto& one : group.PrioritizedModelReferences) {
        if (!one.ModelReferenceIdentifier.empty() && one.ModelReferenceIdentifier[0] == productId) return one.Tag;
      }
    }
  }
  return "";
}
static int32_t MostOf(Visit& visit, const TStoreProductInfo& offer) {  // 0: no limit
  const auto* event =
      Find(Models(visit).StoreOffersLiveOpsEventListResponse->StoreOffersLiveOpsEventList, offer.EventId);
  if (!event) return 0;
  const auto& terms = event->TagStoreOfferPropertiesMap;
  const auto found = terms.find(TagOf(visit, offer.ProductId));
  return found == terms.end() ? 0 : int32_t(found->second.MaxPurchases);
}
static bool IsSoldOut(Visit& visit, const TStoreProductInfo& offer, int32_t times) {
  const int32_t most = MostOf(visit, offer);
  return most > 0 && offer.PlayerCounterValue + times > most;
}
// Returns whether an offer limits the product. Then it can't be bought outside that offer.
static bool IsLimited(Visit& visit, const std::string& productId) {
  const auto& stores = ItemsOf(visit.Player()).PlayerStoreListResponse->PlayerStoreList;
  return std::ranges::any_of(stores, [&](const TPlayerStore& store) {
    return std::ranges::any_of(store.StoreProductInfoList, [&](const TStoreProductInfo& offer) {
      return offer.ProductId == productId && MostOf(visit, offer) > 0;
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
static int32_t PurchasesToday(Visit& visit, const std::string& productId) {
  const auto* counter = Find(CountersOf(visit.Player()), CounterOf(productId));
  return counter && visit.Time < counter->CounterNextReset ? int32_t(counter->Value - counter->ZeroValue) : 0;
}

// Counts a purchase. Each offer has its own counter, and so does a product that is bought without an offer.
static void Count(Visit& visit, const std::string& productId, TStoreProductInfo* offer, int32_t times) {
  const std::string id = offer ? CounterOf(offer->EventId + "_" + productId) : CounterOf(productId);
  auto& counters = CountersOf(visit.Player());
  auto counter = std::ranges::find(counters, id, &TPlayerCounterPlayerPayment::Id);
  if (counter == counters.end()) {
    counters.emplace_back().Id = id;
    counter = counters.end() - 1;
    counter->ItemId = offer ? "purchases_of_" + offer->EventId : productId;
  }
  if (!offer && visit.Time >= counter->CounterNextReset) {
    counter->ZeroValue = counter->Value;
    counter->CounterNextReset = visit.NextMidnight();
  }
  counter->Value = counter->Value + times;
  if (offer) offer->PlayerCounterValue = counter->Value;
  visit.Changes.ModifiedPlayerModels->PlayerCounterPlayerPaymentListResponse->PlayerCounterPlayerPaymentList = {
      *counter};
}

// Gives a crate or a gadget, which are given one at a time. Returns false for other items.
static bool GiveSingle(Visit& visit, const std::string& itemId) {
  if (Find(Models(visit).CrateListResponse->CrateList, itemId)) {
    GiveCrate(visit, itemId);
    return true;
  }
  return GiveGadget(visit, itemId) != nullptr;
}
template <class Items>
static void GiveGoods(Visit& visit, const Items& goods, int32_t times = 1) {
  for (const TQuantifiedGameItemReference& item : goods) {
    int32_t left = item.ItemAmount * times;
    while (left > 0 && GiveSingle(visit, item.ItemIdentifier)) --left;
    if (left > 0) Drop(visit, item.ItemIdentifier, left);
  }
}

static TEPurchaseProductResultCode Refusal(Visit& visit) {
  auto refusal = visit.World.Of<Stores>().Refusals.extract(visit.Place);
  return refusal ? refusal.mapped() : SUCCESS;
}

// ---- For items

static TEPurchaseProductResultCode Sell(Visit& visit, const std::string& productId, TStoreProductInfo* offer,
                                        int32_t times, bool isPaid, TStorePurchaseConversionLog& log) {
  if (auto refusal = Refusal(visit); refusal != SUCCESS) return refusal;
  const auto* product = Find(Models(visit).ConversionProductListResponse->ConversionProductList, productId);
  if (!product || times < 1) return ERROR_RETRIEVING_PRODUCT;
  if (offer && IsSoldOut(visit, *offer, times)) return ERROR_EXECUTING_CONVERSION_ERROR_LIMIT_EXCEEDED;
  const auto& steps = product->PaymentItemsCurve->PaymentItems.Entries();
  // The product can only be paid by videos.
  if (steps.empty() && !isPaid) return ERROR_EXECUTING_CONVERSION_NOT_ENOUGH_ITEMS;
  std::vector<TQuantifiedGameItemReference> price;
  if (!steps.empty()) {
    const int32_t next = (offer ? int32_t(offer->PlayerCounterValue) : PurchasesToday(visit, productId)) + 1;
    price = product->PaymentItemsCurve->PaymentItems.at(std::clamp(next, steps.front().first, steps.back().first));
  }
  for (const auto& item : price) {
    if (!isPaid && AmountOf(visit, item.ItemIdentifier) < item.ItemAmount * times) {
      return ERROR_EXECUTING_CONVERSION_NOT_ENOUGH_ITEMS;
    }
  }
  for (const auto& item : price) {
    if (!isPaid) Take(visit, item.ItemIdentifier, item.ItemAmount * times);
  }
  GiveGoods(visit, product->PurchasedItems, times);
  Count(visit, productId, offer, times);
  log.Id = Engine::Uuid();
  log.ProductIdentifier = productId;
  log.StorePurchaseLogState = TEStorePurchaseLogState::DELIVERED;
  log.StorePurchaseConversionLogItems->PaymentItems = price;
  log.StorePurchaseConversionLogItems->PurchasedItems = product->PurchasedItems;
  return SUCCESS;
}

static void SellOffer(Visit& visit, const std::string& offerId, int32_t times, bool isPaid,
                      TPurchaseConversionProductResponse& told) {
  TStoreProductInfo* offer = OfferOf(visit, offerId, false);
  told.Result->Code =
      offer ? Sell(visit, offer->ProductId, offer, times, isPaid, *told.Result->StorePurchaseConversionLog)
            : ERROR_RETRIEVING_PRODUCT;
}

static void Convert(const TPurchaseConversionProductRequest& asked, TPurchaseConversionProductResponse& told,
                    Visit& visit) {
  told.Result->Code = IsLimited(visit, asked.ConversionProductId)
                          ? ERROR_RETRIEVING_PRODUCT
                          : Sell(visit, asked.ConversionProductId, nullptr, asked.Multiplier, false,
                                 *told.Result->StorePurchaseConversionLog);
}
static const Answer _convert("/store/purchaseConversionProduct", &Convert);

static void ConvertOffer(const TPurchaseConversionProductByOfferRequest& asked,
                         TPurchaseConversionProductResponse& told, Visit& visit) {
  SellOffer(visit, asked.StoreOfferId, asked.Multiplier, false, told);
}
static const Answer _convertOffer("/store/purchaseConversionProductByOffer", &ConvertOffer);

// The id of a contextual message is also the id of its offer.
static void ConvertMessage(const TPurchaseConversionProductByContextualRequest& asked,
                           TPurchaseConversionProductResponse& told, Visit& visit) {
  SellOffer(visit, asked.ContextualOfferId, asked.Multiplier, false, told);
}
static const Answer _convertMessage("/store/purchaseConversionProductByContextual", &ConvertMessage);

void SellForVideo(Visit& visit, const std::string& offerId, TPurchaseConversionProductResponse& told) {
  SellOffer(visit, offerId, 1, true, told);
}

static void TellCounters(const TGetContextualOfferPaymentCountersRequest& asked,
                         TGetContextualOfferPaymentCountersResponse& told, Visit& visit) {
  for (const std::string& id : asked.ContextualOffersList) {
    const TStoreProductInfo* offer = OfferOf(visit, id, false);
    if (!offer) offer = OfferOf(visit, id, true);
    if (offer) {
      told.ContextualOffersPaymentCountersValueMap[id] = int32_t(offer->PlayerCounterValue);
    } else {
      told.MissingOffers.insert(id);
    }
  }
}
static const Answer _tellCounters("/store/getContextualOfferPaymentCounters", &TellCounters);

// ---- For money

static void Start(Visit& visit, const std::string& offerId, TPurchaseTransactionProductResult& told) {
  const TStoreProductInfo* offer = OfferOf(visit, offerId, true);
  told.Code = !offer                        ? ERROR_RETRIEVING_PRODUCT
              : IsSoldOut(visit, *offer, 1) ? ERROR_EXECUTING_CONVERSION_ERROR_LIMIT_EXCEEDED
                                            : Refusal(visit);
  if (told.Code != SUCCESS) return;
  TStorePurchaseTransactionLog& log = *told.StorePurchaseTransactionLog;
  log.Id = Engine::Uuid();
  log.ProductIdentifier = offer->ProductId;
  log.EventId = offer->EventId;
  log.StorePurchaseLogState = TEStorePurchaseLogState::REQUESTED;
  visit.Player().Of<PurchaseLogs>().ById[log.Id] = log;
}

static void StartOffer(const TStartPurchaseTransactionProductByOfferRequest& asked,
                       TStartPurchaseTransactionProductResponse& told, Visit& visit) {
  Start(visit, asked.StoreOfferId, *told.Result);
}
static const Answer _startOffer("/store/startPurchaseTransactionProductByOffer", &StartOffer);

static void StartMessage(const TStartPurchaseTransactionProductByContextualRequest& asked,
                         TStartPurchaseTransactionProductResponse& told, Visit& visit) {
  Start(visit, asked.ContextualOfferId, *told.Result);
}
static const Answer _startMessage("/store/startPurchaseTransactionProductByContextual", &StartMessage);

// Returns the product sold under the receipt's SKU.
static const TTransactionProduct* PaidBy(const std::string& receipt, Visit& visit) {
  const std::string sku = receipt.substr(0, receipt.find('/'));
  for (const auto& product : Models(visit).TransactionProductListResponse->TransactionProductList) {
    const auto* tier =
        Find(Models(visit).ExternalPriceReferencesListResponse->ExternalPriceReferencesList, product.PriceReference);
    if (!tier) continue;
    for (const auto& [store, price] : tier->ExternalPriceReferencesMap) {
      if (price.SkuLabel == sku) return &product;
    }
  }
  return nullptr;
}

static TEPurchaseProductResultCode Deliver(Visit& visit, const std::string& receipt, const std::string& productId,
                                           TStoreProductInfo* offer) {
  if (auto refusal = Refusal(visit); refusal != SUCCESS) return refusal;
  const TTransactionProduct* product = PaidBy(receipt, visit);
  if (!product) return ERROR_INVALID_EXTERNAL_PURCHASE_RECEIPT;
  if (product->Id != productId) return ERROR_INVALID_EXTERNAL_PURCHASE_RECEIPT_PRODUCT;
  if (!visit.World.Of<Stores>().Receipts.insert(receipt).second) return ERROR_RETRIEVING_STORE_PURCHASE_LOG;
  GiveGoods(visit, product->PurchasedItems);
  Count(visit, productId, offer, 1);
  return SUCCESS;
}

static void Finish(const TFinishPurchaseTransactionProductRequest& asked,
                   TFinishPurchaseTransactionProductResponse& told, Visit& visit) {
  auto& logs = visit.Player().Of<PurchaseLogs>().ById;
  auto log = logs.find(asked.StorePurchaseTransactionLogId);
  told.Result->Code = log == logs.end() ? ERROR_RETRIEVING_STORE_PURCHASE_LOG
                                        : Deliver(visit, asked.ExternalStoreReceipt, log->second.ProductIdentifier,
                                                  OfferOf(visit, log->second.EventId, true));
  if (told.Result->Code != SUCCESS) return;
  log->second.StorePurchaseLogState = TEStorePurchaseLogState::DELIVERED;
  told.Result->StorePurchaseTransactionLog = log->second;
}
static const Answer _finish("/store/finishPurchaseTransactionProduct", &Finish);

// Finishes a purchase by its SKU. If the player started a purchase of this product and never finished it, this counts
// for that offer.
static void FinishBySku(const TFinishPurchaseTransactionProductWithSkuRequest& asked,
                        TFinishPurchaseTransactionProductResponse& told, Visit& visit) {
  const TTransactionProduct* product = PaidBy(asked.ProductSku, visit);
  const std::string productId = product ? product->Id : "";
  auto& logs = visit.Player().Of<PurchaseLogs>().ById;
  const auto open = std::ranges::find_if(logs, [&](const auto& log) {
    return log.second.ProductIdentifier == productId &&
           log.second.StorePurchaseLogState == TEStorePurchaseLogState::REQUESTED;
  });
  TStoreProductInfo* offer = open == logs.end() ? nullptr : OfferOf(visit, open->second.EventId, true);
  told.Result->Code = Deliver(visit, asked.ExternalStoreReceipt, productId, offer);
  if (told.Result->Code != SUCCESS || open == logs.end()) return;
  open->second.StorePurchaseLogState = TEStorePurchaseLogState::DELIVERED;
  told.Result->StorePurchaseTransactionLog = open->second;
}
static const Answer _finishBySku("/store/finishPurchaseTransactionProductWithSku", &FinishBySku);

}  // namespace Quib::Samples
