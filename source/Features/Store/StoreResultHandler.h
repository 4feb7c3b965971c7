#pragma once

#include "source/Features/Store/PurchaseResults.h"

namespace Quib {

// Shows the player how a purchase has ended: the goods, or what went wrong.
struct StoreResultHandler {
  static void HandleTransactionResult(const PurchaseTransactionResult& result, bool isMobileStoreReady);
  // crate: the crate that was bought, or null.
  static void HandleConversionResult(const PurchaseProductResult& result,
                                     const std::shared_ptr<PlayerItemCrate>& crate);
};

}  // namespace Quib
