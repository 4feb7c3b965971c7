// Messages of an alliance's chat, and when members receive them.
#include <random>

#include "app/samples/server/Alliances.h"
#include "engine/core/Json.h"
#include "engine/core/Log.h"
#include "framework/Frames/EventProxy.h"
#include "source/Common/Environment/QuibServiceConfiguration.h"
#include "source/Common/Localization/LocalizationService.h"
#include "source/Features/Alliance/AllianceFacade.h"
#include "source/Features/Alliance/ChatFacade.h"
#include "source/Features/Alliance/ChatServiceOnline.h"
#include "source/Features/AllianceWars/AllianceWarsPusherService.h"
#include "source/Game/Account/AccountSystem.h"
#include "source/Game/Realtime/PusherConnectionControl.h"
#include "source/Game/Realtime/QuibPusher.h"
#include "source/Game/Services/GlobalTimeService.h"
#include "tests/app/samples/server/Alliance/AllianceCalls.h"

namespace Quib {
namespace {

using Refusal = Client::TECustomErrorType;

// Gives each test a player who has created the alliance Owls and whose chat is subscribed and
// loaded. Received collects the texts of the messages that the service reports, in the order of
// their arrival.
struct ChatTest : AllianceCalls {
  const std::string Owls = "presence-alliance-Owls";
  Engine::Ref<ChatServiceOnline> Chat;
  std::vector<std::string> Received;

  void SetUp() override {
    AllianceCalls::SetUp();
    CreateAlliance("Owls");
    Chat = Service<ChatServiceOnline>();
    // The handler is added before the subscription, so a message that comes right after it isn't
    // missed.
    Chat->ChatMessageReceived.Add(
        [this](const auto&, const ChatMessage& message) { Received.push_back(message.Message); });
    Chat->SubscribeToChannel(Owls);
    // All three conditions must hold in the same moment, otherwise a test could begin in the
    // middle of the reconnection. If the wait fails, GoogleTest skips the body of the test.
    ASSERT_TRUE(WaitInRealTime([this] {  // one reconnection happens here, and the game then loads the history by itself
      return Chat->IsSubscribedToChannel(Owls) && !PusherConnectionControl::Instance().IsRefreshingPusher() &&
             Locator().Resolve<ChatFacade>()->GetStoredMessages(Owls).has_value();
    }));
  }
  // One payload serves messages, notices and presence events: the text is given both as the
  // message and as the localisation key. The player's id is also used as the name.
  static std::string Text(const std::string& player, const std::string& message, int64_t time) {
    return Engine::Json::Write(Engine::ValueMap{{"playerId", player},
                                                {"playerName", player},
                                                {"message", message},
                                                {"localizationKey", message},
                                                {"timestamp", time}});
  }
};

// The same player with a second connection.
struct SecondConnectionTest : ChatTest {
  // Declared before Line, which is constructed with it. Members are destroyed in reverse order, so
  // the dispatcher outlives the connection.
  Belvox::PusherEventDispatcher Dispatcher;
  // Optional because the connection can't be built before SetUp knows the address of the running
  // server.
  std::optional<Belvox::Pusher> Line;
  std::string Own, Presence;  // the presence events that the second connection receives

  void SetUp() override {
    ChatTest::SetUp();
    const std::string door = QuibServiceConfiguration::Instance().APIEndpoint + "/pusher/auth";
    Line.emplace(Belvox::PusherSettings{.AppKey = "sample", .HttpAuthUrl = door}, Dispatcher);
    Line->Connect();
    ASSERT_TRUE(WaitInRealTime([&] { return Line->State() == Belvox::ConnectionState::Connected; }));
    Own = AccountSystem::Instance().Owner();
    auto channel = Line->Subscribe(Owls, Own, {});
    ASSERT_TRUE(WaitInRealTime([&] { return channel->IsSubscribed; }));
    // The handlers may keep the pointer to the event's name after the loop, because string
    // literals live as long as the program.
    for (const char* event : {"client-add", "client-removed"}) {
      channel->Bind(event, [this, event](const auto&) { Presence += std::string(event) + " "; }, "test", 1);
    }
  }
  // Presence is declared after Line and would be destroyed before it. Closing the connection here
  // ends it while the string that its handlers write to still exists.
  void TearDown() override { Line.reset(); }
};

TEST_F(SecondConnectionTest, AMemberCannotSendMessagesAsSomebodyElse) {
  Line->Trigger(Owls, "client-send-message", Text("ben", "I am Ben", 1));
  Line->Trigger(Owls, "client-send-system-message", Text(Own, "I am the game", 2));
  Line->Trigger(Owls, "client-add", Text("ben", "", 3));
  // The first three events claim another sender or come as a notice, and this one is genuine. It
  // is sent last over the same connection, so when it arrives the others have already been handled
  // and must have left no trace.
  Line->Trigger(Owls, "client-send-message", Text(Own, "I am me", 4));
  ASSERT_TRUE(WaitInRealTime([&] { return !Received.empty(); }));
  EXPECT_EQ(Received, std::vector<std::string>{"I am me"});
  // The "client-add" in Ben's name must not put him among the members who are online.
  EXPECT_EQ(Chat->OnlineMember(), std::set<std::string>{Own});
}

TEST_F(SecondConnectionTest, AMessageAlreadyInTheHistoryIsNotShownAgain) {
  bool isKnown = false;
  {
    auto world = Server.World();
    Client::TChannelMessage& message =
        world->Of<Samples::ChatHistories>().ByChannel[Owls].History.ChannelMessages.emplace_back();
    message.PlayerIdentifier = Own;
    message.Message = "hello";
    // The stored "hello" has the time 20, between the two that are sent below.
    message.Timestamp = 20;
  }
  Chat->RetrieveMessages(Owls, [&isKnown](const auto&, const auto&) { isKnown = true; });
  // The history must be known before the events come, as there is nothing to compare them with
  // otherwise.
  ASSERT_TRUE(WaitInRealTime([&] { return isKnown; }));
  // Of the two messages with the same text, one is older than the stored copy (10 < 20) and one is
  // newer (30 > 20). Only one of them may be reported. "bye" comes last and shows that both have
  // been handled.
  for (const auto& [text, time] : {std::pair("hello", 10), {"hello", 30}, {"bye", 40}}) {
    Line->Trigger(Owls, "client-send-message", Text(Own, text, time));
  }
  ASSERT_TRUE(WaitInRealTime([&] { return !Received.empty() && Received.back() == "bye"; }));
  EXPECT_EQ(Received, (std::vector<std::string>{"hello", "bye"}));
}

TEST_F(SecondConnectionTest, PausingAndResumingIsReportedOnceToOthers) {
  Morvent::EventProxy::OnApplicationLostFocus.Dispatch();
  Morvent::EventProxy::OnApplicationPaused.Dispatch();
  Morvent::EventProxy::OnApplicationHasFocus.Dispatch();
  // Four signals give three events: losing the focus and pausing together report one departure,
  // the focus reports the return, and this call reports the second departure.
  Chat->TriggerMemberDisconnected();
  // "client-removed " has 15 characters and "client-add " has 11, so the three expected events
  // make 41. The wait ends when the last of them is complete.
  EXPECT_TRUE(WaitInRealTime([&] { return Presence.size() > 40; }));
  EXPECT_EQ(Presence, "client-removed client-add client-removed ");
}

TEST_F(SecondConnectionTest, ThePlayerSeesMembersLeaveAndReturn) {
  // Joins the number of members after each change: "0" when the player has gone and "1" after the
  // return. A change reported twice would give another text, such as "001".
  std::string counts;
  Chat->OnMemberConnectionChange.Add(
      [&counts](const std::set<std::string>& members) { counts += std::to_string(members.size()); });
  for (const char* event : {"client-removed", "client-add"}) Line->Trigger(Owls, event, Text(Own, "", 1));
  EXPECT_TRUE(WaitInRealTime([&counts] { return counts == "01"; })) << counts;
}

TEST_F(ChatTest, TooManyMessagesPerSecondAreNotDelivered) {
  static constexpr size_t all = 100;
  size_t handled = 0;
  const auto start = std::chrono::steady_clock::now();
  for (size_t i = 0; i < all; ++i) {
    // No frame runs between the calls, so all messages are requested at once. The callback counts
    // refused messages as well, which lets the test wait until every one has been decided.
    Chat->SendMessage(Owls, {.Message = "I, I, I!", .Timestamp = int64_t(i)}, [&](bool) { ++handled; });
  }
  ASSERT_TRUE(WaitInRealTime([&] { return handled == all; }));
  // The player may write again each second, and a busy machine takes several seconds.
  const auto seconds = std::chrono::ceil<std::chrono::seconds>(std::chrono::steady_clock::now() - start).count();
  // Allows fewer than 50 stored messages for each second begun. A run of 0.4 seconds is rounded up
  // to one and must stay below 50, a run of 1.2 seconds below 100.
  EXPECT_LT(Server.World().Of<Samples::ChatHistories>()->ByChannel[Owls].History.ChannelMessages.size(),
            all / 2 * size_t(seconds));
}

TEST_F(ChatTest, PlaceholdersAreReplacedOnlyInNotices) {
  const ChatMessage said{
      .PlayerName = "Ann", .Message = "hi {0}", .ChatMessageType = ChatMessageType::OtherPlayerMessage};
  const ChatMessage notice{.Message = "{0} has joined {1}",
                           .ChatMessageType = ChatMessageType::SystemMessage,
                           .BackgroundColorString = "#FF0000",
                           .SystemMessageParameters = {"Ann", "Owls"}};
  auto& texts = *Locator().Resolve<LocalizationService>();
  // A player may write "{0}" like any other text. Both values of the second argument are tried,
  // and neither may change it.
  EXPECT_EQ(said.ToChatMessageData(texts, false).MessageBody.Message, "hi {0}");
  EXPECT_EQ(said.ToChatMessageData(texts, true).MessageBody.Message, "hi {0}");
  EXPECT_EQ(said.ToChatMessageData(texts, false).PlayerNameFormatted, "Ann");
  EXPECT_FALSE(said.ToChatMessageData(texts, false).BackgroundColor);
  EXPECT_EQ(notice.ToChatMessageData(texts, false).MessageBody.Message, "Ann has joined Owls");
  // The two parameters fill {0} and {1} in their order. The colour's FF becomes 1 and 00 becomes
  // 0, and a colour without an alpha part is opaque.
  EXPECT_EQ(notice.ToChatMessageData(texts, false).BackgroundColor, (Engine::Color{1, 0, 0, 1}));
}

TEST_F(ChatTest, AMessageIsSavedOnceEvenIfTheResponseIsLost) {
  using Samples::Fault;
  for (const Fault how : {Fault::Fails, Fault::Broken, Fault::Swallowed}) {
    // Each fault gets its own text, so the count below isn't disturbed by the messages of the
    // rounds before.
    const std::string text(Engine::EnumName(how));
    Server.InjectFault("/chat/saveMessage", how);
    Chat->SendMessage(Owls,
                      {.PlayerId = AccountSystem::Instance().Owner(), .Message = text, .Timestamp = Server.Time()},
                      [this](bool isKept) { CallbackLog = isKept ? "kept" : "lost"; });
    EXPECT_EQ(AwaitCallback(), "kept") << text;
    const auto world = Server.World();
    const auto& said = world->Of<Samples::ChatHistories>().ByChannel[Owls].History.ChannelMessages;
    // Exactly one copy is allowed: none would mean that the message was lost although it was
    // reported as kept, and two that a repeated request was stored again.
    EXPECT_EQ(std::ranges::count_if(said, [&](const auto& message) { return message.Message == text; }), 1) << text;
  }
}

TEST_F(ChatTest, MessagesDuringTheLoadingOfTheHistoryFollowItOnce) {
  const int64_t now = Service<GlobalTimeService>()->ServerTime();
  {
    auto world = Server.World();
    auto& said = world->Of<Samples::ChatHistories>().ByChannel[Owls].History;
    // Removes the notices from the alliance's creation, so that the history consists of the two
    // messages below.
    said.SystemMessages.clear();
    // Stored in the wrong order on purpose: "later" (now + 20) comes before "early" (now + 10),
    // and the result must be sorted by time.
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
  // The history already contains this message.
  Chat->SendMessage(Owls, {.PlayerId = "ben", .Message = "later", .Timestamp = now}, {});
  Chat->SendMessage(Owls, {.PlayerId = "me", .Message = "mine", .Timestamp = now}, {});
  ASSERT_TRUE(WaitInRealTime([&] { return !history.empty(); }));
  // The history comes first, sorted. Ben's second "later" is left out, because the history has it
  // already. "mine" follows at the end although its time, now, is before both, since it was sent
  // while the history was loading.
  EXPECT_EQ(history, "early later mine ");
}

TEST_F(ChatTest, MessagesOfOneAllianceAreNotShownInTheNext) {
  const std::string bears = "presence-alliance-Bears";
  // A value that the callback can't produce, so an empty history differs from an answer that
  // hasn't come yet.
  std::string history = "none";
  App->Frames(3);
  Chat->RetrieveMessages(Owls, {});  // the response arrives after the player has left
  Chat->SendMessage(Owls, {.PlayerId = "ann", .Message = "a secret", .Timestamp = 1}, {});
  Chat->UnsubscribeFromChannel(Owls, {});
  // Moves the player directly at the server, without the requests that the game would send for it.
  Server.Player()->Of<Samples::Membership>().AllianceId = "Bears";
  Chat->RetrieveMessages(bears, [&history](const std::string& channel, const auto& messages) {
    history = channel + ":";
    for (const ChatMessage& message : messages) history += " " + message.Message;
  });
  ASSERT_TRUE(WaitInRealTime([&] { return history != "none"; }));
  // Just the channel's name: neither the message sent in the former alliance nor the late response
  // for it may appear here.
  EXPECT_EQ(history, bears + ":");
}

TEST_F(ChatTest, ANewAllianceOfTheSameNameHasNoOldMessages) {
  const auto say = [this](const char* text) {
    Chat->SendMessage(Owls, {.PlayerId = AccountSystem::Instance().Owner(), .Message = text, .Timestamp = 1},
                      [this](bool isKept) { CallbackLog = isKept ? "kept" : "lost"; });
    // The answer tells whether the server has kept the message, so each text is settled before the
    // next step begins.
    return AwaitCallback();
  };
  EXPECT_EQ(say("a secret"), "kept");
  Alliance->LeaveDisbandAlliance(MakeCallback("left"), {});
  ASSERT_EQ(AwaitCallback(), "left");
  EXPECT_EQ(say("a last word"), "lost");  // the game is still subscribed to the channel
  CreateAlliance("Owls");
  Chat->RetrieveMessages(Owls, [this](const auto&, const auto& messages) {
    for (const ChatMessage& message : messages) CallbackLog += message.Message;
  });
  // Text from the former alliance would be appended to the log as well, so this exact value shows
  // that the new history contains just the notice about joining.
  EXPECT_EQ(AwaitCallback(), "alliance_joined");
}

TEST_F(ChatTest, OnlyTheNewestMessagesAreKept) {
  {
    auto world = Server.World();
    auto& said = world->Of<Samples::ChatHistories>().ByChannel[Owls].History;
    said.SystemMessages.clear();
    // Gives 300 entries with rising times: every third is a notice, which makes 100 notices and
    // 200 players' messages.
    for (int32_t time = 1; time <= 300; ++time) {
      if (time % 3 == 0) {
        said.SystemMessages.emplace_back().Timestamp = time;
      } else {
        said.ChannelMessages.emplace_back().Timestamp = time;
      }
    }
  }
  std::vector<int64_t> times;
  Chat->RetrieveMessages(Owls, [&times](const auto&, const auto& messages) {
    for (const ChatMessage& message : messages) times.push_back(message.Timestamp);
  });
  ASSERT_TRUE(WaitInRealTime([&times] { return !times.empty(); }));
  // The limit applies to both kinds together. Of the times 1 to 300 the newest 200 remain, from
  // 101 to 300; a separate limit of 200 for each kind would have let all 300 through.
  EXPECT_EQ(times.size(), 200u);
  EXPECT_EQ(times.front(), 101);
  EXPECT_EQ(times.back(), 300);
}

TEST_F(ChatTest, AChatOpenedDuringAReconnectionIsSubscribedAfterwards) {
  auto facade = Locator().Resolve<ChatFacade>();
  facade->UnsubscribeFromChatChannel(Owls);
  Server.Channel.Cut();
  PusherConnectionControl::Instance().TryRefreshPusher();
  // Requested while the connection is being renewed. The stored messages can't be left over from
  // before, since the chat was unsubscribed above.
  facade->SubscribeToChannel(Owls, true);
  ASSERT_TRUE(WaitInRealTime([&] { return facade->GetStoredMessages(Owls).has_value(); }));
  EXPECT_TRUE(facade->IsSubscribedToChannel(Owls));
}

// The reconnection forgets subscriptions that were requested meanwhile, and the server refuses the channel once more.
TEST_F(ChatTest, ASubscriptionRefusedDuringAReconnectionCanBeRetried) {
  auto facade = Locator().Resolve<ChatFacade>();
  // Enough refusals to cover the reconnection and the attempts that follow it.
  Server.InjectFault("/pusher/auth", Samples::Fault::Refused, 100);
  int32_t refusals = 0;
  Chat->OnSubscribeFail.Add([&refusals](const auto&) { ++refusals; });
  PusherConnectionControl::Instance().TryRefreshPusher();
  facade->SubscribeToChannel(Owls, true);
  // Waits for at least two refusals, so that a repeated attempt has been turned down as well and
  // not just the first.
  ASSERT_TRUE(WaitInRealTime([&] { return refusals > 1; }));
  // Refused channels must not leave the reconnection unfinished, or the retry below would have to
  // wait for it.
  EXPECT_FALSE(PusherConnectionControl::Instance().IsRefreshingPusher());
  Server.ClearFaults();
  facade->SubscribeToChannel(Owls, true);
  EXPECT_TRUE(WaitInRealTime([&] { return facade->GetStoredMessages(Owls).has_value(); }));
}

TEST_F(ChatTest, AfterManyVisitsTheChatIsStillSubscribed) {
  auto facade = Locator().Resolve<ChatFacade>();
  // A fixed seed makes each run go through the same visits, so a failure can be repeated.
  std::mt19937 random(7);
  std::string done;
  for (int32_t visit = 0; visit < 20; ++visit) {
    for (uint32_t actions = random() % 5; actions > 0; --actions) {
      // Of the five actions, 0 and 1 leave the chat, 2 and 3 open it and 4 renews the connection.
      // Up to three frames follow, so the next action may come before the last one has finished.
      // The record "4+2" means a renewal and then two frames.
      const uint32_t action = random() % 5, frames = random() % 4;
      done += std::to_string(action) + "+" + std::to_string(frames) + " ";
      if (action < 2) facade->UnsubscribeFromChatChannel(Owls);
      if (action == 2 || action == 3) facade->SubscribeToChannel(Owls, true);
      if (action == 4) PusherConnectionControl::Instance().TryRefreshPusher();
      App->Frames(int32_t(frames));
    }
    // Whatever came before, the last wish is to be in the chat, so the subscription and the
    // history must both arrive.
    facade->SubscribeToChannel(Owls, true);
    done += "stays, ";
    ASSERT_TRUE(WaitInRealTime([&] {
      return facade->IsSubscribedToChannel(Owls) && facade->GetStoredMessages(Owls).has_value();
    })) << done;
  }
}

TEST_F(ChatTest, AnOfflineUnsubscriptionIsCancelledByANewSubscription) {
  auto facade = Locator().Resolve<ChatFacade>();
  PusherConnectionControl::Instance().TryRefreshPusher();
  ASSERT_TRUE(WaitInRealTime([] { return !QuibPusher::Instance().IsConnected(); }));
  // Made without a connection, so the server can't be told yet. The subscription that follows the
  // reconnection is the newer wish and must win over it.
  facade->UnsubscribeFromChatChannel(Owls);
  ASSERT_TRUE(WaitInRealTime([] { return QuibPusher::Instance().IsConnected(); }));
  facade->SubscribeToChannel(Owls, true);
  ASSERT_TRUE(WaitInRealTime([&] { return facade->GetStoredMessages(Owls).has_value(); }));
  EXPECT_TRUE(facade->IsSubscribedToChannel(Owls));
}

// The connection may be restored before the server has confirmed that the player leaves.
TEST_F(ChatTest, TheHistoryIsReloadedOnlyIfLeavingFails) {
  const std::string path = "/chat/getMessages";
  // Loading during SetUp has already been counted, so the checks compare with this number and not
  // with zero.
  const int32_t requestCount = Server.Count(path);
  Server.Refuse("/alliance/leave", Refusal::ERROR_UNHANDLED_REQUEST_EXCEPTION);
  // The first attempt to leave is refused and the second succeeds, as one refusal was set up.
  for (const bool stays : {true, false}) {
    Locator().Resolve<AllianceFacade>()->LeaveDisbandAlliance({});
    // Raises by hand what a restored connection reports, before the response to leaving has been
    // handled.
    Chat->OnConnectionRefresh.Raise(Owls);
    Chat->OnSubscribeSuccess.Raise(Owls);
    WaitForResponses();
    // The same number is right in both rounds: the failed departure causes one new request, and
    // the successful one adds none.
    EXPECT_EQ(Server.Count(path), requestCount + 1);
    EXPECT_EQ(Locator().Resolve<ChatFacade>()->GetStoredMessages(Owls).has_value(), stays);
  }
}

TEST_F(ChatTest, AnOfflineUnsubscriptionCausesNoLaterSubscription) {
  auto facade = Locator().Resolve<ChatFacade>();
  ASSERT_TRUE(WaitForResponses());
  Service<AllianceWarsPusherService>()->Stop();               // otherwise the war's messages keep the same channel open
  Belvox::PusherSettings::LogLevel = Belvox::ELogLevel::Log;  // logs the request for each channel
  facade->UnsubscribeFromChatChannel(Owls);
  PusherConnectionControl::Instance().TryRefreshPusher();
  ASSERT_TRUE(WaitInRealTime([] { return !QuibPusher::Instance().IsConnected(); }));
  facade->SubscribeToChannel(Owls, true);
  // Both calls are made without a connection and cancel each other, so the reconnection has
  // nothing to request for this channel.
  facade->UnsubscribeFromChatChannel(Owls);
  // Drops the lines from before the reconnection, which may name the channel rightly.
  Engine::Log::Clear();
  ASSERT_TRUE(WaitInRealTime([] { return QuibPusher::Instance().IsConnected(); }));
  // Allows for a request that would be sent some frames after the connection has been restored.
  App->Frames(30);
  EXPECT_FALSE(std::ranges::any_of(Engine::Log::Lines(), [this](const Engine::LogLine& line) {
    return line.Text.find("Authorize data") != std::string::npos && line.Text.find(Owls) != std::string::npos;
  }));
}

TEST_F(ChatTest, AFailedHistoryIsRequestedAgainDespiteNewMessages) {
  auto facade = Locator().Resolve<ChatFacade>();
  // SetUp has waited for the stored messages, so there is a value to read here.
  const size_t before = facade->GetStoredMessages(Owls)->size();
  facade->UnsubscribeFromChatChannel(Owls);
  Server.Refuse("/chat/getMessages", Refusal::ERROR_ALLIANCE_INVALID_PERMISSION);
  bool hasFailed = false;
  // A refresh without a value reports the failure. The flag is combined with |=, so a later
  // successful refresh can't take it back.
  facade->ChatMessagesRefreshed.Add([&hasFailed](const auto&, const auto& messages) { hasFailed |= !messages; });
  facade->SubscribeToChannel(Owls, true);
  ASSERT_TRUE(WaitInRealTime([&hasFailed] { return hasFailed; }));
  facade->SendChatMessage(Owls, "hello");
  facade->ReloadChatList(Owls);  // as when the player opens the chat
  // The new message alone must not pass for the whole history. If there was one message before,
  // two are needed now: the reloaded one and "hello".
  EXPECT_TRUE(WaitInRealTime([&] { return facade->GetStoredMessages(Owls)->size() == before + 1; }));
}

TEST_F(ChatTest, ARequestForTheHistoryIsAlwaysAnswered) {
  Server.Refuse("/chat/getMessages", Refusal::ERROR_ALLIANCE_INVALID_PERMISSION);
  Chat->RetrieveMessages(Owls, [this](const std::string& channel, const auto& messages) {
    // A refused request still calls back, with an empty channel and no messages, so a caller who
    // waits for the answer isn't left hanging.
    CallbackLog = channel.empty() && messages.empty() ? "nothing" : "something";
  });
  EXPECT_EQ(AwaitCallback(), "nothing");
  // The service must also stop counting the refused request as one that is under way.
  EXPECT_TRUE(WaitInRealTime([this] { return !Chat->IsRetrievingMessages(); }));
}

}  // namespace
}  // namespace Quib
