// Problems of the device don't interrupt a battle: the player can finish it, and is told afterwards.
#include "framework/Frames/EventProxy.h"
#include "source/Common/Assets/AssetFileSystem.h"
#include "source/Game/Dialogs/NoInternetPopup.h"
#include "tests/support/PlayedModes.h"

namespace Quib {
namespace {

struct UndisturbedTest : PlayedModes {
  // Returns false if something covers the battle in its last turn, or if the player hasn't won.
  bool WinsDespite(const std::function<void()>& problem) {
    bool isCovered = true;
    UnseenBattle::Begins.Add([&problem](auto&) { problem(); });
    UnseenBattle::Decide = [&isCovered](const auto& request) {
      isCovered = Shows("NO_INTERNET_POPUP") || Shows("STORAGE_ERROR") || Shows("ERROR");
      return Battle::BattleUtils::DecideAutomatically(request);
    };
    const bool hasWon = Fight("arena") && End()->IsVictory;
    UnseenBattle::Begins.Clear();
    UnseenBattle::Decide = {};
    return hasWon && !isCovered;
  }
};

TEST_F(UndisturbedTest, AMissingNetworkIsReportedAfterTheBattle) {
  EXPECT_TRUE(WinsDespite([] {
    Engine::Device().Reachability = Engine::Reachability::None;
    Morvent::EventProxy::StartCoroutine(ShowNoInternetPopupCR());
  }));
  EXPECT_TRUE(App->FramesUntil([] { return Shows("NO_INTERNET_POPUP"); }));
  Engine::Device().Reachability = Engine::Reachability::LocalNetwork;
  EXPECT_TRUE(GoHome());
}

TEST_F(UndisturbedTest, AFullDiskIsReportedAfterTheBattle) {
  EXPECT_TRUE(WinsDespite([] { AssetFileSystem::DispatchIOException(EErrorBehaviour::StorageError, "no room"); }));
  App->Frames(50);
  EXPECT_FALSE(Shows("STORAGE_ERROR"));
  Locator().Resolve<EndMatchFacade>()->LeaveBattleToBeforeTeamSelection();
  EXPECT_TRUE(App->FramesUntil([] { return Shows("STORAGE_ERROR"); })) << Texts();
  EXPECT_TRUE(GoHome());
}

}  // namespace
}  // namespace Quib
