// Questions about the player's name and accounts, and before the game ends.
#include "engine/device/Bridge.h"
#include "engine/ui/Controls.h"
#include "framework/Messaging/MessageRouter.h"
#include "source/Features/Profile/Accounts/AccountPopups.h"
#include "source/Features/Profile/ProfileMessages.h"
#include "source/Game/Account/AccountSystem.h"
#include "tests/support/ServiceCallGame.h"

namespace Quib {
namespace {

struct AccountPopupsTest : ServiceCallGame {
  static void Open(const char* state, const Engine::Any& context = {}) {
    Morvent::UIManager::Instance().ChangeState(state, context);
    Wait(1);
  }
  static void Type(const std::string& name) {
    Engine::TextInput* input = Engine::Scenes::FindAll<Engine::TextInput>().at(0);
    input->SetText("");
    input->Type(name);
    Wait(0.1f);
  }
};

TEST_F(AccountPopupsTest, ANameNeedsAtLeastTwoLetters) {
  int32_t reportCount = 0;
  Morvent::MessageRouter::AddListener<PlayerNameMessage>([&reportCount](const PlayerNameMessage&) { ++reportCount; });
  const int32_t requestCount = Server.Count("/player/v1/changePlayerName");
  Open("CHOOSE_YOUR_NAME_POPUP");
  for (const char* name : {"  ", "A", " B ", "\xC3\x84"}) {
    Type(name);
    Tap("OK");
    EXPECT_TRUE(CanRead("Who are you?")) << name;
  }
  Type(" \xC3\x84nne ");
  Tap("OK");
  EXPECT_TRUE(WaitForResponses());
  EXPECT_EQ(reportCount, 1);
  EXPECT_EQ(AccountSystem::Instance().Name(), "\xC3\x84nne");
  EXPECT_EQ(Server.Count("/player/v1/changePlayerName"), requestCount + 1);
  EXPECT_TRUE(IsHome());
}

TEST_F(AccountPopupsTest, TheConflictPopupShowsBothPlayers) {
  const ManualConnectData conflict{.Other = PlayerInfo{.Name = "Maximilian Third", .Rating = 12345},
                                   .OnOverwrite = MakeCallback("overwrites"),
                                   .OnRestore = MakeCallback("restores"),
                                   .OnCancel = MakeCallback("cancels")};
  struct Row {
    std::vector<std::string> Taps;
    const char* Response;
  };
  for (const Row& row : {Row{{"Keep this game", "Yes"}, "overwrites"},
                         {{"Keep this game", "No"}, "cancels"},
                         {{"Load the other one", "Yes"}, "restores"},
                         {{"Close"}, "cancels"}}) {
    Open("MANUAL_CONNECT", conflict);
    EXPECT_TRUE(CanRead("Maximilian Third"));
    for (const std::string& button : row.Taps) {
      Tap(button);
      Wait();
    }
    EXPECT_EQ(AwaitCallback(), row.Response);
    EXPECT_TRUE(IsHome());
  }
  Open("ACCOUNT_BIND_ERROR");
  EXPECT_TRUE(CanRead("GOOGLE PLAY GAMES"));
  PressBackKey();
  Wait();
  EXPECT_TRUE(IsHome());
}

TEST_F(AccountPopupsTest, LeavingTheGameMovesItToTheBackground) {
  Open("QUIT_GAME");
  Tap("No");
  Wait();
  EXPECT_TRUE(Engine::Bridge::Calls("App.MoveToBackground").empty());
  Open("QUIT_GAME");
  Tap("Yes");
  Wait();
  EXPECT_EQ(Engine::Bridge::Calls("App.MoveToBackground").size(), 1u);
  EXPECT_TRUE(IsHome());
}

}  // namespace
}  // namespace Quib
