#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/core/Error.h"

namespace Quib {

class GILiveOpsEvent;
class PlayerItemLiveOpsEvent;
class StoreProduct;
struct ToonTagsEventInfo;

// The events that the server opens for a while, as the player stands in them.
class LiveOpsEventFacade : public Engine::Object {
 public:
  bool IsStoreInitialized() const {  // the device's store knows its prices
    Engine::NotBuilt("LiveOpsEventFacade::IsStoreInitialized");
  }
  bool HasNoPurchaseRestriction(const GILiveOpsEvent& /*event*/) const {
    Engine::NotBuilt("LiveOpsEventFacade::HasNoPurchaseRestriction");
  }
  std::shared_ptr<PlayerItemLiveOpsEvent> GetPlayerEventByCampaignId(const std::string& /*campaignId*/) const {
    Engine::NotBuilt("LiveOpsEventFacade::GetPlayerEventByCampaignId");  // none: it doesn't run for him
  }
  virtual std::shared_ptr<PlayerItemLiveOpsEvent> GetPlayerEventForStoreProduct(const StoreProduct& /*product*/) const {
    Engine::NotBuilt("LiveOpsEventFacade::GetPlayerEventForStoreProduct");  // none: it is offered at all times
  }
  int32_t GetTimeRemainingToChangeState(const PlayerItemLiveOpsEvent& /*playerEvent*/) const {  // seconds; -1: never
    Engine::NotBuilt("LiveOpsEventFacade::GetTimeRemainingToChangeState");
  }
  virtual int32_t GetRemainingPurchases(const StoreProduct& /*product*/) const {  // -1: as many as he likes
    Engine::NotBuilt("LiveOpsEventFacade::GetRemainingPurchases");
  }
  virtual int32_t ToonTagsEventsCount() const { Engine::NotBuilt("LiveOpsEventFacade::ToonTagsEventsCount"); }
  bool ShowFeaturedCategories() const { return ToonTagsEventsCount() > 0; }
  virtual void GetEventInfosByCharacterHashIdNonAlloc(const std::string& /*characterId*/,  // those that mark him
                                                      std::vector<ToonTagsEventInfo>& /*infos*/) const {
    Engine::NotBuilt("LiveOpsEventFacade::GetEventInfosByCharacterHashIdNonAlloc");
  }

 protected:
  LiveOpsEventFacade() = default;
};

}  // namespace Quib
