// Notifications for screens about the characters' missions: new places, and an increase of the player's power.
#include "source/Features/Missions/MissionsFacade.h"

#include "engine/animation/Clip.h"
#include "source/Features/Collection/CollectionFacade.h"
#include "source/Features/Gadgets/GadgetService.h"
#include "source/Features/Missions/IdleMission.h"
#include "source/Features/Missions/IdleMissionVaultController.h"
#include "source/Features/Missions/MissionsService.h"
#include "source/Features/Missions/Stage/PlayRandomAnimation.h"
#include "source/Features/StatBoosts/StatBoostServiceOnline.h"
#include "source/Game/Catalogue/FeatureItemService.h"
#include "source/Game/Inventory/InventoryFacade.h"
#include "source/Game/Inventory/InventoryItemsMessage.h"
#include "source/Game/Services/ClientServices.h"
#include "tests/support/ClockedGame.h"

namespace Quib {
namespace {

using enum MissionsFacade::EAvailableSlotsFlags;

struct TestMission : IdleMission {
  int32_t Unlocked = 0;  // the number of places, by the player's level
  bool IsDirty = false, HasCharacters = false;

  bool HasNewSlots() override { return std::exchange(AvailableSlots, Unlocked) != Unlocked; }
  bool HasCharacterSelected() override { return HasCharacters; }
  void MarkAsDirty() override { IsDirty = true; }
  void Evaluate(Engine::Callback<void()> evaluated) override { evaluated(); }
};

// Returns this mission for each call.
struct TestMissionsService : MissionsService {
  using MissionsService::MissionsService;
  std::shared_ptr<TestMission> Mission = std::make_shared<TestMission>();
  void RequestEvaluate(Evaluated evaluated, Done) override { evaluated(Mission); }
};

struct MissionsFacadeTest : ClockedGame {
  Engine::Owned<TestMissionsService> Calls;
  Engine::Owned<MissionsFacade> Missions;
  std::string Received;

  ~MissionsFacadeTest() override { Missions = nullptr, Calls = nullptr; }
  void SetUp() override {
    ASSERT_TRUE(Begin(Midnight));
    Calls = Engine::MakeOwned<TestMissionsService>(*Locator().Resolve<ClientServices>());
    Calls->Mission->EventStartTimestamp = Midnight;
    Calls->Mission->EventDuration = Hour;
    Calls->Mission->TierConfig.TiersLevelCurve = {{1, 0}, {2, 10}};
    Calls->Mission->Unlocked = Calls->Mission->AvailableSlots = 3;
    InventoryItemsMessage message;
    message.Items.push_back(std::make_shared<PlayerItem>("1", "1", EPlayerItemType::IdleMissionUnlocker, 0));
    Service<FeatureItemService>()->UpdatePlayerFeatures(message);
    MakeFacade();
  }
  void MakeFacade() {
    Missions = Engine::MakeOwned<MissionsFacade>(
        Engine::Ref<MissionsService>(Calls.get()), Locator().Resolve<InventoryFacade>(),
        Locator().Resolve<CollectionFacade>(), Service<StatBoostServiceOnline>(), Service<GadgetService>());
    Missions->OnTierUp.Add([this] { Received += "tier up, "; });
    Missions->OnRewardTierPopup.Add([this](int64_t from, int64_t to, bool isTierUp) {
      Received += (to > from ? "stronger" : "weaker") + std::string(isTierUp ? " with better rewards" : "");
    });
  }
};

TEST_F(MissionsFacadeTest, NewPlacesAreReportedOnEachScreenThatShowsThem) {
  EXPECT_FALSE(Missions->HasNewAvailableSlots(Slots));  // the first check only stores the current places
  Calls->Mission->Unlocked = 4;
  EXPECT_TRUE(Missions->HasNewAvailableSlots(Slots));
  Missions->DismissNewSlotsNotification(LevelUpScreen);
  MakeFacade();  // like a restart
  EXPECT_FALSE(Missions->HasNewAvailableSlots(LevelUpScreen));
  EXPECT_TRUE(Missions->HasNewAvailableSlots(Scenario));
}

TEST_F(MissionsFacadeTest, TheCameraMovesWhileACharacterIsOnAMission) {
  Locator().RegisterSingleton<MissionsFacade>(std::move(Missions));
  auto& camera = Engine::SceneObject::Create("Camera");
  auto& player = camera.Add<Engine::ClipPlayer>();
  camera.Add<PlayRandomAnimation>();
  Calls->Mission->HasCharacters = true;
  App->Frames(2);
  EXPECT_FALSE(player.IsPlaying());  // there are no animations
  auto swing = Engine::CreateAsset<Engine::Clip>();
  swing->Length = 1;
  player.Clips = {swing};
  Calls->Mission->HasCharacters = false;
  Play(11);
  EXPECT_FALSE(player.IsPlaying());
  Calls->Mission->HasCharacters = true;
  EXPECT_TRUE(App->FramesUntil([&] { return player.IsPlaying(); }, 20));
}

TEST_F(MissionsFacadeTest, TheVaultsIconShowsItsLevelInQuarters) {
  EXPECT_EQ(IdleMissionVaultController::GetVaultIconState(), "empty");  // there is no mission yet
  Locator().RegisterSingleton<MissionsFacade>(std::move(Missions));
  Calls->Mission->HasCharacters = true;
  Calls->Mission->TimeVault = 1000 * Second;  // since 0
  std::string states;
  for (int64_t seconds : {179, 180, 329, 330, 659, 660, 999, 1000, 5000}) {
    states += std::to_string(IdleMissionVaultController::GetVaultState(seconds * Second));
  }
  EXPECT_EQ(states, "011223344");
  EXPECT_EQ(IdleMissionVaultController::GetVaultIconState(), "full");
  EXPECT_EQ(IdleMissionVaultController::GetVaultRemainingTime(400 * Second), 600 * Second);
  EXPECT_FALSE(IdleMissionVaultController::IsAboveVaultThreshold(600 * Second));
  EXPECT_TRUE(IdleMissionVaultController::IsAboveVaultThreshold(601 * Second));
  Calls->Mission->HasCharacters = false;
  EXPECT_EQ(IdleMissionVaultController::GetVaultState(5000 * Second), 0);
}

TEST_F(MissionsFacadeTest, AMissionIsOutdatedWhenItsEventEnds) {
  Sleep(Midnight + Hour - Server.Time() - 2 * Second);
  App->Frame();
  EXPECT_FALSE(Calls->Mission->IsDirty);
  Play(4);
  EXPECT_TRUE(std::exchange(Calls->Mission->IsDirty, false));
  Calls->Mission->OnMissionUpdated.Raise();  // as if the server had no newer mission: it's requested only once a minute
  Play(50);
  EXPECT_FALSE(Calls->Mission->IsDirty);
  Play(15);
  EXPECT_TRUE(Calls->Mission->IsDirty);
}

TEST_F(MissionsFacadeTest, APowerIncreaseIsReportedOnceItIsConfirmed) {
  Service<GadgetService>()->GadgetsIsUpdated = false;
  Morvent::UIManager::Instance().ChangeState("COLLECTION_STATS");
  Play(1);
  EXPECT_EQ(Received, "");
  Service<GadgetService>()->GadgetsIsUpdated = true;
  Service<GadgetService>()->OnAllConfirmed.Raise();
  Missions->TryShowRewardTierPopup(0.5f);  // replaces the popup that was about to open
  Play(0.4);
  EXPECT_EQ(Received, "");
  Play(0.2);
  EXPECT_EQ(std::exchange(Received, ""), "tier up, stronger with better rewards");
  EXPECT_TRUE(Calls->Mission->IsDirty);
  Missions->TryShowRewardTierPopup(0.1f);
  Play(0.5);
  EXPECT_EQ(Received, "");
}

}  // namespace
}  // namespace Quib
