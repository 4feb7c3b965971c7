#include "client/PlatformService.h"

#include "client/PlatformException.h"
#include "client/Request.h"
#include "engine/core/Log.h"
#include "engine/core/Routine.h"
#include "protocol/envelope.h"
#include "protocol/error_codes.h"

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
  if (!_platformSetup.RequestExecutorFactory()) throw PlatformSetupException("The game server isn't set up yet.");
  std::shared_ptr<IRequestExecutor> executor = _platformSetup.RequestExecutorFactory()->CreateExecutor();
  request->RequestState = ERequestState::AwaitingResponse;
  request->BasePath = _platformSetup.BasePath();
  request->IsEngineTimeout = false;  // may still be set from an earlier attempt
  request->SentAt = ++_events;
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

static constexpr int32_t _undecodable = 0, _ok = 200, _noContent = 204;
static constexpr size_t _largeResponse = 100'000;  // in bytes; parsing it on the main thread would delay the frame

static bool IsSuccess(int32_t status) { return status == _ok || status == _noContent; }

// Returns null for an invalid response.
static std::shared_ptr<ParsedServiceResponse> Parse(Request::ResponseParser parse, const std::string& path,
                                                    const Engine::Bytes& body) {
  try {
    return parse(body);
  } catch (const Engine::SerializationError& error) {
    Engine::Log::Error("The response of " + path + " can't be read: " + error.what());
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
  bool hasResponse = executor.IsDone() && !request.IsEngineTimeout;
  int32_t code = hasResponse ? executor.GetResponseCode() : ErrorResponse::NoResponse;
  if (!IsSuccess(code)) {
    StoreError(request, executor, code);
  } else if (executor.GetData().size() < _largeResponse) {
    StoreResponse(request, executor, Parse(request.GetResponseParser(), request.GetPath(), executor.GetData()));
  } else {
    ParseOnWorker(request);
  }
}

// The request counts as running until its response is parsed: in the meantime it may be invalidated or sent again.
void PlatformService::ParseOnWorker(Request& request) {
  struct Work {
    Request::ResponseParser Parser;
    std::string Path;
    Engine::Bytes Body;
    std::shared_ptr<ParsedServiceResponse> Parsed;
  };
  auto executor = _executorMap.at(&request);
  auto work = std::make_shared<Work>(request.GetResponseParser(), request.GetPath(), executor->GetData());
  auto parsed = Engine::RunInBackground([work] {
    work->Parsed = Parse(work->Parser, work->Path, work->Body);
    return true;
  });
  parsed.WhenDone(Engine::Bind(this, [this, request = request.shared_from_this(), executor, work](bool) {
    auto mapped = _executorMap.find(request.get());
    if (mapped == _executorMap.end() || mapped->second != executor) return;
    StoreResponse(*request, *executor, std::move(work->Parsed));
  }));
}

void PlatformService::StoreResponse(Request& request, IRequestExecutor& executor,
                                    std::shared_ptr<ParsedServiceResponse> parsed) {
  if (!parsed) return StoreError(request, executor, _undecodable);
  auto mapped = _executorMap.extract(&request);  // first, since the response handler may send the same request again
  parsed->Context = request.Context;
  parsed->ServerTime = std::atoll(executor.ServerTime().c_str());
  parsed->SentAt = request.SentAt;
  parsed->ReceivedAt = ++_events;
  parsed->IsBodyMissing = executor.GetResponseCode() == _ok && executor.GetData().empty();
  request.RequestState = ERequestState::Success;
  request.HadNoResponse = false;
  request.HandleParsedServiceResponse(parsed);
  // Set after the response handlers, so that code that reacts to the new time sees their changes.
  if (!executor.ServerTime().empty()) ServerTime = executor.ServerTime();
  executor.Dispose();
}

// Logs a refusal by the game's rules. Other errors are logged by the executor, except 401, which is solved by a new
// login.
static void LogRefusal(const Request& request, const TCustomError* reason) {
  if (request.SubmissionCounter > 0) return;  // only once, even if the request is repeated
  const std::string problem =
      reason ? Engine::EnumName(TECustomErrorType(reason->Type)) + " " + std::string(reason->Info) : "refused";
  Engine::Log::Warning(request.GetPath() + ": " + problem);
}

void PlatformService::StoreError(Request& request, IRequestExecutor& executor, int32_t code) {
  auto mapped = _executorMap.extract(&request);
  request.RequestState = ERequestState::Error;
  const auto reason = ParseCustomError(code, executor.GetData());
  if (code == ErrorResponse::HTTP_STATUS_CUSTOM_ERROR) LogRefusal(request, reason.get());
  const auto error = std::make_shared<ErrorResponse>(code, reason, request.Context);
  error->IsRetry = request.HadNoResponse;
  request.HadNoResponse |= error->MayHaveBeenExecuted();
  request.HandleErrorResponse(error);
  executor.Dispose();
}

}  // namespace Quib::Client
