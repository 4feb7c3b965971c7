#include "framework/UI/UIManager.h"
#include "source/Common/Errors/BaseServiceErrorHandler.h"
#include "source/Features/Arena/ArenaStates.h"
#include "source/Features/Arena/ArenaTournamentFacade.h"
#include "source/Game/Dialogs/ErrorNotificationViewModel.h"
#include "source/Game/Queue/ChangeStateQueueCommand.h"
#include "source/Game/Queue/QueueService.h"
#include "source/Game/Scenes/QuibStateManager.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

struct ArenaTournamentErrorHandler : ErrorHandlerOf<BaseServiceError, EServiceErrorGroup::ArenaTournaments> {
  void Handle(const BaseServiceError& error) override {
    const auto* refusal = dynamic_cast<const ServerError*>(&error);
    if (!refusal) return;  // such errors aren't shown
    SendErrorMessage(error.Service, error.ErrorCode, ConfigFor(refusal->ServerErrorType, DefaultErrorType::CRITICAL),
                     EErrorBehaviour::AmendableError);
  }
};
static const ServiceErrorNotifier::Entry<ArenaTournamentErrorHandler> _entry(19);

static const ErrorNotificationViewModel::CloseTarget _toHub(ECloseOperation::ReturnToArenaTournamentHub, [] {
  auto game = The<QuibStateManager>();
  if (game->CurrentState() == GameState::Home) {
    return Morvent::UIManager::Instance().ChangeState(ArenaStates::ARENA_TOURNAMENT_HUB);
  }
  The<QueueService>()->Enqueue(
      std::make_shared<ChangeStateFromHomeScreenCommand>(ArenaStates::ARENA_TOURNAMENT_HUB, EQueuePriority(0), true));
  game->RequestStateChange(GameState::Home);
});
static const ErrorNotificationViewModel::CloseTarget _toTeam(ECloseOperation::ReturnToArenaSetAttackers, [] {
  if (auto arena = The<ArenaTournamentFacade>()) arena->HandleSetArenaAttackersError();
});

}  // namespace Quib
