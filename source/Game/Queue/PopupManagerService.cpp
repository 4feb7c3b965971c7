#include "source/Game/Queue/PopupManagerService.h"

#include <algorithm>

#include "engine/assets/Resources.h"
#include "framework/Messaging/MessageRouter.h"
#include "framework/UI/UIManager.h"
#include "protocol/endpoints/engagement.h"
#include "protocol/home_screen.h"
#include "source/Common/Logging/QuibDebug.h"
#include "source/Game/Catalogue/DataModelUpdated.h"
#include "source/Game/Queue/QueueService.h"
#include "source/Game/Screens/UIStateConstants.h"
#include "source/Game/Services/ClientServices.h"

namespace Quib {

DESCRIBE(PopupManagerConfigSO, Engine::DataAsset, QueueCommandTypes, SessionTimeoutInSeconds);

static const ClientServices::Entry<PopupManagerService> _entry(7);
static constexpr int32_t _noLimit = std::numeric_limits<int32_t>::max();

Engine::Ref<PopupManagerConfigSO> PopupManagerConfigSO::Instance() {
  static Engine::Ref<PopupManagerConfigSO> instance;  // keeps the counts
  if (!instance) instance = Engine::Resources::Load<PopupManagerConfigSO>("popup_manager_config");
  if (!instance) QuibDebug::LogError("No PopupManagerConfigSO instance found!");
  return instance;
}

// ---- The limits

PopupManagerService::PopupManagerService(ClientServices& parent) : IClientSubService(parent) {
  Morvent::MessageRouter::AddListener<DataModelUpdated>(Engine::Bind<&PopupManagerService::OnDataModelUpdated>(this));
}

void PopupManagerService::Initialize() {
  Status = EStatus::Ready;
  RequestPopupManager(true);
}

void PopupManagerService::RequestPopupManager(bool isNewSession) {
  auto config = PopupManagerConfigSO::Instance();
  if (!config) return;
  config->PopupCountHome = config->PopupCountThisSession = 0;
  config->ConfigIsReady = false;
  Client::TGetPopUpManagerConfigRequest request;
  request.IsNewSession = isNewSession;
  Call<Client::GetPopupManagerConfig>(request, {.Priority = RequestQueue::Immediate, .IsUnrestricted = true},
                                      Engine::Bind<&PopupManagerService::ApplyLimits>(this),
                                      Engine::Bind<&PopupManagerService::RemoveLimits>(this));
  if (!isNewSession) return;
  Engine::Routines::Stop(_session);
  _session = Engine::Routines::Start(EndSession());
}

Engine::Routine PopupManagerService::EndSession() {
  co_await Engine::RealSeconds(PopupManagerConfigSO::Instance()->SessionTimeoutInSeconds);
  RequestPopupManager(true);
}

void PopupManagerService::ApplyLimits(const Client::TGetPopUpManagerConfigResponse& response) {
  auto limit = [](int32_t value) { return value < 0 ? _noLimit : value; };
  SetLimits(
      {.MaxPopupsThisSession = limit(response.MaxPopupsThisSession), .MaxPopupsHome = limit(response.MaxPopupsHome)});
}
void PopupManagerService::RemoveLimits() { SetLimits({.MaxPopupsThisSession = _noLimit, .MaxPopupsHome = _noLimit}); }
void PopupManagerService::SetLimits(PopupManagerConfigData limits) {
  auto config = PopupManagerConfigSO::Instance();
  config->PopupManagerConfigData = limits;
  config->ConfigIsReady = true;
  Glidan::ServiceFactory::Instance().Resolve<QueueService>()->TryExecute();
}

// ---- The counts

bool PopupManagerService::CanExecuteQueueCommand(BaseQueueCommand& command) {
  auto config = PopupManagerConfigSO::Instance();
  if (!config) return true;
  const std::string type = Engine::TypeName(typeid(command));
  if (std::ranges::find(config->QueueCommandTypes, type) == config->QueueCommandTypes.end()) return true;
  const auto& limits = config->PopupManagerConfigData;
  if (!config->ConfigIsReady || config->PopupCountHome >= limits.MaxPopupsHome ||
      config->PopupCountThisSession >= limits.MaxPopupsThisSession) {
    return false;
  }
  const Engine::Callback<void()> count = Engine::Bind<&PopupManagerConfigSO::CountPopup>(config.Get());
  command.OnExecute.Remove(count);
  command.OnExecute.Add(count);
  return true;
}

void PopupManagerService::AfterInitialize() {
  Morvent::UIManager::Instance().OnAfterViewStateChange.Add(
      Engine::Bind<&PopupManagerService::OnAfterViewStateChange>(this));
}

void PopupManagerService::OnAfterViewStateChange(const std::string& oldState, const std::string& newState, int32_t,
                                                 const Engine::Any&) {
  if (newState != UIStateConstants::HOME || oldState == newState || oldState == UIStateConstants::LOGIN_CALENDAR)
    return;
  if (auto config = PopupManagerConfigSO::Instance()) config->PopupCountHome = 0;
}

void PopupManagerService::Dispose() {
  Morvent::UIManager::Instance().OnAfterViewStateChange.Remove(
      Engine::Bind<&PopupManagerService::OnAfterViewStateChange>(this));
  Morvent::MessageRouter::RemoveListener<DataModelUpdated>(
      Engine::Bind<&PopupManagerService::OnDataModelUpdated>(this));
  Engine::Routines::Stop(_session);
  IClientSubService::Dispose();
}

}  // namespace Quib
