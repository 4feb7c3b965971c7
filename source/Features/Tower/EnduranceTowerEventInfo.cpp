#include "source/Features/Tower/EnduranceTowerEventInfo.h"

#include "protocol/tower_state.h"

namespace Quib {

EnduranceTowerRules::EnduranceTowerRules(const Client::TEnduranceTowerRules& record)
    : Id(record.Id),
      Name(record.Name),
      MainReviveIngredientCurve(record.MainReviveIngredientCurve),
      SecondaryReviveIngredientCurve(record.SecondaryReviveIngredientCurve) {}

EnduranceTowerPlayerEventInfo::EnduranceTowerPlayerEventInfo(const Client::TPlayerEnduranceTowerEvent& record)
    : EventId(record.EventId), StartDate(record.StartDate), EndDate(record.EndDate) {}

EnduranceTowerEventStoreOffers::EnduranceTowerEventStoreOffers(const Client::TOfferCardsFloors& record)
    : EventId(record.EventId) {
  for (const auto& [floorId, offers] : record.OfferCardsByFloorId) {
    auto& events = StoreOfferEventsByFloorId[floorId];
    for (const auto& [_, eventId] : offers.OfferCardsByPriority) events.push_back(eventId);
  }
}

}  // namespace Quib
