// Questions about the player's name and accounts, and before the game ends.
#include "engine/device/Bridge.h"
#include "engine/ui/Controls.h"
#include "framework/Messaging/MessageRouter.h"
#include "source/Features/Profile/Accounts/AccountPopups.h"
#include "source/Features/Profile/ProfileMessages.h"
#include "source/Game/Account/AccountSystem.h"
#include "tests/support/AskingGame.h"

namespace Quib {
namespace {

struct AccountPopupsTest : AskingGame {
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
  int32_t told = 0;
  Morvent::MessageRouter::AddListener<PlayerNameMessage>([&told](const PlayerNameMessage&) { ++told; });
  const int32_t asked = Server.Count("/player/v1/changePlayerName");
  Open("CHOOSE_YOUR_NAME_POPUP");
  for (const char* name : {"  ", "A", " B ", "\xC3\x84"}) {
    Type(name);
    Tap("OK");
    EXPECT_TRUE(Reads("Who are you?")) << name;
  }
  Type(" \xC3\x84nne ");
  Tap("OK");
  EXPECT_TRUE(UntilAnswered());
  EXPECT_EQ(told, 1);
  EXPECT_EQ(AccountSystem::Instance().Name(), "\xC3\x84nne");
  EXPECT_EQ(Server.Count("/player/v1/changePlayerName"), asked + 1);
  EXPECT_TRUE(IsHome());
}

TEST_F(AccountPopupsTest, TheConflictPopupShowsBothPlayers) {
  const ManualConnectData conflict{.Other = PlayerInfo{.Name = "Maximilian Third", .Rating = 12345},
                                   .OnOverwrite = Tells("overwrites"),
                                   .OnRestore = Tells("restores"),
                                   .OnCancel = Tells("cancels")};
  struct Row {
    std::vector<std::string> Taps;
    const char* Answer;
  };
  for (const Row& row : {Row{{"Keep this game", "Yes"}, "overwrites"},
                         {{"Keep this game", "No"}, "cancels"},
                         {{"Load the other one", "Yes"}, "restores"},
                         {{"Close"}, "cancels"}}) {
    Open("MANUAL_CONNECT", conflict);
    EXPECT_TRUE(Reads("Maximilian Third"));
    for (const std::string& button : row.Taps) {
      Tap(button);
      Wait();
    }
    EXPECT_EQ(Answer(), row.Answer);
    EXPECT_TRUE(IsHome());
  }
  Open("ACCOUNT_BIND_ERROR");
  EXPECT_TRUE(Reads("GOOGLE PLAY GAMES"));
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
