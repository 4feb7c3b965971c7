#include "source/Features/GiftGrab/GiftGrabFacade.h"

#include <cstdlib>

#include "framework/Messaging/MessageRouter.h"
#include "framework/UI/UIManager.h"
#include "protocol/error_codes.h"
#include "source/Common/Errors/ServiceErrors.h"
#include "source/Common/Storage/PlayerPrefsPersistenceService.h"
#include "source/Common/Util/StringUtils.h"
#include "source/Features/GiftGrab/GiftGrabConfig.h"
#include "source/Features/GiftGrab/GiftGrabConstants.h"
#include "source/Features/GiftGrab/GiftGrabRefreshQueueCommand.h"
#include "source/Features/GiftGrab/GiftGrabStates.h"
#include "source/Features/GiftGrab/GiftGrabStatus.h"
#include "source/Features/ResourceSearch/ResourceSearchFacade.h"
#include "source/Game/Catalogue/DataModelUpdated.h"
#include "source/Game/Catalogue/FeatureItemService.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Dialogs/ActionDialogHelper.h"
#include "source/Game/Inventory/InventoryFacade.h"
#include "source/Game/Inventory/InventoryMessages.h"
#include "source/Game/Queue/ChangeStateQueueCommand.h"
#include "source/Game/Queue/QueueService.h"
#include "source/Game/Screens/BackButtonFacade.h"
#include "source/Game/Screens/UIManagerUtils.h"
#include "source/Game/Screens/UIStateConstants.h"
#include "source/Game/Services/GlobalTimeFacade.h"
#include "source/Game/Services/InitializeInventoryFacade.h"
#include "source/Game/Services/ServerCountdown.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

using Morvent::MessageRouter;
using Morvent::UIManager;
using State = UIStateConstants;

static const InitializeInventoryFacade::Entry<GiftGrabFacade> _entry(55);

static constexpr float _refreshInterval = 600;  // seconds
static constexpr int32_t _dialogLayer = 1;

GiftGrabFacade::GiftGrabFacade(Engine::Ref<GiftGrabService> giftGrabService, Engine::Ref<QuibStateManager> stateManager,
                               Engine::Ref<GlobalTimeFacade> globalTimeFacade,
                               Engine::Ref<InventoryFacade> inventoryFacade,
                               Engine::Ref<BackButtonFacade> backButtonFacade)
    : _giftGrabService(std::move(giftGrabService)),
      _stateManager(std::move(stateManager)),
      _globalTimeFacade(std::move(globalTimeFacade)),
      _inventoryFacade(std::move(inventoryFacade)),
      _backButtonFacade(std::move(backButtonFacade)),
      _refresh(TimedExecution::Create(Engine::Bind<&GiftGrabFacade::Refresh>(this))),
      _endOfPeriod(Engine::Bind<&GiftGrabFacade::RefreshStatusAfterRun>(this)) {
  UIManager::Instance().OnAfterViewStateChange.Add(Engine::Bind<&GiftGrabFacade::InviteFromOtherScreen>(this));
  if (_inventoryFacade->IsPlayerFeatureAvailable(PlayerFeatureType::GiftGrab)) {
    StartRefresh(true);
  } else {
    MessageRouter::AddListener<FeatureUnlockedMessage>(Engine::Bind<&GiftGrabFacade::HandleFeatureUnlocked>(this));
    MessageRouter::AddListener<DataModelUpdated>(Engine::Bind<&GiftGrabFacade::HandleDataModelUpdated>(this));
  }
}

bool GiftGrabFacade::IsPlaying() const { return _stateManager->CurrentState() == GameState::GiftGrab; }

// The game's screen only works in its own scene. If another screen opens it without that scene, the player gets the
// invitation instead.
void GiftGrabFacade::InviteFromOtherScreen(const std::string&, const std::string& screen, int32_t, const Engine::Any&) {
  if (screen != GiftGrabStates::GIFT_GRAB || IsPlaying()) return;
  UIManager::Instance().ChangeState(State::HOME);
  if (_status) UIManager::Instance().ChangeState(GiftGrabStates::GIFT_GRAB_INTRO_POPUP);
}

// ---- Refreshing

void GiftGrabFacade::HandleFeatureUnlocked(const FeatureUnlockedMessage& message) {
  if (message.Feature != EPlayerItemType::GiftGrabUnlocker) return;
  MessageRouter::RemoveListener<FeatureUnlockedMessage>(Engine::Bind<&GiftGrabFacade::HandleFeatureUnlocked>(this));
  StartRefresh(false);
}
void GiftGrabFacade::HandleDataModelUpdated(const DataModelUpdated&) {
  if (_inventoryFacade->IsPlayerFeatureAvailable(PlayerFeatureType::GiftGrab)) StartRefresh(false);
}

void GiftGrabFacade::StartRefresh(bool isUnrestricted) {
  _refresh->SetDelay(_refreshInterval);
  _refresh->Start();
  RequestConfig(isUnrestricted, {}, {});
  RequestEvaluateGiftGrab(isUnrestricted);
}

// The status changes only through the player's own runs and at the end of a period, so it is requested only if it is
// missing or outdated.
void GiftGrabFacade::Refresh() {
  RequestConfig(false, {}, {});
  const bool isKnown = _status && !FeatureAccessDenied && _status->NextReset > _globalTimeFacade->ServerTime();
  if (!isKnown) RefreshStatusAfterRun();
}

void GiftGrabFacade::RequestConfig(bool isUnrestricted, Done callback, Done failed) {
  const auto mark = _configCalls.Begin();
  if (!mark) return failed();
  const auto applyConfig = [this, mark, callback = std::move(callback), failed](const Config& config) {
    if (config->StagesList.empty()) return failed();  // rules without stages can't be played
    _config = config;
    OnGiftGrabConfigUpdated.Raise(config);
    TryDisplayFirstLoginPopup();
    callback();
  };
  _giftGrabService->RequestConfig(Engine::Bind(this, applyConfig), std::move(failed), isUnrestricted);
}

void GiftGrabFacade::RequestEvaluateGiftGrab(bool isUnrestricted) {
  _giftGrabService->RequestEvaluate(Engine::Bind<&GiftGrabFacade::ApplyStatus>(this),
                                    Engine::Bind<&GiftGrabFacade::HandleRefusedStatus>(this), isUnrestricted);
}

void GiftGrabFacade::RefreshStatusAfterRun() {
  if (!IsPlaying()) return RequestEvaluateGiftGrab(false);
  const auto queue = The<QueueService>();
  if (queue->QueueContainsCommand<GiftGrabRefreshQueueCommand>()) return;
  queue->Enqueue(std::make_shared<GiftGrabRefreshQueueCommand>(EQueuePriority::Action_GiftGrabRefresh));
}

void GiftGrabFacade::ApplyStatus(const Status& status) {
  // During a run the status must stay: only the response to entering contains the run.
  if (IsPlaying()) return RefreshStatusAfterRun();
  _status = status;
  FeatureAccessDenied = false;
  if (status->NextReset > _globalTimeFacade->ServerTime()) {
    _endOfPeriod.Set(status->NextReset);
  } else {
    _endOfPeriod.Clear();
  }
  OnGiftGrabPlayerStatusUpdated.Raise(status);
  TryDisplayFirstLoginPopup();
}
void GiftGrabFacade::HandleRefusedStatus(const ServerError* error) {
  if (!error || error->ServerErrorType != Client::TECustomErrorType::ERROR_GIFT_GRAB_ACCESS_DENIED) return;
  FeatureAccessDenied = true;
  OnGiftGrabPlayerStatusUpdated.Raise(nullptr);
}

void GiftGrabFacade::SetupTimerForCurrentEvent(ServerCountdown& clock) const {
  if (_status) clock.Set(_status->NextReset);
}

// Shown once in each period.
void GiftGrabFacade::TryDisplayFirstLoginPopup() const {
  using Preferences = PlayerPrefsPersistenceService;
  static constexpr const char* shownUntil = "already_displayed_gift_grab_intro_login_popup";
  static constexpr int32_t layer = 2;
  if (!_config || !_status || !_config->ShowFirstLoginPopup || _status->TimesPlayed > 0) return;
  if (_globalTimeFacade->ServerTime() < std::strtoll(Preferences::GetString(shownUntil).c_str(), nullptr, 10)) return;
  Preferences::SetString(shownUntil, std::to_string(_status->NextReset));
  const auto queue = The<QueueService>();
  queue->Enqueue(std::make_shared<ChangeStateFromHomeScreenCommand>(
      GiftGrabStates::GIFT_GRAB_FIRST_LOGIN_POPUP, EQueuePriority::UIState_GiftGrabFirstLoginPopup, false, layer));
}

// ---- Entering

// Requests the status first, because the player may have played on another device meanwhile, so that the next run has a
// price.
void GiftGrabFacade::TryToEnterGiftGrab(Entered entered, Failed failed) {
  if (!_status || IsPlaying()) return EnterWithKnownStatus(entered, failed);
  const auto enter = [this, entered, failed, lock = UIManagerUtils::Lock()] { EnterWithKnownStatus(entered, failed); };
  const auto handleStatus = [this, enter](const Status& status) {
    // A response that leaves out the number of runs must not make the next one free.
    if (status->NextReset > _status->NextReset || status->TimesPlayed >= _status->TimesPlayed) ApplyStatus(status);
    enter();
  };
  _giftGrabService->RequestEvaluateOnce(Engine::Bind(this, handleStatus),
                                        Engine::Bind(this, [enter](const auto*) { enter(); }));
}

void GiftGrabFacade::EnterWithKnownStatus(const Entered& entered, const Failed& failed) {
  if (!_status) return failed(nullptr);  // without the status the price isn't known
  if (!_config) {                        // the table needs the rules, too
    const auto enter = [this, entered, failed] { EnterWithKnownStatus(entered, failed); };
    return RequestConfig(false, Engine::Bind(this, enter), [failed] { failed(nullptr); });
  }
  if (_status->TimesPlayed == 0 || _status->IsGiftGrabRunning) return OpenGame(entered, failed);
  ConfirmPlayAgain(entered, failed);
}

void GiftGrabFacade::OpenGame(const Entered& entered, const Failed& failed) {
  UIManager::Instance().DisableLayer(_dialogLayer);
  if (IsPlaying()) return RequestEnterGiftGrab(entered, failed);
  _stateManager->RequestStateChange(GameState::GiftGrab);  // the scene of that state enters the run
}

void GiftGrabFacade::RequestEnterGiftGrab(Entered entered, Failed failed) {
  if (!_refresh->IsRunning()) return failed(nullptr);
  const auto handleEntry = [this, entered = std::move(entered)](const Status& status) {
    _status = status;
    entered(status);
  };
  _giftGrabService->RequestEnter(Engine::Bind(this, handleEntry), _status ? _status->NextReset : 0,
                                 RefreshAfterFailure(std::move(failed)));
}

// The server may have made the change although the request failed, so the status is requested again.
GiftGrabFacade::Failed GiftGrabFacade::RefreshAfterFailure(Failed failed) {
  return Engine::Bind(this, [this, failed = std::move(failed)](const ServerError* error) {
    RefreshStatusAfterRun();
    failed(error);
  });
}

std::optional<GiftGrabFacade::Price> GiftGrabFacade::GetPlayAgainPrice() const {
  if (!_status || !_config) return {};
  if (_status->TimesPlayed == 0) return Price();
  const auto price = _config->GetItemToPlayAgain(_status->TimesPlayed);
  const auto catalogue = The<GameItemFacade>();
  return price && catalogue->GetGameItemById(price->ItemId) ? price : std::nullopt;
}

void GiftGrabFacade::ConfirmPlayAgain(const Entered& entered, const Failed& failed) {
  const auto price = GetPlayAgainPrice();
  if (!price) return failed(nullptr);
  const auto open = [this, entered, failed] { OpenGame(entered, failed); };
  const auto stay = [this] {
    if (IsPlaying()) UIManager::Instance().ChangeState(GiftGrabStates::GIFT_GRAB_SUMMARY);
  };
  CallGenericActionDialog(*price, {.DialogueTitleLocKey = GiftGrabConstants::PLAY_POPUP_TITLE,
                                   .DialogueMessageLocKey = GiftGrabConstants::PLAY_POPUP_MESSAGE,
                                   .DialogueConfirmLocKey = GiftGrabConstants::PLAY_POPUP_CONFIRM_BUTTON,
                                   .DialogueCancelLocKey = GiftGrabConstants::PLAY_POPUP_CANCEL_BUTTON,
                                   .ConfirmActionCallback = Engine::Bind(this, open),
                                   .CancelCallback = Engine::Bind(this, stay)});
}

void GiftGrabFacade::CallGenericActionDialog(const Price& price, ActionDialogContext dialog) {
  if (_inventoryFacade->GetItemQuantity(price.ItemId) < price.Amount) return FindResources(price);
  dialog.DialogueType = EActionDialogueType::MaterialConfirm;
  dialog.MaterialId = price.ItemId;
  dialog.MaterialAmount = StringUtils::ToUnitPresentationCommaOnly(price.Amount);
  dialog.CloseOnBackgroundClick = true;
  dialog.UILayer = _dialogLayer;
  ActionDialogHelper::Show(dialog);
}

void GiftGrabFacade::FindResources(const Price& price) {
  _backButtonFacade->AddBeforeBackButtonListener(Engine::Bind<&GiftGrabFacade::ReturnFromSearch>(this));
  const auto search = The<ResourceSearchFacade>();
  search->FindResources(FindResourcesContext{price.ItemId, price.Amount});
}

// Continues at once, without requesting the status first: what a later response opened would lead the player away from
// the screen to which they have returned.
void GiftGrabFacade::ReturnFromSearch() {
  if (!IsPlaying()) return EnterWithKnownStatus({}, {});
  switch (_status->CurrentState) {
    case EGiftGrabState::WAITING_HIT:
      return UIManager::Instance().ChangeState(GiftGrabStates::GIFT_GRAB);
    case EGiftGrabState::BUSTED:
      return UIManager::Instance().ChangeState(GiftGrabStates::GIFT_GRAB_BUST);
    case EGiftGrabState::WAITING_CLAIM:
      return UIManager::Instance().ChangeState(GiftGrabStates::GIFT_GRAB_SUMMARY, _status->PlayerDrops);
  }
}

// ---- A run

void GiftGrabFacade::RequestCardHit(int32_t cardPosition, const std::string& instanceId,
                                    Engine::Callback<void(const GiftGrabHit&)> hit, Failed failed) {
  const auto handleHit = [this, callback = std::move(hit)](const GiftGrabHit& result) {
    callback(result);
    OnGiftGrabHit.Raise(result);
  };
  _giftGrabService->RequestHitCard(cardPosition, instanceId, Engine::Bind(this, handleHit), std::move(failed));
}

void GiftGrabFacade::RequestRecoverFromBust(const std::string& instanceId, Done recovered, Failed failed) {
  if (instanceId.empty()) return failed(nullptr);
  _giftGrabService->RequestRecoverFromBust(instanceId, std::move(recovered), std::move(failed));
}

void GiftGrabFacade::RequestExit(Engine::Callback<void(const Drops&)> ended, Failed failed) {
  if (!_status || _status->InstanceId.empty()) return failed(nullptr);
  const auto handleDrops = [status = _status, ended = std::move(ended)](const GiftGrabService::Drops& drops) {
    status->UpdateItemDrops(drops);
    status->ResetIsGiftGrabRunning();
    ended(status->PlayerDrops);
  };
  _giftGrabService->RequestExit(_status->InstanceId, handleDrops, RefreshAfterFailure(std::move(failed)));
}

}  // namespace Quib
