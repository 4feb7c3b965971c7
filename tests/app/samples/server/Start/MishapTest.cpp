// Whatever goes wrong once: the player is home in the end.
#include <set>

#include "engine/core/Log.h"
#include "engine/device/Device.h"
#include "source/Common/Content/IStaticContentManager.h"
#include "source/Common/Errors/ErrorNotificationMessage.h"
#include "source/Game/Requests/EngineRequestExecutor.h"
#include "tests/support/StartedGame.h"

namespace Quib {
namespace {

using Samples::Mishap;

struct MishapTest : StartedGame {
  void StartAsSomebodyNew() {
    App.reset();
    std::filesystem::remove_all(Folder.Path);
    Start();
  }
  std::string Log() const {
    std::string all;
    for (const auto& line : Engine::Log::Lines()) all += line.Text + "\n";
    return all;
  }
};

TEST_F(MishapTest, EachRequestOfAStartMayFailInEachWay) {
  EngineRequestExecutor::TransferTimeoutSeconds = 1;
  ContentStallSeconds = 1;
  StartAsSomebodyNew();
  ASSERT_TRUE(GoHome());
  auto asked = Server.Asked();
  const std::set<std::string> paths(asked.begin(), asked.end());
  EXPECT_GE(paths.size(), 8u);
  const bool isLongRun = std::getenv("LONG_RUNS");  // else each request fails in only one way
  int32_t count = 0;
  for (const std::string& path : paths) {
    for (Mishap mishap : Engine::EnumValues<Mishap>()) {
      if (!isLongRun && count++ % 6 != 0) continue;
      Server.Spoil(path, mishap);
      StartAsSomebodyNew();
      EXPECT_TRUE(GoHome(8000)) << path << " " << Engine::EnumName(mishap) << "\n" << Log();
      Server.Heal();
    }
  }
}

TEST_F(MishapTest, TheNetworkMayGoAtEachRequestOfAStart) {
  StartAsSomebodyNew();
  ASSERT_TRUE(GoHome());
  auto asked = Server.Asked();
  std::vector<std::string> paths(asked.begin(), asked.end());
  if (!std::getenv("LONG_RUNS")) paths = {paths[paths.size() / 4], paths[paths.size() / 2], paths.back()};
  for (const std::string& path : paths) {
    const int32_t before = Server.Count(path);
    StartAsSomebodyNew();
    while (Server.Count(path) == before && !GoHome(30)) {}
    Engine::Device().Reachability = Engine::Reachability::None;
    Server.Spoil("/", Mishap::Fails, 1000);
    GoHome(300);
    Engine::Device().Reachability = Engine::Reachability::Carrier;
    Server.Heal();
    EXPECT_TRUE(GoHome()) << path << "\n" << Log();
  }
}

TEST_F(MishapTest, WithoutNetworkTheGameWaitsForIt) {
  Start();
  Engine::Device().Reachability = Engine::Reachability::None;
  App->FramesUntil([] { return Shows("NO_INTERNET_POPUP"); });
  EXPECT_FALSE(GoHome(500));
  EXPECT_TRUE(Shows("NO_INTERNET_POPUP"));
  Engine::Device().Reachability = Engine::Reachability::Carrier;
  EXPECT_TRUE(GoHome());
}

// The start fails before the first texts are there.
TEST_F(MishapTest, WhoCantStartReadsWordsAndNoKeys) {
  Start();
  Engine::Device().Reachability = Engine::Reachability::None;
  App->FramesUntil([] { return Shows("NO_INTERNET_POPUP"); });
  for (const std::string state : {"LOADING_ERROR", "CONNECTION_LOST", "STORAGE_ERROR", "LOADING_MAINTENANCE_POPUP",
                                  "PLAYER_BANNED", "FORCE_UPDATE"}) {
    Morvent::UIManager::Instance().ChangeState(state, ErrorNotificationMessage{.Code = 7});
    App->Frames(3);
    EXPECT_TRUE(Shows(state));
    const std::string texts = Texts();
    EXPECT_TRUE(texts.find(" | ") != std::string::npos && texts.find('_') == std::string::npos) << state << texts;
  }
}

}  // namespace
}  // namespace Quib
