/*
 * Checks which screen a player reaches on leaving an arena battle. The facade puts commands into
 * the queue, and the test searches the queue's dump for the screen's name, without running the
 * commands. A tournament that is started or in its claim phase leads to its lobby, an ended one to
 * the hub.
 */
#include "source/Features/Arena/ArenaBattleModeFacade.h"

#include "source/Features/Arena/ArenaTournamentInfo.h"
#include "source/Features/BattleModes/EndMatchFacade.h"
#include "source/Game/Queue/QueueService.h"
#include "tests/support/OwnedItems.h"

namespace Quib {
namespace {

struct ArenaBattleModeFacadeTest : OwnedItemsTest {};

TEST_F(ArenaBattleModeFacadeTest, ABattleReturnsToItsTournamentWhileThatIsRunning) {
  QueueService queue;
  QuibStateManager game;
  EndMatchFacade end(queue, game);
  // The arena facade isn't given this object, so it is offered through the service locator.
  Glidan::ServiceFactory::Instance().RegisterSingleton<EndMatchFacade>(Engine::Ref<EndMatchFacade>(end));
  ArenaBattleModeFacade battles({}, {}, {}, {});
  const auto tournament = std::make_shared<ArenaTournamentInfo>(ArenaTournamentConfig(), ArenaTournamentProgress());
  battles.SetCurrentTournamentInfo(tournament);
  for (const auto& [state, screen] : {std::pair(ELiveOpsEventState::Started, "ARENA_TOURNAMENT_LOBBY"),
                                      {ELiveOpsEventState::Claim, "ARENA_TOURNAMENT_LOBBY"},
                                      {ELiveOpsEventState::End, "ARENA_TOURNAMENT_HUB"}}) {
    tournament->EventState = state;
    battles.LeaveBattleToArena();
    EXPECT_NE(queue.DumpQueue().find(screen), std::string::npos) << queue.DumpQueue();
    // A lobby command left from one case would satisfy the next.
    queue.RemoveAllCommandsOfType<BaseQueueCommand>();
  }
}

}  // namespace
}  // namespace Quib
