#pragma once

#include "source/Common/ViewModels/ViewModelOf.h"
#include "source/Features/Tower/EnduranceTowerEventInfo.h"

namespace Quib {

// A tower that gives what the player looks for.
class EnduranceTowerFindResourcesItemViewModel : public ViewModelOf<EnduranceTowerEventInfo> {
 public:
  // TowerTitle is empty where it would say the same as the short one.
  PropertyBinding<std::string> TowerTitle, TowerShortTitle;
  PropertyBinding<std::string> TowerImagePath;

  void OnShow() override;
  void GoToTower();

 private:
  std::string _enduranceTowerIconPath;
  DESCRIBED(EnduranceTowerFindResourcesItemViewModel)
};

}  // namespace Quib
