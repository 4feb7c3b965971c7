// From the selection of a team the player may open a character, then find what it needs, and so reach the team
// selection of another battle.
#include "source/Features/AllianceWars/AllianceWarsFacade.h"
#include "source/Features/Arena/ArenaBattleModeFacade.h"
#include "source/Features/Arena/ArenaTournamentContexts.h"
#include "source/Features/Arena/ArenaTournamentFacade.h"
#include "source/Features/Arena/ArenaTournamentInfo.h"
#include "source/Features/Campaign/CampaignBattleModeFacade.h"
#include "source/Features/Campaign/CampaignInfo.h"
#include "source/Features/Raids/MatchMakingFacade.h"
#include "source/Features/Raids/MatchmakingEntry.h"
#include "source/Features/Raids/MatchmakingServiceOnline.h"
#include "source/Features/Raids/PvpBattleModeFacade.h"
#include "source/Features/Tower/EnduranceTowerBattleModeFacade.h"
#include "source/Features/Tower/EnduranceTowerInfo.h"
#include "source/Features/Zaph/ZaphBattleModeFacade.h"
#include "source/Features/Zaph/ZaphEventFacade.h"
#include "source/Features/Zaph/ZaphEventInfo.h"
#include "tests/app/samples/server/BattleModes/ModeTable.h"

namespace Quib {
namespace {

struct BackToTheTeamTest : PlayedModes {
  static void SelectStage(const std::string& id) {
    const auto campaigns = Locator().Resolve<CampaignBattleModeFacade>();
    campaigns->SelectStage(campaigns->GetStageById(id));
  }
  MatchMakingFacade::Result FindTargets() {
    const auto raids = Locator().Resolve<MatchMakingFacade>();
    MatchMakingFacade::Result found;
    const Engine::Callback<void(const MatchMakingFacade::Result&)> listener = [&found](const auto& result) {
      found = result;
    };
    raids->MatchmakingTargetUpdate.Add(listener);
    raids->SearchMatch();
    App->FramesUntil([&found] { return found != nullptr; });
    raids->MatchmakingTargetUpdate.Remove(listener);
    return found;
  }
  static TournamentMatchmakingItemContext FindRival() {
    const auto arena = Locator().Resolve<ArenaTournamentFacade>();
    std::vector<TournamentMatchmakingItemContext> rivals;
    std::vector<std::string> ignored;
    arena->SetCompetitorsNonAlloc(arena->GetTournamentById("arena_harbour"), rivals, ignored);
    return rivals.at(0);
  }
  static void Challenge(size_t stage) {
    const auto event = Locator().Resolve<ZaphEventFacade>()->GetEventById("zaph_crew");
    Locator().Resolve<ZaphBattleModeFacade>()->StartMatchSetup(event->Stages.at(stage));
  }
  static void Climb(size_t stage) {
    const auto towers = Locator().Resolve<EnduranceTowerFacade>();
    towers->SetCurrentEnduranceTowerEventInfo(towers->GetMainEnduranceTowerEvent());
    Locator().Resolve<EnduranceTowerBattleModeFacade>()->SelectEnduranceTowerStage(
        towers->GetMainEnduranceTowerEvent()->EnduranceTower->Floors.at(0)->Stages.at(stage));
  }
  static void Attack(const char* node) { Locator().Resolve<AllianceWarsFacade>()->StartNodeAttack("Foxes", node); }
};

TEST_F(BackToTheTeamTest, ReturningToTheTeamSelectionStartsTheOriginalBattle) {
  ASSERT_TRUE(App->FramesUntil([] {
    const auto harbour = Locator().Resolve<ArenaTournamentFacade>()->GetTournamentById("arena_harbour");
    return harbour && harbour->IsMatchmakingReady() && harbour->HasLeaderboard();
  }));
  GoToWar(*this);
  Locator().Resolve<AllianceWarsFacade>()->Evaluate({}, {}, true);
  ASSERT_TRUE(App->FramesUntil([] {
    const auto crew = Locator().Resolve<ZaphEventFacade>()->GetEventById("zaph_crew");
    return crew && !Locator().Resolve<ZaphEventFacade>()->GetCachedStages(crew).empty() &&
           Locator().Resolve<EnduranceTowerFacade>()->GetMainEnduranceTowerEvent() &&
           Locator().Resolve<AllianceWarsFacade>()->GetWarGroupStateInfo();
  }));
  const auto targets = FindTargets()->EntryList;
  const auto raids = Locator().Resolve<PvpBattleModeFacade>();
  const auto arena = Locator().Resolve<ArenaBattleModeFacade>();
  const TournamentMatchmakingItemContext rival = FindRival();
  TournamentMatchmakingItemContext elsewhere = rival;
  elsewhere.TournamentInfo = Locator().Resolve<ArenaTournamentFacade>()->GetTournamentById("arena_island");
  struct Choice {
    std::string Stage;
    std::function<void()> Choose, ChooseAnother;
  };
  const Choice choices[] = {
      {"stage_pier", [] { SelectStage("stage_pier"); }, [] { SelectStage("stage_island"); }},
      {targets[0]->GetStageId(), [&] { raids->StartRaidMatchSetup(targets[0]); },
       [&] { raids->StartRaidMatchSetup(targets[1]); }},
      {"arena_harbour", [&] { arena->StartMatchSetup(rival); }, [&] { arena->StartMatchSetup(elsewhere); }},
      {"crew_shallows", [] { Challenge(0); }, [] { Challenge(1); }},
      {"cellar_door", [] { Climb(0); }, [] { Climb(1); }},
      {"gate", [] { Attack("gate"); }, [] { Attack("keep"); }}};
  const auto back = Locator().Resolve<BackButtonFacade>();
  for (const Choice& choice : choices) {
    SCOPED_TRACE(choice.Stage);
    choice.Choose();
    App->Frames(5);
    Morvent::UIManager::Instance().ChangeState("COLLECTION_STATS");
    App->Frames(5);
    choice.ChooseAnother();
    App->Frames(5);
    while (!Shows("COLLECTION_STATS")) back->GoBack(), App->Frames(5);
    back->GoBack();
    App->Frames(5);
    ASSERT_TRUE(Shows("SET_ATTACKERS"));
    ModePlayer::ChooseTeam();
    ASSERT_TRUE(UntilEnd());
    EXPECT_EQ(End()->Stage()->GetStageId(), choice.Stage);
    ASSERT_TRUE(Leave());
  }
}

}  // namespace
}  // namespace Quib
