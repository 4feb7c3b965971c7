// Parts that move, or are on the screen only on certain days.
#include <gtest/gtest.h>

#include "framework/UI/UIManager.h"
#include "source/Game/Screens/MoveCrate.h"
#include "source/Game/Screens/Unused/DateActivator.h"
#include "source/Game/Services/GlobalTimeFacade.h"
#include "source/Game/Services/ServiceLookup.h"
#include "tests/support/TestScene.h"

using namespace Quib;

struct MovingPartsTest : testing::Test, TestScene {};

TEST_F(MovingPartsTest, ACrateFliesToItsPlace) {
  Load(R"({ "name": "Bank", "at": [10, 0, 0], "turn": [0, 90, 0], "scale": [2, 2, 2] },
    { "name": "Crate", "MoveCrate": { "CrateAcceleration": [[0, 20], [1, 20]], "RotateSpeed": 50, "ScaleMultiplier": [1, 1, 3],
      "_offsetPosition": [0, 1, 0] } })");
  App->Frame();
  auto& crate = Find<MoveCrate>("Crate");
  auto& bank = Object("Bank");
  const auto place = [&] { return crate.Owner().Position(); };
  crate.MoveToTransform(bank, false);
  App->Frames(10);
  EXPECT_TRUE(crate.IsMoving());
  EXPECT_GT(place().X, 2);
  EXPECT_LT(place().X, 8);
  App->Frames(50);
  EXPECT_FALSE(crate.IsMoving());
  EXPECT_NEAR(place().X, 10, 0.1f);
  EXPECT_NEAR(crate.Owner().LocalScale().Z, 6, 0.5f);

  crate.MoveToTransform(bank, true);
  crate.MoveToTransform(bank, false);  // it is already there
  App->Frames(2);
  EXPECT_EQ(place(), bank.Position());
  Morvent::UIManager::Instance().RegisterState(1, "CRATES_POPUP");
  Morvent::UIManager::Instance().ChangeState("CRATES_POPUP");
  crate.MoveToTransform(bank, true);
  EXPECT_EQ(place(), (Engine::Vector3{10, 1, 0}));
}

struct FixedTime : GlobalTimeFacade {
  explicit FixedTime(int64_t time) : Time(time) {}
  int64_t ServerTime() const override { return Time; }
  int64_t Time;
};

TEST_F(MovingPartsTest, DecorationsAreShownBetweenTheirDates) {
  AddScene("days", R"({ "name": "Bats" }, { "name": "Flags" }, { "name": "Moon", "CanvasGroup": { "Alpha": 1 } },
    { "name": "In", "DateActivator": { "_startDate": 1000, "_endDate": 2000, "_targetObjects": ["#Bats"] } },
    { "name": "Out", "DateActivator": { "_startDate": 1000, "_endDate": 2000, "_targetObjects": ["#Flags"],
      "_mode": "ActivateWhenOutsideRange" } },
    { "name": "Fades", "DateActivator": { "_startDate": 1000, "_endDate": 2000, "_canvasGroup": "#Moon" } })");
  Load("");
  const auto clock =
      Glidan::ServiceFactory::Instance().RegisterSingleton<GlobalTimeFacade>(Engine::MakeOwned<FixedTime>(2000));
  Engine::Scenes::Load("days", Engine::SceneMode::Single);
  App->Frames(2);
  EXPECT_TRUE(Object("Bats").IsActive());
  EXPECT_FALSE(Object("Flags").IsActive());
  const auto& moon = Find<Engine::CanvasGroup>("Moon");
  EXPECT_LT(moon.Alpha, 0.2f);
  App->Frames(30);
  EXPECT_EQ(moon.Alpha, 1);
  EXPECT_FALSE(Find<DateActivator>("Fades").IsEnabled());

  clock->Time = 2001;
  Engine::Scenes::Load("days", Engine::SceneMode::Single);
  App->Frames(32);
  EXPECT_FALSE(Object("Bats").IsActive());
  EXPECT_TRUE(Object("Flags").IsActive());
  EXPECT_EQ(Find<Engine::CanvasGroup>("Moon").Alpha, 0);
}
