// What callers get from a server in every condition, and what the client sends to the server.
#include <sys/socket.h>

#include "engine/core/Log.h"
#include "engine/device/Device.h"
#include "framework/Messaging/MessageRouter.h"
#include "protocol/account.h"
#include "source/Common/Errors/ServiceErrorFactory.h"
#include "source/Game/Requests/FailingCalls.h"
#include "source/Game/Requests/NetworkBusyStateMessage.h"
#include "tests/support/GameServer.h"

namespace Quib::Client {
namespace {

using Fault = LoopbackServer::Fault;

struct EngineRequestExecutorTest : GameServerTest {
  std::string HeadersOfLast() const { return Server.Requests().back().Headers; }
  bool SentHeader(const std::string& line) const { return HeadersOfLast().find(line + "\n") != std::string::npos; }
};

TEST_F(EngineRequestExecutorTest, EveryResultOfARequestHasItsCode) {
  EngineRequestExecutor::TransferTimeoutSeconds = 1;
  std::string player = ResponseBody(TString());
  std::vector<std::pair<Page, std::string>> cases{
      {{player}, ""},
      {{"", 204}, ""},
      {{player.substr(0, player.size() - 1)}, " 0"},
      {{"<html>", 200}, " 0"},
      {{Refusal(TECustomErrorType::ERROR_INVALID_ITEM_ID), 299}, " 299"},
      {{"<html>", 299}, " 299"},
      {{player, 202}, " 202"},
      {{"", 401}, " 401"},
      {{"", 404}, " 404"},
      {{"", 500}, " 408"},
      {{"", 502}, " 408"},
      {{"", 503}, " 408"},
      {{"", 504}, " 408"},
      {{.Body = player, .Then = Fault::Closes, .Sent = 1}, " 408"},
      {{.Body = player, .Then = Fault::Stalls, .Sent = 1}, " 408"},
  };
  std::multiset<std::string> wanted;
  for (size_t i = 0; i < cases.size(); ++i) {
    std::string name = "case " + std::to_string(i);
    Server.Release(name, cases[i].first);
    SendRequest(name);
    wanted.insert(name + cases[i].second);
  }
  Until([&] { return Received.size() == cases.size(); });
  EXPECT_EQ(std::multiset<std::string>(Received.begin(), Received.end()), wanted);

  LoopbackServer other([](const auto&) { return "220 mail.example ready\r\n\r\n"; });
  Engine::WebRequest::Route("https://game.example", other.Address());
  Received.clear();
  SendRequest("no web server");
  Engine::WebRequest::Route("https://game.example", "http://127.0.0.1:1");
  WaitForReceived({"no web server 408"});
  SendRequest("nobody");
  WaitForReceived({"no web server 408", "nobody 408"});
}

TEST_F(EngineRequestExecutorTest, LongResponsesMayTakeLongerOnSlowConnections) {
  using Clock = std::chrono::steady_clock;
  struct Line {
    std::atomic<bool> WasLate = false, HasEnded = false;
  };
  EngineRequestExecutor::TransferTimeoutSeconds = 1;
  const std::string body = ResponseBody(TString());
  const std::string page = "HTTP/1.1 200 OK\r\nContent-Length: " + std::to_string(body.size()) + "\r\n\r\n" + body;
  const auto step = std::chrono::microseconds(1'500'000 / page.size());
  std::shared_ptr<Line> line;
  do {  // a busy machine may itself be late: then this attempt proves nothing, and is repeated
    line = std::make_shared<Line>();
    Server.HandOver("POST /", [line, page, step, due = Clock::now()](int caller) mutable {
      for (const char& byte : page) {
        std::this_thread::sleep_until(due += step);
        const bool isSent = send(caller, &byte, 1, MSG_NOSIGNAL) == 1;
        if (Clock::now() - due > std::chrono::milliseconds(300)) line->WasLate = true;
        if (!isSent) break;
      }
      char request[4096];
      recv(caller, request, sizeof request, MSG_DONTWAIT);  // if it were closed unread, the connection would break
      close(caller);
      line->HasEnded = true;
      line->HasEnded.notify_all();
    });
    Received.clear();
    SendRequest("a");
    ASSERT_TRUE(Until([&] { return !Received.empty(); }));
    line->HasEnded.wait(false);
  } while (line->WasLate);
  EXPECT_EQ(Received, Names{"a"});
}

TEST_F(EngineRequestExecutorTest, FailedRequestsAreLogged) {
  Server.Release("a", {"", 404});
  SendRequest("a");
  WaitForReceived({"a 404"});
  Server.Release("c", {Refusal(TECustomErrorType::ERROR_INVALID_ITEM_ID), 299});
  SendRequest("c");
  WaitForReceived({"a 404", "c 299"});
  Engine::WebRequest::Route("https://game.example", "http://127.0.0.1:1");
  SendRequest("b");
  WaitForReceived({"a 404", "c 299", "b 408"});
  std::vector<std::string> reported;
  for (const auto& line : Engine::Log::Lines()) {
    if (line.Level == Engine::Severity::Warning) reported.push_back(line.Text);
  }
  ASSERT_EQ(reported.size(), 3u);
  EXPECT_EQ(reported[0], "https://game.example/player/v1/getPlayer: HTTP status 404");
  EXPECT_TRUE(reported[1].starts_with("https://game.example/player/v1/getPlayer: ERROR_INVALID_ITEM_ID"))
      << reported[1];
  EXPECT_TRUE(reported[2].starts_with("https://game.example/player/v1/getPlayer: Failed to connect")) << reported[2];
}

TEST_F(EngineRequestExecutorTest, ThePlainExecutorReportsEachStatusUnchanged) {
  Facade.Setup(
      {"https://game.example", std::make_shared<EngineRequestExecutorFactory>(ExecutorType::WebClientExecutor)});
  Server.Release("a", {"", 503});
  SendRequest("a");
  WaitForReceived({"a 503"});
  Server.Release("b");
  SendRequest("b");
  WaitForReceived({"a 503", "b"});
  Engine::WebRequest::Route("https://game.example", "http://127.0.0.1:1");
  SendRequest("nobody");
  WaitForReceived({"a 503", "b", "nobody 306"});
}

TEST_F(EngineRequestExecutorTest, TheAccessTokenIsNotSentToOtherServers) {
  LoopbackServer stranger;
  Facade.SetAccessToken("key");
  for (int32_t status : {301, 302, 307, 308}) {
    std::string name = "moved " + std::to_string(status);
    Server.Release(name, {"", status, {"Location: " + stranger.Address() + "/"}});
    Received.clear();
    SendRequest(name);
    WaitForReceived({name + " " + std::to_string(status)});
  }
  EXPECT_EQ(stranger.Count(), 0);
}

TEST_F(EngineRequestExecutorTest, AnErrorContainsItsReasonAndTheCallersContext) {
  std::vector<ErrorResponse> errors;
  auto request =
      std::make_shared<GetPlayer>(nullptr, nullptr, [&](const ErrorResponse& error) { errors.push_back(error); });
  request->Context = 5;
  Server.Serve("/player/v1/getPlayer", Page{Refusal(TECustomErrorType(99)), 299, {"X-Server-Time: 5"}});
  Facade.MakeRequest(request);
  Until([&] { return !errors.empty(); });
  ASSERT_TRUE(errors.at(0).IsRefusal());
  EXPECT_EQ(errors[0].customError->ToString(), "TCustomError(Type: 99)");
  EXPECT_EQ(errors[0].Context, Engine::Any(5));
  EXPECT_EQ(Server.Requests().at(0).Body, "");
  EXPECT_EQ(Facade.GetServerTimeFromService(), "") << "only good answers count";
}

TEST_F(EngineRequestExecutorTest, RequestHeadersContainTheClientsVersions) {
  Engine::Device().Version = "2.5";
  Engine::Device().OperatingSystem = "Android OS 13.1 / API-33 (X)";
  Facade.DataModelVersion = "12;7";
  Facade.SetAccessToken("key");
  Server.Release("a", {"", 200, {"X-Server-Time: 1700"}});
  auto a = SendRequest("a");
  WaitForReceived({"a"});
  Until([&] { return !Facade.GetServerTimeFromService().empty(); });
  EXPECT_EQ(Facade.GetServerTimeFromService(), "1700");
  for (const char* line : {"content-type: application/x-thrift", "accept: application/x-thrift",
                           "x-client-dmversion: 12;7", "accesstoken: key", "x-quib-client-platform: android",
                           "x-quib-client-os-version: 13.1", "x-quib-client-version: 2.5"}) {
    EXPECT_TRUE(SentHeader(line)) << line << " is not in\n" << HeadersOfLast();
  }
  EXPECT_EQ(HeadersOfLast().find("segmentation"), std::string::npos);

  Facade.DataModelVersion = "";
  Facade.SegmentationVersion = "4";
  Facade.SetAccessToken("");
  Server.Release("a");
  Facade.MakeRequest(a);
  WaitForReceived({"a", "a"});
  EXPECT_TRUE(SentHeader("x-quib-segmentation-version: 4"));
  EXPECT_EQ(HeadersOfLast().find("dmversion"), std::string::npos);
  EXPECT_EQ(HeadersOfLast().find("accesstoken"), std::string::npos);
  EXPECT_EQ(Facade.GetServerTimeFromService(), "1700") << "an answer that does not tell the time leaves it";
}

TEST_F(EngineRequestExecutorTest, ARepeatedRequestForgetsItsLastTimeout) {
  Server.Release("a", {"", 500});
  auto a = SendRequest("a");
  WaitForReceived({"a 408"});
  EXPECT_TRUE(a->IsEngineTimeout);
  Facade.MakeRequest(a);
  EXPECT_FALSE(a->IsEngineTimeout) << "executors without a network never touch it";
}

TEST_F(EngineRequestExecutorTest, SlowRequestsAreReportedOnce) {
  std::string reported;
  Morvent::MessageRouter::AddListener<NetworkBusyStateMessage>(
      [&](const auto& message) { reported += message.Busy ? "busy " : "free "; });
  SendRequest("quick");
  WaitForRequests({"quick"});
  App.Frame(1.9f);
  Server.Release("quick");
  WaitForReceived({"quick"});
  EXPECT_EQ(reported, "");
  SendRequest("slow");
  WaitForRequests({"quick", "slow"});
  App.Frames(3, 1.1f);
  EXPECT_EQ(reported, "busy ");
  Server.Release("slow");
  WaitForReceived({"quick", "slow"});
  EXPECT_EQ(reported, "busy free ");
  SendRequest("dropped");
  WaitForRequests({"quick", "slow", "dropped"});
  App.Frames(3, 1.1f);
  Facade.Reset();
  App.Frames(3);
  EXPECT_EQ(reported, "busy free busy free ");
  SendRequest("unawaited", RequestQueue::Low);
  WaitForRequests({"quick", "slow", "dropped", "unawaited"});
  App.Frames(3, 1.1f);
  EXPECT_EQ(reported, "busy free busy free ");
}

// Otherwise each lost response of the next minutes would block all requests behind it for longer.
TEST_F(EngineRequestExecutorTest, TimeWithoutANetworkDoesNotExtendTimeouts) {
  const struct {
    std::string Seconds;  // '-': without a network
    int32_t Patience;
  } cases[] = {{"---------", 10}, {"-------..", 10}, {"..-------", 10}, {".-------.", 10}, {"..--..-..", 18}};
  for (const auto& [seconds, patience] : cases) {
    const int32_t before = Server.Count();
    const auto request = SendRequest(seconds);
    Until([&] { return Server.Count() > before; });
    for (const char second : seconds) {
      Engine::Device().Reachability = second == '-' ? Engine::Reachability::None : Engine::Reachability::Carrier;
      App.Frame(1);
    }
    Server.Release(seconds);
    WaitForReceived({seconds});
    Received.clear();
    EXPECT_EQ(FailingCalls::Instance().SilenceLimitFor(*request), patience) << seconds;
  }
}

// The server may still be processing the first attempt.
TEST_F(EngineRequestExecutorTest, OnlyRepeatableRequestsTimeOutAfterTenSeconds) {
  const struct {
    const char* Path;
    int32_t Patience;
  } cases[] = {{"/quests2/get", 10}, {"/quests2/getReward", 0}, {"/model/listModels/12/7", 10}};
  for (const auto& [path, patience] : cases) {
    const AuthenticatedDataRequest<TBase, TBase> call("POST", path, nullptr, {}, {}, {});
    EXPECT_EQ(FailingCalls::Instance().SilenceLimitFor(call), patience) << path;
  }
}

TEST_F(EngineRequestExecutorTest, ADroppedRequestIsNotSent) {
  SendRequest("a");
  Facade.Reset();
  App.Frames(5);
  EXPECT_EQ(Server.Count(), 0);
}

// ---- Logins

TEST_F(EngineRequestExecutorTest, LoginsSetTheTokenAndLogNoSecrets) {
  const std::string secret = "hush";
  TRegisterResponse reply;
  reply.Credentials->Password = secret + "password";
  reply.AccessToken->Key = secret + "token";
  Server.Serve("/authentication/v1/register", Page{ResponseBody(reply)});
  std::string before, reported;
  auto registration = std::make_shared<Register>(
      std::make_shared<TRegisterRequest>(),
      [&](const std::shared_ptr<const TRegisterResponse>& response) {
        before = Facade.AccessToken();
        reported += response->ToString();
      },
      nullptr);
  Facade.MakeRequest(registration);
  Until([&] { return !reported.empty(); });
  EXPECT_EQ(before, secret + "token") << "the caller can already send requests of the player";

  // If the response has no token, the known one stays.
  auto data = std::make_shared<TFacebookLoginRequest>();
  data->Data->FbAccessToken = secret + "facebook";
  int32_t logins = 0;
  auto login = std::make_shared<FacebookLogin>(
      data, [&](const auto&) { ++logins; },
      [&](const ErrorResponse& error) {
        ++logins;
        reported += ServiceErrorFactory::GetServiceErrorByContext(EServiceErrorGroup::Account, &error, data.get())
                        ->ErrorDetails;
      });
  Server.Serve("/", Page{ResponseBody(TSocialLoginResponse())});
  Facade.MakeRequest(login);
  Until([&] { return logins == 1; });
  EXPECT_EQ(Facade.AccessToken(), secret + "token");
  Server.Serve("/", Page{secret + "bytes"});
  Facade.MakeRequest(login);
  Until([&] { return logins == 2; });
  Server.Release("a");
  SendRequest("a");
  WaitForReceived({"a"});
  EXPECT_TRUE(SentHeader("accesstoken: " + secret + "token"));

  for (const auto& line : Engine::Log::Lines()) reported += line.Text + "\n";
  EXPECT_NE(reported.find("NETWORK_TIMING: Completed request to /player/v1/getPlayer in "), std::string::npos)
      << reported;
  EXPECT_EQ(reported.find(secret), std::string::npos) << reported;
}

}  // namespace
}  // namespace Quib::Client
