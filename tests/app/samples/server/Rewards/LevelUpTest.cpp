// The popup that celebrates a new level, for all possible responses of the server.
#include "app/samples/server/Inventory.h"
#include "framework/Messaging/MessageRouter.h"
#include "protocol/error_codes.h"
#include "source/Features/Gadgets/GadgetService.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Catalogue/Models/GIFeatureUnlockers.h"
#include "source/Game/Catalogue/Models/GIGadgetDrop.h"
#include "source/Game/Catalogue/Models/GIItemDropEntity.h"
#include "source/Game/Inventory/InventoryService.h"
#include "source/Game/Inventory/Items/PlayerItemDropAsync.h"
#include "source/Game/Inventory/Items/PlayerItemGadget.h"
#include "source/Game/Inventory/Items/PlayerItemKinds.h"
#include "source/Game/Inventory/LevelUpMessage.h"
#include "source/Game/Queue/ChangeStateQueueCommand.h"
#include "source/Game/Queue/QueueService.h"
#include "source/Game/Services/ServiceLookup.h"
#include "tests/support/LostResponses.h"
#include "tests/support/StartedGame.h"

namespace Quib {
namespace {

constexpr const char* _call = "/recipe/processUpgradePlayerLevelRecipe";

struct LevelUpTest : StartedGame {
  void SetUp() override {
    Start();
    ASSERT_TRUE(GoHome());
  }
  void HaveExperience(int32_t experience) {  // at the server and in the game
    Client::TPlayerAccountProgression progress;
    {
      const auto owned = Server.Player().Of<Samples::Inventory>();
      auto& known = owned->Items.PlayerAccountProgressionListResponse->PlayerAccountProgressionList[0];
      known.TotalExperience = known.TotalExperience + experience;
      known.CurrentLevelExperience = experience;
      progress = known;
    }
    Service<InventoryService>()->CacheUpdate({std::make_shared<PlayerItemExperience>(progress)}, {});
  }
  static LevelUpMessage Message(int32_t level, const std::vector<std::string>& drops) {
    Client::TPlayerAccountProgression progress;
    progress.Level = int16_t(level);
    LevelUpMessage message{std::make_shared<PlayerItemExperience>(progress), {}, {}};
    for (const std::string& item : drops) message.ItemDrops.push_back(std::make_shared<GIItemDropEntity>(item, 1500));
    return message;
  }
  static std::string Unlocker(GameItemType type) { return The<GameItemFacade>()->GetGameItemsByType(type).at(0)->Id(); }
  bool UntilOpen() {
    return App->FramesUntil([] { return CanRead("Level up!"); });
  }
};

TEST_F(LevelUpTest, ThePopupCanBeClosedAfterAnyResponse) {
  struct Row {
    const char* What;
    std::function<void()> Prepare;
    bool Rises, HasRewards;
  };
  const Row rows[] = {
      {"at once", [] {}, true, true},
      {"late", [&] { Server.DelayResponses(_call, 300); }, true, true},
      {"refused", [&] { Server.Refuse(_call, Client::TECustomErrorType::ERROR_RECIPE_NOT_APPLICABLE); }, false, false},
      {"cut off", [&] { Server.InjectFault(_call, Samples::Fault::Broken); }, true, false},
  };
  int32_t level = 7, experience = 2000;
  for (const Row& row : rows) {
    row.Prepare();
    HaveExperience(experience);
    ASSERT_TRUE(UntilOpen()) << row.What;
    const auto isReported = [&] { return CanRead(std::to_string(level + 1)); };
    // Without rewards the error message covers the popup.
    EXPECT_TRUE(!row.HasRewards || App->FramesUntil(isReported)) << Texts();
    WaitForResponses();
    Server.DelayResponses(_call, 0);
    for (int32_t tap = 0; tap < 12 && !IsHome(); ++tap) {
      EXPECT_FALSE(tap == 3 && row.HasRewards && !CanRead("5")) << row.What;
      if (CanRead("OK")) Tap("OK");
      if (CanRead("Level up!") && tap > 2) TapAt({40, 360});
      Wait(1);
    }
    EXPECT_TRUE(IsHome()) << row.What << ": " << Texts();
    level += row.Rises;
    experience = row.Rises ? 3000 : 3500;  // after a failure the game only tries again with more experience
    EXPECT_EQ(The<InventoryFacade>()->PlayerExperience.Level, level) << row.What;
  }
}

TEST_F(LevelUpTest, ALevelMissingInTheResponseIsRequested) {
  LoseResponses(Server, _call);
  HaveExperience(2000);
  ASSERT_TRUE(UntilOpen());
  EXPECT_TRUE(App->FramesUntil([] { return The<InventoryFacade>()->PlayerExperience.Level == 8; }));
  Wait(3);
  TapAt({40, 360});
  Wait();
  EXPECT_TRUE(IsHome()) << Texts();
}

TEST_F(LevelUpTest, TheFirstTapShowsAllAndTheNextOneCloses) {
  Server.DelayResponses(_call, 3000);
  HaveExperience(2000);
  ASSERT_TRUE(UntilOpen());
  Morvent::MessageRouter::RaiseMessage(Message(7, {}));  // for experience that is only predicted
  const std::string gadgets = Unlocker(GameItemType::GadgetsUnlocker);
  LevelUpMessage reported =
      Message(8, {"gold", "wood", "piece_ember", gadgets, Unlocker(GameItemType::Region), "nobody knows this"});
  const auto gadget = The<GadgetService>()->GetPlayerGadgets().at(0);
  for (const std::string& id : {gadget->PlayerItemId, std::string("still on its way")}) {
    reported.ItemDrops.push_back(
        std::make_shared<PlayerItemDropAsync>(id, gadget->ItemId, 1, Service<InventoryService>()));
  }
  Morvent::MessageRouter::RaiseMessage(reported);
  Wait(0.1f);
  TapAt({40, 360});
  Wait(0.4f);
  EXPECT_TRUE(CanRead("The north"));
  EXPECT_TRUE(CanRead("1,500"));
  EXPECT_TRUE(CanRead(gadget->GetGameItem<GIGadgetDrop>()->GetGadgetName())) << Texts();
  Wait(1);
  TapAt({40, 360});
  Wait();
  EXPECT_TRUE(IsHome());
}

TEST_F(LevelUpTest, AfterALongWaitTheNextPopupOpens) {
  Server.DelayResponses(_call, 2000);
  HaveExperience(2000);
  ASSERT_TRUE(UntilOpen());
  The<QueueService>()->Enqueue(
      std::make_shared<ChangeStateFromHomeScreenCommand>("QUIT_GAME", EQueuePriority::UIState_InterstitialPopup));
  TapAt({40, 360});
  Wait(1);
  EXPECT_TRUE(CanRead("Level up!"));
  Wait(8);
  TapAt({40, 360});
  Wait();
  EXPECT_TRUE(CanRead("Leaving already?")) << Texts();
}

TEST_F(LevelUpTest, AfterAKillTheNextStartHasTheNewLevel) {
  Server.DelayResponses(_call, 500);
  HaveExperience(2000);
  ASSERT_TRUE(UntilOpen());
  App.reset();
  Start();
  ASSERT_TRUE(GoHome());
  EXPECT_TRUE(App->FramesUntil([] { return The<InventoryFacade>()->PlayerExperience.Level == 8; }));
}

}  // namespace
}  // namespace Quib
