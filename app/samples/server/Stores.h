#pragma once

#include "app/samples/server/Endpoint.h"
#include "protocol/conversion_purchases.h"
#include "protocol/money_purchases.h"

namespace Quib::Samples {

// The state of the stores that all players share.
struct Stores {
  std::map<std::string, Client::TEPurchaseProductResultCode> Refusals;  // by path: the result of the next call
  std::set<std::string> Receipts;                                       // receipts whose goods were delivered
};

// Delivers an offer that the player has paid for by watching a video.
void SellForVideo(ServerCall& call, const std::string& offerId, Client::TPurchaseConversionProductResponse& response);
// Returns how often that player has bought the product.
int32_t PurchasesOf(ServerPlayer& player, const std::string& productId);

}  // namespace Quib::Samples
