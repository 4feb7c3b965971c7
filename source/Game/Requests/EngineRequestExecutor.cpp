#include "source/Game/Requests/EngineRequestExecutor.h"

#include "client/QuibPlatformFacade.h"
#include "client/Request.h"
#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "framework/Frames/EventProxy.h"
#include "framework/Locator/ServiceFactory.h"
#include "framework/Messaging/MessageRouter.h"
#include "sdk/core/NativeInfo.h"
#include "source/Common/Assets/ConnectionStatus.h"
#include "source/Game/Account/AccountSystem.h"
#include "source/Game/Analytics/AnalyticsManager.h"
#include "source/Game/Device/MobileFacade.h"
#include "source/Game/Requests/FailingCalls.h"
#include "source/Game/Requests/NetworkBusyStateMessage.h"
#include "source/Game/Services/SegmentationService.h"

namespace Quib {

// ---- Sending

void EngineRequestExecutor::Prepare(std::shared_ptr<Client::Request> request) {
  _request = std::move(request);
  auto variables = Glidan::ServiceFactory::Instance().Resolve<SegmentationService>();
  _busyThreshold = variables->GetAsFloat("CLIENT_OPTIMUM_SERVER_RESPONSE_SECONDS");
}

// The player never waits for a call of the lowest priority.
static bool IsAwaited(const std::shared_ptr<Client::Request>& request) {
  const auto& others = Client::QuibPlatformFacade::Instance().Queue().at(Client::QuibPlatformFacade::RequestQueue::Low);
  return std::ranges::find(others, request) == others.end();
}

void EngineRequestExecutor::Execute() { Morvent::EventProxy::StartCoroutine(Exchange(shared_from_this())); }

Engine::Routine EngineRequestExecutor::Exchange(std::shared_ptr<EngineRequestExecutor>) {
  co_await Engine::EndOfFrame();
  if (!_request) co_return;
  Send();
  const double start = Engine::Time::Real();
  double elapsed = 0, silence = 0;
  while (!IsDone() && elapsed < Client::Request::Timeout / 1000.0) {
    if (elapsed > _busyThreshold && IsAwaited(_request)) SetBusy(true);
    co_await Engine::NextFrame();
    if (!_request) co_return;
    elapsed = Engine::Time::Real() - start;
    if (IsSilent() && ConnectionStatus::HasConnection()) {
      silence += std::min(Engine::Time::UnscaledDelta(), 1.0f);  // a longer frame means that the device was asleep
    }
  }
  if (IsDone() && !IsLost()) FailingCalls::Instance().HandleResponse(silence);
  ConnectionDone(elapsed);
}

std::string EngineRequestExecutor::MethodOf(const Client::Request& request) const { return request.GetMethod(); }

static std::string ReadOperatingSystemVersion() {
  std::string version = Kestrix::NativeInfo::GetOSVersion();  // "13/api-33"
  if (size_t slash = version.find('/'); slash != std::string::npos && slash > 0) version.resize(slash);
  if (version.find_first_not_of("0123456789.") == std::string::npos) return version;
  Engine::Log::Error("Invalid OS version: " + version);
  return "0";
}

void EngineRequestExecutor::Send() {
  static const std::string systemVersion = ReadOperatingSystemVersion();
  _webRequest = std::make_unique<Engine::WebRequest>(MethodOf(*_request), _request->GetPath());
  _webRequest->FollowsRedirections = false;  // the access token must not reach another host
  _webRequest->ShouldSendOnce = _request->Rules.IsSentOnce();
  // A slow login may already have created an account. Resending it would create a second one.
  const bool isLoggedIn = AccountSystem::Instance().State() == EAccountState::Connected;
  const int32_t patience =
      isLoggedIn && !_request->Rules.IsSentOnce() ? FailingCalls::Instance().SilenceLimitFor(*_request) : 0;
  // Limits only the time without data: over a slow connection a long response may take minutes.
  _webRequest->StallSeconds = float(patience > 0 ? std::min(patience, TransferTimeoutSeconds) : TransferTimeoutSeconds);
  _webRequest->Body = _request->GetRequestBuffer();
  Engine::HeaderMap& headers = _webRequest->Headers;
  for (const auto& [name, value] : _request->Headers) headers[name] = value;
  headers["X-Quib-Client-Platform"] = "android";
  headers["X-QUIB-CLIENT-OS-VERSION"] = systemVersion;
  headers["X-Quib-Client-Version"] = MobileFacade::GetClientVersionForBackend();
  _webRequest->Send();
}

// ---- The result

// The game itself handles 404 (not found) and 401 (the login has expired). All other HTTP errors are treated as if the
// server had not been reached.
bool EngineRequestExecutor::IsLost() const {
  const Engine::WebReply& reply = _webRequest->Reply();
  bool isForTheGame = reply.Result == Engine::WebResult::ProtocolError && (reply.Status == 401 || reply.Status == 404);
  return IsError() && !isForTheGame;
}

void EngineRequestExecutor::ConnectionDone(double elapsed) {
  std::shared_ptr<Client::Request> request = _request;
  const std::string path = request->GetPath().substr(request->BasePath.size());
  const int64_t size = _webRequest->DownloadedBytes();
  request->IsEngineTimeout = IsLost();
  if (_webRequest->Reply().SendCount > 1) request->HadNoResponse = true;
  SetBusy(false);
  if (IsDone() && !IsError()) {
    const Engine::HeaderMap& headers = _webRequest->Reply().Headers;
    if (auto time = headers.find("X-Server-Time"); time != headers.end()) _serverTime = time->second;
    Engine::Log::Info(Engine::Format("NETWORK_TIMING: Completed request to {0} in {1:n1} seconds ({2} B) {3}", path,
                                     elapsed, size, ""));
  } else if (GetResponseCode() != 401 && request->SubmissionCounter == 0) {  // logged for the first attempt only
    const std::string& problem = _webRequest->Reply().Error;
    Engine::Log::Warning(request->GetPath() + ": " + (problem.empty() ? "There is no response." : problem));
  }
  _doneListeners.Raise(*request, *this);
  AnalyticsManager::Instance().TrackApiRequest(path, float(elapsed), uint64_t(size));
}

void EngineRequestExecutor::Dispose() {
  SetBusy(false);
  _webRequest.reset();
  _request.reset();
}

void EngineRequestExecutor::SetBusy(bool isBusy) {
  if (std::exchange(_isBusy, isBusy) != isBusy) Morvent::MessageRouter::RaiseMessage(NetworkBusyStateMessage{isBusy});
}

// ---- The response

bool EngineRequestExecutor::IsDone() const {
  return _webRequest && _webRequest->Reply().Result != Engine::WebResult::InProgress;
}
bool EngineRequestExecutor::IsError() const {
  return IsDone() && _webRequest->Reply().Result != Engine::WebResult::Success;
}
int32_t EngineRequestExecutor::GetResponseCode() const {
  return _webRequest ? int32_t(_webRequest->Reply().Status) : 306;
}
bool EngineRequestExecutor::IsSilent() const { return !IsDone() && _webRequest->DownloadedBytes() == 0; }
double EngineRequestExecutor::SilenceLimit() const { return _webRequest->StallSeconds; }
const Engine::Bytes& EngineRequestExecutor::GetData() const {
  static const Engine::Bytes nothing;
  return _webRequest ? _webRequest->Reply().Body : nothing;
}

int32_t HttpWebClientExecutor::GetResponseCode() const {
  int32_t status = EngineRequestExecutor::GetResponseCode();
  return status == 0 ? 306 : status;
}

// ---- The factory

std::map<ExecutorType, EngineRequestExecutorFactory::Maker>& EngineRequestExecutorFactory::Makers() {
  static std::map<ExecutorType, Maker> makers;
  return makers;
}
static const EngineRequestExecutorFactory::Entry<HttpWebClientExecutor> _webClient(ExecutorType::WebClientExecutor);

std::shared_ptr<Client::IRequestExecutor> EngineRequestExecutorFactory::CreateExecutor() {
  auto maker = Makers().find(_executorType);
  return maker == Makers().end() ? std::make_shared<EngineRequestExecutor>() : maker->second();
}

}  // namespace Quib
