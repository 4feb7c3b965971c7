// Plays the sample game to its end: every opponent can be beaten, each victory counts, and everything that is needed as
// a price can be obtained. Includes all content that is added to the samples.
#include "app/samples/server/Alliances.h"
#include "app/samples/server/Campaigns.h"
#include "app/samples/server/Zaph.h"
#include "protocol/arena_leaderboards.h"
#include "protocol/matchmaking.h"
#include "protocol/war_config.h"
#include "source/Battle/BattleInstance.h"
#include "source/Features/AllianceWars/AllianceWarsFacade.h"
#include "source/Features/AllianceWars/Models/AllianceWarsEventData.h"
#include "source/Features/Arena/ArenaBattleModeFacade.h"
#include "source/Features/Arena/ArenaTournamentContexts.h"
#include "source/Features/Arena/ArenaTournamentFacade.h"
#include "source/Features/Arena/ArenaTournamentInfo.h"
#include "source/Features/Campaign/CampaignBattleModeFacade.h"
#include "source/Features/Campaign/CampaignInfo.h"
#include "source/Features/Characters/CharacterDataInfo.h"
#include "source/Features/Characters/CharacterFacade.h"
#include "source/Features/Leaderboards/EventLeaderboardFacade.h"
#include "source/Features/ResourceSearch/Find/ItemPlaces.h"
#include "source/Features/Tower/EnduranceTowerBattleModeFacade.h"
#include "source/Features/Tower/EnduranceTowerEventInfo.h"
#include "source/Features/Tower/EnduranceTowerInfo.h"
#include "source/Features/Zaph/ZaphBattleModeFacade.h"
#include "source/Features/Zaph/ZaphEventFacade.h"
#include "source/Features/Zaph/ZaphEventInfo.h"
#include "source/Features/Zaph/ZaphEventStageInfo.h"
#include "source/Game/Catalogue/Models/GIRegion.h"
#include "source/Game/Services/ServiceLookup.h"
#include "tests/app/samples/server/BattleModes/ModeTable.h"
#include "tests/support/EachCharacter.h"
#include "tests/support/TournamentPlayer.h"

namespace Quib {
namespace {

struct WholeGameTest : PlayedModes {
  static constexpr int16_t HighestRank = 29;
  int16_t Rank = 1;  // of all heroes

  void SetUp() override {
    Server.SetTime(Midnight);  // the dates of all events are relative to this time
    PlayedModes::SetUp();
    Train(Rank);
  }
  void Train(int16_t rank) {
    Rank = rank;
    ModePlayer::Team.clear();
    OwnEachCharacter(Server, [rank](Client::TPlayerCharacter& hero) {
      ModePlayer::Team.push_back(hero.ItemId);
      hero.Level = 8;
      hero.Quality = rank;
      hero.Evolution = 1;
    });
    The<InventoryFacade>()->UpdatePlayerModels({});
    WaitForResponses();
  }
  bool BeginAfter(int64_t date) {  // for example that of an event
    return Begin(Midnight + std::max<int64_t>(date, 0) + Minute) && WaitForResponses();
  }
  static int32_t LastLevel() { return The<InventoryFacade>()->PlayerExperience.MaxLevel; }

  // The heroes take turns, and are only as strong as necessary, because a battle that ends at once tests little.
  void Win(const std::string& opponent, const std::function<void()>& begin) {
    SCOPED_TRACE(opponent);
    for (bool hasWon = false; !hasWon;) {
      std::ranges::rotate(ModePlayer::Team, ModePlayer::Team.begin() + 5);
      begin();
      ASSERT_TRUE(UntilEnd()) << Texts();
      const auto& opponents = End()->LastBattle->InitializationData().RightTeam.CharacterIds;
      for (const std::string& id : opponents) ASSERT_EQ(std::ranges::count(opponents, id), 1) << id;
      ASSERT_FALSE(Shows("ERROR")) << Texts();  // the victory counts
      hasWon = End()->IsVictory;
      ASSERT_TRUE(Leave() && GoHome()) << Texts();  // also if a new level is reached
      ASSERT_TRUE(hasWon || Rank < HighestRank) << "No hero is strong enough.";
      if (!hasWon) Train(std::min<int16_t>(Rank + 4, HighestRank));
    }
  }
};

TEST_F(WholeGameTest, EachCampaignStageCanBeWon) {
  std::set<std::string> left;
  for (const auto& stage : Server.World()->Of<Samples::Campaigns>().Models.ListStagesResponse->StageList) {
    left.insert(stage.Id);
  }
  const auto play = [&](int32_t level, int32_t day) {
    Server.Player()->Level = level;
    ASSERT_TRUE(BeginAfter(day * Day));
    const auto facade = The<CampaignBattleModeFacade>();
    const auto campaigns = facade->Campaigns();
    for (const auto& campaign : campaigns) {
      for (const auto& chapter : campaign->Chapters) {
        for (const auto& act : chapter->Acts) {
          for (const auto& stage : act->Stages) {
            const bool isOpen = chapter->Status.Enabled && act->Status.Enabled && stage->Status.Enabled;
            if (!isOpen || left.erase(stage->StageId()) == 0) continue;
            ASSERT_NO_FATAL_FAILURE(Win(stage->StageId(), [&] {
              facade->SelectStage(stage);
              ModePlayer::ChooseTeam();
            }));
          }
        }
      }
    }
  };
  ASSERT_NO_FATAL_FAILURE(play(1, 0));
  for (int32_t day = 0; day < 7; ++day) ASSERT_NO_FATAL_FAILURE(play(LastLevel(), day));
  EXPECT_EQ(left, std::set<std::string>()) << "These stages never open.";
}

TEST_F(WholeGameTest, EachTowerCanBeClimbed) {
  const auto all = Samples::Towers().Offered;
  for (const Client::TEnduranceTowerLiveOpsEvent& response : all.EventConfigs) {
    ASSERT_TRUE(BeginAfter(response.StartDate));
    const auto towers = The<EnduranceTowerFacade>();
    ASSERT_TRUE(App->FramesUntil([&] { return towers->GetEnduranceTowerEvent(response.Id) != nullptr; }));
    const auto event = towers->GetEnduranceTowerEvent(response.Id);
    towers->SetCurrentEnduranceTowerEventInfo(event);
    for (const auto& floor : event->EnduranceTower->Floors) {
      for (const auto& stage : floor->Stages) {
        ASSERT_NO_FATAL_FAILURE(Win(stage->Id, [&] {
          Server.RunAsPlayer(
              [](Samples::ServerCall& call) { Samples::CheatInTowers(call, Samples::ClimbCheat::Revive); });
          towers->SetStateCacheOutdated(response.Id);
          WaitForResponses();
          The<EnduranceTowerBattleModeFacade>()->SelectEnduranceTowerStage(stage);
          ModePlayer::ChooseTeam();
        }));
        if (stage->UnlockStash) towers->RequestClaimStash(response.Id, stage->Id);
        WaitForResponses();
      }
    }
  }
}

TEST_F(WholeGameTest, EachBossCanBeBeatenAndEachMilestoneReached) {
  Server.RunAsPlayer([](Samples::ServerCall& call) {  // only alliances fight bosses
    Samples::JoinInvited(call, call.World.Of<Samples::Alliances>().ById.begin()->first);
  });
  const auto all = Samples::BossEvents().Events;
  for (const Client::TZaphAllianceEvent& response : all.ZaphAllianceEvents) {
    SCOPED_TRACE(response.Id);
    ASSERT_TRUE(BeginAfter(response.StartDate));
    const auto bosses = The<ZaphEventFacade>();
    ASSERT_TRUE(App->FramesUntil([&] {
      const auto event = bosses->GetEventById(response.Id);
      return event && !bosses->GetCachedStages(event).empty();
    }));
    const auto event = bosses->GetEventById(response.Id);
    for (const auto& stage : event->Stages) {
      ASSERT_NO_FATAL_FAILURE(Win(stage->StageId, [&] {
        The<ZaphBattleModeFacade>()->StartMatchSetup(stage);
        ModePlayer::ChooseTeam();
      }));
    }
    const auto race = The<EventLeaderboardFacade>()->GetEventLeaderboardInfo(event->RelatedLeaderboardInstanceId);
    if (!race) continue;
    EXPECT_GE(ZaphEventFacade::GetHighestScoreFromEvent(*event), race->Config->Milestones.back().MilestoneScore);
  }
}

TEST_F(WholeGameTest, EachTeamOfAWarCanBeBeatenAndEachMilestoneReached) {
  GoToWar(*this);
  ASSERT_TRUE(BeginAfter(0));  // from now on time advances, which the game needs to tell old messages from new ones
  const auto wars = The<AllianceWarsFacade>();
  wars->Evaluate({}, {}, true);
  ASSERT_TRUE(WaitInRealTime([&] { return wars->GetWarGroupStateInfo() != nullptr; }));
  const std::string enemy = wars->GetCurrentEventData()->StateData()->WarGroup->GetEnemyMapData()->AllianceId;
  const auto garrison = Samples::Authored<Client::TWarMapState>("garrison");
  for (const auto& [id, teams] : garrison.BattleNodes) {
    const auto state = [&] { return wars->GetMapData(enemy)->GetNode(id)->GetCurrentState(); };
    EXPECT_EQ(state(), ENodeState::AvailableToAttack) << id;
    for (const auto& [number, team] : teams.DefenderTeams) {
      for (const Client::TBattleCharacter& fighter : team) {
        const auto hero = The<CharacterFacade>()->GetCharacterByGameItemId(fighter.Identifier);
        ASSERT_TRUE(hero) << fighter.Identifier;
        const std::string& region = hero->RegionData->Id();
        EXPECT_TRUE(fighter.RegionIdentifier == region) << fighter.Identifier << " in " << id << " is of " << region;
      }
    }
    for (int32_t victory = 1; state() == ENodeState::AvailableToAttack; ++victory) {
      ASSERT_NO_FATAL_FAILURE(Win(id + " " + std::to_string(victory), [&] {
        // Otherwise each hero could attack only once.
        Server.Player()->Of<Samples::Warrior>().Invasion.AlreadyUsedAttackers = {};
        wars->Evaluate({}, {}, true);
        WaitForResponses();
        wars->StartNodeAttack(enemy, id);
        ModePlayer::ChooseTeam();
      }));
      ASSERT_TRUE(WaitInRealTime([&] { return state() != ENodeState::UnderAttack; }));
    }
  }
  const auto world = Server.World();
  const auto& milestones = world->Of<Samples::War>().Offered.AllianceWarConfig->Milestones;
  const Samples::Warrior& player = world->Players.begin()->second.Of<Samples::Warrior>();
  EXPECT_GE(player.State.CoinsCollected, milestones.back().MilestoneScore);
}

TEST_F(WholeGameTest, EachRivalOfTheRaidsCanBeBeaten) {
  const auto all = Samples::Authored<Client::TMatchmakingSearchResult>("raids");
  for (const Client::TMatchmakingEntry& rival : all.MatchmakingEntryList) {
    ModePlayer::Stage = rival.MatchmakingId;
    ASSERT_NO_FATAL_FAILURE(Win(rival.Name, [] { ModePlayer::Begin("raid"); }));
  }
}

TEST_F(WholeGameTest, EachTournamentRivalCanBeBeatenAndEachMilestoneReached) {
  Train(10);  // there may be no second try
  const auto all = Samples::Authored<Client::TEvaluateArenaTournamentResponse>("arena");
  for (const Client::ArenaEvaluateResult& offer : all.ArenaEventResults) {
    SCOPED_TRACE(offer.EventId);
    ASSERT_TRUE(BeginAfter(offer.ArenaEvent->StartDate));
    const auto tournament = [&] { return The<ArenaTournamentFacade>()->GetTournamentById(offer.EventId); };
    ASSERT_TRUE(App->FramesUntil([&] { return tournament() != nullptr; }));
    if (!tournament()->IsSubscribed()) ASSERT_TRUE(TournamentPlayer::Defend(ModePlayer::Team, tournament()));
    WaitForResponses();
    ASSERT_TRUE(Begin(Server.Time() + 2 * Minute));  // by then the pool is full
    ASSERT_TRUE(App->FramesUntil(
        [&] { return tournament() && tournament()->IsMatchmakingReady() && tournament()->HasLeaderboard(); }));
    std::set<std::string> beaten;
    const auto findNext = [&]() -> std::optional<TournamentMatchmakingItemContext> {
      std::vector<TournamentMatchmakingItemContext> rivals;
      std::vector<std::string> ignored;
      The<ArenaTournamentFacade>()->SetCompetitorsNonAlloc(tournament(), rivals, ignored);
      for (const auto& rival : rivals) {
        if (beaten.insert(rival.Competitor->Id).second) return rival;
      }
      return {};
    };
    while (const auto rival = findNext()) {
      ASSERT_NO_FATAL_FAILURE(Win(rival->Competitor->Name, [&] {
        The<ArenaBattleModeFacade>()->StartMatchSetup(*rival);
        ModePlayer::ChooseTeam();
      }));
    }
    for (const auto& milestone : tournament()->Milestones) {
      EXPECT_TRUE(tournament()->HasAchievedMilestone(milestone)) << milestone.MinScore;
    }
  }
}

TEST_F(WholeGameTest, EverythingUsedAsAPriceCanBeObtained) {
  std::set<std::string> left;
  {
    const auto world = Server.World();
    const auto& models = world->Of<Samples::Catalogue>().Models;
    for (const auto& item : models.MaterialListResponse->MaterialList) left.insert(item.Id);
    for (const auto& item : models.CharacterPieceListResponse->CharacterPieceList) left.insert(item.Id);
    for (const auto& bank : models.BankListResponse->BankList) EXPECT_LE(bank.RequiredPlayerLevel, LastLevel());
  }
  Train(HighestRank);  // only then further pieces of a hero become atoms
  GoToWar(*this);
  for (int32_t day = 0; day < 7 && !left.empty(); ++day) {
    ASSERT_TRUE(BeginAfter(day * (Day + Hour)));  // some wheels change each hour
    The<AllianceWarsFacade>()->Evaluate({}, {}, true);
    WaitForResponses();
    std::erase_if(left, [this](const std::string& item) {
      ItemPlaces::Places places;
      std::optional<bool> isElsewhere;
      ItemPlaces::Find(item, places, [&](const auto& search) { isElsewhere = !search->ItemSources().empty(); });
      EXPECT_TRUE(App->FramesUntil([&] { return isElsewhere.has_value(); }));
      return !places.empty() || isElsewhere == true;
    });
  }
  EXPECT_EQ(left, std::set<std::string>()) << "These items can't be obtained.";
}

}  // namespace
}  // namespace Quib
