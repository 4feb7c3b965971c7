#pragma once

#include "source/Features/LiveOps/LiveOpsInterstitials.h"
#include "source/Features/LiveOps/ToonTagsEvent.h"
#include "source/Game/Inventory/AllianceMembership.h"
#include "source/Game/Inventory/Items/UpToDatePlayerItemTypeList.h"
#include "source/Game/Services/IClientSubService.h"
#include "source/Game/Services/ServerAlarm.h"

namespace Quib {

class GameItemService;
class GIStoreOfferEvent;
class GlobalTimeService;
class InventoryService;
class QuibStateManager;
class StoreProduct;
enum class EUpdateEventFlag : int32_t;
struct LevelUpMessage;

// The events that the server opens for a limited time: when they change, and what advertises them. The player's
// progress in each event is an item of the inventory, which each response of the server updates.
class LiveOpsEventService : public IClientSubService {
 public:
  using PlayerEvents = std::vector<std::shared_ptr<PlayerItemLiveOpsEvent>>;

  LiveOpsEventService(ClientServices& parent, Engine::Ref<InventoryService> inventoryService,
                      Engine::Ref<GameItemService> gameItemService, Engine::Ref<GlobalTimeService> globalTimeService,
                      Engine::Ref<StoreService> storeService, Engine::Ref<QuibStateManager> stateManager);
  ~LiveOpsEventService() override;
  void Initialize() override { Status = EStatus::Ready; }
  void AfterInitialize() override;
  // Called once, by the facade.
  void Setup(Engine::Ref<AssetFacade> assetFacade, Engine::Ref<QueueService> queueService);

  bool IsFirstRequestReady = false;  // whether the first request has succeeded or failed

  bool RequestLiveOpsEventsUpdate(bool forceUpdate);  // false: not now
  PlayerEvents GetPlayerEvents() const;  // in the order in which they are shown; none while events may not be shown
  const PlayerEvents& GetAllPlayerEvents() const { return _playerEvents; }  // also while they may not be shown
  bool CanHandleEvents() const;
  bool CanRetrievePlayerEvents() const;
  // Returns whether the event's next phase is overdue. True at most once in two minutes, so that requests aren't sent
  // too often.
  bool IsTimedEventStateSupposedToChange(const PlayerItemLiveOpsEvent& timedEvent, int64_t serverTime);
  void UpdateLiveOpsItems();  // the alliance's events

  // ---- Offers
  std::shared_ptr<GIStoreOfferEvent> GetEventByStoreProduct(const StoreProduct& product) const;  // null: no event's
  int32_t GetRemainingPurchases(const StoreProduct& product) const;                              // -1 for no limit
  bool HasNoPurchaseRestriction(const GILiveOpsEvent& event) const;

  // ---- Popups that advertise an event
  bool TryLoadInterstitialByEventGameItemId(const std::string& eventId);  // false: the player has no such event
  std::pair<std::shared_ptr<Interstitial>, AssetHandleRef> GetNextLoadedInterstitial() const;  // nulls: there is none
  void ConfirmInterstitialAppearance(const std::string& eventId);

  void EvaluateToonsTagsEvents(Engine::Callback<void(const ToonTagsEventsData&)> callback, FailureListener failed);

 private:
  void BeginWhenReady();
  void HandleEvaluated();
  void SetAlarm();
  void HandleAlarm();
  void HandlePlayerEvents();
  void ShowPlayerEvents(EUpdateEventFlag changed);
  void HandleInventory(const InventoryItemsMessage& message);
  void HandleLevelUp(const LevelUpMessage&);
  AllianceMembership FindMembership() const;
  void HandleAlliance();

  Engine::Ref<InventoryService> _inventoryService;
  Engine::Ref<GameItemService> _gameItemService;
  Engine::Ref<GlobalTimeService> _globalTimeService;
  Engine::Ref<StoreService> _storeService;
  Engine::Ref<QuibStateManager> _stateManager;

  UpToDatePlayerItemTypeList<PlayerItemLiveOpsEvent> _playerEvents;
  AllianceMembership _membership;
  LiveOpsInterstitials _interstitials;
  bool _areServicesReady = false, _isSetUp = false;  // events are handled once both are true

  ServerAlarm _nextChange{Engine::Bind<&LiveOpsEventService::HandleAlarm>(this)};
  int64_t _requestedAt = 0;  // server time of the last request: changes that were due by then have been checked
  bool _isRequesting = false;
  double _nextRequestAllowedAt = 0;                                         // in Engine::Time::UnscaledNow()
  std::unordered_map<std::string, double> _nextTimeEventsCanRequestUpdate;  // the same, by the id of the player's item
};

}  // namespace Quib
