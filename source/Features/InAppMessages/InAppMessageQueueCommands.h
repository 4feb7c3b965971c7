#pragma once

#include "source/Features/InAppMessages/InAppMessageService.h"
#include "source/Game/Queue/ChangeStateQueueCommand.h"

namespace Quib {

class GlobalTimeFacade;

// Asks for a message about the battle that the player has left.
class PostBattleInterstitialQueueCommand : public BaseQueueCommand {
 public:
  PostBattleInterstitialQueueCommand(bool isPvpBattle, bool isVictory);
  void Execute() override;

 private:
  bool _isPvpBattle, _isVictory;
};

// Shows a message, unless it has ended meanwhile.
class ShowInAppMessagePopupCommand : public ChangeStateQueueCommand {
 public:
  ShowInAppMessagePopupCommand(std::shared_ptr<InAppMessageData> inAppMessageData,
                               Engine::Ref<InAppMessageService> inAppMessageService,
                               Engine::Ref<GlobalTimeFacade> globalTimeFacade);
  bool IsValid() override { return _isValid && ChangeStateQueueCommand::IsValid(); }
  bool CanExecute() override;
  void Execute() override;

 protected:
  ShowInAppMessagePopupCommand(const char* state, EQueuePriority priority,
                               std::shared_ptr<InAppMessageData> inAppMessageData,
                               Engine::Ref<InAppMessageService> inAppMessageService,
                               Engine::Ref<GlobalTimeFacade> globalTimeFacade);

  std::shared_ptr<InAppMessageData> _inAppMessageData;
  Engine::Ref<InAppMessageService> _inAppMessageService;
  bool _isValid = true;  // once false it stays so

 private:
  Engine::Ref<GlobalTimeFacade> _globalTimeFacade;
};

}  // namespace Quib
