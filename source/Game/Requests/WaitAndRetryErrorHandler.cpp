#include "source/Game/Requests/WaitAndRetryErrorHandler.h"

#include "engine/assets/Scenes.h"
#include "engine/net/WebRequest.h"
#include "framework/Frames/EventProxy.h"
#include "framework/Locator/ServiceFactory.h"
#include "framework/UI/UIManager.h"
#include "protocol/error_codes.h"
#include "source/Common/Assets/ConnectionStatus.h"
#include "source/Common/Environment/QuibServiceConfiguration.h"
#include "source/Common/Localization/LocalizationService.h"
#include "source/Game/Dialogs/FailedStarts.h"
#include "source/Game/Dialogs/NoInternetPopup.h"
#include "source/Game/Requests/FailingCalls.h"
#include "source/Game/Screens/UILayerConstants.h"
#include "source/Game/Screens/UIStateConstants.h"

namespace Quib {

using Client::QuibPlatformFacade;
using Client::TECustomErrorType;
using Morvent::EventProxy;
using Morvent::UIManager;

void WaitAndRetryErrorHandler::Handle(const Client::ErrorResponse& error, Client::Request& request) {
  const bool isUnanswered = Kind == EFailure::Network || Kind == EFailure::Timeout;
  // A call that decides a battle is retried for a minute. This minute also begins when the server refuses the login, so
  // that the new login is retried for as long.
  if (isUnanswered || (Kind == EFailure::Login && request.Rules.IsBattleCritical))
    FailingCalls::Instance().Add(request);
  CarryOut(NextStep(Kind, request), error, request);
}

void WaitAndRetryErrorHandler::CarryOut(ENextStep step, const Client::ErrorResponse& error, Client::Request& request) {
  switch (step) {
    case ENextStep::Retry:
      return Retry(error, request);
    case ENextStep::GiveUp:
      return GiveUp(error, request);
    case ENextStep::Fail:
      return request.OnErrorCallback(error);
    case ENextStep::FailQuietly:
      return FailQuietly(error, request);
    case ENextStep::AskOtherService:
      EventProxy::StartCoroutine(AskOtherService(error, request.shared_from_this()));
      return;
    case ENextStep::CountAsUnanswered:
      return CountAsUnanswered(error, request);
  }
}

// ---- Retries

void WaitAndRetryErrorHandler::Retry(const Client::ErrorResponse&, Client::Request& request) {
  std::erase_if(_attempts, [](const auto& known) { return !known.first; });
  Engine::RoutineHandle& next = _attempts[request].Next;
  EventProxy::StopCoroutine(next);  // the caller may have sent the request again itself
  next = EventProxy::StartCoroutine(WaitAndRetry(request.shared_from_this()));
}

Engine::Routine WaitAndRetryErrorHandler::WaitAndRetry(SharedRequest request) {
  FibonacciBackoff& backoff = _attempts[*request].Backoff;
  backoff.SetMaximumWaitingTime(LimitsOf(Kind).MaxWaitTime);
  co_await Engine::RealSeconds(backoff.CurrentWaitingTime());
  backoff.IncrementWaitingTime();
  co_await ResendWhenConnected(request);
}

void WaitAndRetryErrorHandler::Reset() {
  for (auto& [request, attempts] : _attempts) attempts.Backoff.Reset();
  _isMessageSent = false;
}

// Resumes in the next frame, because code that stops a routine doesn't expect callbacks for responses during that call.
WaitAndRetryErrorHandler::Suspension::~Suspension() {
  if (!QuibPlatformFacade::Initialized()) return;
  Engine::RunOnMainThread(Engine::Bind<&QuibPlatformFacade::Resume>(&QuibPlatformFacade::Instance()), true);
}

std::string WaitAndRetryErrorHandler::SentHeader(const Client::Request& request, const std::string& name) {
  const auto sent = request.Headers.find(name);
  return sent == request.Headers.end() ? "" : sent->second;
}

void WaitAndRetryErrorHandler::Resend(const SharedRequest& request, RequestQueue queue) {
  QuibPlatformFacade::Instance().MakeRequest(request, queue);
}

Engine::Routine WaitAndRetryErrorHandler::ResendWhenConnected(SharedRequest request) {
  Suspension others;
  while (!ConnectionStatus::HasConnection()) {
    auto popup = EventProxy::StartCoroutine(ShowNoInternetPopupCR());
    co_await Engine::Until([popup] { return ConnectionStatus::HasConnection() || !popup.IsRunning(); });
    EventProxy::StopCoroutine(popup);  // the network may be back before the popup was shown or closed
  }
  Resend(request);
}

// ---- Failures

void WaitAndRetryErrorHandler::CountAsUnanswered(const Client::ErrorResponse& error, Client::Request& request) {
  request.HadNoResponse = true;  // the server may have counted the battle all the same
  request.ErrorResponse =
      std::make_shared<Client::ErrorResponse>(Client::ErrorResponse::NoResponse, nullptr, error.Context);
  request.HandleErrorCallback();
}

void WaitAndRetryErrorHandler::FailQuietly(const Client::ErrorResponse& error, const Client::Request& request) {
  Client::ErrorResponse response = error;
  response.IsShownToPlayer = true;
  request.OnErrorCallback(response);
}

Engine::Routine WaitAndRetryErrorHandler::AskOtherService(Client::ErrorResponse error, SharedRequest request) {
  Engine::WebRequest other("GET", QuibServiceConfiguration::Instance().APIEndpoint + "/version");
  other.TimeoutSeconds = 10;
  const Engine::WebReply reply = co_await other.Send();
  const bool isConnectionLost = reply.Result == Engine::WebResult::ConnectionError || reply.Status >= 500;
  if (isConnectionLost) co_return CarryOut(NextStep(Kind, *request, true), error, *request);
  error.Code = Client::ErrorResponse::NoResponse;  // the other codes mean a lost connection
  const FailedStarts::RestartsUseless whileReporting;
  request->OnErrorCallback(error);
}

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
  FailQuietly(error, request);
}

void WaitAndRetryErrorHandler::SendErrorMessage(const Client::ErrorResponse& error) {
  if (_isMessageSent && IsErrorShown()) return;
  _isMessageSent = true;
  const std::string text = "network_error_message";
  auto mapping = ErrorHandlerMapping::Instance();
  BaseServiceErrorHandler::SendErrorMessage({.Severity = EErrorSeverity::Error,
                                             .Behaviour = EErrorBehaviour::NetworkError,
                                             .Code = error.Code,
                                             .Message = text,
                                             .OnCloseCallback = Engine::Bind<&WaitAndRetryErrorHandler::Reset>(this),
                                             .ErrorConfigData = mapping ? mapping->GetNetworkErrorConfig() : nullptr});
  // The popup for errors is part of the scene scene_ui. Until that is loaded, the loading screen shows the error.
  auto popups = Engine::Scenes::Find("scene_ui");
  bool hasPopups = popups && popups->IsLoaded();
  if (!hasPopups && !IsErrorShown()) UIManager::Instance().ChangeState(UIStateConstants::LOADING_ERROR, text);
}

bool WaitAndRetryErrorHandler::IsErrorShown() {
  const auto states = UIManager::Instance().CurrentStates();
  return std::ranges::any_of(states, [](const std::string& state) {
    return state == UIStateConstants::ERROR || state == UIStateConstants::LOADING_ERROR;
  });
}

}  // namespace Quib
