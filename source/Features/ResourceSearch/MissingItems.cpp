#include "source/Game/Inventory/MissingItems.h"

#include "source/Features/ResourceSearch/ResourceSearchFacade.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

void MissingItems::Find(const std::string& itemId, int32_t amount) {
  The<ResourceSearchFacade>()->FindResources(itemId, amount);
}
void MissingItems::Find(const std::vector<GIQuantifiedGameItemReference>& items) {
  The<ResourceSearchFacade>()->FindResources(items);
}
bool MissingItems::Find(EStoreElement storeElement, int32_t neededAmount) {
  return The<ResourceSearchFacade>()->FindResources(storeElement, neededAmount);
}

}  // namespace Quib
