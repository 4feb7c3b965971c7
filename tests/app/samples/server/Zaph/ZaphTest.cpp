// The events in which an alliance fights bosses, from the first victory to the end.
#include "app/samples/server/Zaph.h"
#include "framework/Frames/EventProxy.h"
#include "protocol/zaph_alliance_events.h"
#include "source/Common/Storage/PlayerPrefsPersistenceService.h"
#include "source/Features/Alliance/AllianceFacade.h"
#include "source/Features/Leaderboards/EventLeaderboardFacade.h"
#include "source/Features/Zaph/ResourceSearchZaphAchievements.h"
#include "source/Features/Zaph/ResourceSearchZaphStages.h"
#include "source/Features/Zaph/ZaphBadges.h"
#include "source/Features/Zaph/ZaphEventFacade.h"
#include "source/Features/Zaph/ZaphEventInfo.h"
#include "source/Features/Zaph/ZaphEventStageInfo.h"
#include "source/Game/Badges/NotificationBadgeManager.h"
#include "tests/support/PlayedModes.h"

namespace Quib {
namespace {

struct ZaphTest : PlayedModes {
  using Event = ZaphEventFacade::Event;

  static Engine::Ref<ZaphEventFacade> Events() { return Locator().Resolve<ZaphEventFacade>(); }
  Event Crew() {
    EXPECT_TRUE(App->FramesUntil([] {
      const Event event = Events()->GetEventById("zaph_crew");
      return event && !Events()->GetCachedStages(event).empty() && !event->BattleAchievementsStatusDirty;
    }));
    return Events()->GetEventById("zaph_crew");
  }
  // Returns the badges at home: for running events, and for achievements.
  std::pair<int32_t, int32_t> Badges() {
    Play(0.4);
    auto& badges = NotificationBadgeManager::Instance();
    return {badges.GetNode<ZaphEventRootNotificationBadgeNode>()->GetNotificationValue(),
            badges.GetNode<ZaphAchievementsRootNotificationBadgeNode>()->GetNotificationValue()};
  }
  bool UpdateList() {
    const int32_t before = Server.Count("/zaph/alliance/getZaphAllianceEvents");
    bool isThere = false;
    Events()->GetZaphEvents([&](const auto&) { isThere = true; }, true);
    return App->FramesUntil([&] { return isThere; }) &&
           Server.Count("/zaph/alliance/getZaphAllianceEvents") == before + 1;
  }
};

TEST_F(ZaphTest, AVictoryIsShownAtOnceAndRewardedOnce) {
  const Event crew = Crew();
  const auto shallows = crew->Stages.at(0), deep = crew->Stages.at(1);
  EXPECT_FALSE(deep->IsUnlocked());
  EXPECT_EQ(shallows->GetTotalPower(), 1900);  // the server's number, not the sum of the defenders
  EXPECT_EQ(Badges(), std::pair(1, 0));
  const auto standing = Locator().Resolve<EventLeaderboardFacade>()->GetEventLeaderboardInfo("crew_race");
  ASSERT_TRUE(standing);

  ModePlayer::Team = {"chief", "mend", "sage"};
  const int32_t standings = Server.Count("/leaderboards/event/getLeaderboardView");
  ASSERT_TRUE(Fight("zaph"));
  EXPECT_TRUE(End()->IsVictory);
  EXPECT_EQ(Rewards(), "150 gold ");
  EXPECT_TRUE(App->FramesUntil([&] {  // the victory may have changed the ranking
    return Server.Count("/leaderboards/event/getLeaderboardView") > standings;
  }));
  const int64_t score = shallows->HighestScore();
  EXPECT_GE(score, 100);
  EXPECT_EQ(standing->Competitor.Score, score + 50);  // plus an achievement
  EXPECT_TRUE(deep->IsJustUnlocked());
  EXPECT_FALSE(deep->IsJustUnlocked());
  EXPECT_FALSE(Events()->ShouldRedirectToAchievementsTab());  // the next stage comes first
  ASSERT_TRUE(Leave());
  EXPECT_EQ(Badges(), std::pair(0, 1));  // the player has already opened the event

  const int32_t gems = Has("gems");
  ZaphEventFacade::Drops drops;
  Events()->ClaimBattleAchievement(crew, "crew_points", [&](const auto& given) { drops = given; }, {});
  EXPECT_FALSE(crew->AreClaimableAchievementsAvailable());  // before the server has responded
  ASSERT_TRUE(App->FramesUntil([&] { return !drops.empty(); }));
  EXPECT_EQ(Has("gems"), gems + 3);
  EXPECT_EQ(Badges(), std::pair(0, 0));

  // The game has computed the same as the server.
  Events()->GetZaphEventStages(crew, true);
  ASSERT_TRUE(App->FramesUntil([&] { return crew->Stages.at(0) != shallows; }));
  EXPECT_TRUE(crew->Stages.at(0)->IsBeaten());
  EXPECT_EQ(crew->Stages.at(0)->HighestScore(), score);

  ModePlayer::Stage = "crew_shallows";
  ASSERT_TRUE(Fight("zaph"));
  WaitForResponses();
  EXPECT_EQ(standing->Competitor.Score, crew->Stages.at(0)->HighestScore() + 50);  // only the best battle counts
}

TEST_F(ZaphTest, WithoutPlayerDataTheFirstBossIsOpen) {
  const Event crew = Crew();
  Server.AlterResponses([](Client::TBase& record) {
    if (auto* response = dynamic_cast<Client::TGetZaphAllianceStagesResponse*>(&record))
      response->StagesStatusPerEvent = {};
  });
  Events()->GetZaphEventStages(crew, true);
  ASSERT_TRUE(App->FramesUntil([&, before = crew->Stages.at(0)] { return crew->Stages.at(0) != before; }));
  EXPECT_TRUE(crew->Stages.at(0)->IsUnlocked());
  EXPECT_FALSE(crew->Stages.at(0)->IsBeaten());
  EXPECT_FALSE(crew->Stages.at(1)->IsUnlocked());
}

TEST_F(ZaphTest, ABossIsFoughtWithItsPresentStrength) {
  const std::string id = Crew()->Id;
  Server.World()->Of<Samples::BossEvents>().Stages.StagesConfigPerEvent[id][0].RiggedStageDefenderList[0].Level = 7;
  ModePlayer::Team = {"chief", "mend", "sage"};
  ASSERT_TRUE(Fight("zaph"));
  EXPECT_EQ(Rewards(), "150 gold ");
}

TEST_F(ZaphTest, OnlyPromotionsWithinTheRankAddPower) {
  const Event crew = Crew();
  {
    const auto world = Server.World();
    auto& items = world->Players.begin()->second.Of<Samples::Inventory>().Items;
    for (auto& character : items.PlayerCharacterListResponse->PlayerCharacterList) character.PromotionLevel = 7;
    for (auto& rule : world->Of<Samples::BossEvents>().Stages.StagesConfigPerEvent[crew->Id][0].ScoringRules) {
      if (rule.TeamPowerMultiplierScoringRule.IsSet()) rule.TeamPowerMultiplierScoringRule->Points = 1;
    }
  }
  Locator().Resolve<InventoryFacade>()->UpdatePlayerModels({});
  Events()->GetZaphEventStages(crew, true);
  ASSERT_TRUE(WaitForResponses());
  ModePlayer::Team = {"chief", "mend", "sage"};
  ASSERT_TRUE(Fight("zaph"));
  EXPECT_EQ(Rewards(), "150 gold ");
}

TEST_F(ZaphTest, AnAchievementInADefeatDoesNotCount) {
  const Event crew = Crew();
  Server.World()->Of<Samples::BossEvents>().Stages.StagesConfigPerEvent[crew->Id][0].RiggedStageDefenderList[0].Level =
      100;
  Server.World()
      ->Of<Samples::BossEvents>()
      .Events.ZaphAllianceEvents[0]
      .BattleAchievements[0]
      .ScoreBattleAchievement->ScoreToBeat = 0;
  ModePlayer::Team = {"mend"};
  ASSERT_TRUE(Fight("zaph"));
  EXPECT_FALSE(End()->IsVictory);
  Play(1);
  EXPECT_FALSE(Shows("ERROR"));
  EXPECT_FALSE(crew->AreClaimableAchievementsAvailable());
}

TEST_F(ZaphTest, AVictoryWhoseResponseIsLostAppearsAfterReloading) {
  const Event crew = Crew();
  Server.InjectFault("/battle/finish", Samples::Fault::Broken, 1000);
  ASSERT_TRUE(Fight("zaph"));
  Server.ClearFaults();
  EXPECT_TRUE(App->FramesUntil([&] { return crew->Stages.at(0)->IsBeaten(); }));
}

TEST_F(ZaphTest, AnAchievementWhoseResponseIsLostIsRewardedOnce) {
  const Event crew = Crew();
  ModePlayer::Team = {"chief", "mend", "sage"};
  ASSERT_TRUE(Fight("zaph"));
  ASSERT_TRUE(Leave());
  const int32_t gems = Has("gems");
  Server.InjectFault("/zaph/alliance/claimBossAchievement", Samples::Fault::Fails, 10);
  bool hasFailed = false;
  Events()->ClaimBattleAchievement(crew, "crew_points", {}, [&] { hasFailed = true; });
  EXPECT_TRUE(App->FramesUntil([&] { return hasFailed && crew->AreClaimableAchievementsAvailable(); }));
  Server.ClearFaults();
  EXPECT_TRUE(App->FramesUntil([] { return Shows("ERROR"); })) << "a message must ask the player to check";
  EXPECT_TRUE(GoHome());
  Server.InjectFault("/zaph/alliance/claimBossAchievement", Samples::Fault::Broken);
  Events()->ClaimBattleAchievement(crew, "crew_points", {}, {});
  EXPECT_TRUE(WaitInRealTime([&] { return Has("gems") == gems + 3; }));
  Play(0.4);
  EXPECT_FALSE(Shows("ERROR"));
  EXPECT_FALSE(crew->AreClaimableAchievementsAvailable());
}

TEST_F(ZaphTest, MissingStagesAreRequestedOnce) {
  const Event crew = Crew();
  const auto requested = [this] { return Server.Count("/zaph/alliance/getZaphAllianceStages"); };
  Server.World()->Of<Samples::BossEvents>().Stages.StagesConfigPerEvent["zaph_crew"].clear();
  const int32_t before = requested();
  Events()->GetZaphEventStages(crew, true);
  Play(4);
  EXPECT_EQ(requested(), before + 1);
  EXPECT_FALSE(crew->Stages.empty());  // the known stages are kept
}

TEST_F(ZaphTest, OpenStagesAndOpenAchievementsAreListedForAnItem) {
  const Event crew = Crew();
  auto stagesFor = [](const std::string& item) {
    ResourceSearchZaphStages::Places stages;
    Events()->ResourceSearchZaphStages->GetZaphStagesSources(item, stages);
    std::string ids;
    for (const auto& stage : stages) ids += stage->StageId + " ";
    return ids;
  };
  ASSERT_TRUE(App->FramesUntil([&] { return !stagesFor("gold").empty(); }));
  EXPECT_EQ(stagesFor("gold"), "crew_shallows ");
  EXPECT_EQ(stagesFor("iron"), "crew_shallows ");
  const auto& achievements = *Events()->ResourceSearchZaphAchievements;
  EXPECT_EQ(achievements.GetZaphAchievementsSources("gems").size(), 2u);
  EXPECT_TRUE(achievements.GetZaphAchievementsSources("gold").empty());

  ASSERT_TRUE(Fight("zaph"));
  ASSERT_TRUE(Leave());
  // The first stage gives less after its first victory.
  ASSERT_TRUE(App->FramesUntil([&] { return stagesFor("iron") == "crew_deep "; }));
  EXPECT_EQ(stagesFor("gold"), "crew_deep crew_shallows ");
}

TEST_F(ZaphTest, AnAlliancesEventOpensWhileItIsRunning) {
  const Event crew = Crew();
  const auto opens = [&] {
    Events()->OpenZaphEvent("zaph_crew");
    App->Frames(5);
    return Shows("ZAPH_EVENT");
  };
  EXPECT_FALSE(opens());  // the player has no alliance
  Locator().Resolve<AllianceFacade>()->CreateAlliance({.Name = "Owls"}, {}, {});
  ASSERT_TRUE(App->FramesUntil([] { return Locator().Resolve<AllianceFacade>()->IsPlayerInAlliance(); }));
  // By now the home screen has shown the event.
  PlayerPrefsPersistenceService::SetString(EPersistentDataKey::LastActiveZaphEvent, "");
  EXPECT_EQ(Events()->GetState(*crew), EZaphEventState::Activation);
  crew->SetAsLastActiveEvent();
  EXPECT_EQ(Events()->GetState(*crew), EZaphEventState::Active);
  EXPECT_TRUE(opens());
  EXPECT_FALSE(Events()->ShouldRedirectToAchievementsTab());
  Events()->OpenZaphEventOnAchievement(crew);
  EXPECT_TRUE(Events()->ShouldRedirectToAchievementsTab());
  EXPECT_TRUE(Events()->ShouldShowEventAnimation("zaph_crew"));
  EXPECT_FALSE(Events()->ShouldShowEventAnimation("zaph_crew"));
  Locator().Resolve<BackButtonFacade>()->GoHome();
  Server.AdvanceTime(5 * Day);
  ASSERT_TRUE(UpdateList());
  EXPECT_FALSE(opens());
}

TEST_F(ZaphTest, AnEndedEventCanOnlyBeClaimed) {
  const Event crew = Crew();
  ModePlayer::Team = {"chief", "mend", "sage"};
  ASSERT_TRUE(Fight("zaph"));
  ASSERT_TRUE(Leave());
  const auto leaderboards = Locator().Resolve<EventLeaderboardFacade>();
  auto isListed = [&] {
    EventLeaderboardFacade::Leaderboards all;
    leaderboards->GetEventLeaderboards(all, false, true);
    return std::ranges::any_of(all, &EventLeaderboardInfo::IsZaphRelated);
  };
  EXPECT_TRUE(isListed());
  int32_t changes = 0;
  Events()->OnZaphEventListUpdated.Add([&](const auto&) { ++changes; });
  Server.AdvanceTime(5 * Day);
  ASSERT_TRUE(UpdateList());
  EXPECT_EQ(changes, 0);  // the same events in a later state
  EXPECT_EQ(Events()->GetEventById("zaph_crew"), crew);
  EXPECT_EQ(Events()->GetState(*crew), EZaphEventState::Ended);
  EXPECT_FALSE(isListed());
  EXPECT_EQ(Badges(), std::pair(0, 0));
  Server.AdvanceTime(Day);
  ASSERT_TRUE(UpdateList());
  EXPECT_TRUE(isListed());
}

TEST_F(ZaphTest, SeenEventsStaySeenWhenLoadedLater) {
  Crew();
  EXPECT_EQ(Badges().first, 1);
  EXPECT_EQ(NotificationBadgeManager::Instance().GetNotificationValue<ZaphEventNotificationBadgeNode>("zaph_crew"), 1);
  Morvent::EventProxy::OnApplicationLostFocus.Dispatch();
  for (const bool comes : {false, true}) {
    Server.AlterResponses([comes](Client::TBase& record) {
      auto* events = dynamic_cast<Client::TGetZaphAllianceEventsResponse*>(&record);
      if (events && !comes) events->ZaphAllianceEvents.clear();
    });
    Start();
    ASSERT_TRUE(GoHome());
    if (comes) Crew();
    EXPECT_EQ(Badges().first, 0);
    Morvent::EventProxy::OnApplicationLostFocus.Dispatch();
  }
}

}  // namespace
}  // namespace Quib
