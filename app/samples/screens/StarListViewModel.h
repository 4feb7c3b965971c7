#pragma once

#include "app/samples/screens/SkyFacade.h"
#include "source/Common/ViewModels/ViewModel.h"

namespace Quib::Samples {

// The home screen: all stars, and how many wishes are on their way.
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
