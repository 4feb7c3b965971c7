// The requests to the server for each purchase.

#include "client/QuibPlatformFacade.h"
#include "client/ServiceResponse.h"
#include "protocol/advertisements.h"
#include "protocol/endpoints/economy.h"
#include "protocol/player_models.h"
#include "source/Common/Errors/ServiceErrorFactory.h"
#include "source/Common/Util/MathUtils.h"
#include "source/Features/LoginCalendar/LoginCalendarService.h"
#include "source/Features/Store/PlayerItemStore.h"
#include "source/Features/Store/StoreProduct.h"
#include "source/Features/Store/StoreService.h"
#include "source/Game/Catalogue/GameItemService.h"
#include "source/Game/Catalogue/Models/GIProducts.h"
#include "source/Game/Inventory/InventoryService.h"
#include "source/Game/Inventory/Items/PlayerItemDropAsync.h"
#include "source/Game/Inventory/LostResponses.h"
#include "source/Game/Services/ClientServices.h"

namespace Quib {

using namespace Client;
using enum TEPurchaseProductResultCode;

// ---- Reading the responses

// The payment can be confirmed once the server has given the goods, or when it will never accept the receipt.
static bool IsSettled(TEPurchaseProductResultCode code) {
  return code == SUCCESS || code == ERROR_INVALID_EXTERNAL_PURCHASE_RECEIPT ||
         code == ERROR_INVALID_EXTERNAL_PURCHASE_RECEIPT_PRODUCT;
}

// A response without a result isn't a success, and doesn't settle the payment. If there is a result, the server may
// omit the code 0, which means success.
template <class Response>
static PurchaseProductResult ReadResult(const Response& response, const ParsedServiceResponse& reply) {
  const auto& record = *response.Result;
  PurchaseProductResult result;
  if (response.Result.IsSet()) {
    result.Code = EPurchaseProductResultCodeUtils::From(record.Code);
    result.Success = record.Code == SUCCESS;
    result.IsSettled = IsSettled(record.Code);
  }
  const auto readLog = [&result](const auto& log) {
    result.LogId = log->Id;
    if (log.IsSet()) result.State = EStorePurchaseLogStateUtils::From(log->StorePurchaseLogState);
  };
  if constexpr (requires { record.StorePurchaseTransactionLog; }) {
    readLog(record.StorePurchaseTransactionLog);
  } else {
    readLog(record.StorePurchaseConversionLog);
  }
  PlayerItemDropAsync::ParseRequestDrops(reply.RequestItemDrops(), result.RequestItemDrops);
  return result;
}
PurchaseProductResult StoreService::ShowRefusal(PurchaseProductResult result) {
  if (!result.Success) {
    NotifyCriticalError(StoreError(EServiceErrorGroup::Store, result.Code,
                                   EPurchaseProductResultCodeUtils::GetErrorMessageKey(result.Code), ""));
  }
  return result;
}

// The first counter belongs to the bought offer, whatever its ItemId is. Other offers of the same product have counters
// of their own.
static void CountPurchase(const std::shared_ptr<StoreProduct>& bought, const ParsedServiceResponse& reply) {
  const TListPlayerModelsResponse& changed = reply.ModifiedPlayerModels();
  const auto& counters = changed.PlayerCounterPlayerPaymentListResponse->PlayerCounterPlayerPaymentList;
  if (bought && !counters.empty()) bought->PurchasesCount = int32_t(counters[0].Value);
}

void StoreService::RunAfterTransactionCallbacks(const Purchase& purchase) {
  Engine::Callback<void()> run = Engine::Bind(
      this, [this, product = purchase.Product] { AfterTransactionOrConversionPurchaseSuccess(product.get()); });
  if (purchase.OnBeforeFinish) {
    purchase.OnBeforeFinish(run);
  } else {
    run();
  }
}
void StoreService::AfterTransactionOrConversionPurchaseSuccess(const GIBaseProduct* product) {
  OnPurchaseEnded.Raise();
  auto calendars = _parent.Get<LoginCalendarService>();
  if (calendars && (!product || product->NeedsFastSegmentation())) calendars->ApplyStateRefresh();
}

static void RefreshContextualOffer(const Purchase& purchase, Engine::Callback<void()> done) {
  if (!purchase.RefreshOffer) return done();
  purchase.RefreshOffer(std::move(done));
}

// ---- Paid with items: a single call, which is never sent twice

void StoreService::PurchaseConversionProduct(const Purchase& purchase, Converted ended) {
  if (!purchase.MessageId.empty()) {
    TPurchaseConversionProductByContextualRequest request;
    request.ContextualOfferId = purchase.MessageId;
    Convert<PurchaseConversionProductByContextual>(request, purchase, std::move(ended));
  } else if (purchase.StoreProduct) {
    TPurchaseConversionProductByOfferRequest request;
    request.StoreOfferId = purchase.StoreProduct->UniqueEventId;
    request.Multiplier = purchase.Multiplier;
    Convert<PurchaseConversionProductByOffer>(request, purchase, std::move(ended));
  } else {
    TPurchaseConversionProductRequest request;
    request.ConversionProductId = purchase.Product->Id();
    Convert<Client::PurchaseConversionProduct>(request, purchase, std::move(ended));
  }
}

template <class TCall, class T>
void StoreService::Convert(const T& request, const Purchase& purchase, Converted ended) {
  auto handleReply = [this, purchase, ended](const TypedParsedServiceResponse<ConversionResponse>& reply) {
    auto response = reply.ServiceResponse();
    HandleConversion(purchase, response ? *response : ConversionResponse(), reply, ended);
  };
  auto handleFailure = [this, purchase, purchasesBefore = CountPurchases(purchase), ended](const ErrorResponse& error) {
    FailConversion(purchase, purchasesBefore, error, ended);
  };
  Call<TCall>(request, {.AfterLostResponse = CallRules::FailThenReload}, Engine::Bind(this, std::move(handleReply)),
              Engine::Bind(this, std::move(handleFailure)));
}

void StoreService::OnPurchaseConversionProductByAdsParsedResponse(const Purchase& purchase, const Reply& claim,
                                                                  Converted ended) {
  auto response = std::dynamic_pointer_cast<const TClaimAdRewardsResponse>(claim.GetServiceResponse());
  HandleConversion(purchase, response ? *response->StoreOfferResponse : ConversionResponse(), claim, std::move(ended));
}

void StoreService::HandleConversion(const Purchase& purchase, const ConversionResponse& response, const Reply& reply,
                                    Converted ended) {
  CountPurchase(purchase.StoreProduct, reply);
  const PurchaseProductResult result = ShowRefusal(ReadResult(response, reply));
  if (!result.Success) {
    ended(result, nullptr);
    // The player may have spent items on another device that are still shown here.
    return _inventoryService->UpdatePlayerModels({});
  }
  const TStorePurchaseConversionLogItems& items =
      response.Result->StorePurchaseConversionLog->StorePurchaseConversionLogItems;
  std::vector<std::string> changed;
  for (const auto& item : items.PaymentItems) changed.push_back(item.ItemIdentifier);
  for (const auto& item : items.PurchasedItems) changed.push_back(item.ItemIdentifier);
  Engine::Callback<void()> deliver = Engine::Bind(
      this, [this, purchase, result, ended = std::move(ended)] { EndConversion(purchase, result, ended); });
  auto refreshItems = [this, changed = std::move(changed), deliver = std::move(deliver)] {
    if (changed.empty()) return deliver();
    // High priority, because the screen is locked until the response. On a bad connection it would otherwise wait for
    // minutes, behind all requests that the game sends by itself.
    _inventoryService->RefreshItemByUniqueId(changed, [deliver](const auto&) { deliver(); }, RequestQueue::High);
    // Otherwise a waiting request would be sent just before this one. Its response would arrive after this one's and
    // count as outdated, and then all of the player's items would be loaded again.
    QuibPlatformFacade::Instance().RestartPass();
  };
  RefreshContextualOffer(purchase, Engine::Bind(this, std::move(refreshItems)));
}

void StoreService::EndConversion(const Purchase& purchase, const PurchaseProductResult& result,
                                 const Converted& ended) {
  RunAfterTransactionCallbacks(purchase);  // only now, otherwise the goods would wait for the requests that this sends
  const auto bought = purchase.Product->PurchasedItems();
  auto item = bought.empty() ? nullptr : _gameItemService->GetModelById(bought[0].ItemId);
  const bool isCrate = item && item->Type() == GameItemType::Crate;
  ended(result, isCrate ? GetPurchasedPlayerCrate(bought[0].ItemId) : nullptr);
}

std::optional<int32_t> StoreService::CountPurchases(const Purchase& purchase) const {
  const auto offer = purchase.StoreProduct
                         ? GetStoreProductById(purchase.StoreProduct->UniqueEventId, purchase.Product->Id())
                         : nullptr;
  return offer ? std::optional(offer->PurchasesCount) : std::nullopt;
}

static GIItemDropEntity::List GoodsOf(const Purchase& purchase) {
  GIItemDropEntity::List goods;
  for (const auto& item : purchase.Product->PurchasedItems()) {
    goods.push_back(std::make_shared<GIItemDropEntity>(item.ItemId, item.Amount * purchase.Multiplier));
  }
  return goods;
}

static bool IncludesAll(const GIItemDropEntity::List& gains, const GIItemDropEntity::List& goods) {
  const auto isIncluded = [&](const auto& good) {
    return std::ranges::any_of(
        gains, [&](const auto& gain) { return gain->ItemId == good->ItemId && gain->Amount >= good->Amount; });
  };
  return !goods.empty() && std::ranges::all_of(goods, isIncluded);
}

// Returns whether the server has sold the goods although the purchase has failed here. Call it after reloading the
// player's items: the server has then counted one more purchase of that offer. Without an offer, or after its end, the
// goods themselves show it.
bool StoreService::IsSoldDespite(const ErrorResponse& error, const Purchase& purchase,
                                 std::optional<int32_t> purchasesBefore) const {
  if (error.IsRefusal()) return false;
  const auto purchases = CountPurchases(purchase);
  if (purchases && purchasesBefore) return *purchases > *purchasesBefore;
  return IncludesAll(_parent.Get<LostResponses>()->GainsSince(error), GoodsOf(purchase));
}

// If the response was lost, the server may still have sold the goods. The inventory is loaded again before `ended` is
// called, so that the screen shows what the player really has.
void StoreService::FailConversion(const Purchase& purchase, std::optional<int32_t> purchasesBefore,
                                  const ErrorResponse& error, Converted ended) {
  if (!error.IsRefusal()) NotifyFailure(EServiceErrorGroup::Store, error);
  auto endPurchase = [this, purchase, purchasesBefore, ended = std::move(ended)](const ErrorResponse& failure) {
    if (!IsSoldDespite(failure, purchase, purchasesBefore)) {
      if (!failure.IsRefusal()) AfterTransactionOrConversionPurchaseSuccess(nullptr);
      return ended(PurchaseProductResult(failure), nullptr);
    }
    PurchaseProductResult result;
    result.Success = true;
    result.Code = EPurchaseProductResultCode::Success;
    result.RequestItemDrops = GoodsOf(purchase);
    // The goods may have come from elsewhere. In that case the message's offer isn't used up.
    auto deliver = [this, purchase, result, ended] { EndConversion(purchase, result, ended); };
    RefreshContextualOffer(purchase, Engine::Bind(this, std::move(deliver)));
  };
  _inventoryService->MakeFailureAfterReload(Engine::Bind(this, std::move(endPurchase)))(error);
}

// ---- Paid with money: started on the server, paid at the app store, finished on the server

void StoreService::StartPurchaseTransactionProduct(const Purchase& purchase, ResultCallback started) {
  const CallRules rules{.Group = EServiceErrorGroup::Store, .Priority = RequestQueue::High, .ShouldReportFirst = true};
  auto handleReply = Engine::Bind(
      this, [this, started](const TypedParsedServiceResponse<TStartPurchaseTransactionProductResponse>& reply) {
        auto response = reply.ServiceResponse();
        started(
            ShowRefusal(ReadResult(response ? *response : TStartPurchaseTransactionProductResponse::None(), reply)));
      });
  auto handleFailure = [started](const ErrorResponse& error) { started(PurchaseProductResult(error)); };
  if (purchase.MessageId.empty()) {
    TStartPurchaseTransactionProductByOfferRequest request;
    request.StoreOfferId = purchase.StoreProduct->UniqueEventId;
    Call<StartPurchaseTransactionProductByOffer>(request, rules, std::move(handleReply), std::move(handleFailure));
  } else {
    TStartPurchaseTransactionProductByContextualRequest request;
    request.ContextualOfferId = purchase.MessageId;
    Call<StartPurchaseTransactionProductByContextual>(request, rules, std::move(handleReply), std::move(handleFailure));
  }
}

template <class T>
static void AddPayment(T& request, const MobilePurchase& payment, int32_t usdAmount) {
  request.ExternalStoreReceipt = payment.Receipt;
  request.UsdAmount = usdAmount;
  request.LocalCurrencyAmount = MathUtils::ToHundredths(payment.LocalizedPrice);
  request.LocalCurrencyName = payment.CurrencyCode;
  request.StoreVersion = 0;
}

void StoreService::FinishPurchaseTransactionProduct(const PurchaseTransactionResult& paid, ResultCallback finished) {
  const Purchase& purchase = paid.Purchase;
  const MobilePurchase& payment = *paid.MobilePurchaseResult;
  auto tier = GetPriceTier(dynamic_cast<const GITransactionProduct&>(*purchase.Product).PriceSku());
  auto price = tier ? tier->TryGetSkuLabelAndUsdAmount(payment.StoreType) : std::nullopt;
  TFinishPurchaseTransactionProductRequest request;
  AddPayment(request, payment, price ? price->UsdAmount : 0);
  request.StorePurchaseTransactionLogId = paid.ServiceResult->LogId;
  request.StoreId = "contextual-offer";
  if (purchase.StoreProduct) {
    const auto& store = purchase.StoreProduct->Store;  // the store may have been removed during the payment
    request.StoreId = store ? store->PlayerItemId : "";
  }
  request.PurchasedFromInterstitial = purchase.FromInterstitial;
  auto handleReply = [this, purchase, payment, usdAmount = int32_t(request.UsdAmount),
                      finished](const TypedParsedServiceResponse<TFinishPurchaseTransactionProductResponse>& reply) {
    auto response = reply.ServiceResponse();
    if (!response || !response->Result.IsSet() || !IsSettled(response->Result->Code)) {
      return CheckForGoods(purchase, payment, usdAmount, finished);
    }
    CountPurchase(purchase.StoreProduct, reply);
    EndPayment(purchase, ShowRefusal(ReadResult(*response, reply)), finished);
  };
  Call<Client::FinishPurchaseTransactionProduct>(request, {.Priority = RequestQueue::High},
                                                 Engine::Bind(this, std::move(handleReply)), AfterPayment(finished));
}

// The player has paid, so they see no refusal unless it settles the payment. If the request was retried, its first
// response is lost, and only the receipt shows whether the goods were given.
void StoreService::CheckForGoods(const Purchase& purchase, const MobilePurchase& payment, int32_t usdAmount,
                                 const ResultCallback& finished) {
  auto endPayment = [this, purchase, finished](PurchaseProductResult result) {
    if (result.Success && result.RequestItemDrops.empty()) result.RequestItemDrops = GoodsOf(purchase);
    EndPayment(purchase, result.IsSettled ? ShowRefusal(std::move(result)) : result, finished);
  };
  Confirm(payment, usdAmount, {.Priority = RequestQueue::High}, Engine::Bind(this, endPayment), AfterPayment(finished));
}

void StoreService::EndPayment(const Purchase& purchase, const PurchaseProductResult& result,
                              const ResultCallback& finished) {
  RefreshContextualOffer(purchase, Engine::Bind(this, [this, purchase, result, finished] {
                           if (result.Success) RunAfterTransactionCallbacks(purchase);
                           finished(result);
                         }));
}

// The player has paid: while it isn't known whether the goods were given, no message may suggest trying again.
FailureListener StoreService::AfterPayment(ResultCallback finished) {
  return Engine::Bind(this, [this, finished = std::move(finished)](const ErrorResponse& error) {
    // The server has refused: the player reads that the goods will come.
    if (error.IsRefusal() && !error.IsShownToPlayer) return finished(PurchaseProductResult());
    if (!error.IsShownToPlayer) {
      ErrorResponse shownError = error;
      if (error.MayHaveBeenExecuted()) {
        shownError.Code = ServiceErrorFactory::LostResponse;
        _parent.ChangesLost.Raise();
      }
      NotifyFailure(EServiceErrorGroup::Store, shownError);
    }
    finished(PurchaseProductResult(error));
  });
}

void StoreService::ConfirmPendingPurchaseTransactionProduct(const MobilePurchase& purchase, int32_t usdAmount,
                                                            ResultCallback callback) {
  // This request is repeated until the payment is settled, so no failure is shown, and no other request waits for it.
  Confirm(purchase, usdAmount, {.Priority = RequestQueue::Low, .AfterLostResponse = CallRules::Fail}, callback,
          [callback](const ErrorResponse& error) { callback(PurchaseProductResult(error)); });
}

void StoreService::Confirm(const MobilePurchase& purchase, int32_t usdAmount, const CallRules& rules,
                           ResultCallback callback, FailureListener failed) {
  TFinishPurchaseTransactionProductWithSkuRequest request;
  AddPayment(request, purchase, usdAmount);
  request.ProductSku = purchase.Sku;
  request.StoreId = "pending";
  auto handleReply = [this, callback = std::move(callback),
                      failed](const TypedParsedServiceResponse<TFinishPurchaseTransactionProductResponse>& reply) {
    auto response = reply.ServiceResponse();
    if (!response || !response->Result.IsSet())
      return failed(ErrorResponse(ServiceErrorFactory::LostResponse, nullptr, {}));
    const TStorePurchaseTransactionLog& log = *response->Result->StorePurchaseTransactionLog;
    if (!log.EventId.empty()) CountPurchase(GetStoreProductById(log.EventId, log.ProductIdentifier), reply);
    PurchaseProductResult result = ReadResult(*response, reply);
    // The goods were given earlier, but that response may have been lost, so the inventory is loaded again.
    if (response->Result->Code == ERROR_RETRIEVING_STORE_PURCHASE_LOG) {
      result.Success = result.IsSettled = true;
      _inventoryService->UpdatePlayerModels({});
    }
    callback(result);
    // Last, because nothing waits for the requests that this sends.
    if (result.IsSettled) AfterTransactionOrConversionPurchaseSuccess(nullptr);
  };
  Call<FinishPurchaseTransactionProductWithSku>(request, rules, Engine::Bind(this, std::move(handleReply)), failed);
}

}  // namespace Quib
