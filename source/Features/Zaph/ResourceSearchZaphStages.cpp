#include "source/Features/Zaph/ResourceSearchZaphStages.h"

#include "source/Features/Zaph/ZaphEventFacade.h"
#include "source/Features/Zaph/ZaphEventInfo.h"
#include "source/Features/Zaph/ZaphEventStageInfo.h"

namespace Quib {

ResourceSearchZaphStages::ResourceSearchZaphStages(ZaphEventFacade& facade) : _facade(facade) {
  facade.OnZaphEventListUpdated.Add(Engine::Bind<&ResourceSearchZaphStages::Collect>(this));
  const auto collectOne = Engine::Bind(this, [this](const Event& event) { Collect({event}); });
  facade.OnZaphEventStateUpdated.Add(collectOne);
  facade.OnZaphStagesCacheUpdated.Add(collectOne);
  facade.OnZaphStageStatusUpdated.Add(Engine::Bind(this, [this](const std::shared_ptr<ZaphEventStageInfo>& stage) {
    Collect({stage->RelatedEvent->shared_from_this()});
  }));
}

void ResourceSearchZaphStages::Collect(const std::vector<Event>& events) {
  Groups groups;
  for (const Event& event : events) groups[event->Id] = CollectStages(event);
  Update(std::move(groups));
}

ResourceSearchZaphStages::PlacesByRewardHash ResourceSearchZaphStages::CollectStages(const Event& event) const {
  PlacesByRewardHash places;
  if (event->State != ELiveOpsEventState::Started) return places;
  const auto& stages = _facade.GetCachedStages(event);
  for (auto stage = stages.rbegin(); stage != stages.rend(); ++stage) {
    const std::string& hash = (*stage)->GetRewardHash();
    if ((*stage)->IsUnlocked() && !hash.empty()) places[hash].push_back(*stage);
  }
  return places;
}

void ResourceSearchZaphStages::GetZaphStagesSources(const std::string& itemId, Places& stages) const {
  for (const Event& event : _facade.GetCachedEvents()) AddPlaces(event->Id, itemId, stages);
}

}  // namespace Quib
