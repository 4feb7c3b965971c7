#pragma once

#include "source/Common/ViewModels/ViewModelOf.h"
#include "source/Features/Tower/EnduranceTowerEventInfo.h"

namespace Quib {

// A tower that gives what the player looks for.
class EnduranceTowerFindResourcesItemViewModel : public ViewModelOf<EnduranceTowerEventInfo> {
 public:
  PropertyBinding<std::string> TowerTitle, TowerShortTitle;  // the long one is empty where it tells no more
  PropertyBinding<std::string> TowerImagePath;

  void OnShow() override;
  void GoToTower();

 private:
  std::string _enduranceTowerIconPath;
  DESCRIBED(EnduranceTowerFindResourcesItemViewModel)
};

}  // namespace Quib
