#pragma once

#include <memory>
#include <string>

#include "engine/core/Any.h"
#include "source/Game/Scenes/QuibStateManager.h"

namespace Quib {

class ArenaTournamentInfo;
class BaseQueueCommand;
class QueueService;
class WarNodeStateInfo;
struct IStageInfo;

// Shows the screen at the end of a battle, and leads away from it. Each way leads through the loading screen.
class EndMatchFacade : public Engine::Object {
 public:
  EndMatchFacade(Engine::Ref<QueueService> queueService, Engine::Ref<QuibStateManager> quibStateManager);

  bool IsOnEndMatch = false;  // the end has been set up and not been left yet
  void StartEndMatch() { IsOnEndMatch = true; }
  void ResetIsOnEndMatch() { IsOnEndMatch = false; }
  void ShowEndMatch(std::shared_ptr<IStageInfo> currentStage);
  void HideEndMatch();

  // ---- Ways out; the command, if there is one, runs once the player is there

  void LeaveBattleAndChangeGameState(GameState gameState, std::shared_ptr<BaseQueueCommand> enqueueCommand = {});
  void LeaveBattleAndChangeGameStateToHome(std::shared_ptr<BaseQueueCommand> enqueueCommand);
  void LeaveBattleAndChangeGameStateToAllianceWars(std::shared_ptr<BaseQueueCommand> enqueueCommand);
  void LeaveBattleToBeforeTeamSelection();
  void LeaveBattleToBeforeTeamSelectionAndChangeState(const std::string& state);
  void LeaveBattleToUIState(const std::string& state, const Engine::Any& context = {});
  void LeaveBattleToCollection();
  void LeaveBattleToArena(const std::shared_ptr<ArenaTournamentInfo>& tournamentInfo);
  void LeaveBattleToAllianceWars(const Engine::Ref<WarNodeStateInfo>& attackedNode);  // whose popup opens there
  void LeaveAllianceWarsBattleTimeoutError();

 private:
  Engine::Ref<QueueService> _queueService;
  Engine::Ref<QuibStateManager> _quibStateManager;
  std::shared_ptr<IStageInfo> _currentStage;
};

}  // namespace Quib
