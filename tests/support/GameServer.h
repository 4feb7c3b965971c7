#pragma once

#include <gtest/gtest.h>

#include <condition_variable>
#include <deque>
#include <set>

#include "app/samples/loopback/LoopbackServer.h"
#include "client/QuibPlatformFacade.h"
#include "client/Request.h"
#include "client/ThriftConvert.h"
#include "engine/Application.h"
#include "engine/net/WebRequest.h"
#include "framework/Framework.h"
#include "protocol/endpoints/player.h"
#include "protocol/envelope.h"
#include "protocol/error_codes.h"
#include "protocol/values.h"
#include "source/Game/Requests/EngineRequestExecutor.h"

namespace Quib::Client {

inline std::string Encoded(const TBase& record) {
  Engine::Bytes bytes = ThriftConvert::SerializeObject(record);
  return {bytes.begin(), bytes.end()};
}
inline std::string ResponseBody(const TBase& record) {  // returns the body of a response with this record
  TResponseWrapper wrapper;
  wrapper.ThriftResponseData = ThriftConvert::SerializeObject(record);
  return Encoded(wrapper);
}
inline std::string Refusal(TECustomErrorType type) {
  TCustomError error;
  error.Type = type;
  return Encoded(error);
}

// Holds back responses until the test releases them.
class HeldResponses {
 public:
  using Page = LoopbackServer::Page;

  void Release(const std::string& name, Page page = {}) {  // releases one response
    std::lock_guard lock(_lock);
    _responses[name].push_back(std::move(page));
    _changed.notify_all();
  }
  std::vector<std::string> RequestNames() {
    std::lock_guard lock(_lock);
    return _requests;
  }

 protected:
  Page WaitFor(const std::string& name) {
    std::unique_lock lock(_lock);
    _requests.push_back(name);
    std::deque<Page>& responses = _responses[name];
    _changed.wait(lock, [&] { return _isEnding || !responses.empty(); });
    if (responses.empty()) return {};
    Page page = std::move(responses.front());
    responses.pop_front();
    return page;
  }
  void End() {
    std::lock_guard lock(_lock);
    _isEnding = true;
    _changed.notify_all();
  }

 private:
  std::mutex _lock;
  std::condition_variable _changed;
  std::map<std::string, std::deque<Page>> _responses;
  std::vector<std::string> _requests;
  bool _isEnding = false;
};

// A server that holds back its responses to getPlayer. The text in a request is the name by which the test releases its
// response.
struct GameServer : HeldResponses, LoopbackServer {  // in this order, because the server's threads must end first
  using LoopbackServer::Page;

  GameServer() {
    Serve("/player/v1/getPlayer", [this](const Request& request) {
      std::span body(reinterpret_cast<const uint8_t*>(request.Body.data()), request.Body.size());
      return WaitFor(ThriftConvert::DeserializeObject<TString>(body)->Value);
    });
  }
  ~GameServer() { End(); }
};

// A game that is connected to a `GameServer`:
//   SendRequest("a");
//   Server.Release("a");
//   WaitForReceived({"a"});
struct GameServerTest : testing::Test {
  using Names = std::vector<std::string>;
  using RequestQueue = QuibPlatformFacade::RequestQueue;
  using Page = LoopbackServer::Page;

  GameServer Server;
  Engine::Application App;
  QuibPlatformFacade& Facade;
  Names Received;  // the callbacks so far: "a", or "a 408" for a failure

  GameServerTest() : Facade(Start()) {}

  std::shared_ptr<GetPlayer> SendRequest(const std::string& name, RequestQueue queue = RequestQueue::Default,
                                         int32_t tag = 0) {
    auto record = std::make_shared<TString>();
    record->Value = name;
    auto request = std::make_shared<GetPlayer>(
        record, [this, name](const auto&) { Receive(name); },
        [this, name](const ErrorResponse& error) { Receive(name + " " + std::to_string(error.Code)); });
    Facade.MakeRequest(request, queue, tag);
    return request;
  }
  bool Until(std::function<bool()> holds) { return App.FramesUntil(std::move(holds)); }
  bool WaitForReceived(const Names& names) {
    Until([&] { return Received.size() >= names.size(); });
    EXPECT_EQ(Received, names);
    return Received == names;
  }
  std::multiset<std::string> SortedRequests() {
    Names requests = Server.RequestNames();
    return {requests.begin(), requests.end()};
  }
  bool WaitForRequests(const std::multiset<std::string>& names) {
    Until([&] { return Server.RequestNames().size() >= names.size(); });
    EXPECT_EQ(SortedRequests(), names);
    return SortedRequests() == names;
  }
  bool WaitForReply(const Request& request) {
    return Until([&] { return request.RequestState == ERequestState::Success; });
  }

  std::function<void(const std::string&)> OnReceived;  // called in each callback

 private:
  void Receive(const std::string& what) {
    Received.push_back(what);
    if (OnReceived) OnReceived(what);
  }
  QuibPlatformFacade& Start() {
    Morvent::AddFramework();
    App.Start();
    Engine::WebRequest::Route("https://game.example", Server.Address());
    auto factory = std::make_shared<EngineRequestExecutorFactory>(ExecutorType::EngineWebRequestExecutor);
    return QuibPlatformFacade::Instance({"https://game.example/", factory});
  }
};

}  // namespace Quib::Client
