#pragma once

#include "app/samples/server/Answer.h"
#include "protocol/money_purchases.h"

namespace Quib::Samples {

// What the shops do besides selling.
struct Stores {
  std::map<std::string, Client::TEPurchaseProductResultCode> Refusals;  // of the next call of that path
  std::set<std::string> Receipts;                                       // that have brought their goods
};

// How often that player has bought it.
int32_t PurchasesOf(ServerPlayer& player, const std::string& productId);

}  // namespace Quib::Samples
