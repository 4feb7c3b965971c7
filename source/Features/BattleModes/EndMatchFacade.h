#pragma once

#include <memory>
#include <string>

#include "engine/core/Any.h"
#include "source/Game/Scenes/QuibStateManager.h"

namespace Quib {

class BaseQueueCommand;
class QueueService;
struct IStageInfo;

// Shows the screen at the end of a battle, and leads away from it over the loading screen.
class EndMatchFacade : public Engine::Object {
 public:
  EndMatchFacade(Engine::Ref<QueueService> queueService, Engine::Ref<QuibStateManager> quibStateManager);

  bool IsOnEndMatch = false;  // from the end of the battle until the player leaves
  void StartEndMatch() { IsOnEndMatch = true; }
  void ResetIsOnEndMatch() { IsOnEndMatch = false; }
  void ShowEndMatch(const IStageInfo& currentStage);
  void HideEndMatch();

  // ---- Ways out. `enqueueCommand` runs once the player has arrived

  void LeaveBattleAndChangeGameState(GameState gameState, std::shared_ptr<BaseQueueCommand> enqueueCommand = {});
  void LeaveBattleAndChangeGameStateToHome(std::shared_ptr<BaseQueueCommand> enqueueCommand);
  void LeaveBattleToBeforeTeamSelection();
  void LeaveBattleToBeforeTeamSelectionAndChangeState(const std::string& state);
  void LeaveBattleToUIState(const std::string& state, const Engine::Any& context = {});
  void LeaveBattleToCollection();

 private:
  Engine::Ref<QueueService> _queueService;
  Engine::Ref<QuibStateManager> _quibStateManager;
};

}  // namespace Quib
