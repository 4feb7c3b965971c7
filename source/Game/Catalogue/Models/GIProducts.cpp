#include "source/Game/Catalogue/Models/GIProducts.h"

#include <algorithm>

#include "source/Common/Util/StringUtils.h"

namespace Quib {

bool GIConversionProduct::IgnoreQuantityCap() const {
  return std::ranges::any_of(Data().PurchasedItems, [](const auto& item) { return bool(item.IgnoreQuantityCap); });
}

std::string GIConversionProduct::ToString() const {
  return StringUtils::TryFormat("[GIConversionProduct: Base={0}, PaymentItemCurve={1}]", GIBaseProduct::ToString(),
                                PaymentItemCurve().ToString());
}

}  // namespace Quib
