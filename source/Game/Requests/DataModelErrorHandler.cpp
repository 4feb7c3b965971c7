#include "client/ListModels.h"
#include "engine/device/Device.h"
#include "framework/Frames/EventProxy.h"
#include "framework/Messaging/MessageRouter.h"
#include "protocol/endpoints/platform.h"
#include "protocol/error_codes.h"
#include "protocol/game_models.h"
#include "source/Common/Content/QuibStaticContentManager.h"
#include "source/Game/Catalogue/DataModelUpdated.h"
#include "source/Game/Catalogue/GameItemService.h"
#include "source/Game/Inventory/InventoryService.h"
#include "source/Game/Queue/QueueService.h"
#include "source/Game/Queue/RestartGameToUpdatePopupQueueCommand.h"
#include "source/Game/Requests/TransportErrorHandlers.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

using Client::QuibPlatformFacade;
using Client::TECustomErrorType;

// Handles requests that are refused because the server has a newer catalogue: fetches it, then resends them.
class DataModelErrorHandler : public WaitAndRetryErrorHandler {
  void Retry(const Client::ErrorResponse& error, Client::Request& request) override {
    std::erase_if(_timesRefused, [](const auto& known) { return !known.first; });
    const int32_t maxUpdates = request.Rules.IsBattleCritical ? 1 : _maxRetry;
    if (++_timesRefused[request] > maxUpdates) return HandleUselessUpdate(error, request);
    const bool isUpdating = _update.IsRunning(), isPausing = isUpdating && IsPausing();
    // The running update itself waits for this request.
    if (isUpdating && !isPausing && IsOfUpdate(request)) return HandleUselessUpdate(error, request);
    // The request was sent before the last update, with the old version.
    if (!isUpdating && IsOutdated(request)) return Resend(request.shared_from_this(), RequestQueue::Default);
    if (!isUpdating) _refused.clear();  // left over from before a reset of the game
    // The update may need the login. So a login is resent at once, without a version.
    const bool isLogin = IsLogin(request) && !isPausing;
    if (!isLogin) _refused.push_back({request.shared_from_this(), error});
    if (!isUpdating) _update = Morvent::EventProxy::StartCoroutine(Update());
    if (isLogin) Resend(request.shared_from_this());
  }

  struct Refusal {
    SharedRequest Request;
    Client::ErrorResponse Error;
  };
  struct OneByOne {  // while it exists, requests are sent one by one
    Client::ERequestQueueMode Before = QuibPlatformFacade::Instance().RequestQueueMode();
    OneByOne() { QuibPlatformFacade::Instance().SetRequestQueueMode(Client::ERequestQueueMode::Restricted); }
    ~OneByOne() {
      if (QuibPlatformFacade::Initialized()) QuibPlatformFacade::Instance().SetRequestQueueMode(Before);
    }
  };

  // A call that decides a battle is sent again later. Its count starts again, as another update may help then.
  void HandleUselessUpdate(const Client::ErrorResponse& error, Client::Request& request) {
    if (!request.Rules.IsBattleCritical) return request.OnErrorCallback(error);
    _timesRefused.erase(request);
    CountAsUnanswered(error, request);
  }
  template <class... Calls>
  static bool IsOneOf(const Client::Request& request) {
    return (dynamic_cast<const Calls*>(&request) || ...);
  }
  static std::string SentVersion(const Client::Request& request) { return SentHeader(request, "X-Client-DMVersion"); }
  static bool IsOfUpdate(const Client::Request& request) {
    return SentVersion(request).empty() ||
           IsOneOf<Client::GetGameContentVersionConfig, Client::GetBackendDmVersion, Client::ListModels>(request);
  }
  static bool IsOutdated(const Client::Request& request) {
    const std::string sent = SentVersion(request), now = QuibPlatformFacade::Instance().DataModelVersion;
    return !now.empty() && !sent.empty() && sent != now;
  }
  // Ends the update. Requests that are refused while the caller handles the returned ones start the next update.
  std::vector<Refusal> TakeRefused() {
    _update = {};
    return std::exchange(_refused, {});
  }
  using CatalogueResponse = std::shared_ptr<const Client::TListModelsResponse>;
  Engine::Routine Update();
  static bool RequestRestart(bool hasNewContent);
  Engine::Routine UpdateCatalogue();
  void PauseIfUseless(const CatalogueResponse& before, const std::string& refusedVersion);
  void ResendRefused();
  bool IsInventoryRefused() const;
  bool IsPausing() const { return Engine::Time::Real() < _pauseEnd; }
  void Pause() { _pauseEnd = Engine::Time::Real() + _pauseSeconds; }

  static constexpr int32_t _maxRetry = 3;
  static constexpr double _pauseSeconds = 15;
  std::unordered_map<Engine::Ref<Client::Request>, int32_t> _timesRefused;
  std::vector<Refusal> _refused;
  Engine::RoutineHandle _update;
  int32_t _failures = 0;  // consecutive updates that brought no catalogue
  double _pauseEnd = 0;   // before this time refused requests wait instead of starting an update
};
static const TransportErrorHandlers::Entry<DataModelErrorHandler> _entry(EFailure::DataModel);

// ---- The update

static std::shared_ptr<const Client::TListModelsResponse> Catalogue() {
  const Engine::Ref<GameItemService> service = ServiceLookup();
  return service ? service->Response() : nullptr;
}

// The result of updating the static content. NeedsRestart: the game can't go on with the content in memory.
struct ContentUpdate : Engine::Object {
  void HandleFinished(IQuibStaticContentManager&, const UpdateStaticContentEventArgs& args) {
    auto isEssential = [](const auto& manager) { return manager->IsEssentialManager(); };
    IsOver = true;
    IsSuccess = args.WasSuccessful;
    NeedsRestart = !IsSuccess || std::ranges::any_of(args.UpdatedContentManagers, isEssential);
  }
  void HandleFailed() { IsOver = NeedsRestart = true; }
  bool IsOver = false, IsSuccess = false, NeedsRestart = false;
};

Engine::Routine DataModelErrorHandler::Update() {
  if (IsPausing()) {
    co_await Engine::RealSeconds(_pauseEnd - Engine::Time::Real());
    _pauseEnd = 0;  // the wait may end slightly too early, by a rounding error
    co_return ResendRefused();
  }
  const std::weak_ptr before = Catalogue();
  std::string version;
  bool isRestarting = false;
  {
    OneByOne calls;
    // Without a version, the server can't refuse the requests of the update itself.
    version = std::exchange(QuibPlatformFacade::Instance().DataModelVersion, "");
    ContentUpdate content;
    auto& manager = QuibStaticContentManager::Instance();
    if (manager.IsInitialized()) {
      manager.UpdateStaticContentFinished.Add(Engine::Bind<&ContentUpdate::HandleFinished>(&content));
      manager.UpdateStaticContent(Engine::Device().Version, Engine::Bind<&ContentUpdate::HandleFailed>(&content));
      co_await Engine::Until([&content] { return content.IsOver; });
    }
    isRestarting = content.NeedsRestart && RequestRestart(content.IsSuccess);
    if (isRestarting) {
      std::string& now = QuibPlatformFacade::Instance().DataModelVersion;
      if (now.empty()) now = version;   // the game keeps its old catalogue until the restart
      if (!content.IsSuccess) Pause();  // all features now send requests, which will be refused
      Morvent::MessageRouter::RaiseMessage(DataModelUpdated());
    } else {
      co_await UpdateCatalogue();
    }
  }
  if (isRestarting) {
    for (const Refusal& refusal : TakeRefused()) FailQuietly(refusal.Error, *refusal.Request);
    co_return;
  }
  PauseIfUseless(before.lock(), version);
  ResendRefused();
}

// Returns false during a battle: the game goes on, and the player is asked after the battle.
bool DataModelErrorHandler::RequestRestart(bool hasNewContent) {
  const bool isAtOnce = !RestartGameToUpdatePopupQueueCommand::IsInBattle();
  const auto why =
      hasNewContent ? ERestartQueueCommandType::UpdateGameStaticContent : ERestartQueueCommandType::CriticalError;
  const auto words = ConfigFor(TECustomErrorType::ERROR_DATA_MODEL_VERSION_MISMATCH, DefaultErrorType::NONE);
  The<QueueService>()->Enqueue(std::make_shared<RestartGameToUpdatePopupQueueCommand>(why, words), isAtOnce);
  return isAtOnce;
}

// Pauses updates if the server has just sent the very version that it refuses, or if several updates in a row have
// brought no catalogue. The server is probably changing its catalogue, so fetching it again at once wouldn't help.
void DataModelErrorHandler::PauseIfUseless(const CatalogueResponse& before, const std::string& refusedVersion) {
  const CatalogueResponse now = Catalogue();
  const bool hasFailed = !now || now == before;
  _failures = hasFailed ? _failures + 1 : 0;
  const bool isUseless = hasFailed ? _failures >= _maxRetry : now->DataModelVersion == refusedVersion;
  if (isUseless) Pause();
}

void DataModelErrorHandler::ResendRefused() {
  for (const Refusal& refusal : TakeRefused()) Resend(refusal.Request, RequestQueue::Default);
}

// Skips services that don't exist yet.
Engine::Routine DataModelErrorHandler::UpdateCatalogue() {
  if (Engine::Ref<GameItemService> catalogue = ServiceLookup()) {
    Engine::Operation<bool> updated;
    catalogue->UpdateDataModel([updated]() mutable { updated.Finish(true); });
    co_await updated;
  }
  Engine::Operation<bool> updated;
  Engine::Ref<InventoryService> inventory = ServiceLookup();
  if (inventory) inventory->ForceRequestPlayerModels([updated]() mutable { updated.Finish(true); });
  Morvent::MessageRouter::RaiseMessage(DataModelUpdated());
  if (inventory) co_await Engine::Until([&] { return updated.IsDone() || IsInventoryRefused(); });
}

// After a failed update the inventory's request is refused, too. It then waits for the end of the update, so the update
// must not wait for it.
bool DataModelErrorHandler::IsInventoryRefused() const {
  return std::ranges::any_of(_refused, [](const Refusal& refusal) {
    return dynamic_cast<const Client::ListPlayerModels*>(refusal.Request.get()) != nullptr;
  });
}

}  // namespace Quib
