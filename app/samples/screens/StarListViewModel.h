#pragma once

#include "app/samples/screens/SkyFacade.h"
#include "source/Common/ViewModels/ViewModel.h"

namespace Quib::Samples {

// The home screen: all stars, and the number of wishes.
class StarListViewModel : public ViewModel {
 public:
  PropertyBinding<StarList> Stars;
  PropertyBinding<int32_t> WishCount;

  void HandleCreation() override;

 private:
  void ShowWishCount();

  Engine::Ref<SkyFacade> _sky;
  DESCRIBED(StarListViewModel)
};

}  // namespace Quib::Samples
