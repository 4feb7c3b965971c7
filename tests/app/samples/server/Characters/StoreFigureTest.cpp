// The figure on the store's card: only the last requested one is shown, and only its caller is notified.
#include "engine/animation/Animator.h"
#include "framework/Messaging/MessageRouter.h"
#include "source/Common/Assets/AssetBundleLoadFacade.h"
#include "source/Features/Characters/CharacterMessages.h"
#include "source/Features/Characters/Figures/CharacterRenderTextureCameraManager.h"
#include "tests/support/StartedGame.h"

namespace Quib {
namespace {

struct StoreFigureTest : StartedGame {
  Engine::Ref<Engine::SceneObject> Podium;
  std::string Received;

  void SetUp() override {
    Start();
    ASSERT_TRUE(GoHome());
    ASSERT_TRUE(App->FramesUntil([] { return AssetBundleLoadFacade::AssetLoader().BundleTree() != nullptr; }));
    Podium = Engine::SceneObject::Create("Podium");
    Podium->Add<CharacterRenderTextureCameraManager>();
  }
  void SendRequest(const std::string& id, bool isMoving = false, bool isSpecial = false) {
    const auto callback = [this, id](bool isShown) { Received += id + (isShown ? " " : "? "); };
    Morvent::MessageRouter::RaiseMessage(RequestLoadCharModelMessage{callback, id, isMoving, isSpecial});
  }
  std::string Shown() const {
    std::string names;
    for (const auto* figure : Podium->Children()) names += figure->Name + " ";
    return names;
  }
  bool WaitForReceived(const std::string& all) {
    return App->FramesUntil([&] { return Received == all; });
  }
  int32_t CountMoves(const std::string& state, double seconds) {
    const auto animator = Podium->Children().at(0)->Find<Engine::Animator>();
    int32_t moves = 0;
    bool wasThere = false;
    for (const double end = Engine::Time::Now() + seconds; Engine::Time::Now() < end; App->Frame()) {
      const bool isThere = animator->State().IsNamed(state);
      moves += isThere && !wasThere;
      wasThere = isThere;
    }
    return moves;
  }
};

TEST_F(StoreFigureTest, OnlyTheLastRequestedFigureIsShown) {
  SendRequest("ember");
  SendRequest("frost");
  ASSERT_TRUE(WaitForReceived("frost "));
  EXPECT_EQ(Shown(), "frost ");

  SendRequest("sage");
  Morvent::MessageRouter::RaiseMessage(RequestUnloadCharModelMessage());
  App->Frames(100);
  EXPECT_EQ(Shown() + Received, "frost ") << "sage was still loading and must not appear";

  SendRequest("nobody");
  SendRequest("");
  EXPECT_EQ(Received, "frost nobody? ? ");
  SendRequest("wall");
  ASSERT_TRUE(WaitForReceived("frost nobody? ? wall "));
  Podium->SetActive(false);
  App->Frames(2);
  EXPECT_EQ(Shown(), "");
  SendRequest("ember");
  App->Frames(100);
  EXPECT_EQ(Received, "frost nobody? ? wall ") << "the podium is off, so another card shows this figure";
}

TEST_F(StoreFigureTest, AFigurePlaysItsMoveEveryTenSeconds) {
  SendRequest("ember", true);
  ASSERT_TRUE(WaitForReceived("ember "));
  EXPECT_EQ(CountMoves("unlock", 25), 3);

  SendRequest("frost", true, true);
  ASSERT_TRUE(WaitForReceived("ember frost "));
  EXPECT_EQ(CountMoves("special", 12), 1);
  EXPECT_EQ(CountMoves("unlock", 12), 0);

  SendRequest("sage");
  ASSERT_TRUE(WaitForReceived("ember frost sage "));
  EXPECT_EQ(CountMoves("unlock", 12) + CountMoves("special", 1), 0);
}

}  // namespace
}  // namespace Quib
