#pragma once

#include <atomic>
#include <thread>

#include "engine/core/Callback.h"
#include "sdk/identity/HttpParser.h"

namespace Engine {
struct HttpCall;
class HttpListener;
}  // namespace Engine

namespace Kestrix::Identity {

struct LocalAuthResponse {
  std::string Body, RedirectUrl;  // the page, or the address to which the browser is redirected
};

// A web server in the app that receives the response at the end of a sign-in in the browser. It accepts connections
// from this device only.
class EngineHttpListener : public Engine::Object {
 public:
  void Start();  // asynchronous: IsListening or IsFatalError tells the result
  void Stop();
  bool IsListening() const { return _isListening; }
  bool IsFatalError() const { return _isFatalError; }  // all ports are in use
  int32_t Port() const { return _port; }               // the current one, or the last one tried
  Engine::Callback<LocalAuthResponse(const QueryMembers&)> OnRequestQueryReceived;  // on the main thread

 private:
  void Serve(std::stop_token isStopped);
  std::unique_ptr<Engine::HttpListener> Open();
  void Answer(const Engine::HttpCall& call);

  std::atomic<bool> _isListening = false, _isFatalError = false;
  std::atomic<int32_t> _port = 0;
  std::jthread _thread;  // declared last: it ends before the members that it uses
};

}  // namespace Kestrix::Identity
