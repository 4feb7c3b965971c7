#pragma once

#include <vector>

#include "client/SortedMap.h"
#include "source/Game/Catalogue/Models/GIQuantifiedGameItemReference.h"

namespace Quib {

namespace Client {
struct TQuantifiedGameItemReferenceCurve;
}

// A price that changes with each step, such as a purchase, a level or a revival.
class GIPaymentItemCurve {
 public:
  using Price = std::vector<GIQuantifiedGameItemReference>;
  Client::SortedMap<int32_t, Price> PaymentItems;  // by step; steps may be missing

  GIPaymentItemCurve() = default;
  explicit GIPaymentItemCurve(const Client::TQuantifiedGameItemReferenceCurve& record);

  bool IsEmpty() const { return PaymentItems.empty(); }
  const GIQuantifiedGameItemReference* GetFirstItem() const;  // of the first step; null if it costs nothing
  int32_t GetTotalCost(int32_t currentPurchases) const;       // after that many purchases; the curve must not be empty
  std::string ToString() const;                               // for logs
  bool operator==(const GIPaymentItemCurve&) const = default;
};

}  // namespace Quib
