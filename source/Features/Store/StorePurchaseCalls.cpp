// The server's side of each purchase.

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
#include "source/Game/Services/ClientServices.h"

namespace Quib {

using namespace Client;
using enum TEPurchaseProductResultCode;

// ---- Reading the answers

// The payment can be confirmed once the server has given the goods, or when it will never accept the receipt.
static bool IsSettled(TEPurchaseProductResultCode code) {
  return code == SUCCESS || code == ERROR_INVALID_EXTERNAL_PURCHASE_RECEIPT ||
         code == ERROR_INVALID_EXTERNAL_PURCHASE_RECEIPT_PRODUCT;
}

// An answer without a result is neither a success nor settles the payment. In a result that is there a server may leave
// out the code if it is 0, which means a success.
template <class Answer>
PurchaseProductResult StoreService::ReadResult(const Answer& answer, const Reply& reply) {
  const auto& record = *answer.Result;
  PurchaseProductResult result;
  if (answer.Result.IsSet()) {
    result.Code = EPurchaseProductResultCodeUtils::From(record.Code);
    result.Success = record.Code == SUCCESS;
    result.IsSettled = IsSettled(record.Code);
  }
  const auto takeLog = [&result](const auto& log) {
    result.LogId = log->Id;
    if (log.IsSet()) result.State = EStorePurchaseLogStateUtils::From(log->StorePurchaseLogState);
  };
  if constexpr (requires { record.StorePurchaseTransactionLog; }) {
    takeLog(record.StorePurchaseTransactionLog);
  } else {
    takeLog(record.StorePurchaseConversionLog);
  }
  PlayerItemDropAsync::ParseRequestDrops(reply.RequestItemDrops(), result.RequestItemDrops);
  if (!result.Success) {
    NotifyCriticalError(StoreError(EServiceErrorGroup::Store, result.Code,
                                   EPurchaseProductResultCodeUtils::GetErrorMessageKey(result.Code), ""));
  }
  return result;
}

// The first counter is that of the offer which was bought, whatever it names. Other offers of the same product have
// counters of their own.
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

static void RefreshContextualOffer(const Purchase& purchase, Engine::Callback<void()> goOn) {
  if (!purchase.RefreshOffer) return goOn();
  purchase.RefreshOffer(std::move(goOn));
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
  auto take = [this, purchase, ended](const TypedParsedServiceResponse<ConversionAnswer>& reply) {
    auto answer = reply.ServiceResponse();
    TakeConversion(purchase, answer ? *answer : ConversionAnswer(), reply, ended);
  };
  Call<TCall>(request, {.SendsOnce = true}, Engine::Bind(this, std::move(take)),
              Engine::Bind(this, [this, ended](const ErrorResponse& error) { FailConversion(error, ended); }));
}

void StoreService::OnPurchaseConversionProductByAdsParsedResponse(const Purchase& purchase, const Reply& claim,
                                                                  Converted ended) {
  auto answer = std::dynamic_pointer_cast<const TClaimAdRewardsResponse>(claim.GetServiceResponse());
  TakeConversion(purchase, answer ? *answer->StoreOfferResponse : ConversionAnswer(), claim, std::move(ended));
}

void StoreService::TakeConversion(const Purchase& purchase, const ConversionAnswer& answer, const Reply& reply,
                                  Converted ended) {
  CountPurchase(purchase.StoreProduct, reply);
  const PurchaseProductResult result = ReadResult(answer, reply);
  if (!result.Success) return ended(result, nullptr);
  RunAfterTransactionCallbacks(purchase);
  const TStorePurchaseConversionLogItems& items =
      answer.Result->StorePurchaseConversionLog->StorePurchaseConversionLogItems;
  std::vector<std::string> changed;
  for (const auto& item : items.PaymentItems) changed.push_back(item.ItemIdentifier);
  for (const auto& item : items.PurchasedItems) changed.push_back(item.ItemIdentifier);
  Engine::Callback<void()> deliver =
      Engine::Bind(this, [this, result, bought = purchase.Product->PurchasedItems(), ended = std::move(ended)] {
        auto item = bought.empty() ? nullptr : _gameItemService->GetModelById(bought[0].ItemId);
        const bool isCrate = item && item->Type() == GameItemType::Crate;
        ended(result, isCrate ? GetPurchasedPlayerCrate(bought[0].ItemId) : nullptr);
      });
  auto refresh = [this, changed = std::move(changed), deliver = std::move(deliver)] {
    if (changed.empty()) return deliver();
    _inventoryService->RefreshItemByUniqueId(changed, [deliver](const auto&) { deliver(); });
  };
  RefreshContextualOffer(purchase, Engine::Bind(this, std::move(refresh)));
}

// If the connection was lost, the server may have sold the goods all the same. The inventory is read anew before
// `ended` is called, so that the screen shows what the player really has.
void StoreService::FailConversion(const ErrorResponse& error, Converted ended) {
  const PurchaseProductResult result(error);
  if (!error.customError && !error.PlayerKnows) {
    NotifyCriticalError(*ServiceErrorFactory::GetServiceErrorByContext(EServiceErrorGroup::Store, &error, nullptr));
  }
  if (!error.customError) AfterTransactionOrConversionPurchaseSuccess(nullptr);
  _inventoryService->AfterReadingAnew([result, ended = std::move(ended)] { ended(result, nullptr); })(error);
}

// ---- Paid with money: started at the server, paid at the app store, finished at the server

void StoreService::StartPurchaseTransactionProduct(const Purchase& purchase, Answered started) {
  const CallRules rules{.Group = EServiceErrorGroup::Store, .Priority = RequestQueue::High, .ReportsFirst = true};
  auto take = Engine::Bind(
      this, [this, started](const TypedParsedServiceResponse<TStartPurchaseTransactionProductResponse>& reply) {
        auto answer = reply.ServiceResponse();
        started(ReadResult(answer ? *answer : TStartPurchaseTransactionProductResponse::None(), reply));
      });
  auto fail = [started](const ErrorResponse& error) { started(PurchaseProductResult(error)); };
  if (purchase.MessageId.empty()) {
    TStartPurchaseTransactionProductByOfferRequest request;
    request.StoreOfferId = purchase.StoreProduct->UniqueEventId;
    Call<StartPurchaseTransactionProductByOffer>(request, rules, std::move(take), std::move(fail));
  } else {
    TStartPurchaseTransactionProductByContextualRequest request;
    request.ContextualOfferId = purchase.MessageId;
    Call<StartPurchaseTransactionProductByContextual>(request, rules, std::move(take), std::move(fail));
  }
}

template <class T>
static void TellPayment(T& request, const MobilePurchase& payment, int32_t usdAmount) {
  request.ExternalStoreReceipt = payment.Receipt;
  request.UsdAmount = usdAmount;
  request.LocalCurrencyAmount = MathUtils::ToHundredths(payment.LocalizedPrice);
  request.LocalCurrencyName = payment.CurrencyCode;
  request.StoreVersion = 0;
}

void StoreService::FinishPurchaseTransactionProduct(const PurchaseTransactionResult& paid, Answered finished) {
  const Purchase& purchase = paid.Purchase;
  const MobilePurchase& payment = *paid.MobilePurchaseResult;
  auto tier = GetPriceTier(dynamic_cast<const GITransactionProduct&>(*purchase.Product).PriceSku());
  auto price = tier ? tier->TryGetSkuLabelAndUsdAmount(payment.StoreType) : std::nullopt;
  TFinishPurchaseTransactionProductRequest request;
  TellPayment(request, payment, price ? price->UsdAmount : 0);
  request.StorePurchaseTransactionLogId = paid.ServiceResult->LogId;
  request.StoreId = "contextual-offer";
  if (purchase.StoreProduct) {
    const auto& store = purchase.StoreProduct->Store;  // the store may have been removed during the payment
    request.StoreId = store ? store->PlayerItemId : "";
  }
  request.PurchasedFromInterstitial = purchase.FromInterstitial;
  auto take = [this, purchase,
               finished](const TypedParsedServiceResponse<TFinishPurchaseTransactionProductResponse>& reply) {
    CountPurchase(purchase.StoreProduct, reply);
    auto answer = reply.ServiceResponse();
    const auto result = ReadResult(answer ? *answer : TFinishPurchaseTransactionProductResponse::None(), reply);
    if (result.Success) RunAfterTransactionCallbacks(purchase);
    RefreshContextualOffer(purchase, [finished, result] { finished(result); });
  };
  Call<Client::FinishPurchaseTransactionProduct>(
      request, {.Group = EServiceErrorGroup::Store, .Priority = RequestQueue::High, .ReportsFirst = true},
      Engine::Bind(this, std::move(take)),
      [finished](const ErrorResponse& error) { finished(PurchaseProductResult(error)); });
}

void StoreService::ConfirmPendingPurchaseTransactionProduct(const MobilePurchase& purchase, int32_t usdAmount,
                                                            Engine::Callback<void(bool)> answered) {
  TFinishPurchaseTransactionProductWithSkuRequest request;
  TellPayment(request, purchase, usdAmount);
  request.ProductSku = purchase.Sku;
  request.StoreId = "pending";
  auto take = [this, answered](const TypedParsedServiceResponse<TFinishPurchaseTransactionProductResponse>& reply) {
    auto answer = reply.ServiceResponse();
    const auto& result = (answer ? *answer : TFinishPurchaseTransactionProductResponse::None()).Result;
    const TStorePurchaseTransactionLog& log = *result->StorePurchaseTransactionLog;
    if (!log.EventId.empty()) CountPurchase(GetStoreProductById(log.EventId, log.ProductIdentifier), reply);
    // The goods were given earlier, but the answer may have been lost, so the inventory is read anew.
    const bool wasGiven = result->Code == ERROR_RETRIEVING_STORE_PURCHASE_LOG;
    const bool isSettled = wasGiven || (result.IsSet() && IsSettled(result->Code));
    if (wasGiven) _inventoryService->UpdatePlayerModels({});
    if (isSettled) AfterTransactionOrConversionPurchaseSuccess(nullptr);
    answered(isSettled);
  };
  Call<FinishPurchaseTransactionProductWithSku>(request, {.Group = EServiceErrorGroup::Store},
                                                Engine::Bind(this, std::move(take)), [answered] { answered(false); });
}

}  // namespace Quib
