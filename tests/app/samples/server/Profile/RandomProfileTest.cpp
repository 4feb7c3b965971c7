// Random taps in the profile and the settings with an unreliable connection: at the end the name must be the server's.
#include "engine/ui/Controls.h"
#include "source/Game/Account/AccountSystem.h"
#include "source/Game/Requests/EngineRequestExecutor.h"
#include "tests/support/FacebookLogin.h"
#include "tests/support/RandomLives.h"
#include "tests/support/RandomTaps.h"
#include "tests/support/SameAmounts.h"
#include "tests/support/ServiceCallGame.h"

namespace Quib {
namespace {

TEST_F(ServiceCallGame, RandomTapsInTheProfileKeepThePlayersIdentity) {
  const std::vector<std::string> buttons{
      "Portrait",   "Settings", "EditName", "EditTitle",     "Owl",      "Lark",          "OK",  "Save",
      "Close",      "Accounts", "Game",     "Sounds",        "Music",    "Copy",          "Yes", "Connect",
      "Disconnect", "Continue", "Cancel",   "Notifications", "Alliance", "Delete account"};
  const std::vector<std::string> paths{"/name/buyChangePlayerName", "/title/changePlayerTitle",
                                       "/externalAuthentication/", "/player/profile/getMyProfile",
                                       "/name/getGameNameConfig"};
  EngineRequestExecutor::TransferTimeoutSeconds = 1;
  LetIntoFacebook();
  ForEachLife(2, 60, [&](uint32_t life) {
    std::mt19937 random(life);
    std::string taps;
    for (int32_t tap = 0; tap < 80; ++tap) {
      if (random() % 10 == 0) Server.InjectFault(paths[random() % paths.size()], Samples::Fault(random() % 6));
      for (Engine::TextInput* input : Engine::Scenes::FindAll<Engine::TextInput>()) {
        if (random() % 3 == 0) input->Type(std::string(1, char('a' + random() % 26)));
      }
      auto seen = buttons;
      std::erase_if(seen, [](const std::string& button) { return !CanTap(button); });
      taps += seen.empty() ? "" : TapAnything(random, seen);
      Wait(float(random() % 10) / 10);
    }
    Server.ClearFaults();
    ASSERT_TRUE(WaitForResponses()) << taps;
    ASSERT_TRUE(GoHome()) << taps << Texts();
    const auto account = Server.World()->Players.at(AccountSystem::Instance().Owner());
    EXPECT_EQ(AccountSystem::Instance().Name(), account.Name) << taps;
    EXPECT_EQ(AccountSystem::Instance().TitleId(), account.Title) << taps;
    EXPECT_EQ(OwnAmounts(Server), ServersAmounts(Server)) << taps;
    Tap("Portrait");
    EXPECT_TRUE(App->FramesUntil([&] { return Shows("PLAYER_PROFILE") && CanRead("Trophies"); }, 900))
        << taps << Texts();
    ASSERT_TRUE(GoHome()) << taps;
  });
}

}  // namespace
}  // namespace Quib
