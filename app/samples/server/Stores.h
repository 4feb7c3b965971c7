#pragma once

#include "app/samples/server/Answer.h"
#include "protocol/conversion_purchases.h"
#include "protocol/money_purchases.h"

namespace Quib::Samples {

// What the shops do besides selling.
struct Stores {
  std::map<std::string, Client::TEPurchaseProductResultCode> Refusals;  // the answer to the next call of that path
  std::set<std::string> Receipts;                                       // receipts whose goods were delivered
};

// Gives what an offer brings that was paid by a video.
void SellForVideo(Visit& visit, const std::string& offerId, Client::TPurchaseConversionProductResponse& told);
// How often that player has bought the product.
int32_t PurchasesOf(ServerPlayer& player, const std::string& productId);

}  // namespace Quib::Samples
