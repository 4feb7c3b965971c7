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
  std::string Body, RedirectUrl;  // the page, or where the browser goes instead
};

// A web server inside the app for the one answer with which a sign-in in the browser ends. Only this device reaches it.
class EngineHttpListener : public Engine::Object {
 public:
  void Start();  // takes a moment: then IsListening or IsFatalError holds
  void Stop();
  bool IsListening() const { return _isListening; }
  bool IsFatalError() const { return _isFatalError; }                               // all ports are taken
  int32_t Port() const { return _port; }                                            // in use, or the last one tried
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
