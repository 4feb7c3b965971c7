// The player's characters that walk through the town.
#include "engine/device/Device.h"
#include "engine/physics/Physics.h"
#include "framework/Messaging/MessageRouter.h"
#include "source/Features/Home/Town/HomeScreenCamera.h"
#include "source/Features/Home/Town/HomeScreenCharacterController.h"
#include "source/Features/Home/Town/HomeScreenCharacterInteraction.h"
#include "tests/support/OpenBundles.h"
#include "tests/support/StartedGame.h"
#include "tests/support/Town.h"

namespace Quib {
namespace {

struct TownspeopleTest : StartedGame {
  using Person = HomeScreenCharacterInteraction;
  static std::vector<Person*> People() { return Engine::Scenes::FindAll<Person>(); }
  void SetUp() override {
    Start();
    ASSERT_TRUE(GoHome());
    ASSERT_TRUE(App->FramesUntil([] { return People().size() == 5; }));
  }
};

TEST_F(TownspeopleTest, CharactersCanWalkAndATapOpensTheirPage) {
  EXPECT_TRUE(App->FramesUntil([] {
    return std::ranges::all_of(People(), [](const Person* person) {
      return person->Owner().Find<HomeScreenCharacterController>()->Speed > 0;
    });
  }));
  const auto people = People();
  const auto sage = std::ranges::find(people, "sage", &Person::Id);  // stands at the first place
  Morvent::MessageRouter::RaiseMessage(CentralizeCameraMessage{(*sage)->Owner().Position(), {}});
  Wait(1.5f);
  const auto eye = HomeScreenCamera::Instance()->GetCamera();
  TapAt(eye->ToScreen((*sage)->Owner().Require<Engine::BoxCollider>().WorldCenter()));
  EXPECT_TRUE(App->FramesUntil([] { return CanSee("COLLECTION_STATS"); }));
  EXPECT_TRUE(CanRead("Sage")) << Texts();
  PressBackKey();
  EXPECT_TRUE(App->FramesUntil(&IsHome));
}

TEST_F(TownspeopleTest, TheCameraCanReachEachHouse) {
  Engine::Device().ScreenWidth = Engine::Device().ScreenHeight * 4 / 3;
  const auto eye = HomeScreenCamera::Instance()->GetCamera();
  for (auto* house : Engine::Scenes::FindAll<BaseHomeScreenSlot>()) {
    house->CentralizeCameraOnObject();
    Wait(1.5f);
    EXPECT_NEAR(eye->ToViewport(house->Owner().Position()).X, 0.5f, 0.35f) << house->Owner().Name;
  }
}

TEST_F(TownspeopleTest, AHundredVisitsToOtherScreensLeakNothing) {
  std::vector<std::pair<size_t, size_t>> counts;  // the numbers of components and bundles
  for (int32_t way = 0; way <= 100; ++way) {
    Morvent::UIManager::Instance().ChangeState(way % 2 == 0 ? "COLLECTION" : "GACHA");
    Wait(0.7f);  // by then the town is disabled
    Morvent::UIManager::Instance().ChangeState("HOME");
    Wait(0.3f);
    if (way == 50 || way == 100) {
      counts.emplace_back(Engine::Scenes::FindAll<Engine::Component>(true).size(), CountOpenBundles());
    }
  }
  EXPECT_EQ(counts[0], counts[1]);
}

}  // namespace
}  // namespace Quib
