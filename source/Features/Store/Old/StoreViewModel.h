#pragma once

#include "source/Common/ViewModels/InitializableViewModel.h"

namespace Quib {

class PlayerItemStore;
class StoreProduct;
struct StoreContextUpdate;

// The screen of the older store: everything that the current store sells.
class StoreViewModel : public InitializableViewModel {
 public:
  PropertyBinding<std::vector<std::shared_ptr<StoreProduct>>> ProductsBinding;

  void Initialize() override;
  void OnShow() override;

 private:
  void HandleStore(const StoreContextUpdate& update);
  void SetupStore(const std::shared_ptr<PlayerItemStore>& store);
  DESCRIBED(StoreViewModel)
};

}  // namespace Quib
