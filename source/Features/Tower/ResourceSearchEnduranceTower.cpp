#include "source/Features/Tower/ResourceSearchEnduranceTower.h"

#include "source/Features/Tower/EnduranceTowerEventInfo.h"
#include "source/Features/Tower/EnduranceTowerFacade.h"
#include "source/Features/Tower/EnduranceTowerInfo.h"

namespace Quib {

ResourceSearchEnduranceTower::ResourceSearchEnduranceTower(EnduranceTowerFacade& facade) : _facade(facade) {
  facade.OnEnduranceTowerCacheEvaluationUpdated.Add(
      Engine::Bind<&ResourceSearchEnduranceTower::HandleEvaluation>(this));
  HandleEvaluation();
}

void ResourceSearchEnduranceTower::HandleEvaluation() {
  std::map<std::string, std::shared_ptr<EnduranceTowerEventInfo>> events;
  std::set<std::string> ids;
  for (const auto& event : _facade.GetSortedActiveEventInfos()) {
    events[event->Id()] = event;
    ids.insert(event->Id());
  }
  Follow(ids, [&](const std::string& id) { return Collect(events[id]); });
}

ResourceSearchEnduranceTower::PlacesByRewardHash ResourceSearchEnduranceTower::Collect(
    const std::shared_ptr<EnduranceTowerEventInfo>& event) {
  PlacesByRewardHash towers;
  if (!event->EnduranceTower) return towers;
  for (const auto& floor : event->EnduranceTower->Floors) {
    for (const auto& stage : floor->Stages) {
      for (const std::string& hash : {stage->RewardHash, stage->StashRewardHash}) {
        if (!hash.empty()) towers[hash] = {event};
      }
    }
  }
  return towers;
}

void ResourceSearchEnduranceTower::GetEnduranceTowersSources(const std::string& itemId, Places& towers) const {
  for (const auto& event : _facade.GetSortedActiveEventInfos()) {
    Places found;
    AddPlaces(event->Id(), itemId, found);
    if (!found.empty()) towers.push_back(event);  // the event's current record
  }
}

}  // namespace Quib
