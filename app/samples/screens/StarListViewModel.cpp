#include "app/samples/screens/StarListViewModel.h"

#include "source/Game/Services/ServiceLookup.h"

namespace Quib::Samples {

DESCRIBE(StarListViewModel, ViewModel, Stars, WishCount);

void StarListViewModel::HandleCreation() {
  ViewModel::HandleCreation();
  _sky = The<SkyFacade>();
  _sky->WishesChanged.Add(Engine::Bind<&StarListViewModel::ShowWishCount>(this));
  Stars = _sky->Stars();
  ShowWishCount();
}

void StarListViewModel::ShowWishCount() { WishCount = int32_t(_sky->Wishes().size()); }

}  // namespace Quib::Samples
