// Kills the game at various moments. The player must keep the same account.
#include "engine/files/Files.h"
#include "source/Common/Storage/LoginData.h"
#include "source/Game/Account/AccountSystem.h"
#include "tests/support/KilledGame.h"
#include "tests/support/StartedGame.h"

namespace Quib {
namespace {

using Engine::Files;

// Writes the account to a file each time the player gets home. If the file "other" names another account, logs in with
// that one.
void Play(const std::string& folder, const std::string& server) {
  PlayedGame game;
  game.Start(folder, server);
  while (true) {
    if (!game.GoHome()) continue;
    auto& account = AccountSystem::Instance();
    Files::Write(folder + "/was_home", account.Owner());
    if (Files::Exists(folder + "/other")) {
      const auto other = Files::ReadLines(folder + "/other");
      account.SaveLogin(LoginData{other.at(0), other.at(1), other.at(2)}, "", PlayerInfo{.Name = other.at(0)}, true);
    }
    game.App->Frames(50);
  }
}
[[maybe_unused]] const auto* _game = testing::AddGlobalTestEnvironment(new KilledGame(&Play));

// Returns whether the player has been home with the account in the file "other", or with any account if there is no
// such file.
bool HasArrived(const std::string& folder) {
  if (!Files::Exists(folder + "/was_home")) return false;
  return !Files::Exists(folder + "/other") ||
         Files::ReadText(folder + "/was_home") == Files::ReadLines(folder + "/other").at(0);
}

struct KilledLoginTest : StartedGame {
  const int32_t Kills = getenv("LONG_RUNS") ? 50 : 6;

  std::string OwnerAfterAKill(int32_t kill, const std::string& folder) {
    KilledGame::PlayAndKill(folder, Server, useconds_t(400'000 / Kills * kill),
                            [&] { return kill < Kills - 1 || HasArrived(folder); });  // the last game runs until then
    PlayedGame::Start(folder, Server.Address());
    EXPECT_TRUE(GoHome()) << "kill " << kill;
    const std::string owner = AccountSystem::Instance().Owner();
    App.reset();
    return owner;
  }
};

TEST_F(KilledLoginTest, APlayerKeepsTheAccountAfterTheGameIsKilled) {
  int32_t homes = 0;
  for (int32_t kill = 0; kill < Kills; ++kill) {
    TestFolder folder;
    const std::string owner = OwnerAfterAKill(kill, folder.Path);
    EXPECT_TRUE(Server.World()->Players.contains(owner));
    if (!Files::Exists(folder.Path + "/was_home")) continue;
    ++homes;
    EXPECT_EQ(owner, Files::ReadText(folder.Path + "/was_home")) << "kill " << kill;
  }
  EXPECT_GT(homes, 0);
}

TEST_F(KilledLoginTest, AKillDuringAnAccountChangeLeavesTheOldOrTheNewAccount) {
  Start();
  ASSERT_TRUE(GoHome());
  const std::string before = AccountSystem::Instance().Owner();
  const auto other = Server.World()->Register("ann");
  Files::Write(Folder.Path + "/other", other.Id + "\n" + other.Login + "\n" + other.Password);
  std::set<std::string> owners;
  for (int32_t kill = 0; kill < Kills; ++kill) {
    const std::string owner = OwnerAfterAKill(kill, Folder.Path);
    EXPECT_TRUE(owner == before || owner == other.Id) << owner;
    owners.insert(owner);
    PlayedGame::Start(Folder.Path, Server.Address());
    ASSERT_TRUE(GoHome());
    EXPECT_EQ(AccountSystem::Instance().Name(), Server.World()->Players.at(owner).Name);
    App.reset();
  }
  EXPECT_TRUE(owners.contains(other.Id));
}

}  // namespace
}  // namespace Quib
