#include <optional>

#include "app/samples/game/ModePlayer.h"
#include "engine/core/Routine.h"
#include "framework/Locator/ServiceFactory.h"
#include "framework/UI/UIManager.h"
#include "source/Features/Arena/ArenaBattleModeFacade.h"
#include "source/Features/Arena/ArenaStates.h"
#include "source/Features/Arena/ArenaTournamentContexts.h"
#include "source/Features/Arena/ArenaTournamentFacade.h"
#include "source/Features/Arena/ArenaTournamentInfo.h"

namespace Quib {

// Returns the weakest rival who hasn't been fought yet, in the tournament named by `Stage` or else in the first one
// that has such a rival.
static std::optional<TournamentMatchmakingItemContext> FindRival() {
  const auto tournaments = Glidan::ServiceFactory::Instance().Resolve<ArenaTournamentFacade>();
  std::vector<TournamentMatchmakingItemContext> rivals;
  std::vector<std::string> ignored;
  for (const auto& tournament : tournaments->GetArenaTournamentListOrderedByPriority()) {
    const bool isWanted = ModePlayer::Stage.empty() || ModePlayer::Stage == tournament->Id;
    if (!isWanted || tournaments->GetState(*tournament) != ETournamentState::BattlesReady) continue;
    tournaments->SetCompetitorsNonAlloc(tournament, rivals, ignored);
    const auto rival = std::min_element(rivals.begin(), rivals.end());
    if (rival != rivals.end() && !rival->IsBattleFinished) return *rival;
  }
  return {};
}

static Engine::Routine Challenge() {
  const auto isWanted = ModePlayer::MakeAttemptCheck();
  co_await Engine::Until([=] { return !isWanted() || FindRival(); });  // the game may still be loading the rivals
  if (!isWanted()) co_return;
  const auto rival = FindRival();
  Morvent::UIManager::Instance().ChangeState(ArenaStates::ARENA_TOURNAMENT_LOBBY, rival->TournamentInfo);
  Glidan::ServiceFactory::Instance().Resolve<ArenaBattleModeFacade>()->StartMatchSetup(*rival);
}
static const ModePlayer::Mode _arena("arena", [] { Engine::Routines::Start(Challenge()); });

}  // namespace Quib
