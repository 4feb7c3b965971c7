// Messages from the server and from other players, over a connection that breaks.
#include "client/QuibPlatformFacade.h"
#include "engine/device/Device.h"
#include "engine/net/WebRequest.h"
#include "protocol/endpoints/player.h"
#include "protocol/player_accounts.h"
#include "source/Common/Environment/QuibServiceConfiguration.h"
#include "source/Game/Account/AccountSystem.h"
#include "source/Game/Realtime/AbstractPusherService.h"
#include "source/Game/Realtime/PusherConnectionControl.h"
#include "source/Game/Realtime/QuibPusherInitializer.h"
#include "source/Game/Services/ClientServices.h"
#include "tests/support/StartedGame.h"

namespace Quib {
namespace {

using Belvox::ConnectionState;

struct RealtimeTest : StartedGame {
  std::string Own;  // the player's own channel
  const std::string Owls = "presence-owls";

  void SetUp() override {
    Start();
    ASSERT_TRUE(GoHome());
    Own = "private-player-" + AccountSystem::Instance().Owner();
  }
  static Belvox::PusherSettings Settings() {
    return {.AppKey = "sample", .HttpAuthUrl = QuibServiceConfiguration::Instance().APIEndpoint + "/pusher/auth"};
  }
};

// The client without the game's services. Subscribes to both channels whenever it is connected.
struct ClientTest : RealtimeTest {
  Belvox::PusherEventDispatcher Dispatcher;
  std::optional<Belvox::Pusher> Line;
  int32_t Connections = 0;
  std::vector<std::string> Received, Refused;

  void SetUp() override {
    RealtimeTest::SetUp();
    Line.emplace(Settings(), Dispatcher);
    Line->Connected.Add([this](auto&) {
      ++Connections;
      for (const std::string& name : {Own, Owls}) Subscribe(name);
    });
    Line->Connect();
    ASSERT_TRUE(UntilBothListen());
  }
  void TearDown() override { Line.reset(); }
  void Subscribe(const std::string& name) {
    auto channel = Line->Subscribe(name, AccountSystem::Instance().Owner(),
                                   [this](const std::string& refused) { Refused.push_back(refused); });
    channel->Bind("news", [this](const std::string& data) { Received.push_back(data); }, "test", 1);
  }
  bool Listens(const std::string& name) const {
    auto channel = Line->Channels().find(name);
    return channel != Line->Channels().end() && channel->second->IsSubscribed;
  }
  bool UntilBothListen() {
    return WaitInRealTime([&] { return Listens(Own) && Listens(Owls); });
  }
};

TEST_F(ClientTest, MessagesArriveOnceAndInOrderDespiteDisconnections) {
  std::vector<std::string> sent;
  for (int32_t cut = 1; cut <= 20; ++cut) {
    for (int32_t i = 0; i < 50; ++i) {
      sent.push_back("{\"number\":" + std::to_string(sent.size()) + "}");
      Server.Channel.Push(i % 3 ? Own : Owls, "news", sent.back());
    }
    Server.Channel.Cut();
    size_t before = Received.size();
    ASSERT_TRUE(WaitInRealTime([&] {
      EXPECT_LE(Received.size(), before + 1);
      before = Received.size();
      return Connections == cut + 1 && Listens(Own) && Listens(Owls);
    }));
  }
  EXPECT_TRUE(WaitInRealTime([&] { return Received.size() >= sent.size(); }));
  EXPECT_EQ(Received, sent);
}

TEST_F(ClientTest, AnUnreachableServiceIsContactedRarely) {
  int32_t attempts = 0;
  Line->ConnectionStateChanged.Add(
      [&](auto&, ConnectionState state) { attempts += state == ConnectionState::Connecting; });
  Engine::WebRequest::Route("wss://", "ws://127.0.0.1:1/");
  Server.Channel.Cut();
  ASSERT_TRUE(WaitInRealTime([&] { return Line->State() != ConnectionState::Connected; }));
  // For a minute other code also requests connections.
  App->FramesUntil([&] { return Line->Connect(), false; }, 3000);
  EXPECT_GE(attempts, 5);
  EXPECT_LE(attempts, 10);
  // The delays don't grow forever.
  EXPECT_TRUE(App->FramesUntil([&] { return usleep(500), attempts >= 30; }, 2000, 1));
  Samples::SampleServer::ConnectTo(Server.Address());
  EXPECT_TRUE(WaitInRealTime([&] { return Connections == 2 && Listens(Own); }));
}

TEST_F(ClientTest, ARefusedSubscriptionCanBeRepeated) {
  Server.InjectFault("/pusher/auth", Samples::Fault::Fails);
  const std::string other = "presence-foxes";
  Subscribe(other);
  ASSERT_TRUE(WaitInRealTime([&] { return !Refused.empty(); }));
  EXPECT_FALSE(Line->IsAuthenticating());
  Subscribe(other);
  EXPECT_TRUE(WaitInRealTime([&] { return Listens(other); }));
  for (const char* foreign : {"private-player-ann", "private-arena-pool-1"}) {
    Refused.clear();
    Subscribe(foreign);
    EXPECT_TRUE(WaitInRealTime([&] { return Refused == std::vector<std::string>{foreign}; })) << foreign;
  }
}

TEST_F(ClientTest, AnIdleConnectionStaysOpen) {
  for (int32_t i = 0; i < 3; ++i) {
    Server.Channel.Ping();  // the server closes connections that haven't answered the last ping
    for (int32_t frame = 0; frame < 100; ++frame) App->Frame(), usleep(5000);
  }
  EXPECT_EQ(Connections, 1);
}

TEST_F(ClientTest, NewVersionsOfAMessageOnlyReachClientsThatKnowThem) {
  for (const char* data : {R"({"typeVersion":2})", R"({"typeVersion":1})", R"({"typeVersion":"x"})",
                           R"({"typeVersion":-1e99})", "no JSON", "{}"}) {
    Server.Channel.Push(Own, "news", data);
  }
  EXPECT_TRUE(WaitInRealTime([&] { return Received.size() == 3; }));
  EXPECT_EQ(Received, (std::vector<std::string>{R"({"typeVersion":1})", "no JSON", "{}"}));
}

TEST_F(ClientTest, AMemberCannotSendMessagesInAnothersName) {
  const auto ann = Server.World()->Register("ann");
  const std::string token = Server.World()->LogIn(ann);
  const std::string own = Client::QuibPlatformFacade::Instance().AccessToken();
  Belvox::Pusher other(Settings(), Dispatcher);
  Client::QuibPlatformFacade::Instance().SetAccessToken(token);
  other.Connect();
  ASSERT_TRUE(WaitInRealTime([&] { return other.State() == ConnectionState::Connected; }));
  auto channel = other.Subscribe(Owls, ann.Id, {});
  ASSERT_TRUE(WaitInRealTime([&] { return channel->IsSubscribed; }));
  Client::QuibPlatformFacade::Instance().SetAccessToken(own);
  auto& owls = dynamic_cast<Belvox::PresenceChannel&>(*Line->Channels().at(Owls));
  EXPECT_TRUE(WaitInRealTime([&] { return owls.Members.contains("ann"); }));
  EXPECT_EQ(owls.Members.size(), 2u);

  owls.Bind("client-say", [this](const std::string& data) { Received.push_back(data); }, "test", 1);
  channel->Trigger("client-say", R"({"message":"hello","user_id":"robin"})");
  EXPECT_TRUE(WaitInRealTime([&] { return !Received.empty(); }));
  EXPECT_EQ(Received, std::vector<std::string>{R"({"message":"hello","user_id":"ann"})"});
  for (int32_t i = 0; i < 1000; ++i) channel->Trigger("client-say", R"({"message":"I, I, I!"})");
  const size_t before = Received.size();
  Server.Channel.Push(Owls, "news", "{}");  // the others don't have to wait minutes for theirs
  EXPECT_TRUE(WaitInRealTime([&] { return Received.back() == "{}"; }));
  EXPECT_LT(Received.size(), before + 100);

  Server.Channel.Dismiss(Owls, "ann");
  EXPECT_TRUE(WaitInRealTime([&] { return !owls.Members.contains("ann"); }));
}

struct NumberParser : PusherMessageParser<int32_t> {
  int32_t ParseMessage(const std::string& data) const override { return std::stoi(data); }
};

// A service of the game.
struct NewsService : AbstractPusherService {
  using AbstractPusherService::AbstractPusherService;
  void Initialize() override { Status = EStatus::Ready; }
  void BindChannelHandlers(Belvox::Channel& channel) override {
    static const NumberParser parser;
    BindToChannel("news", channel, Engine::Bind<&NewsService::Receive>(this), parser);
    BindToChannel("more", channel, Engine::Bind<&NewsService::ReceiveFrom>(this), parser);
  }
  void Receive(const int32_t& number) { Received += std::to_string(number) + " "; }
  void ReceiveFrom(Belvox::Channel& channel, const int32_t& number) {
    Received += channel.Name.substr(0, 7) + " ", Receive(number);
  }
  std::string Received;
};

// The connection is refreshed while the player has no network.
struct OfflineTest : RealtimeTest {
  std::optional<NewsService> Service;
  PusherConnectionControl& Control() { return PusherConnectionControl::Instance(); }

  void SetUp() override {
    RealtimeTest::SetUp();
    Service.emplace(*Locator().Resolve<ClientServices>());
    ASSERT_TRUE(WaitInRealTime([] { return QuibPusher::Instance().IsPusherStarted(); }));
    Service->SubscribeToChannel(Own);
    ASSERT_TRUE(WaitForMessage());
  }
  void TearDown() override { Service.reset(); }
  bool WaitForMessage() {
    Service->Received.clear();
    return WaitInRealTime([&, frame = 0]() mutable {
      if (++frame % 100 == 0) Server.Channel.Push(Own, "news", "1");
      return !Service->Received.empty();
    });
  }
};

TEST_F(OfflineTest, AShortNetworkLossDuringAReconnectionIsHarmless) {
  bool isBack = false;
  QuibPusher::Instance().OnPusherStarted.Add([&isBack] {
    if (!std::exchange(isBack, true)) Engine::Device().Reachability = Engine::Reachability::None;
  });
  Control().TryRefreshPusher();
  ASSERT_TRUE(WaitInRealTime([&] { return isBack; }));
  App->Frame();
  Engine::Device().Reachability = Engine::Reachability::Carrier;
  EXPECT_TRUE(WaitInRealTime([&] { return !Control().IsRefreshingPusher(); }));
  EXPECT_TRUE(WaitForMessage());
}

TEST_F(OfflineTest, ClosingTheOfflinePopupRestoresTheConnection) {
  Engine::Device().Reachability = Engine::Reachability::None;
  Server.Channel.Cut();
  Control().TryRefreshPusher();
  ASSERT_TRUE(WaitInRealTime([] { return Shows("NO_INTERNET_POPUP"); }));
  App->Frames(200);
  Engine::Device().Reachability = Engine::Reachability::Carrier;
  ASSERT_TRUE(GoHome());
  EXPECT_TRUE(WaitForMessage());
}

TEST_F(OfflineTest, TheConnectionIsRestoredIfAnotherScreenReplacesThePopup) {
  Engine::Device().Reachability = Engine::Reachability::None;
  Server.Channel.Cut();
  ASSERT_TRUE(WaitInRealTime([] { return !QuibPusher::Instance().IsConnected(); }));
  ASSERT_TRUE(WaitInRealTime([] { return QuibPusher::Instance().IsConnected() && Shows("NO_INTERNET_POPUP"); }));
  Morvent::UIManager::Instance().DisableLayer(7);
  ASSERT_FALSE(Shows("NO_INTERNET_POPUP"));
  App->Frames(10);
  Engine::Device().Reachability = Engine::Reachability::Carrier;
  EXPECT_TRUE(WaitForMessage());
}

// The connection works, but the server refuses all subscriptions for a while.
TEST_F(OfflineTest, ARefusedChannelIsRequestedLessAndLessOften) {
  std::vector<int64_t> pauses;
  double last = Engine::Time::Real();
  Service->OnSubscribeFail.Add([&](const std::string& channel) {
    if (channel != Owls) return;
    const double now = Engine::Time::Real();
    pauses.push_back(std::llround(now - std::exchange(last, now)));
  });
  const auto refused = [&](size_t times) {
    pauses.clear();
    App->FramesUntil([&] { return pauses.size() == times; }, 3000, 0.1f);
    return pauses;
  };
  Server.InjectFault("/pusher/auth", Samples::Fault::Refused, 1000);
  Service->SubscribeToChannel(Owls);
  EXPECT_EQ(refused(12), (std::vector<int64_t>{0, 1, 1, 2, 3, 5, 8, 13, 21, 34, 55, 55}));
  Control().TryRefreshPusher();
  ASSERT_TRUE(WaitInRealTime([&] { return pauses.size() > 12; }));
  EXPECT_EQ(refused(3), (std::vector<int64_t>{1, 1, 2})) << "the delays must start again after a new connection";
  Service->UnsubscribeFromChannel(Owls, {});
  EXPECT_TRUE(refused(1).empty());
  Service->SubscribeToChannel(Owls);
  EXPECT_EQ(refused(2).size(), 2u);
  Server.ClearFaults();
  EXPECT_TRUE(WaitInRealTime([&] { return Service->IsSubscribedToChannel(Owls); }));
}

// The phone was asleep for hours: both the connection and the login have ended.
TEST_F(OfflineTest, ANewLoginRestoresTheSubscriptions) {
  const int32_t requestCount = Server.Count("/pusher/auth");
  Server.EndLogins();
  Server.Channel.Cut();
  ASSERT_TRUE(
      WaitInRealTime([&] { return Server.Count("/pusher/auth") > requestCount && !Control().IsRefreshingPusher(); }));
  ASSERT_TRUE(WaitInRealTime([] { return !QuibPusher::Instance().IsPusherAuthenticating(); }));
  Client::QuibPlatformFacade::Instance().MakeRequest(
      std::make_shared<Client::GetPlayer>(std::make_shared<Client::TPlayer>(), nullptr, nullptr));
  EXPECT_TRUE(WaitForMessage());
}

TEST_F(RealtimeTest, TheGameConnectsAtTheStartAndAfterAReset) {
  QuibPusher& pusher = QuibPusher::Instance();
  EXPECT_TRUE(WaitInRealTime([&] { return pusher.IsPusherStarted(); }));
  Reset();
  App->Frame();
  EXPECT_FALSE(pusher.IsPusherStarted());
  ASSERT_TRUE(GoHome());
  EXPECT_TRUE(WaitInRealTime([&] { return pusher.IsPusherStarted(); }));
}

TEST_F(RealtimeTest, AServiceIsSubscribedAgainAfterEachDisconnection) {
  QuibPusherInitializer::StopPusher();
  NewsService service(*Locator().Resolve<ClientServices>());
  int32_t refreshes = 0, failures = 0, subscriptions = 0;
  service.OnSubscribeFail.Add([&](const std::string&) { ++failures; });
  // From this event on the service is subscribed to the channel.
  service.OnSubscribeSuccess.Add([&](const std::string&) { ++subscriptions; });
  service.SubscribeToChannel(Own);
  EXPECT_EQ(failures, 1);  // without a connection; the first one subscribes to the channel
  auto& control = PusherConnectionControl::Instance();
  control.OnPusherRefreshFinished.Add([&] { ++refreshes; });
  QuibPusher::Instance().StartPusher(Settings());
  auto isReceived = [&] { return refreshes > 0 && subscriptions > 0 && !control.IsRefreshingPusher(); };
  ASSERT_TRUE(WaitInRealTime(isReceived));
  EXPECT_EQ(refreshes, 1);

  for (int32_t cut = 1; cut <= 3; ++cut) {
    refreshes = subscriptions = 0;
    Server.Channel.Cut();
    ASSERT_TRUE(WaitInRealTime(isReceived)) << cut;
    Server.Channel.Push(Own, "news", std::to_string(cut));
    EXPECT_TRUE(WaitInRealTime([&] { return service.Received.ends_with(std::to_string(cut) + " "); }));
  }
  EXPECT_EQ(service.Received, "1 2 3 ");
  Server.Channel.Push(Own, "news", "what nobody can read");
  Server.Channel.Push(Own, "more", "4");
  EXPECT_TRUE(WaitInRealTime([&] { return service.Received == "1 2 3 private 4 "; })) << service.Received;

  refreshes = subscriptions = 0;
  for (int32_t i = 0; i < 3; ++i) control.TryRefreshPusher();
  int32_t finished = 0;
  service.OnConnectionRefresh.Add([&](const std::string&) { ++finished; });
  ASSERT_TRUE(WaitInRealTime(isReceived));
  EXPECT_EQ(finished, 2);  // one more for all callers who waited for the first
  QuibPusher::Instance().Reset();
  EXPECT_FALSE(service.IsSubscribedToChannel(Own));
}

}  // namespace
}  // namespace Quib
