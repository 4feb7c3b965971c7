// The rewards of the battle pass, both the free and the premium ones.
#include "source/Features/Goals/BattlePassFacade.h"
#include "source/Features/Goals/DailyGoalsAndQuestsFacade.h"
#include "source/Features/Store/StoreProduct.h"
#include "tests/app/samples/server/Goals/QuestsTest.h"

namespace Quib {
namespace {

struct BattlePassTest : QuestsTest {
  Engine::Ref<EventQuestServiceOnline> Events;

  void SetUp() override {
    BeginAtNoon();
    Events = Service<EventQuestServiceOnline>();
    App->FramesUntil([&] { return !Events->IsFirstGetPlayerBattlePassStatus; });
  }
  std::string Milestones() const {  // the states of the first three
    std::string states;
    for (size_t i = 0; i < 3; ++i) states += Engine::EnumName(Events->BattlePass->RelatedQuests.at(i)->State) + " ";
    return states;
  }
  void ClaimAll() {
    bool isOver = false;
    Events->ClaimAllBattlePassQuests([&](const auto& drops) { isOver = !drops.empty(); }, [&] { isOver = true; });
    ASSERT_TRUE(App->FramesUntil([&] { return isOver; }));
    Play(2);
    WaitForClaims();
    EXPECT_EQ(OwnAmounts(Server), ServersAmounts(Server));
  }
};

TEST_F(BattlePassTest, ThePremiumPassGivesItsRewardsLater) {
  EXPECT_EQ(Milestones(), "Claimable Claimable Available ");
  EXPECT_EQ(Events->BattlePass->BattlePassInfo->FirstOffer->GetStoreProduct()->ProductId, "product_season");
  ClaimAll();
  EXPECT_EQ(Milestones(), "PremiumClaimable PremiumClaimable Available ");
  EXPECT_FALSE(Events->BattlePass->HasClaimableQuest());

  // As if the player had bought the pass.
  AtServer([](Samples::PlayerQuests& quests) { quests.HasPremiumBattlePass = true; });
  Events->GetPlayerBattlePassStatus();
  ASSERT_TRUE(App->FramesUntil([&] { return Events->IsPremiumBattlePass; }));
  EXPECT_TRUE(Events->BattlePass->IsUnlockingBattlePass());
  EXPECT_EQ(Events->BattlePass->LastClaimableQuestIndex, 1);
  ClaimAll();
  EXPECT_EQ(Milestones(), "Claimed Claimed Available ");
  ASSERT_TRUE(Load());
  EXPECT_EQ(Milestones(), "Claimed Claimed Available ");
  EXPECT_EQ(Events->BattlePass->CountBPClaimedQuests, 2);
}

struct TwoSeasonsTest : BattlePassTest {
  std::string Season;

  void SetUp() override {
    BattlePassTest::SetUp();
    Season = Events->BattlePass->Id;
  }
  // Adds a second season that begins at `begin`, and lets the first one end at `end`, both counted from now. Returns
  // the id of the season that is shown.
  std::string ReportAnother(int64_t begin, int64_t end = 90 * Day) {
    Server.AlterResponses(
        [season = Season, begin = Server.Time() + begin, end = Server.Time() + end](Client::TBase& record) {
          auto* response = dynamic_cast<Client::TGetQuestsResponse*>(&record);
          if (!response) return;
          auto& events = response->EventQuestsEvents;
          const auto first = std::ranges::find(events, season, &Client::TQuestLiveOpsEvent::Id);
          first->EndDate = end;
          Client::TQuestLiveOpsEvent another(*first);
          another.Id = "another";
          another.StartDate = begin;
          another.EndDate = begin + 28 * Day;
          another.RelatedQuests = {};
          events.push_back(std::move(another));
        });
    EXPECT_TRUE(Load());
    return Events->BattlePass->Id;
  }
  void BuyPremium() {
    AtServer([](Samples::PlayerQuests& quests) { quests.HasPremiumBattlePass = true; });
    Events->GetPlayerBattlePassStatus();
    WaitForResponses();
  }
};

TEST_F(TwoSeasonsTest, TheSeasonWithRewardsOrElseTheNewestIsShown) {
  EXPECT_EQ(ReportAnother(-Hour), Season) << "its rewards wait";
  EXPECT_EQ(ReportAnother(-Hour, 0), "another") << "they can't be claimed any more";
  EXPECT_EQ(ReportAnother(Day), Season);
  ClaimAll();
  EXPECT_EQ(ReportAnother(Day), Season) << "the other one is only announced";
  BuyPremium();
  EXPECT_EQ(ReportAnother(-Hour), Season) << "its paid rewards wait";
  BeginAtNoon();
  Events = Service<EventQuestServiceOnline>();
  EXPECT_EQ(Events->BattlePass->Id, Season) << "also after the next start";
  WaitForResponses();
  ClaimAll();
  EXPECT_EQ(ReportAnother(-Hour), "another");
}

TEST_F(TwoSeasonsTest, UnpaidRewardsOfTheLastSeasonHaveNoBadge) {
  ClaimAll();
  ASSERT_EQ(ReportAnother(-Hour), "another");
  BuyPremium();
  EXPECT_TRUE(Events->IsPremiumBattlePass);
  const std::vector<bool> badges = The<DailyGoalsAndQuestsFacade>()->CheckBadgeForBattlePassEventQuestTab();
  EXPECT_FALSE(badges.at(0));
}

TEST_F(BattlePassTest, ANewSeasonIsNotPremiumYet) {
  AtServer([](Samples::PlayerQuests& quests) { quests.HasPremiumBattlePass = true; });
  Events->GetPlayerBattlePassStatus();
  ASSERT_TRUE(App->FramesUntil([&] { return Events->IsPremiumBattlePass; }));
  const std::string season = Events->BattlePass->Id;
  std::string shown;
  Events->OnEventQuestsUpdated.Add([&](const auto&) {
    if (Events->BattlePass->Id != season) shown += Events->IsPremiumBattlePass ? "premium " : "free ";
  });
  Sleep(28 * Day);
  ASSERT_TRUE(Load());
  EXPECT_TRUE(shown.starts_with("free ")) << shown;
}

TEST_F(BattlePassTest, ARepeatedSeasonIsPremiumOnlyIfTheServerSaysSo) {
  AtServer([](Samples::PlayerQuests& quests) { quests.HasPremiumBattlePass = true; });
  Events->GetPlayerBattlePassStatus();
  ASSERT_TRUE(App->FramesUntil([&] { return Events->IsPremiumBattlePass; }));
  std::string shown;
  Events->OnEventQuestsUpdated.Add([&](const auto&) { shown += Events->IsPremiumBattlePass ? "premium " : "free "; });
  for (const bool isOwn : {true, false}) {  // first a date is corrected; then the season is repeated
    AtServer([isOwn](Samples::PlayerQuests& quests) { quests.HasPremiumBattlePass = isOwn; });
    Server.AlterResponses([isOwn](Client::TBase& record) {
      auto* response = dynamic_cast<Client::TGetQuestsResponse*>(&record);
      if (!response) return;
      for (auto& event : response->EventQuestsEvents) event.StartDate = event.StartDate + (isOwn ? Minute : 2 * Minute);
    });
    ASSERT_TRUE(Load() && WaitForResponses());
    EXPECT_EQ(Events->IsPremiumBattlePass, isOwn);
  }
  EXPECT_EQ(shown, "premium premium ");
}

TEST_F(BattlePassTest, ThePremiumPassIsRecognizedAfterAFailedFirstRequest) {
  AtServer([](Samples::PlayerQuests& quests) { quests.HasPremiumBattlePass = true; });
  for (const bool isAtTheStart : {false, true}) {
    Server.Refuse("/battlePass/getPlayerStatus", Client::TECustomErrorType::ERROR_UNHANDLED_REQUEST_EXCEPTION);
    isAtTheStart ? BeginAtNoon() : Events->GetPlayerBattlePassStatus();
    ASSERT_TRUE(WaitForResponses());
    Events = Service<EventQuestServiceOnline>();
    EXPECT_FALSE(Events->IsPremiumBattlePass);
    ASSERT_TRUE(Load() && WaitForResponses());
    EXPECT_TRUE(Events->IsPremiumBattlePass);
  }
}

TEST_F(BattlePassTest, EachCallerIsAnsweredOnceAboutPremium) {
  const int32_t requestCount = Server.Count("/battlePass/getPlayerStatus");
  int32_t reportCount = 0;
  Events->GetPlayerBattlePassStatus();  // as after each purchase
  for (int32_t i = 0; i < 2; ++i) Locator().Resolve<BattlePassFacade>()->RequestIsPremium([&](bool) { ++reportCount; });
  EXPECT_TRUE(App->FramesUntil([&] { return reportCount == 2; }));
  Play(1);
  EXPECT_EQ(reportCount, 2);
  EXPECT_EQ(Server.Count("/battlePass/getPlayerStatus"), requestCount + 3);
}

TEST_F(BattlePassTest, ALostResponseLosesNothing) {
  for (const auto fault : {Fault::Fails, Fault::Broken}) {
    Server.InjectFault("/battlePass/claimAllQuests", fault);
    ClaimAll();
  }
  EXPECT_EQ(Milestones(), "PremiumClaimable PremiumClaimable Available ");
}

TEST_F(BattlePassTest, AnOldResponseDoesNotOfferClaimedRewardsAgain) {
  AtServer([&](Samples::PlayerQuests& quests) {
    for (const Quest& milestone : Events->BattlePass->RelatedQuests) quests.ChangedAt[milestone->UniqueId] = INT64_MAX;
  });
  Server.DelayResponses("/quests2/get", 1000);
  const int32_t requestCount = Server.Count("/quests2/get");
  Service<Quests>()->LoadQuestsAsync();
  while (Server.Count("/quests2/get") == requestCount) App->Frame();
  bool isClaimed = false;
  Events->ClaimAllBattlePassQuests([&](const auto&) { isClaimed = true; }, {});
  while (!isClaimed) App->Frame();
  Play(2, true);  // the older response is still pending
  Server.ClearFaults();
  WaitForClaims();
  Play(2);
  EXPECT_EQ(Milestones(), "PremiumClaimable PremiumClaimable Available ");
}

}  // namespace
}  // namespace Quib
