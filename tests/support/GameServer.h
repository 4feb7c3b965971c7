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
inline std::string Answer(const TBase& record) {  // returns the body of a response with this record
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
class HeldAnswers {
 public:
  using Page = LoopbackServer::Page;

  void Let(const std::string& name, Page page = {}) {  // releases one response
    std::lock_guard lock(_lock);
    _answers[name].push_back(std::move(page));
    _changed.notify_all();
  }
  std::vector<std::string> Asked() {
    std::lock_guard lock(_lock);
    return _asked;
  }

 protected:
  Page WaitFor(const std::string& name) {
    std::unique_lock lock(_lock);
    _asked.push_back(name);
    std::deque<Page>& answers = _answers[name];
    _changed.wait(lock, [&] { return _isEnding || !answers.empty(); });
    if (answers.empty()) return {};
    Page page = std::move(answers.front());
    answers.pop_front();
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
  std::map<std::string, std::deque<Page>> _answers;
  std::vector<std::string> _asked;
  bool _isEnding = false;
};

// A server that holds back its responses to getPlayer. The text in a request is the name by which the test releases its
// response.
struct GameServer : HeldAnswers, LoopbackServer {  // in this order, because the server's threads must end first
  using LoopbackServer::Page;

  GameServer() {
    Serve("/player/v1/getPlayer", [this](const Request& request) {
      std::span body(reinterpret_cast<const uint8_t*>(request.Body.data()), request.Body.size());
      return WaitFor(ThriftConvert::DeserializeObject<TString>(body)->Value);
    });
  }
  ~GameServer() { End(); }
};

// A game that is connected to a `GameServer`.
struct GameServerTest : testing::Test {
  using Names = std::vector<std::string>;
  using RequestQueue = QuibPlatformFacade::RequestQueue;
  using Page = LoopbackServer::Page;

  GameServer Server;
  Engine::Application App;
  QuibPlatformFacade& Facade;
  Names Heard;  // the callbacks so far: "a", or "a 408" for a failure

  GameServerTest() : Facade(Start()) {}

  std::shared_ptr<GetPlayer> Ask(const std::string& name, RequestQueue queue = RequestQueue::Default, int32_t tag = 0) {
    auto record = std::make_shared<TString>();
    record->Value = name;
    auto request = std::make_shared<GetPlayer>(
        record, [this, name](const auto&) { Hear(name); },
        [this, name](const ErrorResponse& error) { Hear(name + " " + std::to_string(error.Code)); });
    Facade.MakeRequest(request, queue, tag);
    return request;
  }
  bool Until(std::function<bool()> holds) { return App.FramesUntil(std::move(holds)); }
  bool UntilHeard(const Names& names) {
    Until([&] { return Heard.size() >= names.size(); });
    EXPECT_EQ(Heard, names);
    return Heard == names;
  }
  std::multiset<std::string> AskedInAnyOrder() {
    Names asked = Server.Asked();
    return {asked.begin(), asked.end()};
  }
  bool UntilAsked(const std::multiset<std::string>& names) {
    Until([&] { return Server.Asked().size() >= names.size(); });
    EXPECT_EQ(AskedInAnyOrder(), names);
    return AskedInAnyOrder() == names;
  }
  bool UntilReplied(const Request& request) {
    return Until([&] { return request.RequestState == ERequestState::Success; });
  }

  std::function<void(const std::string&)> OnHeard;  // called in each callback

 private:
  void Hear(const std::string& what) {
    Heard.push_back(what);
    if (OnHeard) OnHeard(what);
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
