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
  if (!_platformSetup.RequestExecutorFactory()) throw PlatformSetupException("The game's server is not known yet.");
  std::shared_ptr<IRequestExecutor> executor = _platformSetup.RequestExecutorFactory()->CreateExecutor();
  request->RequestState = ERequestState::AwaitingResponse;
  request->BasePath = _platformSetup.BasePath();
  request->IsEngineTimeout = false;  // of an earlier exchange
  request->AskedAt = ++_events;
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

static constexpr int32_t _undecodable = 0, _ok = 200, _nothingToTell = 204;
static constexpr size_t _largeAnswer = 100'000;  // bytes; the frame would notice, were it read there

static bool IsSuccess(int32_t status) { return status == _ok || status == _nothingToTell; }

// Null for an answer that can't be read.
static std::shared_ptr<ParsedServiceResponse> Parse(Request::AnswerParser parse, const std::string& path,
                                                    const Engine::Bytes& body) {
  try {
    return parse(body);
  } catch (const Engine::SerializationError& error) {
    Engine::Log::Error("The answer of " + path + " can't be read: " + error.what());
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
  bool hasAnswer = executor.IsDone() && !request.IsEngineTimeout;
  int32_t code = hasAnswer ? executor.GetResponseCode() : ErrorResponse::Unanswered;
  if (!IsSuccess(code)) {
    StoreError(request, executor, code);
  } else if (executor.GetData().size() < _largeAnswer) {
    StoreAnswer(request, executor, Parse(request.GetAnswerParser(), request.GetPath(), executor.GetData()));
  } else {
    ParseOnWorker(request);
  }
}

// Until its answer is read the exchange counts as under way: the request may be invalidated or sent anew.
void PlatformService::ParseOnWorker(Request& request) {
  struct Work {
    Request::AnswerParser Parser;
    std::string Path;
    Engine::Bytes Body;
    std::shared_ptr<ParsedServiceResponse> Parsed;
  };
  auto executor = _executorMap.at(&request);
  auto work = std::make_shared<Work>(request.GetAnswerParser(), request.GetPath(), executor->GetData());
  auto parsed = Engine::InBackground([work] {
    work->Parsed = Parse(work->Parser, work->Path, work->Body);
    return true;
  });
  parsed.WhenDone(Engine::Bind(this, [this, request = request.shared_from_this(), executor, work](bool) {
    auto mapped = _executorMap.find(request.get());
    if (mapped == _executorMap.end() || mapped->second != executor) return;
    StoreAnswer(*request, *executor, std::move(work->Parsed));
  }));
}

void PlatformService::StoreAnswer(Request& request, IRequestExecutor& executor,
                                  std::shared_ptr<ParsedServiceResponse> parsed) {
  if (!parsed) return StoreError(request, executor, _undecodable);
  auto mapped = _executorMap.extract(&request);  // first: the reply may make its caller send the request anew
  parsed->Context = request.Context;
  parsed->ServerTime = std::atoll(executor.ServerTime().c_str());
  parsed->AskedAt = request.AskedAt;
  parsed->CameAt = ++_events;
  parsed->IsLost = executor.GetResponseCode() == _ok && executor.GetData().empty();
  request.RequestState = ERequestState::Success;
  request.WentUnanswered = false;
  request.HandleParsedServiceResponse(parsed);
  // After the callers: whoever is woken by the new time finds what the answer has changed.
  if (!executor.ServerTime().empty()) ServerTime = executor.ServerTime();
  executor.Dispose();
}

// All other errors are logged by the executor, but for a 401, which a new login helps.
static void LogRefusal(const Request& request, const TCustomError* reason) {
  if (request.SubmissionCounter > 0) return;  // once, however often it is sent again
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
  error->IsRepeat = request.WentUnanswered;
  request.WentUnanswered |= error->MayBeDone();
  request.HandleErrorResponse(error);
  executor.Dispose();
}

}  // namespace Quib::Client
