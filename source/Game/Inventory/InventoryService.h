#pragma once

#include <unordered_set>

#include "client/SortedMap.h"
#include "engine/core/Routine.h"
#include "source/Common/Assets/FibonacciBackoff.h"
#include "source/Common/Util/Held.h"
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

// What the player owns. A change of the server's touches what it names: whoever holds an item sees its new values.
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

  // ---- Looking up: never a request

  // `itemId` is the catalogue's. Of several items the first; none: the player has none.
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
  void GetItemsByType(EPlayerItemType type, std::vector<std::shared_ptr<T>>& items) const {  // adds to them
    for (const Item& item : GetItemsByType(type)) {
      if (auto typed = std::dynamic_pointer_cast<T>(item)) items.push_back(std::move(typed));
    }
  }
  InventoryItemsMessage GetAllItems() const;
  // Whoever changes them raises OnGameItemOverridesUpdatedForCharacter.
  InventoryFacade::ModelOverrides& GetGameItemOverrides() { return _gameItemOverrides; }
  void DispatchGameItemOverridesUpdatedForCharacter(const std::string& characterId) {
    OnGameItemOverridesUpdatedForCharacter.Raise(characterId);
  }
  Items GetRemovedItemsByType(EPlayerItemType type) const;          // what the server has taken away, oldest first
  void RefreshRemovePlayerItemList(const PlayerItem& removedItem);  // forgets that one of them

  // ---- Asking the server; whoever waits is always answered, after a failure with nothing

  void UpdateSharedModels(Done onUpdate);
  void UpdatePlayerModels(Done onUpdate);        // crates and gadgets, too: a lost answer may have brought some
  void ForceRequestPlayerModels(Done onFinish);  // before all other calls
  // For a call that pays or claims: if it fails, the player's items are read anew. A refusal is told at once: he may
  // have spent on another device what this one still shows. Without an answer `failed` is called only after the
  // reading, because only the server knows whether it has acted.
  FailureListener AfterReadingAnew(FailureListener failed);
  void RefreshItemByUniqueId(std::vector<std::string> itemIds, Engine::Callback<void(const Items&)> callback = {},
                             RequestQueue priority = RequestQueue::Default);
  void UpdateCrates(Engine::Callback<void(const Items&)> callback, Done errorCallback);
  void UpdateTrophies(Engine::Callback<void(const Items&)> callback);
  void RefreshCrateSlots(Done delivered = {});  // brings the crates that are due; a failure isn't told
  void UpdatePaymentCounters(Done answered = {});
  void RequestLiveOpsEventsUpdate(Done callback);
  void CleanUp();          // has the server drop what is of no more use
  void ClearCachedData();  // the next complete list replaces all items

  // ---- Changes. What a call has changed comes by itself (ClientServices::ChangesReceived)

  Items CacheUpdate(const Client::ParsedServiceResponse& response, bool sendMessage = true,
                    bool itemDropsAlreadyCached = false);
  Items CacheUpdate(const Items& receivedItems, const std::vector<std::string>& removedItemIds,
                    bool sendMessage = true);
  Items CacheUpdateForItemDropsOnly(const Client::ParsedServiceResponse& response, Items items = {},
                                    bool sendMessage = true);
  // The reply tells of some items only.
  Items TakeItems(const Client::TypedParsedServiceResponse<Client::TListPlayerModelsResponse>& reply);
  void UpdatePlayerItem(const Item& playerItem);  // puts this very object in the place of the one with its id
  void UpdateClientSidePlayerItemList(const Items& items, const std::vector<std::string>& removedItemIds);
  int32_t ConsumeItem(std::string_view itemId, int32_t quantity);  // what is left; 0: the player has none
  int32_t AddItem(std::string_view itemId, int64_t quantity);
  void SetItemAmount(std::string_view itemId, int64_t quantity);
  void AddFeature(const std::string& featureId, EPlayerItemType playerItemType);
  void CachePlayerFeatures(const Client::SortedMap<Client::TGameFeature, bool>& featureMap);

  // ---- Predictions: what the server is about to give

  using Quantities = std::unordered_map<std::string, int32_t>;  // by the catalogue's id
  Quantities AddPredictedItems(const Drops& items);             // how many of each the player has then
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

  Engine::Event<InventoryItemsMessage&> InventoryListeners;  // the facade, which may take items out
  Engine::Event<const Items&> OnItemsTold;  // as the server has told them; calls that still wait may cost some of them
  Engine::Event<const PurchasedItemMessage&> PurchaseListeners;
  Engine::Event<const std::string&> OnGameItemOverridesUpdatedForCharacter;
  Engine::Event<> OnRequestDropProcessFinished;  // all that an answer has dropped is among the player's items
  Engine::Event<const std::vector<Client::TRequestItemDrop>&> OnRequestDrops;  // what an answer has dropped
  Engine::Callback<bool()> KeepsAlliance;                                      // although a list has none
  Engine::Ref<InventoryFacade::PlayerExperienceFilter> ExperienceFilter;       // the facade's
  bool HasFtueCompletedItem = false;                                           // the player has been through the intro

 private:
  using OwnedItems = Client::TListPlayerModelsResponse;
  using SharedItems = Client::TListSharedModelsResponse;

  // ---- Loading
  void RequestSharedModels(RequestQueue priority, Done onFinish);
  void RequestPlayerModels(RequestQueue priority, Done onFinish);
  void ReadAnew();
  void ReadAnewLater();
  void ReadLostChanges();  // an answer is lost that may have told of anything, also of gadgets
  void OnceCatalogueIsReady(Done take);
  void TakeEarlyAnswers();
  void TakeSharedModels(const Client::TypedParsedServiceResponse<SharedItems>& reply);
  void TakePlayerModels(const Client::TypedParsedServiceResponse<OwnedItems>& reply);
  void HandleLostItems();
  void UpdateTutorial(const OwnedItems& answer);
  void Fail(const Done& onFinish);

  // ---- Changes
  void TakeChanges(const Client::ParsedServiceResponse& reply);
  bool CheckOrder(const Client::ParsedServiceResponse& reply);  // false: it is overtaken
  bool IsOvertaken(const Client::ParsedServiceResponse& reply) const;
  bool StaysInAlliance(const PlayerItem& removed) const;
  void TakeNewGadgets();
  void Tell(Items items, std::vector<std::string> removedItemIds = {}, bool isReloaded = false);

  // ---- What the player does
  template <class TCall, class T>
  void SendOnce(const T& record, EServiceErrorGroup group, AnswerListener<typename TCall::Answer> done,
                Done failed = {});
  void LookOnceRead(Done look);
  LevelUpMessage LevelUpIn(const Client::ParsedServiceResponse& reply) const;
  void AnnounceLevelUp(const LevelUpMessage& message);
  template <class TCall, class T>
  void OpenCrate(const std::string& playerCrateId, const std::string& recipeId,
                 Engine::Callback<void(const Drops&)> onSuccess, Done onError);

  PlayerItemIndex _items;
  Items _removedItems;
  InventoryFacade::ModelOverrides _gameItemOverrides;
  std::unordered_set<std::string> _claimedItems;  // recipes and characters for which a call is under way
  // Called after the next complete reading, to see what a call without an answer has changed.
  std::vector<Done> _onceRead;
  std::vector<Done> _earlyAnswers;  // answers that wait for the catalogue, without which some items can't be made
  std::vector<std::shared_ptr<const Client::TPlayerGadget>> _newGadgets;  // dropped before anybody knew their kind
  bool _hasPredictedXp = false;
  bool _nextListReplacesAll = false;      // the items may be another account's
  bool _wereLost = false;                 // an answer with the items, at the start
  double _startedAt = 0, _readAt = -1e9;  // real seconds; the last time that all was read anew
  struct Moment {
    int64_t ServerTime = 0, CameAt = 0;
  } _newestAnswer;
  int64_t _readAnewSince = 0;  // what was asked for before is being read anew; 0: nothing is
  // Each call for a complete list of the player's own items holds it, too, until the answer is there.
  const Held _lists = std::make_shared<bool>();
  Engine::Ref<FeatureItemService> _featureService;
  Engine::Ref<GameItemService> _gameItemService;
  Engine::RoutineHandle _nextReading;
  // Before the next reading, in tens of seconds. Short again once both lists have come, the player's and the crates'.
  FibonacciBackoff _pause;
  Engine::Ref<IGadgetService> _gadgetService;  // none: there are no gadgets
};

}  // namespace Quib
