#include "source/Game/Catalogue/Models/GIBaseProduct.h"

#include "protocol/item_references.h"

namespace Quib {

static const std::string _noText;

GIBaseProduct::GIBaseProduct() : _hashReference(&_noText), _iconUrl(&_noText) {}

GIBaseProduct::Items GIBaseProduct::PurchasedItems() const {
  return _purchasedItems ? Items(_purchasedItems->begin(), _purchasedItems->end()) : Items();
}

std::optional<GIQuantifiedGameItemReference> GIBaseProduct::GetPurchasedItemById(std::string_view id) const {
  for (auto& item : PurchasedItems()) {
    if (item.ItemId == id) return std::move(item);
  }
  return std::nullopt;
}

}  // namespace Quib
