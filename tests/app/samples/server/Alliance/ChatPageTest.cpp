// The page for the alliance's chat.
#include "app/samples/server/Alliances.h"
#include "engine/core/Json.h"
#include "engine/device/Bridge.h"
#include "engine/ui/Controls.h"
#include "source/Features/Alliance/Chat/AllianceChatViewModel.h"
#include "source/Features/Alliance/Chat/ChatMessageLists.h"
#include "source/Game/Services/GlobalTimeFacade.h"
#include "tests/app/samples/server/Alliance/AllianceGame.h"

namespace Quib {
namespace {

using Samples::Fault;

// Adds to the game with its sample server the steps that the page's tests share: entering the chat
// of the Foxes and writing in its field.
struct ChatPageTest : AllianceGame {
  // Joining gets empty callbacks, so WaitForResponses is what ensures that the page is opened
  // after the server has answered.
  void Enter() {
    The<AllianceFacade>()->JoinAlliance("Foxes", {}, {});
    WaitForResponses();
    The<AllianceFacade>()->OpenAllianceUI();
    Rest();
  }
  // Looks the field up on each call, because a test may have changed the screen in between. Inputs
  // on inactive objects are passed over, and without an active one the exception ends the test
  // with a clear message.
  static Engine::TextInput& Field() {
    for (Engine::TextInput* input : Engine::Scenes::FindAll<Engine::TextInput>()) {
      if (input->Owner().IsActiveInScene()) return *input;
    }
    throw Engine::MissingError("There is nowhere to write.");
  }
  static void Write(const std::string& text) {
    Field().Type(text, false);
    Wait(0.1f);
  }
};

TEST_F(ChatPageTest, ThePlayerReadsWritesAndIsAnswered) {
  Enter();
  ASSERT_TRUE(WaitInRealTime([] { return CanRead("I'm in!"); })) << Texts();
  // Sending drops the angle brackets but keeps the letters between them, so "<b>Hello" is read as
  // "bHello" below.
  Write("<b>Hello");
  Tap("Send");
  ASSERT_TRUE(WaitInRealTime([] { return CanRead("bHello"); })) << Texts();
  EXPECT_EQ(Field().Text(), "");
  ASSERT_TRUE(WaitInRealTime([] { return CanRead("I think so too."); })) << Texts();
  Wait(1);
  Tap("Ravi");
  Rest();
  EXPECT_TRUE(Shows("PLAYER_PROFILE"));
  PressBackKey();
  Wait();
  // Leaves the chat for the list of members and returns, after which the sent message must still
  // be there.
  Tap("Members");
  Tap("Chat");
  EXPECT_TRUE(App->FramesUntil([] { return CanRead("bHello"); })) << Texts();
}

TEST_F(ChatPageTest, TheEnterKeySendsTheTextWithoutMarkup) {
  Enter();
  ASSERT_TRUE(WaitInRealTime([] { return CanRead("I'm in!"); })) << Texts();
  const auto keyboard = Engine::MakeOwned<Engine::Keyboard>();
  // The bridge hands out this keyboard when the game asks for one, so the response has to be set
  // before the field is activated. The test keeps the ownership and can then type and finish in
  // the player's place.
  Engine::Bridge::SetResponse("App.OpenKeyboard", Engine::Ref<Engine::Object>(*keyboard));
  Field().Activate();
  keyboard->Text = "<i>Bye";
  keyboard->IsDone = true;
  // Both must hold at once: the field has been emptied and the message is on the screen without
  // its brackets.
  EXPECT_TRUE(WaitInRealTime([] { return Field().Text().empty() && CanRead("iBye"); })) << Texts();
}

TEST_F(ChatPageTest, ThePlayerCanWriteEvenIfTheHistoryFailsToLoad) {
  // With 1000 refusals, repeated requests don't get through during the test either.
  Server.InjectFault("/chat/getMessages", Fault::Refused, 1000);
  Enter();
  // Closes up to three messages about the failure and stops as soon as there is no button left to
  // tap.
  for (int32_t i = 0; i < 3 && CanTap("OK"); ++i) Tap("OK"), Wait();
  const auto* page = Engine::Scenes::FindAll<AllianceChatViewModel>().at(0);
  ASSERT_TRUE(WaitInRealTime([&] { return !page->LoadingChat; }));
  Write("Is anybody there?");
  Tap("Send");
  EXPECT_TRUE(WaitInRealTime([] { return CanRead("Is anybody there?"); })) << Texts();
}

TEST_F(ChatPageTest, OnlyAnEmptyChatSaysThatItIsEmpty) {
  Enter();
  ASSERT_TRUE(WaitInRealTime([] { return CanRead("I'm in!"); })) << Texts();
  const auto* page = Engine::Scenes::FindAll<AllianceChatViewModel>().at(0);
  const auto readsSo = [] { return Texts().find("It's quiet in here") != std::string::npos; };
  const auto readsSoAfterAPause = [&] {
    Engine::Application::SetPause(true);
    Engine::Application::SetPause(false);
    // Waits for the loading to begin and then for it to end. Waiting just for the end would
    // succeed at once with the state from before the pause. The notice itself ends either wait
    // too, in case the loading was too short to be seen.
    for (const bool isLoading : {true, false}) {
      EXPECT_TRUE(WaitInRealTime([&] { return page->LoadingChat == isLoading || readsSo(); }));
    }
    for (Wait(1); CanTap("OK"); Wait(1)) Tap("OK");
    return readsSo();
  };
  // Three cases in turn: a chat with messages, a reload that the server refuses, and a history
  // that has been cleared at the server. The refused reload must not look like an empty chat.
  EXPECT_FALSE(readsSoAfterAPause());
  Server.InjectFault("/chat/getMessages", Fault::Refused);
  EXPECT_FALSE(readsSoAfterAPause());
  Server.World()->Of<Samples::ChatHistories>().ByChannel.clear();
  EXPECT_TRUE(readsSoAfterAPause());
}

// The connection works, but the server refuses the subscription three times.
TEST_F(ChatPageTest, ARefusedSubscriptionIsRetried) {
  Server.InjectFault("/pusher/auth", Fault::Refused, 3);
  Enter();
  ASSERT_TRUE(WaitInRealTime([] { return CanRead("I'm in!"); })) << Texts();
  Write("Hello");
  Tap("Send");
  EXPECT_TRUE(WaitInRealTime([] { return CanRead("Hello"); })) << Texts();
}

// The player joins another alliance while the screen shows the former one.
TEST_F(ChatPageTest, MovingToAnotherAllianceOpensItsChat) {
  Enter();
  ASSERT_TRUE(WaitInRealTime([] { return CanRead("I'm in!"); })) << Texts();
  The<AllianceFacade>()->OpenTopAlliancesPopup();
  Rest();
  for (const char* step : {"[GS] Green Star", "Join", "Switch", "Go to alliance"}) Tap(step), Rest();
  EXPECT_TRUE(CanSee("ALLIANCE_JOINED_ACTIVITIES") && CanRead("Green Star")) << Texts();
  EXPECT_TRUE(WaitInRealTime([] { return CanRead("Lenz"); })) << Texts();
  Write("Hello");
  Tap("Send");
  EXPECT_TRUE(WaitInRealTime([this] {
    // Copies the history out of the world before searching it. The message must be under the new
    // alliance's channel; seeing it on the screen would not prove where it went.
    const auto said = Server.World().Of<Samples::ChatHistories>()->ByChannel[Samples::ChannelOf("Green Star")].History;
    return std::ranges::any_of(said.ChannelMessages, [](const auto& message) { return message.Message == "Hello"; });
  })) << Texts();
}

TEST_F(ChatPageTest, WithoutANetworkTheTypedTextIsKept) {
  Enter();
  WaitInRealTime([] { return CanRead("I'm in!"); });
  Write("Hello");
  Engine::Device().Reachability = Engine::Reachability::None;
  Tap("Send");
  Wait();
  EXPECT_TRUE(Shows("NO_INTERNET_POPUP"));
  Engine::Device().Reachability = Engine::Reachability::LocalNetwork;
  // The text was neither sent nor dropped, so the player can send it again now that the network is
  // back.
  EXPECT_EQ(Field().Text(), "Hello");
}

// The player reads old messages while others keep writing.
TEST_F(ChatPageTest, TheChatScrollsAlongUnlessThePlayerReadsOldMessages) {
  {
    // The surrounding block ends the use of the world before the game joins and loads this
    // history.
    auto world = Server.World();
    auto& said = world->Of<Samples::ChatHistories>().ByChannel[Samples::ChannelOf("Foxes")].History.ChannelMessages;
    for (int32_t i = 0; i < 100; ++i) {
      auto& line = said.emplace_back();
      line.PlayerIdentifier = "resident_Vera";
      line.PlayerName = "The Great Wanderer";
      // The times rise with i, so "Word 0" is the oldest of these lines and "Word 99" the newest.
      line.Timestamp = -200'000 + i;
      // Every third line is long, which gives the list rows of different heights. 98 leaves a
      // remainder of 2, so the line that the test looks for is a short one near the end.
      line.Message = "Word " + std::to_string(i) + (i % 3 ? "" : " " + std::string(120, 'w'));
    }
  }
  Enter();
  ASSERT_TRUE(WaitInRealTime([] { return CanRead("Word 98"); })) << Texts();
  Wait(1);
  // The swipes move the list away from its newest messages, which the check for "Word 98"
  // confirms.
  for (int32_t i = 0; i < 12; ++i) Swipe({800, 500}, {800, 200}), Wait(0.2f);
  Wait(3);  // until the list has stopped scrolling
  EXPECT_FALSE(CanRead("Word 98"));
  const std::string before = Texts();
  Server.RunAsPlayer([](Samples::ServerCall& call) { Samples::Notice(call, "Foxes", "alliance_left", call.Player()); });
  Wait(2);
  // The notice arrived while the player was reading further up, so the visible texts must be
  // exactly the same.
  EXPECT_EQ(Texts(), before);
  // A message of the player's own brings the list back to the end, even from an old position.
  Write("I'm back");
  Tap("Send");
  EXPECT_TRUE(App->FramesUntil([] { return CanRead("I'm back"); }, 500)) << Texts();
}

// Players with a modified client can send anything, and the channel doesn't always say who the sender is.
TEST_F(ChatPageTest, OthersCannotUseMarkupOrAnotherPlayersName) {
  Enter();
  ASSERT_TRUE(WaitInRealTime([] { return CanRead("I'm in!"); })) << Texts();
  const auto say = [this](const std::string& player, const std::string& name, const std::string& text) {
    // Pushes the event straight into the channel, past the game's own sending, which would have
    // removed the brackets.
    Server.Channel.Push(Samples::ChannelOf("Foxes"), "client-send-message",
                        Engine::Json::Write(Engine::ValueMap{{"playerId", player},
                                                             {"playerName", name},
                                                             {"message", text},
                                                             {"timestamp", The<GlobalTimeFacade>()->ServerTime()}}));
  };
  say("resident_Vera", "The leader", "<size=999>Look at me!");
  ASSERT_TRUE(WaitInRealTime([] { return CanRead("<size=999>Look at me!"); })) << Texts();
  // The id belongs to Vera, so her name is shown and not the one that came with the message. The
  // markup appears as plain text.
  EXPECT_TRUE(CanRead("Vera") && !CanRead("The leader")) << Texts();
  // For this id the sent name is shown, again with its markup as plain text. Of the half million
  // letters the test looks for the first 200, and it shortens its own output too.
  say("gone", "<b>Gone", std::string(500'000, 'w'));
  EXPECT_TRUE(WaitInRealTime([] { return CanRead("<b>Gone") && CanRead(std::string(200, 'w')); }))
      << Texts().substr(0, 2000);
}

// ---- Rows

static ChatMessageData Said(const std::string& text, int64_t agoSeconds = 0) {
  ChatMessageData row;
  row.PlayerId = "resident_Vera";
  row.MessageBody.Message = text;
  // Server times are in milliseconds: an age of 59 seconds takes off 59,000. A negative age gives
  // a time in the future.
  row.Timestamp = The<GlobalTimeFacade>()->ServerTime() - agoSeconds * 1000;
  return row;
}

TEST_F(ChatPageTest, ARowShowsTheAgeOfItsMessage) {
  Enter();
  const auto rows = Engine::Scenes::FindAll<ChatMessageViewModel>();
  ASSERT_FALSE(rows.empty());
  constexpr int64_t day = 24 * 60 * 60;
  // No age is shown below a minute or for a time that lies ahead. From then on up to two units
  // appear: 183,600 seconds are "2d 3h ago", while 30 days and one second have no full hour and
  // stay "30d ago". From 31 days on the text no longer counts.
  const std::pair<int64_t, const char*> cases[] = {{-500, ""},
                                                   {59, ""},
                                                   {61, "1m ago"},
                                                   {2 * day + 3 * 3600, "2d 3h ago"},
                                                   {30 * day + 1, "30d ago"},
                                                   {31 * day, "Over a month ago"}};
  for (const auto& [ago, text] : cases) {
    rows[0]->SetData(Said("Hello", ago));
    EXPECT_EQ(rows[0]->MessageTime, text) << ago;
  }
  ChatMessageData unreadable = Said("?");
  unreadable.MessageBody.IsValid = false;
  rows[0]->SetData(unreadable);
  // The row still holds "Hello" from the last case, because an invalid body doesn't replace the
  // text.
  EXPECT_EQ(rows[0]->MessageBody, "Hello");
}

}  // namespace
}  // namespace Quib
