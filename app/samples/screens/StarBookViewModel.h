#pragma once

#include "app/samples/screens/SkyFacade.h"
#include "source/Game/Screens/Tabs.h"

namespace Quib::Samples {

ENUM(StarBookTab, Wishes = 1, Neighbours = 2);  // one bit each

// The book of stars: the screen around its pages.
class StarBookViewModel : public TabControllerViewModel {
 public:
  void HandleCreation() override;
  Engine::Any GetContext(int32_t tabId) override;

 private:
  Engine::Ref<SkyFacade> _sky;
  DESCRIBED(StarBookViewModel)
};

}  // namespace Quib::Samples
