#include "source/Game/Catalogue/Models/GILiveOpsEvent.h"

#include <algorithm>

#include "protocol/merchandising.h"
#include "source/Game/Catalogue/Models/Merchandising.h"
#include "source/Game/Inventory/InventoryService.h"

namespace Quib {

static std::shared_ptr<Merchandising> OfSameClass(const GILiveOpsEvent::Merchandisings& all, const Merchandising& one) {
  auto found = std::ranges::find_if(all, [&](const auto& other) { return typeid(*other) == typeid(one); });
  return found == all.end() ? nullptr : *found;
}

// Updates the existing elements from a newer catalogue, so that code that holds one sees the new values.
void GILiveOpsEvent::Advertise(const std::shared_ptr<const Elements>& elements) {
  const Merchandisings before = std::exchange(_merchandisings, {});
  for (const auto& [kind, element] : *elements) {
    const Merchandising::Element shared(elements, &element);
    auto merchandising = MerchandisingConsts::ToMerchandising(this, kind, shared);
    if (!merchandising || OfSameClass(_merchandisings, *merchandising)) continue;
    if (auto known = OfSameClass(before, *merchandising)) {
      known->SetElement(kind, shared, this);
      merchandising = known;
    }
    _merchandisings.push_back(merchandising);
  }
}

bool GILiveOpsEvent::Contains(const Merchandising& merchandising) const {
  return std::ranges::any_of(_merchandisings, [&](const auto& one) { return one.get() == &merchandising; });
}

std::shared_ptr<PlayerItem> GILiveOpsEvent::TryGetPlayerItem(const InventoryService& inventoryService) const {
  return inventoryService.GetItemByItemId(Id());
}

}  // namespace Quib
