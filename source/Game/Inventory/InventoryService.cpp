// Loads the player's items from the server, and finds them for the rest of the game.

#include "source/Game/Inventory/InventoryService.h"

#include "engine/core/Time.h"
#include "framework/Frames/EventProxy.h"
#include "protocol/endpoints/economy.h"
#include "protocol/endpoints/engagement.h"
#include "protocol/endpoints/platform.h"
#include "protocol/feature_switches.h"
#include "protocol/game_models.h"
#include "protocol/player_characters.h"
#include "protocol/player_models.h"
#include "protocol/shared_crates.h"
#include "protocol/tutorial.h"
#include "source/Common/Errors/ServiceErrorFactory.h"
#include "source/Game/Analytics/AnalyticsManager.h"
#include "source/Game/Catalogue/FeatureItemService.h"
#include "source/Game/Catalogue/GameItemService.h"
#include "source/Game/Catalogue/Models/GIResources.h"
#include "source/Game/Inventory/IGadgetService.h"
#include "source/Game/Inventory/PlayerList.h"
#include "source/Game/Scenes/QuibStateManager.h"
#include "source/Game/Services/ClientServices.h"

namespace Quib {

using namespace Client;

static const ClientServices::Entry<InventoryService> _entry(5);

InventoryService::InventoryService(ClientServices& parent, Engine::Ref<FeatureItemService> featureService,
                                   Engine::Ref<GameItemService> gameItemService)
    : IClientSubService(parent),
      _featureService(std::move(featureService)),
      _gameItemService(std::move(gameItemService)) {
  _pause.SetMaximumWaitingTime(13);
  parent.ChangesReceived.Add(Engine::Bind<&InventoryService::ApplyChanges>(this));
  parent.ChangesLost.Add(Engine::Bind<&InventoryService::ReloadAfterLostResponse>(this));
  _gameItemService->OnListModelsReceived.Add(Engine::Bind<&InventoryService::RunWaitingForCatalogue>(this));
  _featureService->OnFeaturesReceived.Add(Engine::Bind(
      this, [this](const FeatureItemService::Response& response) { CachePlayerFeatures(response->FeatureMap); }));
}

// ---- The start

void InventoryService::Initialize() {
  _gameItemOverrides.clear();
  Status = EStatus::Requesting;
  _startedAt = Engine::Time::Real();
  RequestSharedModels(RequestQueue::Default, Engine::Bind(this, [this] {
                        if (Status == EStatus::Requesting) RequestPlayerModels(RequestQueue::Default, {});
                      }));
}

void InventoryService::AfterInitialize() {
  _gadgetService = ServiceLookup();
  if (_gadgetService) _gadgetService->OnGadgetListLoaded.Add(Engine::Bind<&InventoryService::AddNewGadgets>(this));
}

void InventoryService::RunWhenCatalogueIsReady(Done callback) {
  if (_gameItemService->Status == EStatus::Ready && _waitingForCatalogue.empty()) return callback();
  _waitingForCatalogue.push_back(std::move(callback));
}

void InventoryService::RunWaitingForCatalogue() {
  for (const Done& callback : std::exchange(_waitingForCatalogue, {})) callback();
}

// ---- Loading

void InventoryService::RequestSharedModels(RequestQueue priority, Done onFinish) {
  auto handleReply = [this, onFinish](const TypedParsedServiceResponse<TListSharedModelsResponse>& reply) {
    StoreSharedModels(reply);
    onFinish();
  };
  Call<ListSharedModels>(
      SharedItems(), {.Group = EServiceErrorGroup::Inventory, .Priority = priority, .IsNeededToStart = true},
      Engine::Bind(this, std::move(handleReply)), Engine::Bind(this, [this, onFinish] { Fail(onFinish); }));
}

void InventoryService::RequestPlayerModels(RequestQueue priority, Done onFinish) {
  auto handleReply = [this, onFinish, list = _lists](const TypedParsedServiceResponse<OwnedItems>& reply) mutable {
    list.reset();
    if (Status != EStatus::Ready) {
      Status = EStatus::Initializing;
      AnalyticsManager::Instance().TrackListPlayerModelsRequest(Engine::Time::Real() - _startedAt, "ListPlayerModels");
    }
    // An outdated response is dropped. The caller then waits for the next one, which has been requested already.
    reply.IsBodyMissing ? RunWhenCatalogueIsReady(onFinish) : _afterReload.push_back(onFinish);
    StorePlayerModels(reply);
  };
  Call<ListPlayerModels>(TListPlayerModelsRequest(),
                         {.Group = EServiceErrorGroup::Inventory, .Priority = priority, .IsNeededToStart = true},
                         Engine::Bind(this, std::move(handleReply)),
                         Engine::Bind(this, [this, onFinish] { Fail(onFinish); }));
}

void InventoryService::Fail(const Done& onFinish) {
  if (Status == EStatus::Ready) {
    ReloadLater();  // until then the known items stay valid
  } else {
    Status = EStatus::Error;
  }
  onFinish();
}

// Of these types, the server lists only the items that the player still has.
static const std::set<EPlayerItemType> _listedTypes{
    EPlayerItemType::CharacterPiece, EPlayerItemType::Currency, EPlayerItemType::Material,
    EPlayerItemType::Potion,         EPlayerItemType::Token,    EPlayerItemType::LiveOpsEvent,
    EPlayerItemType::DeliverySlot,   EPlayerItemType::Alliance, EPlayerItemType::Store};
// Of these types, a player never loses an item, but another account may have none.
static const std::set<EPlayerItemType> _keptTypes{EPlayerItemType::Bank, EPlayerItemType::Character,
                                                  EPlayerItemType::Region, EPlayerItemType::PlayerTitle};

void InventoryService::StorePlayerModels(const TypedParsedServiceResponse<OwnedItems>& reply) {
  if (reply.IsBodyMissing) return HandleLostItems();
  // Another list has been requested already. A reload now would make that one outdated in turn, and so on without end.
  if (Status == EStatus::Ready && IsOutdated(reply) && _lists.use_count() > 1) return;
  if (!CheckOrder(reply) && Status == EStatus::Ready) return;
  RunWhenCatalogueIsReady(Engine::Bind(this, [this, response = reply.ServiceResponse()] {
    const OwnedItems& owned = response ? *response : OwnedItems::None();
    UpdateTutorial(owned);
    Items items = PlayerList::Read(owned, *_gameItemService);
    std::vector<std::string> gone;
    if (!items.empty()) {
      std::set<EPlayerItemType> types = _listedTypes;
      if (_nextListReplacesAll) types.insert(_keptTypes.begin(), _keptTypes.end());
      gone = _items.LeftOutBy(items, std::move(types));
    }
    items = CacheUpdate(items, gone, false);
    // Every player has some items. So the response must be wrong, and the known items may belong to another account.
    if (items.empty() && _nextListReplacesAll) ReloadLater();
    // The removed items belonged to another account.
    if (!items.empty() && std::exchange(_nextListReplacesAll, false)) _removedItems.clear();
    UpdatePaymentCounters();
    CachePlayerFeatures(_featureService->GetFeatureMap());
    Status = EStatus::Ready;
    NotifyListeners(items, std::move(gone), true);
    OnItemsReported.Raise(items);
    for (const Done& callback : std::exchange(_afterReload, {})) callback();
  }));
}

// The player waits for the items during the start, so an error is shown if they are lost twice.
void InventoryService::HandleLostItems() {
  if (Status == EStatus::Ready || !std::exchange(_wereLost, true)) return ReloadLater();
  Status = EStatus::Error;
  NotifyCriticalError(*ServiceErrorFactory::GetServiceErrorByContext(EServiceErrorGroup::Inventory, nullptr, nullptr));
}

void InventoryService::StoreSharedModels(const TypedParsedServiceResponse<SharedItems>& reply) {
  if (reply.IsBodyMissing) return ReloadLater();
  if (!CheckOrder(reply) && Status == EStatus::Ready) return;
  RunWhenCatalogueIsReady(Engine::Bind(this, [this, response = reply.ServiceResponse()] {
    const Items crates = PlayerList::Read(response ? *response : SharedItems::None(), *_gameItemService);
    CacheUpdate(crates, _items.LeftOutBy(crates, {EPlayerItemType::Crate}), Status == EStatus::Ready);
  }));
}

// Reloads the items when only the server knows what the player has. Retries until it succeeds, without a message.
void InventoryService::Reload() {
  Morvent::EventProxy::StopCoroutine(_nextReload);  // this call replaces it
  _readAt = Engine::Time::Real();
  const CallRules soon{.Priority = RequestQueue::High, .IsNeededToStart = true};
  // Loads the lists one after the other. If calls don't wait for each other, the second response could arrive first,
  // and the other one would count as outdated.
  const auto requestOwnItems = [this, soon](bool hasCrates) {
    auto handleReply = [this, hasCrates, list = _lists](const TypedParsedServiceResponse<OwnedItems>& reply) mutable {
      list.reset();
      if (hasCrates && !reply.IsBodyMissing) _pause.Reset();
      StorePlayerModels(reply);
    };
    Call<ListPlayerModels>(TListPlayerModelsRequest(), soon, Engine::Bind(this, std::move(handleReply)),
                           Engine::Bind<&InventoryService::ReloadLater>(this));
  };
  const auto handleSharedItems = [this, requestOwnItems](const TypedParsedServiceResponse<SharedItems>& reply) {
    StoreSharedModels(reply);
    requestOwnItems(!reply.IsBodyMissing);
  };
  const auto handleFailure = [this, requestOwnItems] {
    ReloadLater();
    requestOwnItems(false);
  };
  Call<ListSharedModels>(SharedItems(), soon, Engine::Bind(this, handleSharedItems), Engine::Bind(this, handleFailure));
}
void InventoryService::ReloadAfterLostResponse() {
  if (_gadgetService) _gadgetService->MarkListOutdated();
  Reload();
}
void InventoryService::ReloadLater() {
  const auto read = [this] {
    _pause.IncrementWaitingTime();  // only now, because both lists of one reload may fail
    Reload();
  };
  Morvent::EventProxy::StopCoroutine(_nextReload);
  _nextReload =
      Morvent::EventProxy::InvokeLater(Engine::Seconds(10 * _pause.CurrentWaitingTime()), Engine::Bind(this, read));
}

void InventoryService::UpdateTutorial(const OwnedItems& response) {
  const auto& tutorials = response.PlayerTutorialConfigListResponse->PlayerTutorialConfigList;
  if (!HasFtueCompletedItem && !tutorials.empty()) {
    const std::vector<std::string>& done = tutorials[0].CompletedGroupTags;
    HasFtueCompletedItem = std::ranges::find(done, "INTRO") != done.end();
  }
}

// ---- Reloading

void InventoryService::UpdateSharedModels(Done onUpdate) {
  RequestSharedModels(RequestQueue::High, std::move(onUpdate));
}
void InventoryService::UpdatePlayerModels(Done onUpdate) {
  if (_gadgetService) _gadgetService->MarkListOutdated();
  const auto requestOwnItems = [this, onUpdate = std::move(onUpdate)] {
    RequestPlayerModels(RequestQueue::High, onUpdate);
  };
  UpdateSharedModels(Engine::Bind(this, requestOwnItems));
}
void InventoryService::ForceRequestPlayerModels(Done onFinish) {
  RequestPlayerModels(RequestQueue::Immediate, std::move(onFinish));
}

FailureListener InventoryService::MakeFailureAfterReload(FailureListener failed) {
  return Engine::Bind(this, [this, failed = std::move(failed)](const ErrorResponse& error) {
    if (!error.IsRefusal()) return UpdatePlayerModels([failed, error] { failed(error); });
    failed(error);
    ReloadAfterLostResponse();
  });
}

void InventoryService::RefreshItemByUniqueId(std::vector<std::string> itemIds,
                                             Engine::Callback<void(const Items&)> callback, RequestQueue priority) {
  auto game = Glidan::ServiceFactory::Instance().Resolve<QuibStateManager>(true);
  if (game && game->IsInVadovState()) return callback({});
  TListPlayerModelsByIdsRequest request;
  request.PlayerModelIds = std::move(itemIds);
  auto handleReply = [this, callback](const TypedParsedServiceResponse<OwnedItems>& reply) {
    callback(ApplyItems(reply));
  };
  Call<ListPlayerModelsByIds>(request,
                              {.Group = EServiceErrorGroup::Inventory, .Priority = priority, .ShouldReportOnce = true},
                              Engine::Bind(this, std::move(handleReply)), [callback] { callback({}); });
}

InventoryService::Items InventoryService::ApplyItems(const TypedParsedServiceResponse<OwnedItems>& reply) {
  const bool isNewest = CheckOrder(reply);
  const auto response = reply.ServiceResponse();
  Items items = PlayerList::Read(response ? *response : OwnedItems::None(), *_gameItemService);
  for (const Item& item : items) {
    const Item held = isNewest ? nullptr : GetItemByPlayerItemId(item->PlayerItemId);  // keeps the newer amount
    if (held) item->Quantity = held->Quantity;
  }
  items = CacheUpdate(items, {});
  OnItemsReported.Raise(items);
  return items;
}

void InventoryService::UpdateCrates(Engine::Callback<void(const Items&)> callback, Done errorCallback) {
  auto handleReply = [this, callback,
                      errorCallback](const TypedParsedServiceResponse<TListSharedCrateResponse>& reply) {
    if (reply.IsBodyMissing) return errorCallback();
    if (!CheckOrder(reply)) return errorCallback();
    TListSharedModelsResponse shared;
    if (const auto response = reply.ServiceResponse()) shared.SharedCrateListResponse = *response;
    const Items crates = PlayerList::Read(shared, *_gameItemService);
    callback(CacheUpdate(crates, _items.LeftOutBy(crates, {EPlayerItemType::Crate})));
  };
  Call<ListSharedCrates>(TListSharedCrateRequest(), {}, Engine::Bind(this, std::move(handleReply)),
                         std::move(errorCallback));
}

void InventoryService::UpdateTrophies(Engine::Callback<void(const Items&)> callback) {
  for (const auto& model : _gameItemService->GetGameItemsByType(GameItemType::Currency)) {
    auto currency = dynamic_cast<const GICurrency*>(model.get());
    if (!currency || currency->Behaviour() != CurrencyBehaviour::Trophy) continue;
    return RefreshItemByUniqueId({currency->Id()}, std::move(callback));
  }
  callback({});
}

// If the response is lost, the server won't report the delivery again. So all items are reloaded, without a message.
void InventoryService::RefreshCrateSlots(Done delivered) {
  const auto handleFailure = [this](const ErrorResponse& error) {
    if (!error.IsRefusal()) Reload();
  };
  Call<HandleCrateDelivery>({.AfterLostResponse = CallRules::FailThenReload}, std::move(delivered),
                            Engine::Bind(this, handleFailure));
}

void InventoryService::UpdatePaymentCounters(Done done) {
  auto handleReply = [this, done](const TypedParsedServiceResponse<TPlayerEnergyPaymentCounters>& reply) {
    // These counters are part of every reload. If an outdated response were processed here, it would cause another
    // reload, and so on without end.
    if (!IsOutdated(reply)) _parent.PassOnChanges(reply);
    TListPlayerModelsResponse owned;
    if (const auto response = reply.ServiceResponse()) {
      owned.PlayerCounterPlayerPaymentListResponse->PlayerCounterPlayerPaymentList =
          response->PlayerCounterPlayerPayment;
    }
    CacheUpdate(PlayerList::Read(owned, *_gameItemService), {}, false);
    done();
  };
  Call<ListPlayerEnergyPaymentCounters>({.ShouldApplyChanges = false}, Engine::Bind(this, std::move(handleReply)),
                                        std::move(done));
}

void InventoryService::RequestLiveOpsEventsUpdate(Done callback) {
  Call<EvaluateLiveOpsEvents>({.Priority = RequestQueue::High}, callback, callback);
}

void InventoryService::CleanUp() { Call<Clean>(); }

// Keeps the items until the next response. If none came, the player would otherwise have nothing at all.
void InventoryService::ClearCachedData() {
  _nextListReplacesAll = true;
  _gameItemOverrides.clear();
}

// ---- Lookups

InventoryService::Item InventoryService::GetItemByItemId(std::string_view itemId) const {
  const Items& items = _items.OfItem(itemId);
  return items.empty() ? nullptr : items[0];
}
InventoryService::Item InventoryService::GetItemByPlayerItemId(std::string_view playerItemId) const {
  return _items.ById(playerItemId);
}
InventoryService::Items InventoryService::GetItemsByItemId(const std::unordered_set<std::string>& itemIds) const {
  Items items;
  for (const std::string& itemId : itemIds) {
    const Items& found = _items.OfItem(itemId);
    items.insert(items.end(), found.begin(), found.end());
  }
  return items;
}
const InventoryService::Items& InventoryService::GetItemsByType(EPlayerItemType type) const {
  return _items.OfType(type);
}
InventoryItemsMessage InventoryService::GetAllItems() const {
  return {.InventoryReloaded = true, .Items = _items.All(), .RemovedItemIds = {}};
}

InventoryService::Items InventoryService::GetRemovedItemsByType(EPlayerItemType type) const {
  Items removed;
  std::ranges::copy_if(_removedItems, std::back_inserter(removed),
                       [type](const Item& item) { return item->Type == type; });
  return removed;
}
void InventoryService::RefreshRemovePlayerItemList(const PlayerItem& removedItem) {
  auto found = std::ranges::find_if(_removedItems, [&](const Item& item) { return *item == removedItem; });
  if (found != _removedItems.end()) _removedItems.erase(found);
}

}  // namespace Quib
