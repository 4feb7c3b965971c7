#pragma once

#include "source/Game/Services/IClientSubService.h"

namespace Quib {

class AssetFacade;
class GILiveOpsEvent;
class GIStoreOfferEvent;
class PlayerItemLiveOpsEvent;
class QueueService;
class StoreProduct;
struct ToonTagsEvent;

// The events that mark some characters, as the server has told them.
struct ToonTagsEventsData {
  std::map<std::string, std::shared_ptr<ToonTagsEvent>> ToonTagsEvents;  // by event
  int64_t DateOfFirstEventToEndInSeconds = INT64_MAX;                    // in truth milliseconds, the server's
};

// The events that the server opens for a while: when they change, and what advertises them.
class LiveOpsEventService : public IClientSubService {
 public:
  using IClientSubService::IClientSubService;
  using PlayerEvents = std::vector<std::shared_ptr<PlayerItemLiveOpsEvent>>;
  void Initialize() override { Status = EStatus::Ready; }
  void Setup(Engine::Ref<AssetFacade> /*assetFacade*/, Engine::Ref<QueueService> /*queueService*/) {
    Engine::NotBuilt("LiveOpsEventService::Setup");
  }

  bool IsFirstRequestReady = false;  // answered or failed

  bool RequestLiveOpsEventsUpdate(bool /*forceUpdate*/) {  // false: not now
    Engine::NotBuilt("LiveOpsEventService::RequestLiveOpsEventsUpdate");
  }
  PlayerEvents GetPlayerEvents() const { Engine::NotBuilt("LiveOpsEventService::GetPlayerEvents"); }
  bool CanHandleEvents() const { Engine::NotBuilt("LiveOpsEventService::CanHandleEvents"); }
  bool CanRetrievePlayerEvents() const { Engine::NotBuilt("LiveOpsEventService::CanRetrievePlayerEvents"); }
  bool IsTimedEventStateSupposedToChange(const PlayerItemLiveOpsEvent& /*event*/, int64_t /*serverTime*/) {
    Engine::NotBuilt("LiveOpsEventService::IsTimedEventStateSupposedToChange");
  }
  void UpdateLiveOpsItems() { Engine::NotBuilt("LiveOpsEventService::UpdateLiveOpsItems"); }

  // ---- Offers
  std::shared_ptr<GIStoreOfferEvent> GetEventByStoreProduct(
      const StoreProduct& /*product*/) const {  // none: no event's
    Engine::NotBuilt("LiveOpsEventService::GetEventByStoreProduct");
  }
  int32_t GetRemainingPurchases(const StoreProduct& /*product*/) const {  // -1: as many as he likes
    Engine::NotBuilt("LiveOpsEventService::GetRemainingPurchases");
  }
  bool HasNoPurchaseRestriction(const GILiveOpsEvent& /*event*/) const {
    Engine::NotBuilt("LiveOpsEventService::HasNoPurchaseRestriction");
  }

  // ---- Popups that advertise an event
  bool TryLoadInterstitialByEventGameItemId(const std::string& /*eventId*/) {
    Engine::NotBuilt("LiveOpsEventService::TryLoadInterstitialByEventGameItemId");
  }
  void ConfirmInterstitialAppearance(const std::string& /*eventId*/) {
    Engine::NotBuilt("LiveOpsEventService::ConfirmInterstitialAppearance");
  }

  void EvaluateToonsTagsEvents(Engine::Callback<void(const ToonTagsEventsData&)> /*known*/,
                               FailureListener /*failed*/) {
    Engine::NotBuilt("LiveOpsEventService::EvaluateToonsTagsEvents");
  }
};

}  // namespace Quib
