// The stage behind the missions' screen: its characters, its decorations, and that it leaves nothing in memory.
#include "app/samples/server/Endpoint.h"
#include "engine/animation/Animator.h"
#include "engine/audio/Audio.h"
#include "engine/render/Camera.h"
#include "source/Features/Missions/IdleMission.h"
#include "source/Features/Missions/MissionsFacade.h"
#include "source/Features/Missions/Stage/IdleMissionCharacter.h"
#include "source/Features/Missions/Stage/MissionsPropsController.h"
#include "tests/support/ClockedGame.h"
#include "tests/support/OpenBundles.h"

namespace Quib {
namespace {

struct StageTest : ClockedGame {
  void SetUp() override { ASSERT_TRUE(Begin(Midnight)); }
  bool Arrives(const char* state) {
    return App->FramesUntil([&] { return CanSee(state) && !Shows("IDLE_MISSION_TRANSITION"); });
  }
  void Enter() {
    Tap("Vault");
    ASSERT_TRUE(Arrives("IDLE_MISSION"));
  }
  void GoBack() {
    Tap("Back");
    ASSERT_TRUE(Arrives("HOME"));
    Play(2);
  }
  void Choose(const char* place, std::initializer_list<const char*> powers) {
    Tap(place);
    Wait();
    for (const char* power : powers) {
      Tap(power);
      Wait();
    }
    EXPECT_TRUE(CanRead("What they can find")) << Texts();
  }

  // ---- The objects on the stage

  static std::vector<IdleMissionCharacter*> OnStage() { return Engine::Scenes::FindAll<IdleMissionCharacter>(); }
  static std::string Does(const IdleMissionCharacter& character) {
    const auto animator = character.Owner().Child("Pivot")->FindBelow<Engine::Animator>();
    for (const char* name : {"idle", "walking", "unlock", "badFeeling"}) {
      if (animator && animator->State().IsNamed(name)) return name;
    }
    return "";
  }
  static std::string Set() {
    std::string names;
    for (const auto* piece : Engine::Scenes::FindAll<MissionsPropBehaviour>()) names += piece->Owner().Name + " ";
    return names;
  }
  static bool IsDark() {
    return std::ranges::any_of(Engine::Scenes::FindAll<Engine::Camera>(), [](auto* camera) {
      const auto flames = camera->Owner().Root().Child("Stage/Hearth/Flames");
      return flames && !flames->IsActive();
    });
  }
  static std::string Music() {
    for (const auto* source : Engine::Scenes::FindAll<Engine::AudioSource>()) {
      if (source->Owner().Name == "Music" && source->IsPlaying()) return source->Clip->Name;
    }
    return "";
  }
  static size_t CountFreeProps() {
    size_t count = 0;
    for (const auto* provider : Engine::Scenes::FindAll<IdleMissionPropProvider>()) {
      count += provider->Owner().Children().size();
    }
    return count;
  }
};

TEST_F(StageTest, CharactersWalkOnTheStageUntilTheyAreReplaced) {
  Enter();
  Play(1);
  EXPECT_TRUE(OnStage().empty() && IsDark());
  Choose("Slot1", {"1,922", "1,893", "1,737"});
  Play(3);
  EXPECT_TRUE(OnStage().empty());  // they only appear after the popup was closed
  EXPECT_FALSE(IsDark());
  Tap("Close");
  Play(1);
  EXPECT_EQ(OnStage().size(), 1u);
  Play(3);
  ASSERT_EQ(OnStage().size(), 3u);
  const Engine::Ref<IdleMissionCharacter> first = OnStage()[0], second = OnStage()[1];
  EXPECT_TRUE(App->FramesUntil([&] { return Does(*first) == "idle"; }, 2000));
  EXPECT_TRUE(App->FramesUntil([&] { return Does(*first) == "walking"; }, 2000));
  for (int32_t moment = 0; moment < 40; ++moment) {  // two characters never rest in the same place
    Play(1);
    for (const auto* character : OnStage()) {
      for (const auto* other : OnStage()) {
        const bool rest = character != other && Does(*character) == "idle" && Does(*other) == "idle";
        if (rest) EXPECT_GT((character->Owner().Position() - other->Owner().Position()).Length(), 1);
      }
    }
  }

  Choose("Slot2", {"1,746"});
  Play(3);
  EXPECT_NE(Does(*second), "badFeeling");
  Tap("Close");
  Wait();
  EXPECT_TRUE(App->FramesUntil([&] { return Does(*second) == "badFeeling"; }));
  EXPECT_TRUE(App->FramesUntil([&] { return CountFreeProps() == 3; }));
  EXPECT_TRUE(App->FramesUntil([&] { return !second; }));
  EXPECT_EQ(CountFreeProps(), 4u);  // the object is back, and can fall again
  EXPECT_EQ(OnStage().size(), 3u);
}

TEST_F(StageTest, TappingARestingCharacterStartsAnAnimation) {
  Enter();
  Choose("Slot1", {"1,922", "1,893", "1,737"});
  Tap("Close");
  Play(4);
  const Engine::Ref<IdleMissionCharacter> character = OnStage()[0];
  const auto touch = [&] {
    const auto eye = character->Owner().Root().Child("Stage/Rig/Camera")->Find<Engine::Camera>();
    TapAt(eye->ToScreen(character->Owner().Require<Engine::BoxCollider>().WorldCenter()));
    Play(0.2);
  };
  const auto isAlone = [&] {  // no other character takes the tap
    return std::ranges::all_of(OnStage(), [&](const auto* other) {
      return other == &*character || std::abs(other->Owner().Position().X - character->Owner().Position().X) > 1.5f;
    });
  };
  ASSERT_TRUE(App->FramesUntil([&] { return Does(*character) == "idle" && isAlone(); }, 10'000));
  touch();
  EXPECT_EQ(Does(*character), "unlock");
  Play(4);  // a rest lasts at least five seconds, and starts again after the tap
  EXPECT_EQ(Does(*character), "idle");
}

struct NewStageTest : StageTest {
  void SetUp() override {
    Server.RunAsPlayer([](Samples::ServerCall& call) { call.Player().Level = 2; });
    StageTest::SetUp();
  }
};

TEST_F(NewStageTest, DecorationsOfNewPlacesAppearAfterTheCurtainOpens) {
  const auto missions = Locator().Resolve<MissionsFacade>();
  const auto visit = [&](int32_t places) {
    missions->GetIdleMission()->SlotsUnlockCurve = {{places, 1}};
    Tap("Vault");
    App->FramesUntil([] { return !Set().empty(); });
    const std::string before = Set();
    EXPECT_TRUE(Arrives("IDLE_MISSION"));
    Play(3);
    const std::string after = Set();
    Tap("Back");
    Wait();
    Tap("Not now");
    EXPECT_TRUE(Arrives("HOME"));
    Play(1);
    return before + "- " + after;
  };
  EXPECT_EQ(visit(2), "Meadow Tent - Meadow Tent ");
  EXPECT_EQ(visit(3), "Meadow Tent - Coast Tent Wagon ");
  EXPECT_EQ(visit(5), "Coast Tent Wagon Crates - Coast Tent Wagon Crates Signpost ");
  EXPECT_EQ(visit(5), "Coast Tent Wagon Crates Signpost - Coast Tent Wagon Crates Signpost ");
  EXPECT_EQ(visit(6), "Coast Tent Wagon Crates Signpost - Coast Tent Wagon Crates Signpost Banner ");
}

TEST_F(StageTest, ManyVisitsLeaveNothingBehind) {
  ASSERT_TRUE(App->FramesUntil([] { return Music() != ""; }));
  const std::string town = Music();
  Enter();
  EXPECT_NE(Music(), town);
  Choose("Slot1", {"1,922", "1,893", "1,737"});
  Tap("Close");
  Play(4);
  GoBack();
  const auto count = [] {
    return std::pair(Engine::Scenes::FindAll<Engine::Component>(true).size(), CountOpenBundles());
  };
  EXPECT_EQ(Music(), town);
  Enter();
  GoBack();
  const auto before = count();
  for (int32_t visit = 0; visit < 10; ++visit) {
    Enter();
    Play(0.3 * visit);
    GoBack();
  }
  EXPECT_EQ(count(), before);
}

}  // namespace
}  // namespace Quib
