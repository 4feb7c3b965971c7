#include "source/Features/Store/StoreSessionContext.h"

namespace Quib {

DESCRIBE(StoreSessionContextItem, void, StoreElement, StoreIdentifier);
DESCRIBE(StoreSessionContext, Engine::DataAsset, FallbackContext, StoreContexts);

EStoreIdentifier StoreSessionContext::GetContext(EStoreElement storeElement) const {
  for (auto item = StoreContexts.rbegin(); item != StoreContexts.rend(); ++item) {  // a later one replaces earlier ones
    if (item->StoreElement == storeElement) return item->StoreIdentifier;
  }
  return FallbackContext;
}

}  // namespace Quib
