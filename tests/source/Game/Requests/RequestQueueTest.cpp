// The order in which requests are sent, and in which their callers get the replies.
#include <thread>

#include "engine/core/Log.h"
#include "protocol/player_accounts.h"
#include "tests/support/GameServer.h"

namespace Quib::Client {
namespace {

struct RequestQueueTest : GameServerTest {
  // Lets the server respond to the call `name`, and checks which callers have been notified by then.
  void Reply(const std::string& name, const Request& request, const Names& received) {
    Server.Release(name);
    EXPECT_TRUE(WaitForReply(request));
    EXPECT_EQ(Received, received);
  }
};

TEST_F(RequestQueueTest, UnrestrictedResponsesAreHandledOnArrival) {
  auto a = SendRequest("a"), b = SendRequest("b");
  WaitForRequests({"a", "b"});
  Reply("b", *b, {"b"});
  Reply("a", *a, {"b", "a"});
}

TEST_F(RequestQueueTest, OrderedResponsesWaitForEarlierOnes) {
  Facade.SetRequestQueueMode(ERequestQueueMode::Ordered);
  auto a = SendRequest("a"), b = SendRequest("b"), c = SendRequest("c", RequestQueue::High);
  WaitForRequests({"a", "b", "c"});
  Reply("b", *b, {});
  Reply("c", *c, {"c"});
  Reply("a", *a, {"c", "a", "b"});
}

TEST_F(RequestQueueTest, RestrictedRequestsAreSentOneByOne) {
  auto first = SendRequest("first"), second = SendRequest("second");
  WaitForRequests({"first", "second"});
  Facade.SetRequestQueueMode(ERequestQueueMode::Restricted);
  auto a = SendRequest("a"), low = SendRequest("low", RequestQueue::Low), b = SendRequest("b");
  Reply("second", *second, {});
  Reply("first", *first, {"first", "second"});
  WaitForRequests({"first", "second", "a"});
  auto x = SendRequest("x", RequestQueue::Immediate);
  WaitForRequests({"first", "second", "a", "x"});
  Reply("a", *a, {"first", "second"});
  Reply("x", *x, {"first", "second", "x", "a"});
  WaitForRequests({"first", "second", "a", "x", "b"});
  Reply("b", *b, {"first", "second", "x", "a", "b"});
  Reply("low", *low, {"first", "second", "x", "a", "b", "low"});
}

TEST_F(RequestQueueTest, SuspendedResponsesWaitAndAResetDropsThem) {
  auto a = SendRequest("a", RequestQueue::Default, 7), b = SendRequest("b", RequestQueue::High, 7);
  EXPECT_EQ(Facade.CountPendingRequestByTag(7), 2);
  EXPECT_EQ(Facade.CountPendingRequestByTag(8), 0);
  WaitForRequests({"a", "b"});
  Facade.Suspend();
  Reply("a", *a, {});
  SendRequest("c");
  Facade.Resume();
  EXPECT_EQ(Received, Names{"a"});
  EXPECT_EQ(Facade.CountPendingRequestByTag(7), 1);
  WaitForRequests({"a", "b", "c"});

  Facade.Suspend();
  Reply("b", *b, {"a"});
  Facade.Reset();
  EXPECT_EQ(Facade.CountPendingRequestByTag(7), 0);
  Server.Release("c");
  Server.Release("d");
  SendRequest("d");
  WaitForReceived({"a", "d"});
  App.Frames(5);
  EXPECT_EQ(Received, (Names{"a", "d"}));
}

TEST_F(RequestQueueTest, CallersMayDoAnythingInTheirCallbacks) {
  Facade.Suspend();
  std::map<std::string, std::shared_ptr<GetPlayer>> requests;
  for (std::string name : {"a", "b", "c", "d"}) requests[name] = SendRequest(name);
  Facade.Resume();
  Facade.Suspend();
  for (const auto& [name, request] : requests) Reply(name, *request, {});
  OnReceived = [&](const std::string& name) {
    if (name == "a") throw Engine::Error("broken screen");
    if (name == "b") Facade.MakeRequest(requests["b"]);  // once more
    if (name == "c") Facade.Reset();
  };
  Server.Release("b");
  Facade.Resume();
  EXPECT_EQ(Received, (Names{"a", "b", "c"})) << "d was dropped";
  App.Frames(5);
  EXPECT_EQ(SortedRequests().count("b"), 1u) << "the second one was dropped as well";
  EXPECT_NE(Engine::Log::Lines().back().Text.find("broken screen"), std::string::npos);
}

TEST_F(RequestQueueTest, ANewCatalogueFailsOnlyOnePendingRequest) {
  Page outdated{Refusal(TECustomErrorType::ERROR_DATA_MODEL_VERSION_MISMATCH), 299};
  Facade.SetRequestQueueMode(ERequestQueueMode::Ordered);
  auto a = SendRequest("a"), b = SendRequest("b"), c = SendRequest("c");
  WaitForRequests({"a", "b", "c"});
  Server.Release("a", outdated);
  WaitForReceived({"a 299"});
  Server.Release("b", outdated);
  WaitForRequests({"a", "b", "b", "c"});
  Server.Release("c", outdated);
  WaitForRequests({"a", "b", "b", "c", "c"});
  Server.Release("c");
  Server.Release("b");
  WaitForReceived({"a 299", "b", "c"});
  EXPECT_EQ(b->SubmissionCounter, 2);

  Server.Release("b", outdated);
  Facade.MakeRequest(b);
  WaitForReceived({"a 299", "b", "c", "b 299"});
}

TEST_F(RequestQueueTest, ResponsesBesideAnOutdatedCatalogueAreStillUsed) {
  Page outdated{Refusal(TECustomErrorType::ERROR_DATA_MODEL_VERSION_MISMATCH), 299};
  Facade.SetRequestQueueMode(ERequestQueueMode::Ordered);
  auto a = SendRequest("a"), b = SendRequest("b"), c = SendRequest("c");
  WaitForRequests({"a", "b", "c"});
  Facade.Suspend();
  Server.Release("a", outdated);
  Server.Release("b");
  Server.Release("c", outdated);
  for (const auto& request : {a, b, c}) Until([&] { return request->SubmissionCounter == 1; });
  Facade.Resume();
  EXPECT_EQ(Received, (Names{"a 299", "b"}));
  Server.Release("c");
  WaitForReceived({"a 299", "b", "c"});
}

// Only the first handler for an error gets it.
struct RetryHandler : IErrorHandler {
  QuibServiceFacade& Facade;
  int32_t Code;
  RetryHandler(QuibServiceFacade& facade, int32_t code) : Facade(facade), Code(code) {}
  bool CanHandle(const ErrorResponse& error) const override { return error.Code == Code; }
  void Handle(const ErrorResponse&, Request& request) override {
    if (request.SubmissionCounter > 2) return request.OnErrorCallback({-1, nullptr, {}});
    Facade.MakeRequest(request.shared_from_this(), RequestQueue::High);
  }
  using RequestQueue = QuibServiceFacade::RequestQueue;
};

TEST_F(RequestQueueTest, HandlersCanRepeatAFailedRequest) {
  Facade.RegisterErrorHandler(std::make_unique<RetryHandler>(Facade, 404));
  Facade.RegisterErrorHandler(std::make_unique<RetryHandler>(Facade, 408));
  for (int i = 0; i < 3; ++i) {
    Server.Release("a", {"", 500});
    if (i == 0) SendRequest("a");
    Until([&] { return Server.RequestNames().size() > size_t(i) && !Received.empty() == (i == 2); });
  }
  WaitForReceived({"a -1"});
  Server.Release("b", {"", 401});
  SendRequest("b");
  WaitForReceived({"a -1", "b 401"});
}

// "Claimed already" after a lost response means that the first attempt has succeeded.
TEST_F(RequestQueueTest, AnErrorKnowsWhetherAnEarlierAttemptHadNoResponse) {
  Facade.RegisterErrorHandler(std::make_unique<RetryHandler>(Facade, 401));
  Facade.RegisterErrorHandler(std::make_unique<RetryHandler>(Facade, 408));
  const Page refused{Refusal(TECustomErrorType(99)), 299};
  const struct {
    Page Earlier;
    std::string Received;
  } cases[] = {{{"", 500}, "299 repeat"}, {{"", 401}, "299"}};
  for (const auto& c : cases) {
    Server.Release("a", c.Earlier);
    Server.Release("a", refused);
    SendRequest("a")->ErrorCallback = [&](const ErrorResponse& error) {
      Received.push_back(std::to_string(error.Code) + (error.IsRetry ? " repeat" : ""));
    };
    Until([&] { return !Received.empty(); });
    EXPECT_EQ(std::exchange(Received, {}), Names{c.Received});
  }
}

TEST_F(RequestQueueTest, PaymentsAreNotRepeatedIfTheServerMayHaveActed) {
  struct SendsAgain : RetryHandler {
    using RetryHandler::RetryHandler;
    bool CanHandle(const ErrorResponse&) const override { return true; }
  };
  Facade.RegisterErrorHandler(std::make_unique<SendsAgain>(Facade, 0));
  struct {
    Page Reply;
    int32_t Sent;
    std::string Received;
  } cases[] = {{{"", 500}, 1, "a 408"},
               {{"<html>"}, 1, "a 0"},
               {{"", 401}, 3, "a -1"},
               {{Refusal(TECustomErrorType(99)), 299}, 3, "a -1"}};
  for (const auto& c : cases) {
    int32_t before = Server.Count();
    Server.Serve("/player/v1/getPlayer", c.Reply);
    Facade.Suspend();
    SendRequest("a")->Rules.AfterLostResponse = CallRules::FailThenReload;
    Facade.Resume();
    Until([&] { return !Received.empty(); });
    EXPECT_EQ(std::exchange(Received, {}), Names{c.Received});
    EXPECT_EQ(Server.Count() - before, c.Sent) << c.Received;
  }
  // The same if the connection was briefly lost: a retry would arrive after later requests.
  Engine::WebRequest::Route("https://game.example", "http://127.0.0.1:1");
  const auto unsent = SendRequest("a");
  unsent->Rules.AfterLostResponse = CallRules::FailThenReload;
  WaitForReceived({"a 408"});
  EXPECT_EQ(unsent->SubmissionCounter, 1);
  Received.clear();
  Engine::WebRequest::Route("https://game.example", Server.Address());
  Facade.Setup(
      {"https://game.example", std::make_shared<EngineRequestExecutorFactory>(ExecutorType::WebClientExecutor)});
  Server.Serve("/player/v1/getPlayer", Page{.Then = LoopbackServer::Fault::HangsUp});
  const int32_t before = Server.Count();
  Facade.Suspend();
  SendRequest("a")->Rules.AfterLostResponse = CallRules::FailThenReload;
  Facade.Resume();
  WaitForReceived({"a 306"});
  EXPECT_EQ(Server.Count() - before, 1);
}

// ---- The contents of a response

TEST_F(RequestQueueTest, CallersReceiveTheServerTimeBeforeTheClockIsSet) {
  std::vector<std::string> reported;
  auto request = std::make_shared<GetPlayer>(nullptr, nullptr, nullptr, [&](const auto& parsed) {
    reported.push_back(std::to_string(parsed.ServerTime) + " " + Facade.GetServerTimeFromService());
  });
  for (const char* time : {"1700000000000", "1700000300000"}) {
    Server.Serve("/player/v1/getPlayer", Page{"", 200, {std::string("X-Server-Time: ") + time}});
    size_t before = reported.size();
    Facade.MakeRequest(request);
    Until([&] { return reported.size() > before; });
  }
  EXPECT_EQ(reported, (Names{"1700000000000 ", "1700000300000 1700000000000"}));
}

// Shows which thread reads its response, and can delay it.
struct LargeCall : GetPlayer {
  static inline std::atomic<std::thread::id> ReadBy;
  static inline std::mutex Held;
  using GetPlayer::GetPlayer;
  ResponseParser GetResponseParser() const override {
    return [](std::span<const uint8_t> bytes) {
      ReadBy = std::this_thread::get_id();
      std::lock_guard wait(Held);
      return GetPlayer(nullptr, {}, {}).GetResponseParser()(bytes);
    };
  }
};

TEST_F(RequestQueueTest, LargeResponsesAreReadInTheBackground) {
  TGetPlayerResponse player;
  player.Player->PlayerName = std::string(200'000, 'x');
  std::string whole = ResponseBody(player);
  auto call = std::make_shared<LargeCall>(
      nullptr, [&](const auto& response) { Received.push_back(std::to_string(response->Player->PlayerName.size())); },
      [&](const ErrorResponse& error) { Received.push_back(std::to_string(error.Code)); });
  call->Context = 5;
  Server.Serve("/player/v1/getPlayer", Page{whole});
  Facade.MakeRequest(call);
  WaitForReceived({"200000"});
  EXPECT_NE(LargeCall::ReadBy.load(), std::this_thread::get_id());
  EXPECT_EQ(call->ParsedResponse->Context, Engine::Any(5));

  Server.Serve("/player/v1/getPlayer", Page{whole.substr(0, whole.size() - 9)});
  Facade.MakeRequest(call);
  WaitForReceived({"200000", "0"});

  // Cancelled while its response is read, then sent again: only the second response counts.
  Server.Serve("/player/v1/getPlayer", Page{whole});
  LargeCall::ReadBy = std::thread::id();
  {
    std::lock_guard hold(LargeCall::Held);
    Facade.MakeRequest(call);
    while (LargeCall::ReadBy.load() == std::thread::id()) App.Frame();
    Facade.Reset();
  }
  Facade.MakeRequest(call);
  WaitForReceived({"200000", "0", "200000"});
  App.Frames(5);
  EXPECT_EQ(Received.size(), 3u);
}

}  // namespace
}  // namespace Quib::Client
