#pragma once

#include <unordered_set>

#include "client/SortedMap.h"
#include "engine/core/Routine.h"
#include "source/Common/Assets/FibonacciBackoff.h"
#include "source/Common/Util/SharedGuard.h"
#include "source/Game/Inventory/InventoryFacade.h"
#include "source/Game/Inventory/InventoryItemsMessage.h"
#include "source/Game/Inventory/PlayerItemIndex.h"
#include "source/Game/Services/IClientSubService.h"

namespace Quib {

namespace Client {
struct TGameFeature;
struct TListPlayerModelsResponse;
struct TListSharedModelsResponse;
struct TPlayerGadget;
struct TRequestItemDrop;
}  // namespace Client
class FeatureItemService;
class GameItemService;
class GIItemDropEntity;
class GIPotion;
class IGadgetService;
struct LevelUpMessage;
struct PurchasedItemMessage;

// What the player owns. Changes from the server are copied into the existing objects, so code that holds an item sees
// its new values.
class InventoryService : public IClientSubService {
 public:
  using Item = std::shared_ptr<PlayerItem>;
  using Items = std::vector<Item>;
  using Drops = std::vector<std::shared_ptr<GIItemDropEntity>>;
  using Done = Engine::Callback<void()>;

  InventoryService(ClientServices& parent, Engine::Ref<FeatureItemService> featureService,
                   Engine::Ref<GameItemService> gameItemService);
  void Initialize() override;
  void AfterInitialize() override;

  // ---- Lookups, which never send a request

  // By the id in the catalogue. Returns the first of several items, or null if the player has none.
  Item GetItemByItemId(std::string_view itemId) const;
  Item GetItemByPlayerItemId(std::string_view playerItemId) const;
  template <class T>
  std::shared_ptr<T> GetItemByPlayerItemId(std::string_view playerItemId) const {
    return std::dynamic_pointer_cast<T>(GetItemByPlayerItemId(playerItemId));
  }
  Items GetItemsByItemId(const std::unordered_set<std::string>& itemIds) const;  // all player items of each
  const Items& GetItemsByType(EPlayerItemType type) const;  // the live list, which changes with the inventory
  template <class T>
  std::vector<std::shared_ptr<T>> GetItemsByType(EPlayerItemType type) const {
    std::vector<std::shared_ptr<T>> items;
    GetItemsByType(type, items);
    return items;
  }
  template <class T>
  void GetItemsByType(EPlayerItemType type, std::vector<std::shared_ptr<T>>& items) const {  // appends to `items`
    for (const Item& item : GetItemsByType(type)) {
      if (auto typed = std::dynamic_pointer_cast<T>(item)) items.push_back(std::move(typed));
    }
  }
  InventoryItemsMessage GetAllItems() const;
  // Code that changes them must also raise OnGameItemOverridesUpdatedForCharacter.
  InventoryFacade::ModelOverrides& GetGameItemOverrides() { return _gameItemOverrides; }
  void DispatchGameItemOverridesUpdatedForCharacter(const std::string& characterId) {
    OnGameItemOverridesUpdatedForCharacter.Raise(characterId);
  }
  Items GetRemovedItemsByType(EPlayerItemType type) const;          // what the server has removed, oldest first
  void RefreshRemovePlayerItemList(const PlayerItem& removedItem);  // removes it from that list

  // ---- Requests to the server. The callbacks are always called, after a failure without a result

  void UpdateSharedModels(Done onUpdate);
  void UpdatePlayerModels(Done onUpdate);        // also crates and gadgets, which a lost response may have contained
  void ForceRequestPlayerModels(Done onFinish);  // sent before all other calls
  // Wraps the failure callback of a call that pays or claims, and reloads the player's items. After a refusal, `failed`
  // is called at once; the reload is needed because the player may have spent the items on another device. After a lost
  // response, `failed` is called only after the reload, which shows whether the server has processed the call.
  FailureListener MakeFailureAfterReload(FailureListener failed);
  void RefreshItemByUniqueId(std::vector<std::string> itemIds, Engine::Callback<void(const Items&)> callback = {},
                             RequestQueue priority = RequestQueue::Default);
  void UpdateCrates(Engine::Callback<void(const Items&)> callback, Done errorCallback);
  void UpdateTrophies(Engine::Callback<void(const Items&)> callback);
  void RefreshCrateSlots(Done delivered = {});  // delivers the crates that are due; no callback after a failure
  void UpdatePaymentCounters(Done done = {});
  void RequestLiveOpsEventsUpdate(Done callback);
  void CleanUp();          // makes the server delete what is no longer needed
  void ClearCachedData();  // the next complete list replaces all items

  // ---- Changes. Those in responses are applied automatically (ClientServices::ChangesReceived)

  Items CacheUpdate(const Client::ParsedServiceResponse& response, bool sendMessage = true,
                    bool itemDropsAlreadyCached = false);
  Items CacheUpdate(const Items& receivedItems, const std::vector<std::string>& removedItemIds,
                    bool sendMessage = true);
  Items CacheUpdateForItemDropsOnly(const Client::ParsedServiceResponse& response, Items items = {},
                                    bool sendMessage = true);
  // For a reply that contains only some of the items.
  Items ApplyItems(const Client::TypedParsedServiceResponse<Client::TListPlayerModelsResponse>& reply);
  void UpdatePlayerItem(const Item& playerItem);  // replaces the item with the same id by this object
  void UpdateClientSidePlayerItemList(const Items& items, const std::vector<std::string>& removedItemIds);
  int32_t ConsumeItem(std::string_view itemId, int32_t quantity);  // returns what is left; 0 if the player has none
  int32_t AddItem(std::string_view itemId, int64_t quantity);
  void SetItemAmount(std::string_view itemId, int64_t quantity);
  void AddFeature(const std::string& featureId, EPlayerItemType playerItemType);
  void CachePlayerFeatures(const Client::SortedMap<Client::TGameFeature, bool>& featureMap);

  // ---- Predictions: items that the server is about to give

  using Quantities = std::unordered_map<std::string, int32_t>;  // by the catalogue's id
  Quantities AddPredictedItems(const Drops& items);             // returns the new amount of each item
  void AddPredictedXp(const GIItemDropEntity& itemDropEntity);
  void RemovePredictedItems(const Drops& items);
  void SyncPredictedPlayerItems();

  // ---- What the player does

  void RequestUpgradePlayerLevel(const std::string& recipeId, Done failed = {});
  void RequestUpgradeCharacterLevel(const std::string& characterId, const std::string& recipeId, Done failed = {});
  void RequestConsumePotions(const std::string& characterId, const std::string& recipeId,
                             const std::vector<std::shared_ptr<GIPotion>>& potions,
                             Engine::Callback<void(bool isDone)> callback);
  void RequestUnlockCharacter(const std::string& characterId, const std::string& recipeId);
  void RequestAssignCrate(const std::string& playerCrateId, const std::string& playerBankId,
                          const std::vector<std::string>& defenderIds);
  void RequestDiscardCrate(const std::string& playerCrateId);
  void RequestOpenCrate(const std::string& playerCrateId, const std::string& recipeId,
                        Engine::Callback<void(const Drops&)> onSuccess, Done onError);
  void RequestInstantOpenCrate(const std::string& playerCrateId, const std::string& recipeId,
                               Engine::Callback<void(const Drops&)> onSuccess, Done onError);

  Engine::Event<InventoryItemsMessage&> InventoryListeners;  // for the facade, which may remove items from the message
  // The items as the server has sent them. Calls that still wait may cost some of them.
  Engine::Event<const Items&> OnItemsReported;
  Engine::Event<const PurchasedItemMessage&> PurchaseListeners;
  Engine::Event<const std::string&> OnGameItemOverridesUpdatedForCharacter;
  Engine::Event<> OnRequestDropProcessFinished;  // all drops of a response are in the inventory
  Engine::Event<const std::vector<Client::TRequestItemDrop>&> OnRequestDrops;  // the drops of a response
  Engine::Callback<bool()> ShouldKeepAlliance;  // called when the server has removed the alliance
  Engine::Ref<InventoryFacade::PlayerExperienceFilter> ExperienceFilter;  // part of the facade
  bool HasFtueCompletedItem = false;                                      // the player has completed the intro

 private:
  using OwnedItems = Client::TListPlayerModelsResponse;
  using SharedItems = Client::TListSharedModelsResponse;

  // ---- Loading
  void RequestSharedModels(RequestQueue priority, Done onFinish);
  void RequestPlayerModels(RequestQueue priority, Done onFinish);
  void Reload();
  void ReloadLater();
  void ReloadAfterLostResponse();  // after a lost response that may have contained any change, also of gadgets
  void RunWhenCatalogueIsReady(Done callback);
  void RunWaitingForCatalogue();
  void StoreSharedModels(const Client::TypedParsedServiceResponse<SharedItems>& reply);
  void StorePlayerModels(const Client::TypedParsedServiceResponse<OwnedItems>& reply);
  void HandleLostItems();
  void UpdateTutorial(const OwnedItems& response);
  void Fail(const Done& onFinish);

  // ---- Changes
  void ApplyChanges(const Client::ParsedServiceResponse& reply);
  bool CheckOrder(const Client::ParsedServiceResponse& reply);  // false if the reply is outdated
  bool IsOutdated(const Client::ParsedServiceResponse& reply) const;
  bool StaysInAlliance(const PlayerItem& removed) const;
  void AddNewGadgets();
  void NotifyListeners(Items items, std::vector<std::string> removedItemIds = {}, bool isReloaded = false);

  // ---- What the player does
  template <class TCall, class T>
  void SendOnce(const T& record, EServiceErrorGroup group, ResponseListener<typename TCall::Response> done,
                Done failed = {});
  void CallAfterReload(Done callback);
  LevelUpMessage LevelUpIn(const Client::ParsedServiceResponse& reply) const;
  void AnnounceLevelUp(const LevelUpMessage& message);
  template <class TCall, class T>
  void OpenCrate(const std::string& playerCrateId, const std::string& recipeId,
                 Engine::Callback<void(const Drops&)> onSuccess, Done onError);

  PlayerItemIndex _items;
  Items _removedItems;
  InventoryFacade::ModelOverrides _gameItemOverrides;
  std::unordered_set<std::string> _claimedItems;  // recipes and characters for which a call is under way
  // Called after the next complete reload, to find out what a call without a response has changed.
  std::vector<Done> _afterReload;
  std::vector<Done> _waitingForCatalogue;  // wait for the catalogue, which some items need
  std::vector<std::shared_ptr<const Client::TPlayerGadget>> _newGadgets;  // dropped before their kind was known
  bool _hasPredictedXp = false;
  bool _nextListReplacesAll = false;      // the items may belong to another account
  bool _wereLost = false;                 // a response with the items was lost during the start
  double _startedAt = 0, _readAt = -1e9;  // real seconds; _readAt: the last complete reload
  struct Moment {
    int64_t ServerTime = 0, ReceivedAt = 0;
  } _newestReply;
  int64_t _reloadCoversUntil = 0;  // the current reload covers replies to requests sent before this time; 0: no reload
  // Every pending call for a complete list of the player's own items shares this pointer, so its use count tells
  // whether there are any.
  const SharedGuard _lists = std::make_shared<bool>();
  Engine::Ref<FeatureItemService> _featureService;
  Engine::Ref<GameItemService> _gameItemService;
  Engine::RoutineHandle _nextReload;
  // The pause before the next reload, in tens of seconds. Reset once both lists have arrived, the player's and the
  // crates'.
  FibonacciBackoff _pause;
  Engine::Ref<IGadgetService> _gadgetService;  // null if there are no gadgets
};

}  // namespace Quib
