#include "source/Game/Services/ClientServices.h"

#include "client/QuibPlatformFacade.h"
#include "engine/core/Log.h"
#include "framework/Frames/EventProxy.h"
#include "framework/Messaging/MessageRouter.h"
#include "source/Common/Assets/AssetBundleQueueManager.h"
#include "source/Common/Errors/ServiceErrorNotifier.h"
#include "source/Game/Analytics/AnalyticsManager.h"
#include "source/Game/Catalogue/GameItemService.h"
#include "source/Game/Dialogs/DownloadSizePopup.h"
#include "source/Game/Inventory/InventoryService.h"
#include "source/Game/Requests/TransportErrorHandlers.h"
#include "source/Game/Services/SegmentationService.h"
#include "source/Game/Services/TutorialFinishedMessage.h"

namespace Quib {

// ---- The services by their types

std::multimap<int32_t, ClientServices::Maker>& ClientServices::Makers() {
  static std::multimap<int32_t, Maker> makers;
  return makers;
}

void ClientServices::MakeServices(int32_t fromPlace, int32_t toPlace) {
  auto end = Makers().upper_bound(toPlace);
  for (auto maker = Makers().lower_bound(fromPlace); maker != end; ++maker) maker->second(*this);
}

void ClientServices::RegisterService(const std::type_info& key, Engine::Owned<IClientSubService> service) {
  CheckOrder(key, service.get());
  service->Initialize();
  _cacheServices[&key] = std::move(service);
}

Engine::Ref<IClientSubService> ClientServices::Find(const std::type_info& key) const {
  auto found = _cacheServices.find(&key);
  return found == _cacheServices.end() ? nullptr : found->second.get();
}

void ClientServices::CheckOrder(const std::type_info& made, const IClientSubService* service) const {
  for (const MissedService& missed : Missed) {
    if (*missed.Requested != made && !(service && missed.IsProvidedBy(*service))) continue;
    Engine::Log::Error("Wrong start order: " + Engine::TypeName(*missed.Requester) + " asks for " +
                       Engine::TypeName(*missed.Requested) + ", which is created later.");
  }
}

// ---- The start

static constexpr int32_t _beforeLoading = 0, _basics = 6;  // the last places in these groups

void ClientServices::PreInit() {
  auto& server = Client::QuibPlatformFacade::Instance();
  server.Resume();
  TransportErrorHandlers::Register(server);
  MakeServices(std::numeric_limits<int32_t>::min(), _beforeLoading);
  _preInit = true;
}

void ClientServices::Initialize() {
  if (!_preInit || _isInitializing) return;
  _isInitializing = true;
  AnalyticsManager::Instance().SetupClientServicesInitialization();
  Morvent::EventProxy::StartCoroutine(InitializeServices());
}

Engine::Routine ClientServices::InitializeServices() {
  AssetBundleQueueManager::Instance().PauseDownloads();
  MakeServices(_beforeLoading + 1, _basics);
  for (const auto* needed : {&typeid(InventoryService), &typeid(GameItemService)}) {  // the others need their data
    co_await Engine::Until([service = Find(*needed)] { return !service || service->Status >= EStatus::Initializing; });
  }
  MakeServices(_basics + 1, std::numeric_limits<int32_t>::max());
  for (size_t i = 0; i < _cacheServices.size(); ++i) {
    co_await Engine::Until([this, i] { return _cacheServices.begin()[i].second->Status == EStatus::Ready; });
  }

  Client::QuibPlatformFacade::Instance().SetRequestQueueMode(Client::ERequestQueueMode::Restricted);
  Morvent::MessageRouter::AddListener<TutorialFinishedMessage>(
      Engine::Bind<&ClientServices::ChangeRequestQueueMode>(this));
  AnalyticsManager::Instance().TrackClientServicesInitializationParallel(true);
  _initialized = true;
  co_await Engine::NextFrame();
  for (size_t i = 0; i < _cacheServices.size(); ++i) {  // one in each frame, as some take long
    auto& service = *_cacheServices.begin()[i].second;
    Engine::FrameClock::Guard(Engine::TypeName(typeid(service)) + " failed after the start",
                              [&] { service.AfterInitialize(); });
    co_await Engine::NextFrame();
  }
  AnalyticsManager::Instance().TrackClientServicesInitializationParallel(true);  // now with what each has reported
  if (!DownloadSizePopup::Instance().ShouldDisplayDownloadDisclosurePopup()) {
    AssetBundleQueueManager::Instance().ResumeDownloads();
  }
}

// ---- While the game runs

// After the basic tutorial, a switch decides whether calls still wait for each other.
void ClientServices::ChangeRequestQueueMode(const TutorialFinishedMessage& message) {
  if (message.StepType != ETutorialStepType::Basics) return;
  bool isRestricted =
      Glidan::ServiceFactory::Instance().Resolve<SegmentationService>()->GetAsBool("CLIENT_ENABLE_REQUEST_QUEUE");
  Client::QuibPlatformFacade::Instance().SetRequestQueueMode(isRestricted ? Client::ERequestQueueMode::Restricted
                                                                          : Client::ERequestQueueMode::Ordered);
}

void ClientServices::PassOnChanges(const Client::ParsedServiceResponse& reply) {
  Engine::FrameClock::Guard("The changes in a response couldn't be applied", [&] { ChangesReceived.Raise(reply); });
}

void ClientServices::CriticalError(const ServiceCaller&, const BaseServiceError& error) {
  GetErrorNotifier()->NotifyServiceError(error);
}

Engine::Ref<ServiceErrorNotifier> ClientServices::GetErrorNotifier() const {
  return Glidan::ServiceFactory::Instance().Resolve<ServiceErrorNotifier>();
}

void ClientServices::Dispose() {
  for (const auto& [_, service] : _cacheServices) service->Dispose();
}

}  // namespace Quib
