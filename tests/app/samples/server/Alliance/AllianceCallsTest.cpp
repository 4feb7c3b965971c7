// One player's alliance: what the server refuses, what he hears and what he is told.
#include <random>

#include "app/samples/server/Alliances.h"
#include "engine/core/Json.h"
#include "framework/Frames/EventProxy.h"
#include "framework/Messaging/MessageRouter.h"
#include "protocol/alliance_check_in.h"
#include "source/Common/Environment/QuibServiceConfiguration.h"
#include "source/Common/Localization/LocalizationService.h"
#include "source/Features/Alliance/AllianceCheckInService.h"
#include "source/Features/Alliance/AllianceMessages.h"
#include "source/Features/Alliance/AllianceServiceOnline.h"
#include "source/Features/Alliance/ChatFacade.h"
#include "source/Features/Alliance/ChatServiceOnline.h"
#include "source/Game/Account/AccountSystem.h"
#include "source/Game/Inventory/InventoryFacade.h"
#include "source/Game/Realtime/PusherConnectionControl.h"
#include "source/Game/Realtime/QuibPusher.h"
#include "source/Game/Services/ClientServices.h"
#include "source/Game/Services/GlobalTimeService.h"
#include "tests/support/StartedGame.h"

namespace Quib {
namespace {

using Refusal = Client::TECustomErrorType;
using Done = Engine::Callback<void()>;

struct AllianceCallsTest : StartedGame {
  Engine::Ref<AllianceServiceOnline> Alliance;
  std::string Told;  // to the caller
  int32_t Popups = 0;

  void SetUp() override {
    Start();
    ASSERT_TRUE(GoHome());
    Alliance = Service<AllianceServiceOnline>();
    Morvent::MessageRouter::AddListener<AllianceErrorNotificationMessage>([this](const auto&) { ++Popups; });
    Morvent::MessageRouter::AddListener<ErrorNotificationMessage>([this](const auto&) { ++Popups; });
  }
  template <class T>
  static Engine::Ref<T> Service() {
    return Locator().Resolve<ClientServices>()->Get<T>();
  }
  Done Tells(const char* text) {
    return [this, text] { Told += text; };
  }
  std::string Answer() {
    App->FramesUntil([&] { return !Told.empty(); }, 500);
    return std::exchange(Told, "");
  }
  void Found(const char* name) {
    Alliance->CreateAlliance("alliance", "recipe_alliance", {.Name = name}, Tells("done"), Tells("refused"));
    ASSERT_EQ(Answer(), "done");
  }
};

TEST_F(AllianceCallsTest, WhoIsRefusedIsAnsweredOnceAndHearsWhyOnce) {
  auto reason = [this](EAllianceRequestError error) { Told += Engine::EnumName(error); };
  auto profile = [this](const SearchAllianceResult& found) { Told += found.IsValidResult ? "valid" : found.Id; };
  struct {
    const char* Path;
    Refusal Type;
    std::function<void()> Call;
    const char* Answer;
    int32_t Popups;
  } cases[] = {
      {"/alliance/kick", Refusal::ERROR_ALLIANCE_PLAYER_NOT_FOUND,  // he has left by himself
       [&] { Alliance->KickAlliance("ben", Tells("done"), Tells("gone")); }, "gone", 0},
      {"/alliance/kick", Refusal::ERROR_ALLIANCE_INVALID_KICK,
       [&] { Alliance->KickAlliance("ben", Tells("done"), Tells("refused")); }, "refused", 1},
      {"/alliance/join", Refusal::ERROR_ALLIANCE_IS_FULL,
       [&] { Alliance->JoinAlliance("Owls", Tells("done"), Tells("full")); }, "full", 1},
      {"/alliance/switch", Refusal::ERROR_ALLIANCE_IN_WAR,
       [&] { Alliance->RequestSwitchAlliance("Owls", Tells("done"), Tells("at war")); }, "at war", 1},
      {"/alliance/acceptJoin", Refusal::ERROR_ALLIANCE_REQUEST_ALREADY_PROCESSED,
       [&] { Alliance->AcceptJoinRequest("ben", {}, reason); }, "ErrorAllianceRequestAlreadyProcessed", 0},
      {"/alliance/declineJoin", Refusal::ERROR_ALLIANCE_INVALID_PERMISSION,
       [&] { Alliance->DeclineJoinRequest("ben", {}, reason); }, "Default", 0},
      {"/alliance/getProfile", Refusal::ERROR_ALLIANCE_UNAVAILABLE,
       [&] { Alliance->FindAllianceById("Owls", profile); }, "Owls", 1},
  };
  for (const auto& one : cases) {
    Popups = 0;
    Server.Refuse(one.Path, one.Type);
    one.Call();
    EXPECT_EQ(Answer(), one.Answer) << one.Path;
    App->Frames(3);
    EXPECT_EQ(Told, "") << one.Path;
    EXPECT_EQ(Popups, one.Popups) << one.Path;
  }
}

TEST_F(AllianceCallsTest, AFounderPaysAndLeadsAndLetsInWhoAsks) {
  auto gold = [] { return Locator().Resolve<InventoryFacade>()->GetItemQuantity("gold"); };
  const auto before = gold();
  Found("Owls");
  EXPECT_EQ(gold(), before - 1000);
  {
    auto world = Server.World();
    Samples::ServerPlayer& ben = world->Register("ben");
    Client::TJoinRequest& request = world->Of<Samples::Alliances>().ById.at("Owls").Requests.emplace_back();
    request.PlayerId = ben.Id;
    request.PlayerName = "Ben";
  }
  Alliance->RequestAllianceJoinRequestList(
      0, [this](const auto& requests) { Told = requests.empty() ? "nobody" : requests[0]->Name; }, {});
  EXPECT_EQ(Answer(), "Ben");
  Alliance->AcceptJoinRequest("ben", [this](int32_t players) { Told = std::to_string(players); }, {});
  EXPECT_EQ(Answer(), "2");
  Alliance->GetAllianceLeaderboard(false, [this](const auto& rows, const auto& own) {
    Told = std::to_string(rows.size()) + own->AllianceName + std::to_string(own->RankPosition);
  });
  EXPECT_EQ(Answer(), "1Owls1");
}

TEST_F(AllianceCallsTest, WhatTheServerHasDoneCountsOnceAlsoWhenItsAnswerIsLost) {
  const auto gold = [] { return Locator().Resolve<InventoryFacade>()->GetItemQuantity("gold"); };
  const auto before = gold();
  Server.Spoil("/recipe/processCreateAllianceRecipe", Samples::Mishap::Broken);
  Found("Owls");
  EXPECT_EQ(gold(), before - 1000);

  const auto members = [this]() -> std::vector<Client::TAlliancePlayer>& {
    return Server.World()->Of<Samples::Alliances>().ById.at("Owls").Facts.Players;
  };
  Client::TAlliancePlayer ben;
  ben.Id = "ben";
  ben.Role = 2;  // a member
  members().push_back(ben);
  Server.Spoil("/alliance/promoteMember", Samples::Mishap::Broken);
  Alliance->Promote("ben", Tells("done"), Tells("unknown"));
  EXPECT_EQ(Answer(), "unknown");
  EXPECT_EQ(members()[1].Role, 1);  // an officer, and no higher

  Popups = 0;
  Server.Spoil("/alliance/leave", Samples::Mishap::Broken);
  Alliance->LeaveDisbandAlliance(Tells("done"), Tells("refused"));
  EXPECT_EQ(Answer(), "done");
  Server.Spoil("/alliance/join", Samples::Mishap::Broken);
  Alliance->JoinAlliance("Owls", Tells("done"), Tells("refused"));
  EXPECT_EQ(Answer(), "done");
  Alliance->JoinAlliance("Owls", Tells("done"), Tells("refused"));  // he is there
  EXPECT_EQ(Answer(), "refused");
  EXPECT_EQ(Popups, 1);
}

TEST_F(AllianceCallsTest, CheckInsBringTheirRewardTheDayAfter) {
  Found("Owls");
  auto checkIns = Service<AllianceCheckInService>();
  auto state = [this](const Client::TAllianceCheckInEventState& now) {
    Told = Client::TEAllianceCheckInActionState(now.ClaimState) == Client::TEAllianceCheckInActionState::DONE ? "paid"
                                                                                                              : "there";
  };
  checkIns->GetCheckInEvents([this](const auto& events) { Told = events.at(0).EventConfig->Id; }, {});
  const std::string event = Answer();
  checkIns->RequestClaimOrCheckIn(event, state, Tells("refused"));
  EXPECT_EQ(Answer(), "there");
  Server.TurnTime(24 * 60 * 60 * 1000);
  const auto owned = [] { return Locator().Resolve<InventoryFacade>()->GetItemQuantity("gold"); };
  const auto before = owned();
  Server.Spoil("/allianceCheckIn/claimAndCheckIn", Samples::Mishap::Broken);
  checkIns->RequestClaimOrCheckIn(event, state, Tells("unknown"));
  EXPECT_EQ(Answer(), "unknown");
  EXPECT_GT(owned(), before);
  checkIns->GetCheckInEventState(event, state, Tells("refused"));
  EXPECT_EQ(Answer(), "paid");
}

// ---- What he hears

struct ChatTest : AllianceCallsTest {
  const std::string Owls = "presence-alliance-Owls";
  Engine::Ref<ChatServiceOnline> Chat;
  std::vector<std::string> Heard;

  void SetUp() override {
    AllianceCallsTest::SetUp();
    Found("Owls");
    Chat = Service<ChatServiceOnline>();
    Chat->ChatMessageReceived.Add(
        [this](const auto&, const ChatMessage& message) { Heard.push_back(message.Message); });
    Chat->SubscribeToChannel(Owls);
    ASSERT_TRUE(UntilHeard([this] {  // the line is made anew once, and the game asks for the history by itself
      return Chat->IsSubscribedToChannel(Owls) && !PusherConnectionControl::Instance().IsRefreshingPusher() &&
             Locator().Resolve<ChatFacade>()->GetStoredMessages(Owls).has_value();
    }));
  }
  static std::string Text(const std::string& player, const std::string& message, int64_t time) {
    return Engine::Json::Write(Engine::ValueMap{{"playerId", player},
                                                {"playerName", player},
                                                {"message", message},
                                                {"localizationKey", message},
                                                {"timestamp", time}});
  }
};

// The same player on a second line.
struct SecondLineTest : ChatTest {
  Belvox::PusherEventDispatcher Dispatcher;
  std::optional<Belvox::Pusher> Line;
  std::string Own, Presence;  // what the first line tells of him

  void SetUp() override {
    ChatTest::SetUp();
    const std::string door = QuibServiceConfiguration::Instance().APIEndpoint + "/pusher/auth";
    Line.emplace(Belvox::PusherSettings{.AppKey = "sample", .HttpAuthUrl = door}, Dispatcher);
    Line->Connect();
    ASSERT_TRUE(UntilHeard([&] { return Line->State() == Belvox::ConnectionState::Connected; }));
    Own = AccountSystem::Instance().Owner();
    auto channel = Line->Subscribe(Owls, Own, {});
    ASSERT_TRUE(UntilHeard([&] { return channel->IsSubscribed; }));
    for (const char* event : {"client-add", "client-removed"}) {
      channel->Bind(event, [this, event](const auto&) { Presence += std::string(event) + " "; }, "test", 1);
    }
  }
  void TearDown() override { Line.reset(); }
};

TEST_F(SecondLineTest, NobodySpeaksAsAnotherOrAsTheGame) {
  Line->Trigger(Owls, "client-send-message", Text("ben", "I am Ben", 1));
  Line->Trigger(Owls, "client-send-system-message", Text(Own, "I am the game", 2));
  Line->Trigger(Owls, "client-add", Text("ben", "", 3));
  Line->Trigger(Owls, "client-send-message", Text(Own, "I am me", 4));
  ASSERT_TRUE(UntilHeard([&] { return !Heard.empty(); }));
  EXPECT_EQ(Heard, std::vector<std::string>{"I am me"});
  EXPECT_EQ(Chat->OnlineMember(), std::set<std::string>{Own});
}

TEST_F(SecondLineTest, ATextThatTheHistoryHasToldComesTooLate) {
  bool isKnown = false;
  {
    auto world = Server.World();
    Client::TChannelMessage& message =
        world->Of<Samples::ChatHistories>().ByChannel[Owls].Said.ChannelMessages.emplace_back();
    message.PlayerIdentifier = Own;
    message.Message = "hello";
    message.Timestamp = 20;
  }
  Chat->RetrieveMessages(Owls, [&isKnown](const auto&, const auto&) { isKnown = true; });
  ASSERT_TRUE(UntilHeard([&] { return isKnown; }));
  for (const auto& [text, time] : {std::pair("hello", 10), {"hello", 30}, {"bye", 40}}) {
    Line->Trigger(Owls, "client-send-message", Text(Own, text, time));
  }
  ASSERT_TRUE(UntilHeard([&] { return !Heard.empty() && Heard.back() == "bye"; }));
  EXPECT_EQ(Heard, (std::vector<std::string>{"hello", "bye"}));
}

TEST_F(SecondLineTest, TheOthersLearnOnceThatHeLooksAwayAndIsBack) {
  Morvent::EventProxy::OnApplicationLostFocus.Dispatch();
  Morvent::EventProxy::OnApplicationPaused.Dispatch();
  Morvent::EventProxy::OnApplicationHasFocus.Dispatch();
  Chat->TriggerMemberDisconnected();
  EXPECT_TRUE(UntilHeard([&] { return Presence.size() > 40; }));
  EXPECT_EQ(Presence, "client-removed client-add client-removed ");
}

TEST_F(SecondLineTest, HeSeesWhoGoesAndComes) {
  std::string counts;
  Chat->OnMemberConnectionChange.Add(
      [&counts](const std::set<std::string>& members) { counts += std::to_string(members.size()); });
  for (const char* event : {"client-removed", "client-add"}) Line->Trigger(Owls, event, Text(Own, "", 1));
  EXPECT_TRUE(UntilHeard([&counts] { return counts == "01"; })) << counts;
}

TEST_F(ChatTest, ARowSaysWhoSpeaksAndABalloonDoesNot) {
  const ChatMessage said{
      .PlayerName = "Ann", .Message = "hi {0}", .ChatMessageType = ChatMessageType::OtherPlayerMessage};
  const ChatMessage notice{.Message = "{0} has joined {1}",
                           .ChatMessageType = ChatMessageType::SystemMessage,
                           .BackgroundColorString = "#FF0000",
                           .SystemMessageParameters = {"Ann", "Owls"}};
  auto& texts = *Locator().Resolve<LocalizationService>();
  EXPECT_EQ(said.ToChatMessageData(texts, false).MessageBody.Message, "[Ann] hi {0}");
  EXPECT_EQ(said.ToChatMessageData(texts, true).MessageBody.Message, "hi {0}");
  EXPECT_EQ(said.ToChatMessageData(texts, false).PlayerNameFormatted, "<color=blue>[Ann]</color>");
  EXPECT_FALSE(said.ToChatMessageData(texts, false).BackgroundColor);
  EXPECT_EQ(notice.ToChatMessageData(texts, false).MessageBody.Message, "Ann has joined Owls");
  EXPECT_EQ(notice.ToChatMessageData(texts, false).BackgroundColor, (Engine::Color{1, 0, 0, 1}));
}

TEST_F(ChatTest, WhatIsSaidWhileTheHistoryIsOnItsWayStandsBehindItOnce) {
  const int64_t now = Service<GlobalTimeService>()->ServerTime();
  {
    auto world = Server.World();
    auto& said = world->Of<Samples::ChatHistories>().ByChannel[Owls].Said;
    said.SystemMessages.clear();
    for (auto [text, time] : {std::pair("later", now + 20), {"early", now + 10}}) {
      Client::TChannelMessage& message = said.ChannelMessages.emplace_back();
      message.PlayerIdentifier = "ben";
      message.Message = text;
      message.Timestamp = time;
    }
  }
  std::string history;
  Chat->RetrieveMessages(Owls, [&](const auto&, const auto& messages) {
    for (const ChatMessage& message : messages) history += message.Message + " ";
  });
  Chat->SendMessage(Owls, {.PlayerId = "ben", .Message = "later", .Timestamp = now}, {});  // it was saved already
  Chat->SendMessage(Owls, {.PlayerId = "me", .Message = "mine", .Timestamp = now}, {});
  ASSERT_TRUE(UntilHeard([&] { return !history.empty(); }));
  EXPECT_EQ(history, "early later mine ");
}

TEST_F(ChatTest, WhatIsSaidInOneAllianceIsNotToldInTheNext) {
  const std::string foxes = "presence-alliance-Foxes";
  std::string history = "none";
  App->Frames(3);
  Chat->RetrieveMessages(Owls, {});  // the server takes its time
  Chat->SendMessage(Owls, {.PlayerId = "ann", .Message = "a secret", .Timestamp = 1}, {});
  Chat->UnsubscribeFromChannel(Owls, {});
  Server.World()->Players.begin()->second.Of<Samples::Membership>().AllianceId = "Foxes";
  Chat->RetrieveMessages(foxes, [&history](const std::string& channel, const auto& messages) {
    history = channel + ":";
    for (const ChatMessage& message : messages) history += " " + message.Message;
  });
  ASSERT_TRUE(UntilHeard([&] { return history != "none"; }));
  EXPECT_EQ(history, foxes + ":");
}

TEST_F(ChatTest, AChatThatIsOpenedWhileTheLineIsMadeAnewIsHeardThen) {
  auto facade = Locator().Resolve<ChatFacade>();
  facade->UnsubscribeFromChatChannel(Owls);
  Server.Channel.Cut();
  PusherConnectionControl::Instance().TryRefreshPusher();
  facade->SubscribeToChannel(Owls, true);
  ASSERT_TRUE(UntilHeard([&] { return facade->GetStoredMessages(Owls).has_value(); }));
  EXPECT_TRUE(facade->IsSubscribedToChannel(Owls));
}

TEST_F(ChatTest, HoweverOftenHeComesAndGoesHeHearsWhenHeStays) {
  auto facade = Locator().Resolve<ChatFacade>();
  std::mt19937 random(7);
  std::string done;
  for (int32_t visit = 0; visit < 20; ++visit) {
    for (uint32_t deeds = random() % 5; deeds > 0; --deeds) {
      const uint32_t deed = random() % 5, frames = random() % 4;
      done += std::to_string(deed) + "+" + std::to_string(frames) + " ";
      if (deed < 2) facade->UnsubscribeFromChatChannel(Owls);
      if (deed == 2 || deed == 3) facade->SubscribeToChannel(Owls, true);
      if (deed == 4) PusherConnectionControl::Instance().TryRefreshPusher();
      App->Frames(int32_t(frames));
    }
    facade->SubscribeToChannel(Owls, true);
    done += "stays, ";
    ASSERT_TRUE(UntilHeard([&] {
      return facade->IsSubscribedToChannel(Owls) && facade->GetStoredMessages(Owls).has_value();
    })) << done;
  }
}

TEST_F(ChatTest, WhoLeftWithoutALineStaysWhenHeComesBackWithIt) {
  auto facade = Locator().Resolve<ChatFacade>();
  PusherConnectionControl::Instance().TryRefreshPusher();
  ASSERT_TRUE(UntilHeard([] { return !QuibPusher::Instance().IsConnected(); }));
  facade->UnsubscribeFromChatChannel(Owls);
  ASSERT_TRUE(UntilHeard([] { return QuibPusher::Instance().IsConnected(); }));
  facade->SubscribeToChannel(Owls, true);
  ASSERT_TRUE(UntilHeard([&] { return facade->GetStoredMessages(Owls).has_value(); }));
  EXPECT_TRUE(facade->IsSubscribedToChannel(Owls));
}

TEST_F(ChatTest, WhoAsksForTheHistoryIsAnsweredWhateverHappens) {
  Server.Refuse("/chat/getMessages", Refusal::ERROR_ALLIANCE_INVALID_PERMISSION);
  Chat->RetrieveMessages(Owls, [this](const std::string& channel, const auto& messages) {
    Told = channel.empty() && messages.empty() ? "nothing" : "something";
  });
  EXPECT_EQ(Answer(), "nothing");
  EXPECT_TRUE(UntilHeard([this] { return !Chat->IsRetrievingMessages(); }));
}

}  // namespace
}  // namespace Quib
