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
  std::string Heard;

  void SetUp() override {
    Start();
    ASSERT_TRUE(GoHome());
    ASSERT_TRUE(App->FramesUntil([] { return AssetBundleLoadFacade::AssetLoader().BundleTree() != nullptr; }));
    Podium = Engine::SceneObject::Create("Podium");
    Podium->Add<CharacterRenderTextureCameraManager>();
  }
  void Ask(const std::string& id, bool isMoving = false, bool isSpecial = false) {
    const auto hear = [this, id](bool isShown) { Heard += id + (isShown ? " " : "? "); };
    Morvent::MessageRouter::RaiseMessage(RequestLoadCharModelMessage{hear, id, isMoving, isSpecial});
  }
  std::string Shown() const {
    std::string names;
    for (const auto* figure : Podium->Children()) names += figure->Name + " ";
    return names;
  }
  bool UntilHeard(const std::string& all) {
    return App->FramesUntil([&] { return Heard == all; });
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
  Ask("ember");
  Ask("frost");
  ASSERT_TRUE(UntilHeard("frost "));
  EXPECT_EQ(Shown(), "frost ");

  Ask("sage");
  Morvent::MessageRouter::RaiseMessage(RequestUnloadCharModelMessage());
  App->Frames(100);
  EXPECT_EQ(Shown() + Heard, "frost ") << "sage was on his way";

  Ask("nobody");
  Ask("");
  EXPECT_EQ(Heard, "frost nobody? ? ");
  Ask("wall");
  ASSERT_TRUE(UntilHeard("frost nobody? ? wall "));
  Podium->SetActive(false);
  App->Frames(2);
  EXPECT_EQ(Shown(), "");
  Ask("ember");
  App->Frames(100);
  EXPECT_EQ(Heard, "frost nobody? ? wall ") << "another card shows him";
}

TEST_F(StoreFigureTest, AFigurePlaysItsMoveEveryTenSeconds) {
  Ask("ember", true);
  ASSERT_TRUE(UntilHeard("ember "));
  EXPECT_EQ(CountMoves("unlock", 25), 3);

  Ask("frost", true, true);
  ASSERT_TRUE(UntilHeard("ember frost "));
  EXPECT_EQ(CountMoves("special", 12), 1);
  EXPECT_EQ(CountMoves("unlock", 12), 0);

  Ask("sage");
  ASSERT_TRUE(UntilHeard("ember frost sage "));
  EXPECT_EQ(CountMoves("unlock", 12) + CountMoves("special", 1), 0);
}

}  // namespace
}  // namespace Quib
