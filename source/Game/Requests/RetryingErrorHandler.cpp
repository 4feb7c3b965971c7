#include "source/Game/Requests/RetryingErrorHandler.h"

#include "engine/core/Time.h"
#include "framework/Frames/EventProxy.h"
#include "framework/UI/UIManager.h"
#include "protocol/endpoints/player.h"
#include "source/Common/Assets/ConnectionStatus.h"
#include "source/Game/Dialogs/NoInternetPopup.h"
#include "source/Game/Screens/UIStateConstants.h"

namespace Quib {

using Client::QuibPlatformFacade;

// Resumes in the next frame, because code that stops a routine doesn't expect callbacks for responses during that call.
RetryingErrorHandler::Suspension::~Suspension() {
  if (!QuibPlatformFacade::Initialized()) return;
  Engine::OnMainThread(Engine::Bind<&QuibPlatformFacade::Resume>(&QuibPlatformFacade::Instance()), true);
}

bool RetryingErrorHandler::IsLogin(const Client::Request& request) {
  return !dynamic_cast<const Client::IAuthenticatedDataRequest*>(&request) ||
         dynamic_cast<const Client::ExternalLogin*>(&request);
}

std::string RetryingErrorHandler::SentHeader(const Client::Request& request, const std::string& name) {
  const auto sent = request.Headers.find(name);
  return sent == request.Headers.end() ? "" : sent->second;
}

void RetryingErrorHandler::SendAgain(const SharedRequest& request, RequestQueue queue) {
  QuibPlatformFacade::Instance().MakeRequest(request, queue);
}

Engine::Routine RetryingErrorHandler::SendAgainOnceConnected(SharedRequest request) {
  Suspension others;
  while (!ConnectionStatus::HasConnection()) {
    auto popup = Morvent::EventProxy::StartCoroutine(ShowNoInternetPopupCR());
    co_await Engine::Until([popup] { return ConnectionStatus::HasConnection() || !popup.IsRunning(); });
    Morvent::EventProxy::StopCoroutine(popup);  // the network may be back before the popup was shown or closed
  }
  SendAgain(request);
}

void RetryingErrorHandler::HandBack(const Client::ErrorResponse& error, Client::Request& request) {
  if (!request.Rules.DecidesBattle) return request.OnErrorCallback(error);
  request.WentUnanswered = true;  // the server may have counted the battle all the same
  request.ErrorResponse =
      std::make_shared<Client::ErrorResponse>(Client::ErrorResponse::Unanswered, nullptr, error.Context);
  request.HandleErrorCallback();
}

void RetryingErrorHandler::TellCaller(const Client::ErrorResponse& error, const Client::Request& request) {
  Client::ErrorResponse told = error;
  told.PlayerKnows = true;
  request.OnErrorCallback(told);
}

bool RetryingErrorHandler::IsErrorShown() {
  const auto states = Morvent::UIManager::Instance().CurrentStates();
  return std::ranges::any_of(states, [](const std::string& state) {
    return state == UIStateConstants::ERROR || state == UIStateConstants::LOADING_ERROR;
  });
}

}  // namespace Quib
