#include "source/Game/Requests/WaitAndRetryErrorHandler.h"

#include "engine/assets/Scenes.h"
#include "framework/Frames/EventProxy.h"
#include "framework/Locator/ServiceFactory.h"
#include "framework/Messaging/MessageRouter.h"
#include "framework/UI/UIManager.h"
#include "protocol/error_codes.h"
#include "source/Common/Localization/LocalizationService.h"
#include "source/Game/Requests/UndecidedBattle.h"
#include "source/Game/Screens/UILayerConstants.h"
#include "source/Game/Screens/UIStateConstants.h"

namespace Quib {

using Client::TECustomErrorType;
using Morvent::EventProxy;
using Morvent::UIManager;

// ---- Attempts

void WaitAndRetryErrorHandler::Handle(const Client::ErrorResponse& error, Client::Request& request) {
  if (IsInVain(request)) return GiveUp(error, request);
  std::erase_if(_retries, [](const auto& retry) { return !retry.first; });
  Retry& retry = _retries[request];
  EventProxy::StopCoroutine(retry.Running);  // the caller may have sent the request again itself
  retry.Running = EventProxy::StartCoroutine(WaitAndRetry(request.shared_from_this()));
}

// Goes on while a battle's result is being resent: the result may wait for this response, such as a login.
bool WaitAndRetryErrorHandler::IsInVain(const Client::Request& request) const {
  return request.SubmissionCounter > MaxRetry() && !UndecidedBattle::Instance().HasItsMinute();
}

Engine::Routine WaitAndRetryErrorHandler::WaitAndRetry(SharedRequest request) {
  FibonacciBackoff& backoff = _retries[*request].Backoff;
  backoff.SetMaximumWaitingTime(MaxWaitTime());
  co_await Engine::RealSeconds(backoff.CurrentWaitingTime());
  backoff.IncrementWaitingTime();
  co_await SendAgainOnceConnected(request);
}

void WaitAndRetryErrorHandler::Reset() {
  for (auto& [request, retry] : _retries) retry.Backoff.Reset();
}

// ---- Giving up

static bool HasTexts() {
  auto texts = Glidan::ServiceFactory::Instance().Resolve<LocalizationService>(true);
  return texts && texts->Ready();
}

void WaitAndRetryErrorHandler::GiveUp(const Client::ErrorResponse& error, const Client::Request& request) {
  constexpr auto maintenance = TECustomErrorType::ERROR_CLIENT_MAINTENANCE_MODE;
  if (error.Refuses(maintenance) || !HasTexts()) {
    BaseServiceErrorHandler::SendErrorMessage(
        {.Behaviour = EErrorBehaviour::MaintenanceMode, .Code = int32_t(maintenance)});
  } else {
    SendErrorMessage(error);
    UIManager::Instance().DisableLayer(UILayerConstants::BLOCKER_LOADING_LAYER);
  }
  TellCaller(error, request);
}

void ConnectionRetryErrorHandler::SendErrorMessage(const Client::ErrorResponse& error) {
  if (_isMessageSent && IsErrorShown()) return;
  _isMessageSent = true;
  const std::string text = "network_error_message";
  auto mapping = ErrorHandlerMapping::Instance();
  BaseServiceErrorHandler::SendErrorMessage({.Severity = EErrorSeverity::Error,
                                             .Behaviour = EErrorBehaviour::NetworkError,
                                             .Code = error.Code,
                                             .Message = text,
                                             .OnCloseCallback = Engine::Bind<&ConnectionRetryErrorHandler::Reset>(this),
                                             .ErrorConfigData = mapping ? mapping->GetNetworkErrorConfig() : nullptr});
  // The popup for errors is part of the scene scene_ui. Until that is loaded, the loading screen shows the error.
  auto popups = Engine::Scenes::Find("scene_ui");
  bool hasPopups = popups && popups->IsLoaded();
  if (!hasPopups && !IsErrorShown()) UIManager::Instance().ChangeState(UIStateConstants::LOADING_ERROR, text);
}

void ConnectionRetryErrorHandler::Reset() {
  WaitAndRetryErrorHandler::Reset();
  _isMessageSent = false;
}

}  // namespace Quib
