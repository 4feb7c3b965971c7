// From the choice of his team the player may go to a character, on to what it needs, and so to the team of another battle.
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
#include "tests/support/PlayedModes.h"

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
    const Engine::Callback<void(const MatchMakingFacade::Result&)> take = [&found](const auto& result) {
      found = result;
    };
    raids->MatchmakingTargetUpdate.Add(take);
    raids->SearchMatch();
    App->FramesUntil([&found] { return found != nullptr; });
    raids->MatchmakingTargetUpdate.Remove(take);
    return found;
  }
  static TournamentMatchmakingItemContext FindRival() {
    const auto arena = Locator().Resolve<ArenaTournamentFacade>();
    std::vector<TournamentMatchmakingItemContext> rivals;
    std::vector<std::string> ignored;
    arena->SetCompetitorsNonAlloc(arena->GetTournamentById("arena_harbour"), rivals, ignored);
    return rivals.at(0);
  }
};

TEST_F(BackToTheTeamTest, ComeBackHeFightsForWhatHeHadChosenThere) {
  ASSERT_TRUE(App->FramesUntil([] {
    const auto harbour = Locator().Resolve<ArenaTournamentFacade>()->GetTournamentById("arena_harbour");
    return harbour && harbour->IsMatchmakingReady() && harbour->HasLeaderboard();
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
      {"stage_pier", [] { SelectStage("stage_pier"); },
       [] { Locator().Resolve<CampaignBattleModeFacade>()->CancelCurrentStage(); }},  // as the list of modes does
      {targets[0]->GetStageId(), [&] { raids->StartRaidMatchSetup(targets[0]); },
       [&] { raids->StartRaidMatchSetup(targets[1]); }},
      {"arena_harbour", [&] { arena->StartMatchSetup(rival); }, [&] { arena->StartMatchSetup(elsewhere); }}};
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
