#include "source/Features/Store/PurchaseResults.h"

#include <gtest/gtest.h>

#include "protocol/purchase_log.h"

namespace Quib {
namespace {

TEST(PurchaseResultsTest, UnknownPurchaseStatesAreIgnored) {
  using Client::TEStorePurchaseLogState;
  EXPECT_EQ(EStorePurchaseLogStateUtils::From(TEStorePurchaseLogState::REQUESTED), EStorePurchaseLogState::Requested);
  EXPECT_EQ(EStorePurchaseLogStateUtils::From(TEStorePurchaseLogState::DELIVERED), EStorePurchaseLogState::Delivered);
  for (int32_t unknown : {-1, 4, 99}) {
    EXPECT_FALSE(EStorePurchaseLogStateUtils::From(TEStorePurchaseLogState(unknown))) << unknown;
  }
}

}  // namespace
}  // namespace Quib
