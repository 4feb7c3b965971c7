#pragma once

#include <memory>

namespace Quib {

class PlayerItemCrate;
class PlayerItemStore;
struct PurchasingServiceInitializedMessage {};  // the app store's prices are known
struct StoreContextUpdate {
  std::shared_ptr<PlayerItemStore> CurrentStore;  // may be none
};
struct CrateBoughtMessage {
  std::shared_ptr<PlayerItemCrate> Crate;
};

}  // namespace Quib
