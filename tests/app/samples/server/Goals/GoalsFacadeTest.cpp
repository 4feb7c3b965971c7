// What the facade tells the screens about goals, quests and the battle pass.
#include "framework/Messaging/MessageRouter.h"
#include "source/Features/BattleModes/EndMatchSystem.h"
#include "source/Features/Goals/BattlePassFacade.h"
#include "source/Features/Goals/DailyGoalsAndQuestsFacade.h"
#include "source/Features/Goals/EventQuestInfo.h"
#include "source/Features/Goals/GoalMessages.h"
#include "source/Game/Inventory/LevelUpMessage.h"
#include "tests/support/ClockedGame.h"

namespace Quib {
namespace {

using Morvent::MessageRouter;

struct GoalsFacadeTest : ClockedGame {
  static constexpr const char* Path = "/quests2/get";
  static Engine::Ref<DailyGoalsAndQuestsFacade> Goals() { return Locator().Resolve<DailyGoalsAndQuestsFacade>(); }

  void SetUp() override {
    ASSERT_TRUE(Begin(Midnight + 12 * Hour));
    Load();
  }
  void Load() {
    bool isReady = false;
    Goals()->LoadQuestsAsSoonAsPossible([&] { isReady = true; });
    ASSERT_TRUE(App->FramesUntil([&] { return isReady; }));
  }
  static DailyGoalsAndQuestsFacade::Quest Find(const std::string& name) {
    for (const auto& event : Goals()->GetEventQuestsCached(false)) {
      for (const auto& quest : event->RelatedQuests) {
        if (quest->UniqueId.starts_with(name)) return quest;
      }
    }
    return nullptr;
  }
};

TEST_F(GoalsFacadeTest, PlayerActionsReloadTheGoals) {
  Play(3);
  const int32_t requestCount = Server.Count(Path);
  Goals()->LoadQuestsRequest(30, {}, {});
  Play(3);
  EXPECT_EQ(Server.Count(Path), requestCount) << "the loaded quests are new enough";
  MessageRouter::RaiseMessage(LevelUpMessage());
  Play(3);
  EXPECT_EQ(Server.Count(Path), requestCount + 1);
  Locator().Resolve<EndMatchSystem>()->SendEndMatchRequestResponseReceived();
  Play(3);
  EXPECT_EQ(Server.Count(Path), requestCount + 2);
}

TEST_F(GoalsFacadeTest, UnclaimedRewardsShowBadgesOnTheirTabs) {
  using Badges = std::vector<bool>;
  EXPECT_EQ(Goals()->CheckBadgeForEventQuestTab(), Badges{true});
  EXPECT_EQ(Goals()->CheckBadgeForBattlePassEventQuestTab(), Badges({true, true}));
  EXPECT_EQ(Goals()->GetTabUIStateForDailyGoalOrQuestInfo(*Find("harvest_wood")), "EVENT_QUESTS");
  EXPECT_EQ(Goals()->GetTabUIStateForDailyGoalOrQuestInfo(*Find("season_points")), "");

  int32_t completed = 0;
  MessageRouter::AddListener<GoalOrQuestClaimCompletedMessage>([&](const auto&) { ++completed; });
  for (const char* name : {"harvest_wood", "season_points"}) Goals()->Claim(Find(name), {});
  ASSERT_TRUE(App->FramesUntil([&] { return completed == 2; }));
  EXPECT_EQ(Goals()->CheckBadgeForEventQuestTab(), Badges{false});
  EXPECT_FALSE(Goals()->HasClaimableEventQuests()) << "the battle pass has a badge of its own";
  EXPECT_EQ(Goals()->CheckBadgeForBattlePassEventQuestTab(), Badges({true, false}));
  MessageRouter::RemoveAllListeners<GoalOrQuestClaimCompletedMessage>();
}

TEST_F(GoalsFacadeTest, TheNextDeadlineIsKnownAtOnce) {
  const float halfADay = float(12 * Hour / Second);
  const auto events = Goals()->GetEventQuestsCached(false);
  EXPECT_NEAR(Goals()->GetEventQuestNextExpirationTime(events, true), halfADay, 60);
  EXPECT_EQ(Goals()->GetEventQuestNextExpirationTime({}), 0);
  EXPECT_NEAR(Goals()->TimeToResetDailyQuestsInSeconds(), halfADay, 60);
  EXPECT_NEAR(Locator().Resolve<BattlePassFacade>()->GetRemainingTimeInSeconds(), 19 * 2 * halfADay + halfADay, 60);
}

}  // namespace
}  // namespace Quib
