#include "client/QuibServiceFacade.h"

#include "client/Request.h"
#include "engine/core/Log.h"
#include "protocol/error_codes.h"

namespace Quib::Client {

// ---- New requests and their responses

void QuibServiceFacade::MakeRequest(const std::shared_ptr<Request>& request, RequestQueue requestQueue, int32_t tag) {
  if (_platformService.GetSetup().CaptureStackTraceMakeRequest) request->MakeRequestStackTrace = Engine::StackText();
  request->Invalidate();
  request->RequestState = ERequestState::AwaitingRequest;
  request->SetErrorHandler(Engine::Bind<&QuibServiceFacade::StoreError>(this));
  request->SetParsedServiceResponseHandler(Engine::Bind<&QuibServiceFacade::StoreResponse>(this));
  request->SetErrorCallbackHandler(Engine::Bind<&QuibServiceFacade::DeliverError>(this));
  request->SetSuccessCallbackHandler(Engine::Bind<&QuibServiceFacade::DeliverResponse>(this));
  _prioritizationQueue.Add(request, requestQueue, tag);
  OnRequestQueueUpdated.Raise(*request, _queueMode, RequestQueueUpdateAction::RequestQueued);
  ExecuteRequests();
}

static void Resend(Request& request) {
  request.Invalidate();
  request.RequestState = ERequestState::AwaitingRequest;
}

void QuibServiceFacade::StoreError(const std::shared_ptr<const ErrorResponse>& error, Request& request) {
  request.ErrorResponse = error;
  request.RequestState = ERequestState::Error;
  if (error->Refuses(TECustomErrorType::ERROR_DATA_MODEL_VERSION_MISMATCH)) {
    request.HasDataModelError = true;
    if (request.HadOtherDataModelErrorsInQueue) Resend(request);
  }
  ExecuteRequests();
}

void QuibServiceFacade::StoreResponse(const std::shared_ptr<const ParsedServiceResponse>& parsed, Request& request) {
  request.ParsedResponse = parsed;
  request.RequestState = ERequestState::Success;
  ExecuteRequests();
}

// ---- The queue

void QuibServiceFacade::SetRequestQueueMode(ERequestQueueMode mode) {
  _shouldRestartPass = true;
  _queueMode = mode;
  OnRequestQueueUpdated.Raise({}, mode, RequestQueueUpdateAction::RequestQueueModeChanged);
}

void QuibServiceFacade::Resume() {
  _suspended = false;
  ExecuteRequests();
}

// Makes a running pass start again with the current list of requests.
void QuibServiceFacade::RestartPass() {
  if (_isExecutingRequests) _shouldRestartPass = true;
}

void QuibServiceFacade::Reset() {
  _prioritizationQueue.Reset();
  _suspended = false;
  RestartPass();  // otherwise the running pass would continue with the removed requests
}

// Callbacks may add requests, suspend the queue or change its mode. Then another pass follows; passes are never nested.
void QuibServiceFacade::ExecuteRequests() {
  _waitingExecuteRequest = true;
  if (_isExecutingRequests) return;
  _isExecutingRequests = true;
  while (_waitingExecuteRequest && !_suspended) {
    _waitingExecuteRequest = false;
    try {
      HandleRequests(_prioritizationQueue.GetListByPriority());
    } catch (...) { Engine::Log::WriteException("The request queue failed"); }
    if (std::exchange(_shouldRestartPass, false)) _waitingExecuteRequest = true;
  }
  _isExecutingRequests = false;
}

void QuibServiceFacade::HandleRequests(const RequestList& requests) {
  switch (_queueMode) {
    case ERequestQueueMode::Unrestricted:
      return HandleUnrestrictedRequests(requests);
    case ERequestQueueMode::Ordered:
      if (!HandleOrderedDataModelError(requests)) HandleOrderedRequests(requests);
      return;
    case ERequestQueueMode::Restricted:
      return HandleRestrictedRequests(requests);
  }
  throw Engine::ArgumentError("There is no such mode: " + Engine::EnumName(_queueMode), "RequestQueueMode");
}

static bool HasReply(const Request& request) {
  return request.RequestState == ERequestState::Success || request.RequestState == ERequestState::Error;
}

void QuibServiceFacade::HandleUnrestrictedRequests(const RequestList& requests) {
  for (const auto& request : requests) {
    if (_shouldRestartPass) return;
    if (HasReply(*request)) Deliver(*request);
  }
  SendWaiting(requests);
}

void QuibServiceFacade::HandleOrderedRequests(const RequestList& requests) {
  for (const auto& request : requests) {
    if (_shouldRestartPass) return;
    if (!HasReply(*request)) break;
    Deliver(*request);
  }
  SendWaiting(requests);
}

void QuibServiceFacade::HandleRestrictedRequests(const RequestList& requests) {
  for (const auto& request : requests) {
    if (_shouldRestartPass) return;
    if (!HasReply(*request)) {
      if (request->RequestState == ERequestState::AwaitingRequest) Send(request);
      return;
    }
    Deliver(*request);
  }
}

// When the server has a newer catalogue, all running requests fail for this reason. Only the first failure is reported,
// which makes the client download the catalogue; the other requests are sent again.
bool QuibServiceFacade::HandleOrderedDataModelError(const RequestList& requests) {
  for (const auto& request : requests) {
    if (!request->HasDataModelError) continue;
    if (request->HadOtherDataModelErrorsInQueue) {
      Resend(*request);
      continue;
    }
    for (const auto& other : requests) {
      if (other == request) continue;
      if (other->HasDataModelError) {
        Resend(*other);
      } else {
        other->HadOtherDataModelErrorsInQueue = true;
      }
    }
    Deliver(*request);
    _waitingExecuteRequest = true;  // the other requests still have to be handled
    return true;
  }
  return false;
}

// ---- Sending

void QuibServiceFacade::SendWaiting(const RequestList& requests) {
  if (_shouldRestartPass) return;
  for (const auto& request : requests) {
    if (request->RequestState == ERequestState::AwaitingRequest) Send(request);
  }
}

void QuibServiceFacade::Send(const std::shared_ptr<Request>& request) {
  SetHeaders(*request);
  _platformService.MakeRequest(request);
}

void QuibServiceFacade::SetHeaders(Request& request) const {
  auto set = [&](const std::string& name, const std::string& value) {
    if (value.empty()) {
      request.Headers.erase(name);  // may still be set from an earlier attempt
    } else {
      request.Headers[name] = value;
    }
  };
  set("X-Client-DMVersion", DataModelVersion);
  set("X-Quib-Segmentation-Version", SegmentationVersion);
  if (auto* authenticated = dynamic_cast<IAuthenticatedDataRequest*>(&request)) {
    authenticated->SetAccessToken(AccessToken());
    if (AccessToken().empty()) request.Headers.erase("accessToken");
  }
}

// ---- Delivery to the callers

void QuibServiceFacade::Deliver(Request& request) {
  bool isSuccess = request.RequestState == ERequestState::Success;
  _prioritizationQueue.Remove(request);
  OnRequestQueueUpdated.Raise(
      request, _queueMode,
      isSuccess ? RequestQueueUpdateAction::RequestDequeuedSuccess : RequestQueueUpdateAction::RequestDequeuedError);
  try {
    isSuccess ? request.HandleSuccessCallback() : request.HandleErrorCallback();
  } catch (...) {  // an error must not block the requests after it
    Engine::Log::WriteException("The callback of " + Engine::TypeName(typeid(request)) + " failed");
  }
}

void QuibServiceFacade::DeliverError(const std::shared_ptr<const ErrorResponse>& error, Request& request) {
  // A request that is sent only once goes back to its caller even if it never left the device: the player's next action
  // could overtake a retry. For example, a battle might begin without the gadget that was just equipped.
  if (request.Rules.IsSentOnce() && error->MayHaveBeenExecuted()) return request.OnErrorCallback(*error);
  for (const auto& handler : _errorHandlerList) {
    if (handler->CanHandle(*error)) return handler->Handle(*error, request);
  }
  request.OnErrorCallback(*error);
}

void QuibServiceFacade::DeliverResponse(const std::shared_ptr<const ParsedServiceResponse>& parsed, Request& request) {
  for (const auto& handler : _parsedServiceResponseHandlerList) handler->Handle(*parsed);
  request.OnParsedServiceResponseCallback(*parsed);
  const std::shared_ptr<const TBase>& response = parsed->GetServiceResponse();
  if (response) {
    auto handlers = _responseHandlerMap.find(&response->Table());
    if (handlers != _responseHandlerMap.end()) {
      for (const auto& handler : handlers->second) handler->HandleResponse(*response);
    }
  }
  request.OnResponseCallback(response);
}

void QuibServiceFacade::RegisterErrorHandler(std::unique_ptr<IErrorHandler> handler) {
  _errorHandlerList.push_back(std::move(handler));
}
void QuibServiceFacade::RegisterParsedServiceResponseHandler(std::unique_ptr<IParsedServiceResponseHandler> handler) {
  _parsedServiceResponseHandlerList.push_back(std::move(handler));
}
void QuibServiceFacade::RegisterResponseHandler(std::unique_ptr<IResponseHandler> handler) {
  _responseHandlerMap[&handler->GetHandleType()].push_back(std::move(handler));
}

}  // namespace Quib::Client
