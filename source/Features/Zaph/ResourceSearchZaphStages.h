#pragma once

#include "source/Features/Rewards/PlacesByItem.h"

namespace Quib {

class ZaphEventFacade;
class ZaphEventInfo;
class ZaphEventStageInfo;

// The open stages of running Zaph events that may bring an item, the hardest first. The facade of these events owns
// this object.
class ResourceSearchZaphStages : public PlacesByItem<ZaphEventStageInfo> {
 public:
  explicit ResourceSearchZaphStages(ZaphEventFacade& facade);
  void GetZaphStagesSources(const std::string& itemId, Places& stages) const;  // adds them

 private:
  using Event = std::shared_ptr<ZaphEventInfo>;
  void Collect(const std::vector<Event>& events);
  PlacesByRewardHash CollectStages(const Event& event) const;

  ZaphEventFacade& _facade;
};

}  // namespace Quib
