#pragma once

#include "source/Features/Store/PurchaseResults.h"

namespace Quib {

// Tells the player how a purchase has ended: what it has brought, or what went wrong.
struct StoreResultHandler {
  static void HandleTransactionResult(const PurchaseTransactionResult& result, bool isMobileStoreReady);
  // crate: the crate that was bought, or null.
  static void HandleConversionResult(const PurchaseProductResult& result,
                                     const std::shared_ptr<PlayerItemCrate>& crate);
};

}  // namespace Quib
