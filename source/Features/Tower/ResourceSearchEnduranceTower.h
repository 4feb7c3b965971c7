#pragma once

#include "source/Features/Rewards/PlacesByItem.h"

namespace Quib {

class EnduranceTowerEventInfo;
class EnduranceTowerFacade;

// The open towers with a stage that may bring an item. The facade of the towers owns this object.
class ResourceSearchEnduranceTower : public PlacesByItem<EnduranceTowerEventInfo> {
 public:
  explicit ResourceSearchEnduranceTower(EnduranceTowerFacade& facade);
  void GetEnduranceTowersSources(const std::string& itemId, Places& towers) const;  // adds them

 private:
  void HandleEvaluation();
  static PlacesByRewardHash Collect(const std::shared_ptr<EnduranceTowerEventInfo>& event);

  EnduranceTowerFacade& _facade;
};

}  // namespace Quib
