#include "source/Game/Catalogue/Models/GIPaymentItemCurve.h"

#include "protocol/item_references.h"

namespace Quib {

GIPaymentItemCurve::GIPaymentItemCurve(const Client::TQuantifiedGameItemReferenceCurve& record) {
  for (const auto& [step, items] : record.PaymentItems) PaymentItems[step] = Price(items.begin(), items.end());
}

const GIQuantifiedGameItemReference* GIPaymentItemCurve::GetFirstItem() const {
  return IsEmpty() || PaymentItems.begin()->second.empty() ? nullptr : &PaymentItems.begin()->second[0];
}

int32_t GIPaymentItemCurve::GetTotalCost(int32_t currentPurchases) const {
  const auto& steps = PaymentItems.Entries();
  return steps.at(std::min(size_t(currentPurchases), steps.size() - 1)).second.at(0).Amount;
}

std::string GIPaymentItemCurve::ToString() const {
  std::string steps;
  for (const auto& [step, price] : PaymentItems) {
    std::string items;
    for (const auto& item : price) items += (items.empty() ? "" : ",") + item.ToString();
    steps += std::to_string(step) + "=[" + items + "],\n";
  }
  return "[GIPaymentItemCurve: PaymentItems=" + steps + "]";
}

}  // namespace Quib
