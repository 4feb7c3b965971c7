#include "source/Features/BattleModes/EndMatchFacade.h"

#include "framework/UI/UIManager.h"
#include "source/Features/AllianceWars/Models/WarNodeStateInfo.h"
#include "source/Features/AllianceWars/WarNodeQueueCommand.h"
#include "source/Features/Arena/ArenaStates.h"
#include "source/Features/Arena/ArenaTournamentInfo.h"
#include "source/Features/BattleModes/EndMatchSystem.h"
#include "source/Features/Collection/CollectionStates.h"
#include "source/Game/Queue/ChangeStateQueueCommand.h"
#include "source/Game/Queue/GoToBeforeTeamSelectionCommand.h"
#include "source/Game/Queue/QueueService.h"
#include "source/Game/Screens/UIStateConstants.h"
#include "source/Game/Services/Collaborator.h"
#include "source/Game/Services/InitializeInventoryFacade.h"

namespace Quib {

using Morvent::UIManager;
using State = UIStateConstants;

static const InitializeInventoryFacade::Entry<EndMatchFacade> _entry(28);
static constexpr int32_t _endMatchLayer = 0;

EndMatchFacade::EndMatchFacade(Engine::Ref<QueueService> queueService, Engine::Ref<QuibStateManager> quibStateManager)
    : _queueService(std::move(queueService)), _quibStateManager(std::move(quibStateManager)) {}

void EndMatchFacade::ShowEndMatch(std::shared_ptr<IStageInfo> currentStage) {
  _currentStage = std::move(currentStage);
  UIManager::Instance().ChangeState(_currentStage->GetEndMatchUIState(),
                                    std::dynamic_pointer_cast<Engine::Object>(_currentStage));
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
  _currentStage = nullptr;
}

void EndMatchFacade::LeaveBattleAndChangeGameStateToHome(std::shared_ptr<BaseQueueCommand> enqueueCommand) {
  LeaveBattleAndChangeGameState(GameState::Home, std::move(enqueueCommand));
}
void EndMatchFacade::LeaveBattleAndChangeGameStateToAllianceWars(std::shared_ptr<BaseQueueCommand> enqueueCommand) {
  LeaveBattleAndChangeGameState(GameState::AllianceWars, std::move(enqueueCommand));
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

void EndMatchFacade::LeaveBattleToArena(const std::shared_ptr<ArenaTournamentInfo>& tournamentInfo) {
  if (!_currentStage) _currentStage = The<EndMatchSystem>()->Stage();
  using enum ELiveOpsEventState;
  bool isOn = tournamentInfo && (tournamentInfo->EventState == Started || tournamentInfo->EventState == Claim);
  if (_currentStage && isOn) {
    LeaveBattleToUIState(ArenaStates::ARENA_TOURNAMENT_LOBBY, _currentStage->GetContext());
  } else {
    LeaveBattleToUIState(ArenaStates::ARENA_TOURNAMENT_HUB);
  }
}

void EndMatchFacade::LeaveBattleToAllianceWars(const Engine::Ref<WarNodeStateInfo>& attackedNode) {
  using ShowNode = ChangeUIStateFromAllianceWarsInvasionScreenCommand;
  LeaveBattleAndChangeGameStateToAllianceWars(attackedNode ? std::make_shared<ShowNode>(*attackedNode) : nullptr);
}
void EndMatchFacade::LeaveAllianceWarsBattleTimeoutError() { LeaveBattleAndChangeGameState(GameState::Home); }

}  // namespace Quib
