#pragma once

#include "protocol/live_ops_events.h"
#include "source/Game/Catalogue/Models/GILiveOpsEvent.h"
#include "source/Game/Catalogue/Models/GIPaymentItemCurve.h"

namespace Quib {

namespace Client {
struct TOfferCardsFloors;
struct TPlayerEnduranceTowerEvent;
}  // namespace Client
class EnduranceTowerInfo;

// The price of reviving a character, by how often the character was revived. A player who can't pay the main price is
// offered the secondary one.
struct EnduranceTowerRules {
  std::string Id, Name;
  GIPaymentItemCurve MainReviveIngredientCurve, SecondaryReviveIngredientCurve;

  EnduranceTowerRules() = default;
  explicit EnduranceTowerRules(const Client::TEnduranceTowerRules& record);
};

// An event during which a tower is open.
class EnduranceTowerEventInfo
    : public CatalogueItem<Client::TEnduranceTowerLiveOpsEvent, GameItemType::LiveOpsEvent, GILiveOpsEvent> {
 public:
  std::shared_ptr<EnduranceTowerInfo> EnduranceTower;  // set by the code that creates this object

  int64_t StartDate() const { return Data().StartDate; }  // server time in milliseconds
  int64_t ClaimDate() const { return Data().ClaimDate; }
  int64_t EndDate() const { return Data().EndDate; }
  const Quib::EnduranceTowerRules& EnduranceTowerRules() const { return _rules; }

 protected:
  void Prepare() override { _rules = Quib::EnduranceTowerRules(Data().EnduranceTowerRules); }

 private:
  Quib::EnduranceTowerRules _rules;
};

// An event that is open for the player.
struct EnduranceTowerPlayerEventInfo {
  std::string EventId;
  int64_t StartDate = 0, EndDate = 0;

  EnduranceTowerPlayerEventInfo() = default;
  explicit EnduranceTowerPlayerEventInfo(const Client::TPlayerEnduranceTowerEvent& record);
};

// The store's offers that are shown on the floors of a tower.
struct EnduranceTowerEventStoreOffers {
  std::string EventId;
  // In the order in which they are offered.
  std::unordered_map<std::string, std::vector<std::string>> StoreOfferEventsByFloorId;

  EnduranceTowerEventStoreOffers() = default;
  explicit EnduranceTowerEventStoreOffers(const Client::TOfferCardsFloors& record);
};

}  // namespace Quib
