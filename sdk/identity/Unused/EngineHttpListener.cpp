#include "sdk/identity/Unused/EngineHttpListener.h"

#include "engine/core/Routine.h"
#include "engine/core/Time.h"
#include "engine/net/Unused/HttpListener.h"
#include "sdk/identity/KestrixId.h"

namespace Kestrix::Identity {

using Engine::Severity;

static constexpr int32_t _listenerPorts[] = {60337, 51999, 39007, 53911, 47909};  // allowed by the sign-in service

void EngineHttpListener::Start() {
  _thread = {};  // waits for an old thread, which may still use its port
  _isFatalError = false;
  _thread = std::jthread([this](std::stop_token isStopped) { Serve(isStopped); });
}
void EngineHttpListener::Stop() {
  _thread.request_stop();
  _isListening = false;
}

std::unique_ptr<Engine::HttpListener> EngineHttpListener::Open() {
  const std::string failure = "Failed to open socket for receiving login redirects on ";
  for (int32_t port : _listenerPorts) {
    _port = port;
    try {
      return std::make_unique<Engine::HttpListener>(port);
    } catch (const Engine::Error& error) {
      if (port == std::end(_listenerPorts)[-1]) {
        KestrixIdLog::Write(Severity::Error, failure + "any of the possible ports: " + error.what());
      } else {
        KestrixIdLog::Write(Severity::Info, failure + "port " + std::to_string(port) + ", will try another one...");
      }
    }
  }
  return nullptr;
}

void EngineHttpListener::Serve(std::stop_token isStopped) {
  auto listener = Open();
  _isFatalError = !listener;
  _isListening = bool(listener);
  while (_isListening && !isStopped.stop_requested()) {
    auto call = listener->Next(0.05);
    if (!call) continue;
    if (call->Path.find('.') != std::string::npos) {  // requests for the page's icon
      call->Answer({.Body = "", .Status = 404});
    } else {
      Engine::RunOnMainThread(Engine::Bind(this, [this, call = *call] { Answer(call); }));
      break;
    }
  }
  _isListening = false;
}

void EngineHttpListener::Answer(const Engine::HttpCall& call) {
  if (!OnRequestQueryReceived) {  // otherwise the browser would show an empty page and the response would be lost
    KestrixIdLog::Write(Severity::Error, "This sign-in is no longer pending");
    return Engine::RunOnWorker([call] { call.Answer({.Body = "This sign-in can't be finished.", .Status = 500}); });
  }
  const LocalAuthResponse response = OnRequestQueryReceived(HttpParser::ParseQueryString("?" + call.Query));
  Engine::HttpPage page{.Body = response.Body};
  if (!response.RedirectUrl.empty())
    page = {.Body = "", .Status = 302, .Headers = {{"Location", response.RedirectUrl}}};
  Engine::RunOnWorker([call, page] { call.Answer(page); });
}

}  // namespace Kestrix::Identity
