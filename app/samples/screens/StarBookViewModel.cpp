#include "app/samples/screens/StarBookViewModel.h"

#include "source/Game/Services/ServiceLookup.h"

namespace Quib::Samples {

DESCRIBE(StarBookViewModel, TabControllerViewModel);

void StarBookViewModel::HandleCreation() {
  TabControllerViewModel::HandleCreation();
  _sky = The<SkyFacade>();
  _sky->WishesChanged.Add(Engine::Bind<&StarBookViewModel::RefreshActiveTabs>(this));
}

Engine::Any StarBookViewModel::GetContext(int32_t tabId) {
  if (StarBookTab(tabId) == StarBookTab::Wishes) return _sky->Wishes();
  return StarList(_sky->Stars().begin(), _sky->Stars().begin() + 5);
}

}  // namespace Quib::Samples
