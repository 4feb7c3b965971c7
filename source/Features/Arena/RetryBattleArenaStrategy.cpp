#include "framework/Messaging/MessageRouter.h"
#include "source/Features/Arena/ArenaBattleModeFacade.h"
#include "source/Features/Arena/ArenaTournamentFacade.h"
#include "source/Features/Arena/ArenaTournamentInfo.h"
#include "source/Features/Arena/ArenaTournamentService.h"
#include "source/Features/BattleModes/BaseRetryBattleStrategy.h"
#include "source/Features/BattleModes/BattleRetryMessages.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

using Morvent::MessageRouter;

// Resumes a battle of the arena once a poll has returned its tournament. If the poll fails or doesn't return it, the
// player goes home instead.
class RetryBattleArenaStrategy : public BaseRetryBattleStrategy {
 public:
  using BaseRetryBattleStrategy::BaseRetryBattleStrategy;

 protected:
  void ProcessData() override {
    StartStep(_tournament);
    if (_service->TournamentFirstTimeBuild) return HandleTournament();
    _service->OnPollArenaFlowEnd.Add(Engine::Bind<&RetryBattleArenaStrategy::HandleTournament>(this));
    const Engine::Ref<ArenaTournamentFacade> tournaments = ServiceLookup();
    if (!tournaments->IsRequestingTournaments) tournaments->PollTournaments();
  }
  void StartBattle() override { _facade->OnStartMatchSuccess(BattleParameters); }

 private:
  static constexpr uint8_t _tournament = 2;

  void HandleTournament() {
    _service->OnPollArenaFlowEnd.Remove(Engine::Bind<&RetryBattleArenaStrategy::HandleTournament>(this));
    const auto tournament = _service->GetTournamentById(BattleData.TournamentId().value_or(""));
    if (!tournament) return MessageRouter::RaiseMessage(AbortRetryBattleMessage());
    _facade->SetCurrentTournamentInfo(tournament);
    MessageRouter::RaiseMessage(ProcessDataStepFinishedMessage{_tournament});
  }

  Engine::Ref<ArenaTournamentService> _service = ServiceLookup();
  Engine::Ref<ArenaBattleModeFacade> _facade = ServiceLookup();
};
static const BaseRetryBattleStrategy::Entry<RetryBattleArenaStrategy> _entry(Client::TEBattleType::ARENA);

}  // namespace Quib
