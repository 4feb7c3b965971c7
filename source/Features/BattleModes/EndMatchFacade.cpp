#include "source/Features/BattleModes/EndMatchFacade.h"

#include "framework/UI/UIManager.h"
#include "source/Features/BattleModes/IStageInfo.h"
#include "source/Features/Collection/CollectionStates.h"
#include "source/Game/Queue/ChangeStateQueueCommand.h"
#include "source/Game/Queue/GoToBeforeTeamSelectionCommand.h"
#include "source/Game/Queue/QueueService.h"
#include "source/Game/Screens/UIStateConstants.h"
#include "source/Game/Services/InitializeInventoryFacade.h"

namespace Quib {

using Morvent::UIManager;
using State = UIStateConstants;

static const InitializeInventoryFacade::Entry<EndMatchFacade> _entry(28);
static constexpr int32_t _endMatchLayer = 0;

EndMatchFacade::EndMatchFacade(Engine::Ref<QueueService> queueService, Engine::Ref<QuibStateManager> quibStateManager)
    : _queueService(std::move(queueService)), _quibStateManager(std::move(quibStateManager)) {}

void EndMatchFacade::ShowEndMatch(const IStageInfo& currentStage) {
  UIManager::Instance().ChangeState(currentStage.GetEndMatchUIState());
}

void EndMatchFacade::HideEndMatch() {
  IsOnEndMatch = false;
  UIManager::Instance().DisableLayer(_endMatchLayer);
}

// ---- Ways out

void EndMatchFacade::LeaveBattleAndChangeGameState(GameState gameState,
                                                   std::shared_ptr<BaseQueueCommand> enqueueCommand) {
  HideEndMatch();
  UIManager::Instance().ChangeState(State::LOADING_01, Engine::Any(false));
  if (enqueueCommand) _queueService->Enqueue(std::move(enqueueCommand));
  _quibStateManager->RequestStateChange(gameState);
}

void EndMatchFacade::LeaveBattleAndChangeGameStateToHome(std::shared_ptr<BaseQueueCommand> enqueueCommand) {
  LeaveBattleAndChangeGameState(GameState::Home, std::move(enqueueCommand));
}
void EndMatchFacade::LeaveBattleToBeforeTeamSelection() {
  LeaveBattleAndChangeGameStateToHome(std::make_shared<GoToBeforeTeamSelectionCommand>());
}
void EndMatchFacade::LeaveBattleToBeforeTeamSelectionAndChangeState(const std::string& state) {
  LeaveBattleAndChangeGameStateToHome(std::make_shared<GoToBeforeTeamSelectionAndChangeStateCommand>(state));
}
void EndMatchFacade::LeaveBattleToUIState(const std::string& state, const Engine::Any& context) {
  LeaveBattleAndChangeGameStateToHome(std::make_shared<ChangeStateFromHomeScreenCommand>(
      state, EQueuePriority::UIState_GoBackToArenaLobbyOrHub, true, context));
}
void EndMatchFacade::LeaveBattleToCollection() { LeaveBattleToUIState(CollectionStates::COLLECTION); }

}  // namespace Quib
