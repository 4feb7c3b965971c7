#include "source/Features/LiveOps/LiveOpsEventService.h"

#include "framework/Frames/EventProxy.h"
#include "framework/Messaging/MessageRouter.h"
#include "protocol/character_tags.h"
#include "protocol/endpoints/engagement.h"
#include "source/Common/Localization/Localized.h"
#include "source/Common/Util/DeviceUtility.h"
#include "source/Features/LiveOps/InterstitialAppearancesCounter.h"
#include "source/Features/LiveOps/LiveOpsMessages.h"
#include "source/Features/LoginCalendar/LoginCalendarService.h"
#include "source/Features/Store/ShopFacade.h"
#include "source/Features/Store/StoreProduct.h"
#include "source/Features/Store/StoreService.h"
#include "source/Game/Catalogue/GameItemService.h"
#include "source/Game/Catalogue/Models/GILiveOpsEvents.h"
#include "source/Game/Catalogue/Models/GIStoreOfferEvent.h"
#include "source/Game/Inventory/InventoryService.h"
#include "source/Game/Inventory/Items/PlayerItemLiveOpsEvent.h"
#include "source/Game/Inventory/LevelUpMessage.h"
#include "source/Game/Scenes/QuibStateManager.h"
#include "source/Game/Screens/TutorialStatus.h"
#include "source/Game/Services/ClientServices.h"
#include "source/Game/Services/GlobalTimeService.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

using Morvent::MessageRouter;

static const ClientServices::Entry<LiveOpsEventService> _entry(39);

LiveOpsEventService::LiveOpsEventService(ClientServices& parent, Engine::Ref<InventoryService> inventoryService,
                                         Engine::Ref<GameItemService> gameItemService,
                                         Engine::Ref<GlobalTimeService> globalTimeService,
                                         Engine::Ref<StoreService> storeService,
                                         Engine::Ref<QuibStateManager> stateManager)
    : IClientSubService(parent),
      _inventoryService(std::move(inventoryService)),
      _gameItemService(std::move(gameItemService)),
      _globalTimeService(std::move(globalTimeService)),
      _storeService(std::move(storeService)),
      _stateManager(std::move(stateManager)),
      _playerEvents({}, Engine::Bind<&LiveOpsEventService::HandlePlayerEvents>(this), false),
      _interstitials(_playerEvents, _storeService) {}
LiveOpsEventService::~LiveOpsEventService() = default;

// ---- Initialization

void LiveOpsEventService::AfterInitialize() {
  _areServicesReady = true;
  BeginWhenReady();
}
void LiveOpsEventService::Setup(Engine::Ref<AssetFacade> assetFacade, Engine::Ref<QueueService> queueService) {
  _interstitials.Setup(std::move(assetFacade), std::move(queueService));
  _isSetUp = true;
  BeginWhenReady();
}

void LiveOpsEventService::BeginWhenReady() {
  if (!_areServicesReady || !_isSetUp) return;
  _inventoryService->GetItemsByType(EPlayerItemType::LiveOpsEvent, _playerEvents);
  _playerEvents.SetEnabled(true);
  _membership = FindMembership();
  ShowPlayerEvents(EUpdateEventFlag::Alliance);
  MessageRouter::AddListener<LevelUpMessage>(Engine::Bind<&LiveOpsEventService::HandleLevelUp>(this));
  MessageRouter::AddListener<InventoryItemsMessage>(Engine::Bind<&LiveOpsEventService::HandleInventory>(this));
  // After a sleep the device doesn't know how much time has passed. The server's response also corrects the time.
  Morvent::EventProxy::OnApplicationResumed.AddListener(Engine::Bind<&LiveOpsEventService::HandleAlarm>(this));
  RequestLiveOpsEventsUpdate(true);
  SetAlarm();
}

// ---- Requests to the server

static constexpr int64_t _minute = 60'000;

bool LiveOpsEventService::RequestLiveOpsEventsUpdate(bool forceUpdate) {
  if (!forceUpdate) {
    const double now = Engine::Time::UnscaledNow();
    if (_isRequesting || !CanHandleEvents() || now < _nextRequestAllowedAt) return false;
    _nextRequestAllowedAt = now + 1;
  }
  _isRequesting = true;
  _requestedAt = _globalTimeService->ServerTime();
  _inventoryService->RequestLiveOpsEventsUpdate(Engine::Bind<&LiveOpsEventService::HandleEvaluated>(this));
  return true;
}

void LiveOpsEventService::HandleEvaluated() {
  _isRequesting = false;
  SetAlarm();
  const bool isFirst = !std::exchange(IsFirstRequestReady, true);
  // The home screen may wait for this response: an offer that has just ended may have started again.
  MessageRouter::RaiseMessage(UpdateMerchandisingSlotsMessage());
  if (!isFirst) return;
  if (const Engine::Ref<LoginCalendarService> calendars = ServiceLookup()) calendars->EvaluateFirstTime();
}

// Sends a request when an event is due to change, and at least once a minute, since the server may open events that the
// game doesn't know yet. Changes that were due before the last request are skipped: if the server leaves such an event
// as it is, the requests would otherwise never stop. Changes during a battle are requested afterwards.
void LiveOpsEventService::SetAlarm() {
  const int64_t now = _globalTimeService->ServerTime();
  int64_t next = now + _minute;
  for (const auto& event : _playerEvents) {
    if (const int64_t change = event->GetDateToChangeState(); change > _requestedAt) next = std::min(next, change);
  }
  _nextChange.Set(std::max(next, now + 1000));
}
void LiveOpsEventService::HandleAlarm() {
  if (!RequestLiveOpsEventsUpdate(false)) SetAlarm();
}

void LiveOpsEventService::HandleLevelUp(const LevelUpMessage&) { RequestLiveOpsEventsUpdate(false); }

void LiveOpsEventService::HandleInventory(const InventoryItemsMessage& message) {
  HandleAlliance();
  if (std::ranges::any_of(message.Items,
                          [](const auto& item) { return item->Type == EPlayerItemType::LiveOpsEvent; })) {
    SetAlarm();
  }
}

bool LiveOpsEventService::IsTimedEventStateSupposedToChange(const PlayerItemLiveOpsEvent& timedEvent,
                                                            int64_t serverTime) {
  const int64_t change = timedEvent.GetDateToChangeState();
  if (change == -1 || serverTime < change) {
    _nextTimeEventsCanRequestUpdate.erase(timedEvent.PlayerItemId);
    return false;
  }
  const double now = Engine::Time::UnscaledNow();
  double& nextTime = _nextTimeEventsCanRequestUpdate[timedEvent.PlayerItemId];
  if (now < nextTime) return false;
  nextTime = now + 120;
  return true;
}

// ---- The player's events

bool LiveOpsEventService::CanHandleEvents() const {
  return TutorialStatus::IsCompleted() && _stateManager->CurrentState() == GameState::Home;
}
bool LiveOpsEventService::CanRetrievePlayerEvents() const {
  const GameState state = _stateManager->CurrentState();
  return state == GameState::AllianceWars || state == GameState::GiftGrab || CanHandleEvents();
}
LiveOpsEventService::PlayerEvents LiveOpsEventService::GetPlayerEvents() const {
  if (!CanRetrievePlayerEvents()) return {};
  return _playerEvents;
}

void LiveOpsEventService::HandlePlayerEvents() { ShowPlayerEvents(EUpdateEventFlag::All); }

void LiveOpsEventService::ShowPlayerEvents(EUpdateEventFlag changed) {
  std::ranges::sort(_playerEvents, [](const auto& one, const auto& other) { return one->CompareTo(*other) < 0; });
  if (!DeviceUtility::IsLowEndDevice()) _interstitials.Update();
  MessageRouter::RaiseMessage(LiveOpsEventsUpdatedMessage{changed});
}

// ---- The events of the player's alliance

AllianceMembership LiveOpsEventService::FindMembership() const {
  const auto own = _inventoryService->GetItemsByType<AllianceMembership>(EPlayerItemType::Alliance);
  return own.empty() ? AllianceMembership() : *own[0];
}

void LiveOpsEventService::HandleAlliance() {
  const AllianceMembership before = std::exchange(_membership, FindMembership());
  if (_membership == before) return;
  if (!_membership.AllianceId.empty() && _membership.AllianceId != before.AllianceId) UpdateLiveOpsItems();
  MessageRouter::RaiseMessage(LiveOpsEventsUpdatedMessage{EUpdateEventFlag::Alliance});
  RequestLiveOpsEventsUpdate(false);
}

void LiveOpsEventService::UpdateLiveOpsItems() {
  std::vector<std::string> ids;
  for (const auto& event : _gameItemService->GetGameItemsByType(GameItemType::LiveOpsEvent)) {
    if (std::dynamic_pointer_cast<GIAllianceEvent>(event)) ids.push_back(event->Id());
  }
  _inventoryService->RefreshItemByUniqueId(std::move(ids));
}

// ---- Offers

std::shared_ptr<GIStoreOfferEvent> LiveOpsEventService::GetEventByStoreProduct(const StoreProduct& product) const {
  return _gameItemService->GetGameItemById<GIStoreOfferEvent>(product.UniqueEventId);
}

int32_t LiveOpsEventService::GetRemainingPurchases(const StoreProduct& product) const {
  const auto event = GetEventByStoreProduct(product);
  const int32_t maximum = event ? event->GetMaxPurchasesForProductTag(product.Tag) : -1;
  return maximum > 0 ? std::max(maximum - product.PurchasesCount, 0) : -1;
}

bool LiveOpsEventService::HasNoPurchaseRestriction(const GILiveOpsEvent& event) const {
  const auto* offers = dynamic_cast<const GIStoreOfferEvent*>(&event);
  if (!offers) return true;
  const auto product = ShopFacade::GetProductForEvent(*offers);
  return product && GetRemainingPurchases(*product) != 0;
}

// ---- Popups that advertise an event

bool LiveOpsEventService::TryLoadInterstitialByEventGameItemId(const std::string& eventId) {
  const auto event = std::dynamic_pointer_cast<PlayerItemLiveOpsEvent>(_inventoryService->GetItemByItemId(eventId));
  if (event) _interstitials.TryLoad(*event);
  return event != nullptr;
}
std::pair<std::shared_ptr<Interstitial>, AssetHandleRef> LiveOpsEventService::GetNextLoadedInterstitial() const {
  return _interstitials.GetNextLoaded();
}
void LiveOpsEventService::ConfirmInterstitialAppearance(const std::string& eventId) {
  InterstitialAppearancesCounter::AddAppearancesCount(eventId);
  if (const auto event = _gameItemService->GetGameItemById<GILiveOpsEvent>(eventId)) _interstitials.Forget(*event);
}

// ---- Events that mark some characters

// An event that the server lists several times keeps the first description and the last list of characters.
static ToonTagsEventsData ReadToonTags(const Client::TListToonTagsResponse& response) {
  ToonTagsEventsData data;
  for (const Client::TToonTags& record : response.ActiveToonTags) {
    auto& event = data.ToonTagsEvents[record.EventId];
    if (!event) {
      event = std::make_shared<ToonTagsEvent>();
      event->EventInfo = {.EventId = record.EventId,
                          .Title = Localized(record.TitleLocalizationKey),
                          .Description = Localized(record.DescriptionLocalizationKey),
                          .AssetPath = record.AssetPath,
                          .RecurrenceEnd = record.RecurrenceEnd};
    }
    event->CharactersHashId = {record.AffectedToons.begin(), record.AffectedToons.end()};
    const int64_t end = record.RecurrenceEnd;
    if (end > 0) data.DateOfFirstEventToEndInSeconds = std::min(data.DateOfFirstEventToEndInSeconds, end);
  }
  return data;
}

void LiveOpsEventService::EvaluateToonsTagsEvents(Engine::Callback<void(const ToonTagsEventsData&)> callback,
                                                  FailureListener failed) {
  const auto handleResponse = [callback](const Client::TListToonTagsResponse& response) {
    callback(ReadToonTags(response));
  };
  Call<Client::GetToonTags>({}, handleResponse, std::move(failed));
}

}  // namespace Quib
