#include "client/PlatformService.h"

#include "client/PlatformException.h"
#include "client/Request.h"
#include "engine/core/Log.h"

namespace Quib::Client {

// ---- Setup

PlatformSetup::PlatformSetup(std::string basePath, std::shared_ptr<IRequestExecutorFactory> requestExecutorFactory)
    : _requestExecutorFactory(std::move(requestExecutorFactory)) {
  SetBasePath(std::move(basePath));
}

void PlatformSetup::SetBasePath(std::string basePath) {
  _basePath = std::move(basePath);
  if (_basePath.ends_with('/')) _basePath.pop_back();
}

// ---- Sending

void PlatformService::MakeRequest(const std::shared_ptr<Request>& request) {
  if (!_platformSetup.RequestExecutorFactory()) throw PlatformSetupException("The game's server is not known yet.");
  std::shared_ptr<IRequestExecutor> executor = _platformSetup.RequestExecutorFactory()->CreateExecutor();
  request->RequestState = ERequestState::AwaitingResponse;
  request->BasePath = _platformSetup.BasePath();
  request->IsEngineTimeout = false;  // of an earlier exchange
  executor->Prepare(request);
  executor->AddExecutorDoneListener(Engine::Bind<&PlatformService::RequestExecutorDone>(this));
  std::shared_ptr<IRequestExecutor>& mapped = _executorMap[request.get()];
  if (mapped) {
    Engine::Log::Warning("Request already has a mapped executor. Disposing and assigning a new one.");
    mapped->Dispose();
  }
  mapped = executor;
  request->SetRequestInvalidatedHandler(Engine::Bind<&PlatformService::RequestInvalidated>(this));
  executor->Execute();
}

void PlatformService::RequestInvalidated(Request& request) {
  if (auto mapped = _executorMap.extract(&request)) mapped.mapped()->Dispose();
}

// ---- Replies

static constexpr int32_t _undecodable = 0, _unreachable = 408;

static bool IsSuccess(int32_t status) { return status == 200 || status == 204; }

// Null for an answer that can't be read.
static std::shared_ptr<const ParsedServiceResponse> Parse(const Request& request, const Engine::Bytes& body) {
  try {
    return request.ParseResponseWrapper(body);
  } catch (const Engine::SerializationError& error) {
    Engine::Log::Error("The answer of " + request.GetPath() + " can't be read: " + error.what());
    return nullptr;
  }
}

static std::shared_ptr<const TCustomError> ParseCustomError(int32_t status, const Engine::Bytes& body) {
  if (status != ErrorResponse::HTTP_STATUS_CUSTOM_ERROR || body.empty()) return nullptr;
  try {
    return Request::ParseError(body);
  } catch (const Engine::SerializationError&) { return nullptr; }
}

void PlatformService::RequestExecutorDone(Request& request, IRequestExecutor& executor) {
  auto mapped = _executorMap.extract(&request);  // first: the reply may make its caller send the request anew
  bool hasAnswer = executor.IsDone() && !request.IsEngineTimeout;
  int32_t code = hasAnswer ? executor.GetResponseCode() : _unreachable;
  std::shared_ptr<const ParsedServiceResponse> parsed;
  if (IsSuccess(code)) {
    parsed = Parse(request, executor.GetData());
    if (!parsed) code = _undecodable;
  }

  if (parsed) {
    request.RequestState = ERequestState::Success;
    request.HandleParsedServiceResponse(parsed);
    if (!executor.ServerTime().empty()) ServerTime = executor.ServerTime();
  } else {
    request.RequestState = ERequestState::Error;
    auto customError = hasAnswer ? ParseCustomError(code, executor.GetData()) : nullptr;
    request.HandleErrorResponse(std::make_shared<ErrorResponse>(code, customError, request.Context));
  }
  executor.Dispose();
}

}  // namespace Quib::Client
